/*
 * Moves a node inward along a spiral. Each update adds the frame's progress to a running sum,
 * whose share of the duration turns the angle and shrinks the radius, until arrive hides the node
 * at the centre and reports. Starting clears the sum, so the action can run again from the rim.
 */
#include "Classes/UI/Heroes/CCHelicalMove.h"

#include "engine/nodes/CCNode.h"

#include <cmath>

using namespace orvel2d;

namespace Dunmarrow {

CCHelicalMove *CCHelicalMove::create(float duration, float startAngle, float angleSpan, float radius,
                                     const CCPoint &centre) {
    return createWith<CCHelicalMove>(&CCHelicalMove::initWithDuration, duration, startAngle, angleSpan, radius, centre);
}

bool CCHelicalMove::initWithDuration(float duration, float startAngle, float angleSpan, float radius,
                                     const CCPoint &centre) {
    m_startAngle = startAngle;
    m_angleSpan = angleSpan;
    m_radius = radius;
    m_centre = centre;
    return CCActionInterval::initWithDuration(duration);
}

CCObject *CCHelicalMove::copyWithZone(CCZone *) {
    auto *copy = new CCHelicalMove;
    copy->initWithDuration(m_duration, m_startAngle, m_angleSpan, m_radius, m_centre);
    return copy;
}

void CCHelicalMove::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    m_accumulator = 0;
}

// After a long stall the time is up before the sum is.
void CCHelicalMove::update(float progress) {
    // With a duration of 8 at 60 frames a second, frame n adds about n/480, so the sum reaches 8
    // near frame 88.
    m_accumulator += progress;
    // A zero duration ends here too, before the division below.
    if (m_accumulator >= m_duration || progress >= 1)
        return arrive();
    const float way = m_accumulator / m_duration;
    const float angle = m_startAngle + way * m_angleSpan;
    const float radius = m_radius * (1 - way);
    m_target->setPosition({m_centre.x + radius * std::sin(angle), m_centre.y + radius * std::cos(angle)});
}

// The call comes last: it may take the node away.
void CCHelicalMove::arrive() {
    m_elapsed = m_duration;
    m_target->setVisible(false);
    m_target->setPosition(m_centre);
    // Moved into a local, the callback runs once and outlives the action, should the call destroy
    // it.
    if (const std::function<void()> onArrival = std::exchange(m_onArrival, {}))
        onArrival();
}

} // namespace Dunmarrow
