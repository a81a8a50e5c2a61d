#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "extensions/Studio/GUI/LoadingBar.h"

namespace Dunmarrow {

// The first screen. It has the game go on once it has been seen for a moment, and shows how far the loading is.
class CLogoLayer : public CGameBaseLayer {
public:
    static CLogoLayer *create() { return orvel2d::createObject<CLogoLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;

private:
    bool m_isWaiting = true;
    float m_elapsed = 0;
    float m_shownFraction = 0;
    orvel2d::ui::LoadingBar *m_bar = nullptr;
};

} // namespace Dunmarrow
