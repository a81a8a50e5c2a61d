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
    static void nodeConcat(CCBaseData &target, const CCBaseData &source); // adds place, skew and scale
};

} // namespace orvel2d::extension
