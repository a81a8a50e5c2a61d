/*
 * Does the arithmetic of 2D affine transforms, for points, rectangles and the transforms
 * themselves. The functions keep no state and return new values, except for the last, which fills
 * the caller's array. The order of operands matters throughout, because turning, scaling and
 * shifting do not commute.
 */
#include "engine/base/CCAffineTransform.h"

namespace orvel2d {

CCPoint CCPointApplyAffineTransform(const CCPoint &point, const CCAffineTransform &t) {
    // In double the products and sums are rounded to float just once, at the end.
    const double x = point.x, y = point.y;
    return {static_cast<float>(t.a * x + t.c * y + t.tx), static_cast<float>(t.b * x + t.d * y + t.ty)};
}

CCRect CCRectApplyAffineTransform(const CCRect &rect, const CCAffineTransform &t) {
    // A turn can bring any corner to the outside, so all four are mapped and the upright box
    // around them is returned. A quarter turn makes (0, 0, 4, 2) into (-2, 0, 2, 4).
    const CCPoint corners[] = {
        CCPointApplyAffineTransform({rect.getMinX(), rect.getMinY()}, t),
        CCPointApplyAffineTransform({rect.getMaxX(), rect.getMinY()}, t),
        CCPointApplyAffineTransform({rect.getMinX(), rect.getMaxY()}, t),
        CCPointApplyAffineTransform({rect.getMaxX(), rect.getMaxY()}, t),
    };
    CCPoint least = corners[0], most = corners[0];
    for (const CCPoint &corner : corners) {
        least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
        most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

CCAffineTransform CCAffineTransformTranslate(const CCAffineTransform &t, float tx, float ty) {
    // The shift passes through t's scale and turn: under a scale of 2, a tx of 3 adds 6.
    return {t.a, t.b, t.c, t.d, t.a * tx + t.c * ty + t.tx, t.b * tx + t.d * ty + t.ty};
}

CCAffineTransform CCAffineTransformRotate(const CCAffineTransform &t, float radians) {
    const float s = std::sin(radians), k = std::cos(radians);
    return {t.a * k + t.c * s, t.b * k + t.d * s, t.c * k - t.a * s, t.d * k - t.b * s, t.tx, t.ty};
}

// Shifting by 3 and then scaling by 2 gives a tx of 6; the other way round it stays 3.
CCAffineTransform CCAffineTransformConcat(const CCAffineTransform &first, const CCAffineTransform &then) {
    return {first.a * then.a + first.b * then.c,
            first.a * then.b + first.b * then.d,
            first.c * then.a + first.d * then.c,
            first.c * then.b + first.d * then.d,
            first.tx * then.a + first.ty * then.c + then.tx,
            first.tx * then.b + first.ty * then.d + then.ty};
}

CCAffineTransform CCAffineTransformInvert(const CCAffineTransform &t) {
    const float q = 1 / (t.a * t.d - t.b * t.c);
    // The shift is undone in the inverse's scale: scale 2 with tx 6 becomes scale 0.5 with tx -3.
    return {q * t.d, -q * t.b, -q * t.c, q * t.a, q * (t.c * t.ty - t.d * t.tx), q * (t.b * t.tx - t.a * t.ty)};
}

void affineTransformToGLMatrix(const CCAffineTransform &t, float *matrix) {
    const float cells[16] = {t.a, t.b, 0, 0, t.c, t.d, 0, 0, 0, 0, 1, 0, t.tx, t.ty, 0, 1};
    std::copy(std::begin(cells), std::end(cells), matrix);
}

} // namespace orvel2d
