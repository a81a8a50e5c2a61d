/*
 * Tracks one finger's current, previous and first positions in view coordinates, and converts to
 * scene coordinates only when asked.
 */
#include "engine/input/CCTouch.h"

#include "engine/director/CCDirector.h"

namespace orvel2d {

void CCTouch::setTouchInfo(int id, float x, float y) {
    m_slot = id;
    // Saved before m_point is overwritten.
    m_previousPoint = m_point;
    m_point = {x, y};
    if (!m_startPointCaptured) {
        m_startPoint = m_point;
        m_startPointCaptured = true;
    }
}

CCPoint CCTouch::getLocation() const {
    return CCDirector::sharedDirector()->convertToGL(m_point);
}

} // namespace orvel2d
