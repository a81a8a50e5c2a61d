/*
 * Describes a 2D transform by six floats and offers the functions that build, combine, invert and
 * apply it. It is a plain value, and no function changes the one it is given.
 */
#pragma once

#include "engine/base/CCGeometry.h"

namespace orvel2d {

// Maps (x, y) to (a·x + c·y + tx, b·x + d·y + ty).
struct CCAffineTransform {
    // (a, b) is where the x unit vector goes and (c, d) where the y one goes, before the shift.
    float a, b, c, d;
    float tx, ty;
};

inline constexpr CCAffineTransform CCAffineTransformIdentity{1, 0, 0, 1, 0, 0};

constexpr CCAffineTransform CCAffineTransformMake(float a, float b, float c, float d, float tx, float ty) {
    return {a, b, c, d, tx, ty};
}
constexpr CCAffineTransform CCAffineTransformMakeIdentity() {
    return CCAffineTransformIdentity;
}

CCPoint CCPointApplyAffineTransform(const CCPoint &point, const CCAffineTransform &t);
CCRect CCRectApplyAffineTransform(const CCRect &rect, const CCAffineTransform &t);
CCAffineTransform CCAffineTransformTranslate(const CCAffineTransform &t, float tx, float ty); // in t's own space
// Turns before t applies, so t's shift stays.
CCAffineTransform CCAffineTransformRotate(const CCAffineTransform &t, float radians);
CCAffineTransform CCAffineTransformConcat(const CCAffineTransform &first, const CCAffineTransform &then);
// a·d - b·c must not be 0.
CCAffineTransform CCAffineTransformInvert(const CCAffineTransform &t);
void affineTransformToGLMatrix(const CCAffineTransform &t, float *matrix); // 16 floats, column by column

} // namespace orvel2d
