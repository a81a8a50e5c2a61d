#pragma once

#include "engine/base/CCAffineTransform.h"

namespace orvel2d::extension {

class CCBaseData;

// Between poses and matrices. Colour, z order and whole turns of a pose are left alone.
class CCTransformHelp {
public:
    static CCAffineTransform nodeToMatrix(const CCBaseData &node);
    static void matrixToNode(const CCAffineTransform &matrix, CCBaseData &node);
    // From the space in which both poses are given into the parent's own. It stays where the parent has no extent.
    static void transformFromParent(CCBaseData &node, const CCBaseData &parent);
    // Add the source's place, skew and scale to the target's, or take them off.
    static void nodeConcat(CCBaseData &target, const CCBaseData &source);
    static void nodeSub(CCBaseData &target, const CCBaseData &source);
};

} // namespace orvel2d::extension
