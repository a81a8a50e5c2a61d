/*
 * Holds off touches for a while with a layer in front of the other popups, which counts its
 * seconds down in update and then removes itself.
 */
#include "Classes/Game/CTouchIsolationLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "platform/Touches.h"

#include <algorithm>

using Dunmarrow::CTouchIsolationLayer;

void AddTouchIsolationLayer() {
    constexpr float kSeconds = 2;
    if (!CTouchIsolationLayer::isOpen())
        showFrontPopup<CTouchIsolationLayer>()->stayFor(kSeconds);
}

void RemoveTouchIsolationLayer() {
    if (CTouchIsolationLayer::isOpen())
        CTouchIsolationLayer::instance()->removeFromParentAndCleanup(true);
}

void awaitGlance(float secondsToRest) {
    constexpr float kGlance = 0.5f;
    // Ends the touches that have already begun, since the layer can claim just those that begin
    // after it is there.
    platform::Touches::cancelAll();
    showFrontPopup<CTouchIsolationLayer>()->stayFor(secondsToRest + kGlance);
}

namespace Dunmarrow {

bool CTouchIsolationLayer::init() {
    if (!CCLayer::init())
        return false;
    setTouchMode(orvel2d::kCCTouchesOneByOne);
    setTouchPriority(kTopmostPriority - 1);
    setTouchEnabled(true);
    scheduleUpdate();
    return true;
}

// What a long frame has loaded is seen only after it.
void CTouchIsolationLayer::update(float dt) {
    // A frame of 3 seconds takes off 0.2, so a glance of half a second lasts at least three
    // frames.
    constexpr float kLongestFrame = 0.2f;
    m_secondsLeft -= std::min(dt, kLongestFrame);
    if (m_secondsLeft <= 0)
        removeFromParentAndCleanup(true);
}

} // namespace Dunmarrow
