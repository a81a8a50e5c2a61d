#pragma once

#include "Classes/Game/CGameBaseLayer.h"

namespace Dunmarrow {

// The base of every popup that leaves nothing below it to touch: its widgets are asked first, and what they don't take
// ends here. Of two popups the one with the lower priority is above; screens have 0.
class CFilterLayer : public CGameBaseLayer {
public:
    static const CFilterLayer *latest(); // of those in the scene, the one that entered last; null for none

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override { return true; }
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override {}

protected:
    [[nodiscard]] bool initializeFilterLayerFromJsonFile(const char *file, int priority);

    int m_popupPriority = 0; // the filter itself is one step behind
};

} // namespace Dunmarrow
