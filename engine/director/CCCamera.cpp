/*
 * Keeps a view matrix that lookAt only marks as stale; the next applyToMatrix rebuilds it, and
 * each call multiplies it onto the current matrix.
 */
#include "engine/director/CCCamera.h"

#include "engine/matrix/matrixStack.h"

#include <cfloat>

namespace orvel2d {

CCCamera::CCCamera() : m_eye{0, 0, FLT_EPSILON}, m_centre{0, 0, 0}, m_up{0, 1, 0} {
    kmMat4Identity(&m_lookAt);
}

void CCCamera::lookAt(const kmVec3 &eye, const kmVec3 &centre, const kmVec3 &up) {
    m_eye = eye;
    m_centre = centre;
    m_up = up;
    m_dirty = true;
}

void CCCamera::applyToMatrix() {
    if (std::exchange(m_dirty, false))
        kmMat4LookAt(&m_lookAt, &m_eye, &m_centre, &m_up);
    kmGLMultMatrix(&m_lookAt);
}

} // namespace orvel2d
