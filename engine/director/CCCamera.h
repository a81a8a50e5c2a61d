#pragma once

#include "engine/base/CCObject.h"
#include "engine/matrix/kmMat4.h"

namespace orvel2d {

// From where a node is seen. New, it looks straight down at the scene and changes nothing.
class CCCamera : public CCObject {
public:
    CCCamera();

    void lookAt(const kmVec3 &eye, const kmVec3 &centre, const kmVec3 &up);
    bool isDirty() const { return m_dirty; } // moved since it was last applied
    void applyToMatrix();                    // to the current matrix stack

private:
    kmVec3 m_eye;
    kmVec3 m_centre;
    kmVec3 m_up;
    bool m_dirty = false;
    kmMat4 m_lookAt;
};

} // namespace orvel2d
