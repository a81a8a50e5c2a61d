/*
 * Maps linear progress to eased progress by a type number. tweenTo() answers linear and custom
 * types itself and looks the others up in a table, whose entries share one signature through
 * curve(). It keeps no state, so the same input gives the same result.
 */
#include "extensions/Studio/Armature/animation/CCTweenFunction.h"

#include "engine/actions/CCActionEase.h"

#include <iterator>
#include <type_traits>

namespace orvel2d::extension {

namespace {

using Curve = float (*)(float t, float period);

// Only the elastic ones have a period.
template <auto function>
float curve(float t, float period) {
    // Chosen at compile time by whether the function accepts two floats; otherwise the period is
    // dropped.
    if constexpr (std::is_invocable_v<decltype(function), float, float>)
        return function(t, period);
    else
        return function(t);
}

// From type 1 on, by threes
constexpr Curve kCurves[] = {
    curve<ease::sineIn>,         curve<ease::sineOut>,          curve<ease::sineInOut>,    curve<ease::quadraticIn>,
    curve<ease::quadraticOut>,   curve<ease::quadraticInOut>,   curve<ease::cubicIn>,      curve<ease::cubicOut>,
    curve<ease::cubicInOut>,     curve<ease::quarticIn>,        curve<ease::quarticOut>,   curve<ease::quarticInOut>,
    curve<ease::quinticIn>,      curve<ease::quinticOut>,       curve<ease::quinticInOut>, curve<ease::exponentialIn>,
    curve<ease::exponentialOut>, curve<ease::exponentialInOut>, curve<ease::circleIn>,     curve<ease::circleOut>,
    curve<ease::circleInOut>,    curve<ease::elasticIn>,        curve<ease::elasticOut>,   curve<ease::elasticInOut>,
    curve<ease::backIn>,         curve<ease::backOut>,          curve<ease::backInOut>,    curve<ease::bounceIn>,
    curve<ease::bounceOut>,      curve<ease::bounceInOut>,
};

float bezier(float t, std::span<const float> parameters) {
    // Four points of two numbers each are needed; with fewer the progress stays linear.
    if (parameters.size() < 8)
        return t;
    const float left = 1 - t;
    // t goes straight into the cubic, and the first number of each pair isn't used. Heights 0, 0,
    // 1, 1 at t = 0.25 give 0.141 + 0.016, about 0.156. The result isn't clamped, and it begins at
    // parameters[1] and ends at parameters[7].
    return parameters[1] * left * left * left + 3 * parameters[3] * t * left * left + 3 * parameters[5] * t * t * left +
           parameters[7] * t * t * t;
}

} // namespace

float CCTweenFunction::tweenTo(float time, int type, std::span<const float> parameters) {
    if (type == kTweenLinear)
        return time;
    if (type == kTweenCustom)
        return bezier(time, parameters);
    const bool known = type > 0 && type <= int(std::size(kCurves));
    // The table starts at type 1, so type 4 reads entry 3, quadraticIn. Types such as 31 or -2
    // fall back to the sine.
    return known ? kCurves[type - 1](time, parameters.empty() ? 0.3f : parameters[0]) : ease::sineInOut(time);
}

} // namespace orvel2d::extension
