#pragma once

#include "Classes/Game/SingleInstance.h"
#include "engine/nodes/CCLayer.h"

#include <algorithm>

// Nothing can be touched for two seconds.
void AddTouchIsolationLayer();
void RemoveTouchIsolationLayer();

// What appears by itself may come up under a finger that still taps at what was there before. Whoever shows such a
// thing says so, and again for all that follows in it by itself: then no tap counts until it has stood still for half a
// second, and none that began before. What the player opens himself answers at once.
void awaitGlance(float secondsToRest = 0);

namespace Dunmarrow {

// Lies before everything that can be touched.
class CTouchIsolationLayer : public orvel2d::CCLayer, public SingleInstance<CTouchIsolationLayer> {
public:
    static CTouchIsolationLayer *create() { return orvel2d::createObject<CTouchIsolationLayer>(); }
    bool init() override;
    void update(float dt) override;
    bool ccTouchBegan(orvel2d::CCTouch *, orvel2d::CCEvent *) override { return true; }

    void stayFor(float seconds) { m_secondsLeft = std::max(m_secondsLeft, seconds); }

private:
    float m_secondsLeft = 0;
};

} // namespace Dunmarrow
