/*
 * Checks the curves of CDFloatInterpolator by their numbers, then the modifiers that apply them to
 * an engine or to a single source. Each modifier gets a position from 0 to 1 through modify(), and
 * the tests read the result from the target's properties or from the level of the rendered sound.
 */
#include "audio/CDPropertyModifier.h"

#include "tests/support/Listening.h"

#include <AL/al.h>

namespace {

using orvel2d::StrongRef;

class Modifiers : public Listening {
protected:
    Modifiers() {
        // One second of stereo at full scale, so level() reads 1000 at gain 1 and a gain of 0.2
        // reads 200.
        const std::vector<std::int16_t> samples(88'200, 32767);
        engine->loadBufferFromData(0, samples.data(), AL_FORMAT_STEREO16, int(samples.size() * sizeof samples[0]),
                                   44100);
    }

    template <class Modifier, class Target>
    static StrongRef<Modifier> make(Target *target, CDInterpolation type, float start, float end) {
        return StrongRef<Modifier>::adopt(new Modifier(target, type, start, end));
    }

    // Created before the constructor's body runs, which already loads a buffer into it.
    StrongRef<CDSoundEngine> engine = StrongRef<CDSoundEngine>::adopt(new CDSoundEngine);
};

} // namespace

TEST(Interpolator, followsItsCurve) {
    using enum CDInterpolation;
    const struct {
        CDInterpolation type;
        float start, end, t, value;
    } cases[] = {
        {linear, 1, 0, 0.25f, 0.75f},          {sCurve, 0, 1, 0.5f, 0.5f},
        {sCurve, 0, 1, 0.25f, 0.15625f},       {exponential, 0, 1, 0, 0},
        {exponential, 0, 1, 0.5f, 0.03025f},   {exponential, 1, 0, 0.5f, 0.03125f},
        {exponential, 0.3f, 0.3f, 0.5f, 0.3f}, {exponential, 0, 1, 1.7f, 1},
        {CDInterpolation(5), 1, 2, 0.99f, 0},  {CDInterpolation(5), 1, 2, 1, 2},
    };
    // The S curve is t * t * (3 - 2 * t), which gives 0.15625 at 0.25. The rising exponential fits
    // 2^(10 * (t - 1)) - 0.001, so 0.03025 at 0.5, while the falling one has no such offset. A t
    // of 1.7 gives the end value.
    for (const auto &[type, start, end, t, value] : cases)
        EXPECT_NEAR(CDFloatInterpolator(type, start, end).interpolate(t), value, 1e-6) << int(type) << " at " << t;
}

TEST_F(Modifiers, aFadeIsHeardOnItsCurve) {
    engine->playSound(0, 0, 1, 0, 1, true);
    const auto fader = make<CDSoundEngineFader>(engine.get(), CDInterpolation::sCurve, 0, 1);
    for (int step = 0; step <= 10; ++step) {
        const double t = step / 10.0;
        fader->modify(float(t));
        EXPECT_NEAR(level(), 1000 * t * t * (3 - 2 * t), 1) << t;
    }
    // A new end value takes effect at the next modify(), not at once.
    fader->setEndValue(0.2f);
    EXPECT_EQ(fader->endValue(), 0.2f);
    fader->modify(1);
    EXPECT_EQ(level(), 200);
}

// The rising exponential curve starts a little below 0, which OpenAL doesn't take.
TEST_F(Modifiers, risesFromSilence) {
    engine->playSound(0, 0, 1, 0, 1, true);
    // At 0.001 the curve gives about 0.00098 - 0.001, just under 0.
    make<CDSoundEngineFader>(engine.get(), CDInterpolation::exponential, 0, 1)->modify(0.001f);
    EXPECT_EQ(level(), 0);
}

TEST_F(Modifiers, moveWhatTheyAreMadeForAndStopIt) {
    const auto source = engine->soundSourceForSound(0, 0);
    // The sound lasts only a second. Looping makes sure that it ends through the fader and not by
    // itself.
    source->setLooping(true);
    source->play();
    const auto panner = make<CDSoundSourcePanner>(source.get(), CDInterpolation::linear, -1, 1);
    panner->modify(0.25f);
    EXPECT_EQ(source->pan(), -0.5f);
    EXPECT_EQ(panner->targetProperty(), -0.5f);
    make<CDSoundSourcePitchBender>(source.get(), CDInterpolation::linear, 1, 2)->modify(0.5f);
    EXPECT_EQ(source->pitch(), 1.5f);

    const auto fader = make<CDSoundSourceFader>(source.get(), CDInterpolation::linear, 1, 0);
    fader->modify(0.25f);
    EXPECT_EQ(level(), 750);
    // Reaching the end of the fade leaves the source playing at gain 0. It stops only once
    // setStopTargetWhenComplete(true) is set and modify(1) comes again.
    fader->modify(1);
    EXPECT_TRUE(source->isPlaying());
    fader->setStopTargetWhenComplete(true);
    fader->modify(1);
    EXPECT_FALSE(source->isPlaying());
}
