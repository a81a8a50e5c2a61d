#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/UI/Shared/ScreenEffects.h"

namespace Dunmarrow {

// What a new level has brought. A touch closes it, once its headline has played.
class CPlayerLvUp : public CFilterLayer {
public:
    static CPlayerLvUp *create() { return orvel2d::createObject<CPlayerLvUp>(); }
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void SetLevelChange(int oldLevel, int newLevel);

private:
    void ShowLevelValues(int oldLevel, int newLevel);
    void PlayLvUpArmature();

    ScreenEffects m_effects;
    bool m_canClose = false;
};

} // namespace Dunmarrow
