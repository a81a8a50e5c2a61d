/*
 * Compares the easing curves with known values at two moments, and checks what the extra
 * parameters change.
 */
#include "extensions/Studio/Armature/animation/CCTweenFunction.h"

#include <gmock/gmock.h>

using orvel2d::extension::CCTweenFunction;

TEST(TweenFunction, curves) {
    struct Curve {
        int type;
        float early, late; // at 0.3 and at 0.8
    };
    // One moment lies in each half, as curves that ease in and out change at 0.5. Some go below 0
    // or above 1, such as 22 and 26. Type -2 has the values of 3 and 31; -1 without parameters is
    // a straight line.
    constexpr Curve kCurves[] = {
        {0, 0.3f, 0.8f},           {1, 0.10899f, 0.69098f},  {2, 0.45399f, 0.95106f},  {3, 0.20611f, 0.90451f},
        {4, 0.09f, 0.64f},         {5, 0.51f, 0.96f},        {6, 0.18f, 0.92f},        {7, 0.027f, 0.512f},
        {8, 0.657f, 0.992f},       {9, 0.108f, 0.968f},      {10, 0.0081f, 0.4096f},   {11, 0.7599f, 0.9984f},
        {12, 0.0648f, 0.9872f},    {13, 0.00243f, 0.32768f}, {14, 0.83193f, 0.99968f}, {15, 0.03888f, 0.99488f},
        {16, 0.00681f, 0.249f},    {17, 0.875f, 0.99609f},   {18, 0.03125f, 0.99219f}, {19, 0.04606f, 0.4f},
        {20, 0.71414f, 0.9798f},   {21, 0.1f, 0.95826f},     {22, -0.00391f, -0.125f}, {23, 0.875f, 1.00195f},
        {24, -0.01563f, 0.99219f}, {25, -0.0802f, 0.2942f},  {26, 0.90713f, 1.04645f}, {27, -0.07883f, 1.09256f},
        {28, 0.06937f, 0.6975f},   {29, 0.68062f, 0.94f},    {30, 0.045f, 0.88625f},   {31, 0.20611f, 0.90451f},
        {-2, 0.20611f, 0.90451f},  {-1, 0.3f, 0.8f},
    };
    for (const Curve &curve : kCurves) {
        EXPECT_NEAR(CCTweenFunction::tweenTo(0.3f, curve.type), curve.early, 2e-5f) << curve.type;
        EXPECT_NEAR(CCTweenFunction::tweenTo(0.8f, curve.type), curve.late, 2e-5f) << curve.type;
    }
}

TEST(TweenFunction, parameters) {
    const float bezier[] = {0, 0, 0.2f, 0.1f, 0.7f, 1.3f, 1, 1};
    // The time is the parameter of the curve and isn't looked up on x: (3 * 0.1 + 3 * 1.3 + 1) / 8
    // = 0.65.
    EXPECT_NEAR(CCTweenFunction::tweenTo(0.5f, -1, bezier), 0.65f, 1e-5f);
    EXPECT_EQ(CCTweenFunction::tweenTo(0.5f, -1, std::span(bezier, 7)), 0.5f); // too few for a curve
    const float period[] = {0.6f}, none[] = {0};
    // At 0.3 the swing is 2^-3 = 0.125; a period of 0.6 puts it above 1, the default below.
    EXPECT_NEAR(CCTweenFunction::tweenTo(0.3f, 23, period), 1.125f, 1e-5f);
    EXPECT_NEAR(CCTweenFunction::tweenTo(0.3f, 23, none), 0.875f, 1e-5f); // as without
}
