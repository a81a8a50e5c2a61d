#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"

// A title bar with the player's gold and diamonds. There is one, and whoever was given it last has it; without anybody
// it is gone.
void AddTopMoneyLayer(orvel2d::CCNode *screen);
void RemoveTopMoneyLayer();

namespace Dunmarrow {

class CTopMoneyLayer : public CGameBaseLayer, public SingleInstance<CTopMoneyLayer>, public Data::CPlayerObserver {
public:
    static CTopMoneyLayer *create() { return orvel2d::createObject<CTopMoneyLayer>(); }
    bool init() override;
    void onEnter() override;

    void RefreshMoney();
    void onPlayerChanged() override;

private:
    orvel2d::ui::Label *m_gold = nullptr;
    orvel2d::ui::Label *m_diamonds = nullptr;
};

} // namespace Dunmarrow
