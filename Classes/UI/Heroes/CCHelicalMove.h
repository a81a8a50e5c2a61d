#pragma once

#include "engine/actions/CCActionInterval.h"
#include "engine/base/CCGeometry.h"

#include <functional>

namespace Dunmarrow {

// Draws a node along a spiral into its centre, ever faster, and hides it there. The way is measured by the sum of the
// frames' progress, so at 60 frames a second a duration of 8 is over in a second and a half.
class CCHelicalMove : public orvel2d::CCActionInterval {
public:
    // Angles are radians, clockwise from straight up.
    static CCHelicalMove *create(float duration, float startAngle, float angleSpan, float radius,
                                 const orvel2d::CCPoint &centre);
    bool initWithDuration(float duration, float startAngle, float angleSpan, float radius,
                          const orvel2d::CCPoint &centre);

    void SetCallBack(std::function<void()> onArrival) { m_onArrival = std::move(onArrival); } // a copy has none

    orvel2d::CCObject *copyWithZone(orvel2d::CCZone *zone) override;
    void startWithTarget(orvel2d::CCNode *target) override;
    void update(float progress) override;

private:
    void arrive();

    float m_startAngle = 0;
    float m_angleSpan = 0;
    float m_radius = 0;
    orvel2d::CCPoint m_centre;
    float m_accumulator = 0;
    std::function<void()> m_onArrival;
};

} // namespace Dunmarrow
