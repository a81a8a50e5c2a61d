/*
 * Checks ease curves by handing an ease a time and reading what it passes on to the action inside.
 * Progress is that inner action: it stores the value it is updated with, and curveAt drives the
 * ease directly, without running it on a node. The table test compares classes with expected
 * values and tries their copies and reverses too; the other tests look at eases with parameters of
 * their own. An autorelease pool at the top of each test takes the objects that create and reverse
 * return.
 */
#include "engine/actions/CCActionEase.h"
#include "engine/base/CCAutoreleasePool.h"

#include <gtest/gtest.h>
#include <typeinfo>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// Keeps the progress that it was handed.
class Progress : public CCActionInterval {
public:
    static Progress *create() { return createWith<Progress>(&Progress::initWithDuration, 1.f); }
    CCObject *copyWithZone(CCZone *zone) override { return copyAction(*this, zone); }
    // Gives another Progress, so that a reversed ease also holds one for curveAt to read.
    CCActionInterval *reverse() override { return create(); }
    void update(float progress) override { value = progress; }

    // Far from the values of the curves, so an ease that passes nothing on is noticed.
    float value = -99;
};

// Both casts are unchecked: the ease has to be a CCActionEase with a Progress inside.
float curveAt(CCActionInterval *ease, float t) {
    ease->update(t);
    return static_cast<Progress *>(static_cast<CCActionEase *>(ease)->getInnerAction())->value;
}

constexpr float kTimes[] = {0, 0.25f, 0.5f, 0.9f, 1};

struct EaseCase {
    CCActionInterval *(*make)();
    const std::type_info &reversed;
    float values[std::size(kTimes)];
};

template <class Ease>
CCActionInterval *make() {
    return Ease::create(Progress::create());
}

template <class Ease, class Reversed = Ease>
EaseCase curve(float at0, float at25, float at50, float at90, float at100) {
    return {make<Ease>, typeid(Reversed), {at0, at25, at50, at90, at100}};
}

} // namespace

TEST(Eases, followTheirCurves) {
    const CCThreadAutoreleasePool pool;
    // The values belong to kTimes in order, and the ends aren't 0 and 1 for every curve.
    // CCEaseExponentialIn gives 2^(10 * (t - 1)) - 0.001, which at 0.5 is 0.03125 - 0.001 =
    // 0.03025 and at 1 is 0.999. CCEaseBezierAction has been given no controls here and stays at
    // 0.
    const EaseCase cases[] = {
        curve<CCActionEase>(0, 0.25f, 0.5f, 0.9f, 1),
        curve<CCEaseExponentialIn, CCEaseExponentialOut>(0, 0.004524f, 0.03025f, 0.499f, 0.999f),
        curve<CCEaseExponentialOut, CCEaseExponentialIn>(0, 0.823223f, 0.96875f, 0.998047f, 1),
        curve<CCEaseExponentialInOut>(0.000488f, 0.015625f, 0.5f, 0.998047f, 0.999512f),
        curve<CCEaseSineIn, CCEaseSineOut>(0, 0.07612f, 0.292893f, 0.843566f, 1),
        curve<CCEaseSineOut, CCEaseSineIn>(0, 0.382683f, 0.707107f, 0.987688f, 1),
        curve<CCEaseSineInOut>(0, 0.146447f, 0.5f, 0.975528f, 1),
        curve<CCEaseElasticIn, CCEaseElasticOut>(0, -0.005524f, -0.015625f, -0.25f, 1),
        curve<CCEaseElasticOut, CCEaseElasticIn>(0, 0.911612f, 1.015625f, 0.998047f, 1),
        curve<CCEaseElasticInOut>(0, -0.007813f, 0.5f, 1.000977f, 1),
        curve<CCEaseBounceIn, CCEaseBounceOut>(0, 0.027344f, 0.234375f, 0.924375f, 1),
        curve<CCEaseBounceOut, CCEaseBounceIn>(0, 0.472656f, 0.765625f, 0.988125f, 1),
        curve<CCEaseBounceInOut>(0, 0.117188f, 0.5f, 0.97f, 1),
        curve<CCEaseBackIn, CCEaseBackOut>(0, -0.064137f, -0.087698f, 0.591172f, 1),
        curve<CCEaseBackOut, CCEaseBackIn>(0, 0.81741f, 1.087697f, 1.014314f, 1),
        curve<CCEaseBackInOut>(0, -0.099682f, 0.5f, 1.037519f, 1),
        curve<CCEaseQuadraticActionIn>(0, 0.0625f, 0.25f, 0.81f, 1),
        curve<CCEaseQuadraticActionOut>(0, 0.4375f, 0.75f, 0.99f, 1),
        curve<CCEaseQuadraticActionInOut>(0, 0.125f, 0.5f, 0.98f, 1),
        curve<CCEaseQuarticActionIn>(0, 0.003906f, 0.0625f, 0.6561f, 1),
        curve<CCEaseQuarticActionInOut>(0, 0.03125f, 0.5f, 0.9992f, 1),
        curve<CCEaseQuinticActionIn>(0, 0.000977f, 0.03125f, 0.59049f, 1),
        curve<CCEaseQuinticActionOut>(0, 0.762695f, 0.96875f, 0.99999f, 1),
        curve<CCEaseQuinticActionInOut>(0, 0.015625f, 0.5f, 0.99984f, 1),
        curve<CCEaseCircleActionIn>(0, 0.031754f, 0.133975f, 0.56411f, 1),
        curve<CCEaseCircleActionOut>(0, 0.661438f, 0.866025f, 0.994987f, 1),
        curve<CCEaseCircleActionInOut>(0, 0.066987f, 0.5f, 0.989898f, 1),
        curve<CCEaseCubicActionIn>(0, 0.015625f, 0.125f, 0.729f, 1),
        curve<CCEaseCubicActionOut>(0, 0.578125f, 0.875f, 0.999f, 1),
        curve<CCEaseCubicActionInOut>(0, 0.0625f, 0.5f, 0.996f, 1),
        curve<CCEaseBezierAction>(0, 0, 0, 0, 0),
    };
    for (const EaseCase &one : cases) {
        CCActionInterval *ease = one.make();
        const auto copy = StrongRef<CCObject>::adopt(ease->copy());
        const CCObject &reverse = *ease->reverse(), &same = *copy;
        EXPECT_EQ(typeid(same), typeid(*ease));
        EXPECT_EQ(typeid(reverse), one.reversed) << typeid(*ease).name();
        for (std::size_t i = 0; i < std::size(kTimes); ++i) {
            // The tolerance leaves room for the table's rounding to six decimals; the copy does
            // the same arithmetic and must agree exactly.
            EXPECT_NEAR(curveAt(ease, kTimes[i]), one.values[i], 2e-6) << typeid(*ease).name() << " at " << kTimes[i];
            EXPECT_EQ(curveAt(static_cast<CCActionInterval *>(copy.get()), kTimes[i]), curveAt(ease, kTimes[i]));
        }
        // Eased themselves, eases are led past their ends.
        EXPECT_FALSE(std::isnan(curveAt(ease, -0.1f)) || std::isnan(curveAt(ease, 1.1f))) << typeid(*ease).name();
    }
}

TEST(Eases, elasticKeepsItsPeriod) {
    const CCThreadAutoreleasePool pool;
    CCActionInterval *slow = CCEaseElasticOut::create(Progress::create(), 0.6f);
    const auto copy = StrongRef<CCObject>::adopt(slow->copy());
    // Here the sine is 1, so 2^(-10 * 0.3) = 0.125 is added to 1 in full. The usual period of 0.3
    // would put the sine at -1 and give 0.875, so a lost period shows.
    EXPECT_NEAR(curveAt(slow, 0.3f), 1.125f, 1e-5); // a crest of the swing
    EXPECT_EQ(curveAt(static_cast<CCActionInterval *>(copy.get()), 0.3f), curveAt(slow, 0.3f));
    EXPECT_NEAR(curveAt(slow->reverse(), 0.7f), -0.125f, 1e-5);

    // Without a period they swing as usual.
    for (const float t : {0.f, 0.2f, 0.8f, 1.f}) {
        EXPECT_EQ(curveAt(CCEaseElasticIn::create(Progress::create(), 0), t), ease::elasticIn(t, 0.3f));
        EXPECT_EQ(curveAt(CCEaseElasticOut::create(Progress::create(), 0), t), ease::elasticOut(t, 0.3f));
        EXPECT_EQ(curveAt(CCEaseElasticInOut::create(Progress::create(), 0), t), ease::elasticInOut(t, 0.45f));
    }
}

TEST(Eases, bezierTurnsItsControlsRound) {
    const CCThreadAutoreleasePool pool;
    CCEaseBezierAction *ease = CCEaseBezierAction::create(Progress::create());
    ease->setBezierParameters(0, 0, 1, 1);
    EXPECT_FLOAT_EQ(curveAt(ease, 0.5f), 0.5f);
    // 3 * t^2 * (1 - t) + t^3 with t = 0.25 is 0.140625 + 0.015625. The reverse takes the controls
    // from the other end, so it gives 1 - 0.15625 = 0.84375.
    EXPECT_FLOAT_EQ(curveAt(ease, 0.25f), 0.15625f);
    EXPECT_FLOAT_EQ(curveAt(ease->reverse(), 0.25f), 0.84375f);
    const auto copy = StrongRef<CCObject>::adopt(ease->copy());
    EXPECT_FLOAT_EQ(curveAt(static_cast<CCActionInterval *>(copy.get()), 0.25f), 0.15625f);
}
