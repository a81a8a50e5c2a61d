#pragma once

#include <span>

namespace orvel2d::extension {

// The easings of armature files: 1 to 30 are named curves, sine, quad, cubic, quart, quint, expo, circ, elastic, back
// and bounce, each in, out and in-out.
enum TweenType : int {
    kTweenCustom = -1, // a Bézier curve, whose heights are the second of each pair of parameters
    kTweenLinear = 0,
    kTweenUnset = 10000, // for a movement its own easing; for a key frame no motion at all
};

class CCTweenFunction {
public:
    // From progress to progress. An unknown type is an ease in and out.
    static float tweenTo(float time, int type, std::span<const float> parameters = {});
};

} // namespace orvel2d::extension
