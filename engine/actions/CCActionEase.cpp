/*
 * Reshapes the progress of an inner action. The plain ease passes start, stop and reversal on to
 * it, the curve functions turn one number into another without any state, and the Bezier ease
 * computes its curve from four control values. A curve may leave the range 0 to 1, and nothing
 * here cuts that off.
 */
#include "engine/actions/CCActionEase.h"

namespace orvel2d {

CCActionEase *CCActionEase::create(CCActionInterval *inner) {
    return createWith<CCActionEase>(&CCActionEase::initWithAction, inner);
}

// Reads the length of the inner action once, so that action must not be null and should have its
// final duration by now.
bool CCActionEase::initWithAction(CCActionInterval *inner) {
    m_inner = inner;
    return initWithDuration(inner->getDuration());
}

CCObject *CCActionEase::copyWithZone(CCZone *zone) {
    return copyEase(*this, zone);
}

void CCActionEase::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    m_inner->startWithTarget(target);
}

void CCActionEase::stop() {
    m_inner->stop();
    CCActionInterval::stop();
}

// An inner action without a reverse leaves the ease without one too, and the caller gets null.
CCActionInterval *CCActionEase::reverse() {
    CCActionInterval *inner = m_inner->reverse();
    return inner ? create(inner) : nullptr;
}

namespace ease {

namespace {

constexpr float kPi = 3.1415927f;
constexpr float kHalfPi = kPi / 2;
constexpr float kBack = 1.70158f; // how far the back curves swing out

// Four parabolas of the same steepness, each reaching 1 at its right end. After the first, x is
// measured from the middle of its arc and low is the lowest value there: 0.5 becomes about -0.045,
// which gives 0.0156 + 0.75 = 0.7656.
float bounce(float x) {
    if (x < 1 / 2.75)
        return 7.5625f * x * x;
    float low = 0.75f;
    if (x < 2 / 2.75) {
        x -= 1.5f / 2.75f;
    } else if (x < 2.5 / 2.75) {
        x -= 2.25f / 2.75f;
        low = 0.9375f;
    } else {
        x -= 2.625f / 2.75f;
        low = 0.984375f;
    }
    return 7.5625f * x * x + low;
}

// t to the power, first to the middle and then, turned round, from there.
float powerInOut(float t, float power) {
    // With power 2, 0.25 gives 0.125 and 0.75 gives 0.875.
    const float u = 2 * t;
    return u < 1 ? 0.5f * std::pow(u, power) : 1 - 0.5f * std::pow(2 - u, power);
}

// The upper half of the unit circle, and 0 beside it.
float arc(float x) {
    // Without the max, an x beyond 1 would lead to the root of a negative number, which is NaN.
    return std::sqrt(std::max(0.f, 1 - x * x));
}

} // namespace

float exponentialIn(float t) {
    return t == 0 ? 0 : std::exp2(10 * (t - 1)) - 0.001f;
}

float exponentialOut(float t) {
    // The formula alone would end at about 0.999, so the end is given exactly.
    return t == 1 ? 1 : 1 - std::exp2(-10 * t);
}

float exponentialInOut(float t) {
    const float u = 2 * t - 1;
    return u < 0 ? 0.5f * std::exp2(10 * u) : 0.5f * (2 - std::exp2(-10 * u));
}

float sineIn(float t) {
    return 1 - std::cos(t * kHalfPi);
}

float sineOut(float t) {
    return std::sin(t * kHalfPi);
}

float sineInOut(float t) {
    return -0.5f * (std::cos(kPi * t) - 1);
}

float elasticIn(float t, float period) {
    // The swing fades but doesn't quite die out, so both ends are returned as they are.
    if (t == 0 || t == 1)
        return t;
    // The shift by a quarter period makes the sine -1 where u is 0, so the curve arrives at 1.
    const float p = period == 0 ? 0.3f : period, u = t - 1;
    return -std::exp2(10 * u) * std::sin((u - p / 4) * 2 * kPi / p);
}

float elasticOut(float t, float period) {
    if (t == 0 || t == 1)
        return t;
    const float p = period == 0 ? 0.3f : period;
    return std::exp2(-10 * t) * std::sin((t - p / 4) * 2 * kPi / p) + 1;
}

float elasticInOut(float t, float period) {
    if (t == 0 || t == 1)
        return t;
    // The 0.45 applies only when a period of 0 is passed in.
    const float p = period == 0 ? 0.45f : period, u = 2 * t - 1;
    const float swing = 0.5f * std::sin((u - p / 4) * 2 * kPi / p);
    return u < 0 ? -std::exp2(10 * u) * swing : std::exp2(-10 * u) * swing + 1;
}

float bounceIn(float t) {
    // The outward bounce turned round, so the small hops come first.
    return 1 - bounce(1 - t);
}

float bounceOut(float t) {
    return bounce(t);
}

float bounceInOut(float t) {
    return t < 0.5f ? 0.5f * (1 - bounce(1 - 2 * t)) : 0.5f * bounce(2 * t - 1) + 0.5f;
}

float backIn(float t) {
    // Negative until t is about 0.63, so the inner action first goes backwards: 0.5 gives about
    // -0.088.
    return t * t * ((kBack + 1) * t - kBack);
}

float backOut(float t) {
    const float u = t - 1;
    return u * u * ((kBack + 1) * u + kBack) + 1;
}

float backInOut(float t) {
    // Each half is scaled down by 2, which the larger swing makes up for: this curve and backIn
    // both dip to about -0.1.
    constexpr float swing = kBack * 1.525f;
    const float u = 2 * t;
    if (u < 1)
        return u * u * ((swing + 1) * u - swing) / 2;
    return (u - 2) * (u - 2) * ((swing + 1) * (u - 2) + swing) / 2 + 1;
}

float quadraticIn(float t) {
    return t * t;
}

float quadraticOut(float t) {
    return -t * (t - 2);
}

float quadraticInOut(float t) {
    return powerInOut(t, 2);
}

float quarticIn(float t) {
    return std::pow(t, 4.f);
}

float quarticOut(float t) {
    // An even power loses the sign of t - 1, hence the subtraction; the odd powers keep it and are
    // added to 1.
    return 1 - std::pow(t - 1, 4.f);
}

float quarticInOut(float t) {
    return powerInOut(t, 4);
}

float quinticIn(float t) {
    return std::pow(t, 5.f);
}

float quinticOut(float t) {
    return 1 + std::pow(t - 1, 5.f);
}

float quinticInOut(float t) {
    return powerInOut(t, 5);
}

float circleIn(float t) {
    return 1 - arc(t);
}

float circleOut(float t) {
    return arc(t - 1);
}

float circleInOut(float t) {
    const float u = 2 * t;
    return u < 1 ? 0.5f * (1 - arc(u)) : 0.5f * (1 + arc(u - 2));
}

float cubicIn(float t) {
    return std::pow(t, 3.f);
}

float cubicOut(float t) {
    return 1 + std::pow(t - 1, 3.f);
}

float cubicInOut(float t) {
    return powerInOut(t, 3);
}

} // namespace ease

namespace extension {

CCEaseBezierAction *CCEaseBezierAction::create(CCActionInterval *inner) {
    return createWith<CCEaseBezierAction>(&CCEaseBezierAction::initWithAction, inner);
}

void CCEaseBezierAction::setBezierParameters(float p0, float p1, float p2, float p3) {
    m_controls = {p0, p1, p2, p3};
}

CCObject *CCEaseBezierAction::copyWithZone(CCZone *zone) {
    auto *copy = copyEase(*this, zone);
    // The shared copy knows nothing of the control values; a new object would keep its zeros.
    copy->m_controls = m_controls;
    return copy;
}

void CCEaseBezierAction::update(float progress) {
    const float t = progress, left = 1 - t;
    const auto &[p0, p1, p2, p3] = m_controls;
    // The four weights add up to 1, and the value runs from p0 to p3. With 0, 0, 1, 1 a progress
    // of 0.25 gives 0.140625 + 0.015625 = 0.15625.
    m_inner->update(left * left * left * p0 + 3 * t * left * left * p1 + 3 * t * t * left * p2 + t * t * t * p3);
}

CCActionInterval *CCEaseBezierAction::reverse() {
    CCActionInterval *inner = m_inner->reverse();
    if (!inner)
        return nullptr;
    CCEaseBezierAction *reversed = create(inner);
    reversed->setBezierParameters(m_controls[3], m_controls[2], m_controls[1], m_controls[0]);
    return reversed;
}

} // namespace extension
} // namespace orvel2d
