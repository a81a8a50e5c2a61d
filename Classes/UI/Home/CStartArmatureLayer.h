#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

// The opening that a new player sees once. Its end is the beginning of the first battle.
class CStartArmatureLayer : public CGameBaseLayer, public SingleInstance<CStartArmatureLayer> {
public:
    static CStartArmatureLayer *create() { return orvel2d::createObject<CStartArmatureLayer>(); }
    bool init() override;
    void onEnter() override;

private:
    void PlayStartArmature(int effect);
    void OnStartArmatureEvent(orvel2d::extension::CCArmature *armature, int event, const std::string &movement);
    void startOpeningBattle();

    EffectFigure m_opening;
};

} // namespace Dunmarrow
