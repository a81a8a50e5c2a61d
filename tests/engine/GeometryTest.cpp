/*
 * Checks how points, rectangles and affine transforms are parsed, compared and combined, using
 * fixed inputs and no shared state.
 */
#include "engine/base/CCAffineTransform.h"
#include <gtest/gtest.h>

using namespace orvel2d;

TEST(Geometry, readsBraceNotation) {
    const struct {
        const char *text;
        CCPoint point;
    } cases[] = {
        {"{3.5, -2}", {3.5f, -2}},
        {"junk{1,2}junk", {1, 2}},
        {"{1,2,3}", {}},
        {"{,2}", {}},
        {"{1,}", {}},
        {"{}", {}},
        {"1,2", {}},
        {"}1,2{", {}},
        {"{{1,2}", {}},
        {"", {}},
        {nullptr, {}},
    };
    for (const auto &[text, point] : cases)
        EXPECT_TRUE(CCPointFromString(text).equals(point)) << (text ? text : "null");

    EXPECT_TRUE(CCRectFromString("{{1,2},{3,4}}").equals({1, 2, 3, 4}));
    // The cast gives the list a single element type, which a bare nullptr would prevent. A broken
    // string must yield the whole zero rectangle, not the half that could be read.
    for (const char *bad : {"{{1,2},{3,4}", "{{1,2}{3,4}}", "{{1},{3,4}}", "}}}{", "", (const char *)nullptr})
        EXPECT_TRUE(CCRectFromString(bad).equals(CCRectZero)) << (bad ? bad : "null");
}

TEST(Geometry, countsEdgesAsInside) {
    const CCRect rect(0, 0, 10, 10);
    EXPECT_TRUE(rect.containsPoint({10, 10}));
    EXPECT_FALSE(rect.containsPoint({10.001f, 5}));
    // Starts at x = 10, exactly where the first one ends: a shared edge is enough.
    EXPECT_TRUE(rect.intersectsRect({10, 0, 5, 5}));
    EXPECT_FALSE(rect.intersectsRect({10.1f, 0, 5, 5}));
}

TEST(Geometry, transformsConcatenateAndInvert) {
    const CCAffineTransform turned = CCAffineTransformRotate(CCAffineTransformMake(2, 0, 0, 3, 5, 7), 0.7f);
    // A transform followed by its inverse is the identity only up to float rounding, hence the
    // tolerances below.
    const CCAffineTransform none = CCAffineTransformConcat(turned, CCAffineTransformInvert(turned));
    const CCPoint point = CCPointApplyAffineTransform({12, -4}, none);
    EXPECT_NEAR(point.x, 12, 1e-4);
    EXPECT_NEAR(point.y, -4, 1e-4);

    // A quarter turn swaps the sides of the box around the result: 2 x 1 becomes 1 x 2.
    const CCRect quarter =
        CCRectApplyAffineTransform({0, 0, 2, 1}, CCAffineTransformRotate(CCAffineTransformIdentity, 1.57079633f));
    EXPECT_NEAR(quarter.size.width, 1, 1e-6);
    EXPECT_NEAR(quarter.size.height, 2, 1e-6);
}

TEST(Geometry, numberHelpers) {
    EXPECT_EQ(nextPowerOfTwo(0), 0u);
    EXPECT_EQ(nextPowerOfTwo(1), 1u);
    EXPECT_EQ(nextPowerOfTwo(64), 64u);
    EXPECT_EQ(nextPowerOfTwo(65), 128u);
    // Bounds may come in either order: 10 and 0 mean the range 0 to 10.
    EXPECT_EQ(clampFloat(5, 10, 0), 5);
    EXPECT_EQ(clampFloat(-1, 10, 0), 0);
    EXPECT_EQ(clampFloat(11, 0, 10), 10);
    // A zero vector has no direction; the x axis stands in for it.
    EXPECT_TRUE(pointNormalize({}).equals({1, 0}));
}
