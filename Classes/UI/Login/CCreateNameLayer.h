#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "extensions/Studio/GUI/TextField.h"

namespace Dunmarrow {

// The new player's name. The server's answer to it enters the game, or says what is wrong with the name.
class CCreateNameLayer : public CGameBaseLayer {
public:
    static CCreateNameLayer *create() { return orvel2d::createObject<CCreateNameLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void ShowRoleFigure();
    void OnCreateButton();

    orvel2d::ui::TextField *m_name = nullptr;
    EffectFigure m_figure;
};

} // namespace Dunmarrow
