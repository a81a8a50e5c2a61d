#pragma once

#include "engine/base/CCObject.h"
#include "engine/matrix/kmMat4.h"

namespace orvel2d {

// From where a node is seen. New, it looks straight down at the scene and changes nothing.
class CCCamera : public CCObject {
public:
    CCCamera();

    bool isDirty() const { return m_dirty; }
    void applyToMatrix(); // to the current matrix stack

private:
    kmVec3 m_eye;
    kmVec3 m_center;
    kmVec3 m_up;
    bool m_dirty = false;
    kmMat4 m_lookAt;
};

} // namespace orvel2d
