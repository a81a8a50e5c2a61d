#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"

namespace orvel2d {

// One finger on the screen, the same object from its first touch to its last.
class CCTouch : public CCObject {
public:
    int getID() const { return m_slot; } // 0 to 4
    void setTouchInfo(int id, float x, float y);

    // In the view: points from the top left corner, y growing downwards.
    const CCPoint &getLocationInView() const { return m_point; }
    const CCPoint &getPreviousLocationInView() const { return m_previousPoint; }
    const CCPoint &getStartLocationInView() const { return m_startPoint; }

    CCPoint getLocation() const; // in the scene's coordinates

private:
    int m_slot = 0;
    bool m_startPointCaptured = false;
    CCPoint m_startPoint;
    CCPoint m_point;
    CCPoint m_previousPoint;
};

} // namespace orvel2d
