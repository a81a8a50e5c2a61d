#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

// Offers stamina for diamonds. False when nothing more can be bought today.
bool AddTiLiTipsLayer();

// Says that the diamonds don't suffice, and leads to the shop that has more.
void AddBuyDiamondTipsLayer();

namespace Dunmarrow {

class CTiLiTipsLayer : public CFilterLayer, public SingleInstance<CTiLiTipsLayer>, public Data::CPlayerObserver {
public:
    static CTiLiTipsLayer *create() { return orvel2d::createObject<CTiLiTipsLayer>(); }
    bool init() override;
    void onEnter() override;

    void RefreshUI();
    void OnBuyTiliResult() { close(); }
    void onPurchase(int kind) override;

private:
    void buy();

    orvel2d::ui::Label *m_price = nullptr;
    orvel2d::ui::Label *m_purchasesLeft = nullptr;
    int m_cost = 0;
};

class CBuyDiamondTipsLayer : public CFilterLayer, public SingleInstance<CBuyDiamondTipsLayer> {
public:
    static CBuyDiamondTipsLayer *create() { return orvel2d::createObject<CBuyDiamondTipsLayer>(); }
    bool init() override;
};

} // namespace Dunmarrow
