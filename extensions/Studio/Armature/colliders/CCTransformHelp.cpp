/*
 * Converts poses to affine matrices and back, and combines poses. transformFromParent() goes
 * through matrices to change the space of a pose, whereas nodeConcat() and nodeSub() work on the
 * single fields and treat the source as an offset.
 */
#include "extensions/Studio/Armature/colliders/CCTransformHelp.h"

#include "extensions/Studio/Armature/data/CCBaseData.h"

#include <cmath>

namespace orvel2d::extension {

CCAffineTransform CCTransformHelp::nodeToMatrix(const CCBaseData &node) {
    const float sineX = std::sin(node.skewX), cosineX = std::cos(node.skewX);
    // Here cos(skewY) equals cos(skewX) and sin(skewY) equals -sin(skewX), which saves two calls.
    // A pair that differs by rounding just takes the general way below.
    if (node.skewX == -node.skewY) // a plain rotation, as nearly always
        return {
            node.scaleX * cosineX, -node.scaleX * sineX, node.scaleY * sineX, node.scaleY * cosineX, node.x, node.y};
    return {node.scaleX * std::cos(node.skewY),
            node.scaleX * std::sin(node.skewY),
            node.scaleY * sineX,
            node.scaleY * cosineX,
            node.x,
            node.y};
}

void CCTransformHelp::matrixToNode(const CCAffineTransform &matrix, CCBaseData &node) {
    constexpr float kQuarterTurn = 1.5707964f;
    // c and d hold the sine and cosine of skewX, so atan2(d, c) is a quarter turn less skewX. For
    // c = 0 and d = 1 it is a quarter turn, and skewX becomes 0.
    node.skewX = -(std::atan2(matrix.d, matrix.c) - kQuarterTurn);
    node.skewY = std::atan2(matrix.b, matrix.a);
    // Lengths are never negative: a scaleX of -1 comes back as 1, with a half turn in skewY.
    node.scaleX = std::hypot(matrix.a, matrix.b);
    node.scaleY = std::hypot(matrix.c, matrix.d);
    node.x = matrix.tx;
    node.y = matrix.ty;
}

void CCTransformHelp::transformFromParent(CCBaseData &node, const CCBaseData &parent) {
    const CCAffineTransform outwards = nodeToMatrix(parent);
    // The determinant must be invertible; a parent with a scale of 0 leaves the node as it is.
    // Under a parent at x = 10 with scale 2, a node at x = 30 with scale 1 gets x = 10 and scale
    // 0.5.
    if (std::isnormal(outwards.a * outwards.d - outwards.b * outwards.c))
        matrixToNode(CCAffineTransformConcat(nodeToMatrix(node), CCAffineTransformInvert(outwards)), node);
}

void CCTransformHelp::nodeConcat(CCBaseData &target, const CCBaseData &source) {
    target.x += source.x;
    target.y += source.y;
    target.skewX += source.skewX;
    target.skewY += source.skewY;
    // Scales are added, not multiplied: 1 and 0.2 give 1.2, and a source that changes nothing has
    // a scale of 0.
    target.scaleX += source.scaleX;
    target.scaleY += source.scaleY;
}

void CCTransformHelp::nodeSub(CCBaseData &target, const CCBaseData &source) {
    target.x -= source.x;
    target.y -= source.y;
    target.skewX -= source.skewX;
    target.skewY -= source.skewY;
    target.scaleX -= source.scaleX;
    target.scaleY -= source.scaleY;
}

} // namespace orvel2d::extension
