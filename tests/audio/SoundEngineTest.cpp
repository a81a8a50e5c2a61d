/*
 * Drives CDSoundEngine with buffers of constant level and measures the rendered sound in
 * thousandths, so that the sum tells which sounds are playing. The levels 1, 10 and 100 keep the
 * sounds apart: 120 is one loud and two quiet ones. The tests cover the sharing of 32 sources,
 * groups, pausing, muting, sources handed out for keeps, the buffer table and calls with senseless
 * arguments.
 */
#include "audio/CDSoundEngine.h"

#include "audio/CDSoundSource.h"
#include "tests/support/Listening.h"

#include <AL/al.h>

namespace {

using orvel2d::StrongRef;
using platform::SoundDevice::render;

// Frames in a second, and also the sample rate of the buffers.
constexpr int kSecond = 44100;

class SoundEngine : public Listening {
protected:
    // A sound that lasts two seconds and has this level.
    void load(int soundId, int thousandths) {
        // Four seconds' worth of samples are two seconds in stereo. A level of 1000 becomes 32767,
        // full scale.
        const std::vector<std::int16_t> samples(4 * kSecond, std::int16_t(std::lround(thousandths * 32.767)));
        // A failed ASSERT here leaves only load(), and the test that called it goes on.
        ASSERT_TRUE(engine->loadBufferFromData(soundId, samples.data(), AL_FORMAT_STEREO16,
                                               int(samples.size() * sizeof samples[0]), kSecond));
    }
    std::uint32_t play(int soundId, int group = 0) { return engine->playSound(soundId, group, 1, 0, 1, false); }

    StrongRef<CDSoundEngine> engine = StrongRef<CDSoundEngine>::adopt(new CDSoundEngine);
};

} // namespace

TEST_F(SoundEngine, theThirtyThirdSoundCutsOffTheFirst) {
    load(0, 10);
    load(1, 100);
    load(2, 1);
    EXPECT_EQ(engine->sourceTotal(), 32);
    const auto first = play(1);
    // Together with the first sound these take all 32 sources, and none may take the first one's
    // yet.
    for (int i = 0; i < 31; ++i)
        EXPECT_NE(play(0), first);
    EXPECT_EQ(level(), 100 + 31 * 10);
    // With no source free, the oldest sound gives up its own: 100 leaves the sum and 1 comes in.
    EXPECT_EQ(play(2), first);
    EXPECT_EQ(level(), 1 + 31 * 10);
}

TEST_F(SoundEngine, beginsAtOnceAndEndsInTime) {
    load(0, 500);
    // The sound starts after 1234 frames of silence, and the very next frame rendered must already
    // hold it.
    render(1234);
    play(0);
    const auto heard = render(3 * kSecond);
    EXPECT_NEAR(heard[0], 0.5, 1e-3);
    // The output is interleaved stereo, so two seconds fill 4 * kSecond values and this is the
    // last left one. The check for silence leaves one frame of leeway.
    EXPECT_NEAR(heard[4 * kSecond - 2], 0.5, 1e-3);
    EXPECT_EQ(heard[4 * kSecond + 2], 0);
}

TEST_F(SoundEngine, playsAtThePitchGainAndSideAskedFor) {
    load(0, 400);
    // At pitch 2 the two seconds are over in one, and gain 0.5 halves the level of 400.
    engine->playSound(0, 0, 2, 0, 0.5f, false);
    EXPECT_EQ(level(), 200);
    render(kSecond);
    EXPECT_EQ(level(), 0) << "twice as fast, it is over";

    // OpenAL places only mono sounds to a side, so the pan needs a mono buffer. It lasts one
    // second, and only looping keeps it audible after three.
    const std::vector<std::int16_t> mono(kSecond, 16384);
    ASSERT_TRUE(engine->loadBufferFromData(1, mono.data(), AL_FORMAT_MONO16, 2 * kSecond, kSecond));
    engine->playSound(1, 0, 1, -1, 1, true);
    render(3 * kSecond);
    EXPECT_THAT(render(1), testing::ElementsAre(testing::Gt(0.4f), 0));
}

TEST_F(SoundEngine, unloadingSilencesWhoeverPlaysIt) {
    load(0, 10);
    load(1, 100);
    play(0);
    play(1);
    play(0);
    // Both sources that play buffer 0 fall silent, while buffer 1 plays on.
    EXPECT_TRUE(engine->unloadBuffer(0));
    EXPECT_EQ(level(), 100);
    EXPECT_EQ(play(0), CD_SOUND_REFUSED);
    load(1, 200); // in place of what plays
    EXPECT_EQ(level(), 0);
    play(1);
    EXPECT_EQ(level(), 200);
}

TEST_F(SoundEngine, muteKeepsTheGainForLater) {
    load(0, 1000);
    play(0);
    engine->setMasterGain(0.5f);
    EXPECT_EQ(level(), 500);
    engine->setMute(true);
    EXPECT_EQ(level(), 0);
    EXPECT_EQ(engine->masterGain(), 0.5f);
    // A gain set while muted is kept and not heard until the mute is lifted.
    engine->setMasterGain(0.3f);
    EXPECT_EQ(level(), 0);
    engine->setMute(false);
    EXPECT_EQ(level(), 300);
    engine->setEnabled(false);
    EXPECT_EQ(play(0), CD_SOUND_REFUSED);
    EXPECT_EQ(level(), 0);
}

TEST_F(SoundEngine, pausedSoundsGoOnWhereTheyWere) {
    load(0, 10);
    const auto first = play(0);
    play(0);
    engine->pauseSound(first);
    EXPECT_EQ(level(), 10);
    engine->pauseAllSounds();
    EXPECT_EQ(level(), 0);
    // Longer than the sounds last, so they would be over if the pause did not hold their position.
    render(3 * kSecond);
    // This also resumes the sound that was paused on its own before.
    engine->resumeAllSounds();
    EXPECT_EQ(level(), 20);
    engine->stopSound(first);
    engine->resumeSound(first);
    EXPECT_EQ(level(), 10) << "it was stopped, not paused";
}

TEST_F(SoundEngine, aSourceOfOnesOwnIsLeftAlone) {
    load(0, 10);
    load(1, 100);
    // Two sources in all: one goes to own and one remains for playSound(), which must cut off its
    // own last sound rather than touch own.
    engine->defineSourceGroups(std::array{2});
    auto own = engine->soundSourceForSound(1, 0);
    ASSERT_TRUE(own);
    EXPECT_TRUE(own->play());
    EXPECT_EQ(play(0), play(0)) << "only one is left";
    EXPECT_EQ(level(), 110);

    own->setGain(0.4f);
    own->setMute(true);
    EXPECT_EQ(level(), 10);
    own->setMute(false);
    EXPECT_EQ(level(), 50);
    // The gain changes while muted this time, and shows after the mute: 0.2 * 100 + 10 = 30.
    own->setMute(true);
    own->setGain(0.2f);
    own->setMute(false);
    EXPECT_EQ(level(), 30);
    own->setEnabled(false);
    EXPECT_FALSE(own->play());
    EXPECT_EQ(level(), 10);

    // Takes the last source, the one play(0) was using. With both handed out, neither playSound()
    // nor soundSourceForSound() has anything left.
    const auto second = engine->soundSourceForSound(0, 0);
    ASSERT_TRUE(second);
    EXPECT_EQ(play(0), CD_SOURCE_NONE);
    EXPECT_FALSE(engine->soundSourceForSound(0, 0));
    // Letting go of the object gives its source back to the engine.
    own = nullptr;
    EXPECT_NE(play(0), CD_SOURCE_NONE);
}

TEST_F(SoundEngine, aSourceOutlivesItsEngine) {
    load(0, 10);
    const auto own = engine->soundSourceForSound(0, 0);
    own->play();
    // The source does not keep the engine alive. Its methods must still be callable, and then
    // report failure or do nothing.
    engine = nullptr;
    EXPECT_FALSE(own->isPlaying());
    EXPECT_FALSE(own->play());
    own->setGain(0.5f);
    own->setSoundId(0);
    EXPECT_EQ(own->durationInSeconds(), -1);
}

TEST_F(SoundEngine, groupsKeepToTheirSources) {
    load(0, 10);
    load(1, 100);
    // The last group asks for 99 and gets what is left of 32 after 2 and 1, which is 29.
    engine->defineSourceGroups(std::array{2, 1, 0, 99});
    EXPECT_EQ(engine->sourceGroupTotal(), 4);
    // In such a group a new sound is turned away when all sources play, instead of cutting off an
    // old one.
    engine->setSourceGroupNonInterruptible(0, true);
    play(0, 0);
    play(0, 0);
    EXPECT_EQ(play(0, 0), CD_SOURCE_NONE) << "both play";
    play(1, 1);
    EXPECT_EQ(level(), 120);
    EXPECT_EQ(play(0, 2), CD_SOURCE_NONE) << "it has no source";
    for (int i = 0; i < 40; ++i)
        EXPECT_NE(play(0, 3), CD_SOURCE_NONE) << "it has what was left";
    EXPECT_EQ(level(), 120 + 29 * 10);

    // Passing true silences the group's sound and refuses new ones, so the 100 drops out of the
    // sum.
    engine->setSourceGroupEnabled(1, true); // held
    EXPECT_TRUE(engine->sourceGroupEnabled(1));
    EXPECT_EQ(play(1, 1), CD_SOUND_REFUSED);
    EXPECT_EQ(level(), 20 + 29 * 10);
}

TEST_F(SoundEngine, tellsOfItsBuffers) {
    EXPECT_EQ(engine->bufferTotal(), 64);
    // An id beyond the table makes it grow to 16 more than that id: 64 gives 80 and 96 gives 112.
    load(64, 1);
    EXPECT_EQ(engine->bufferTotal(), 80);
    load(96, 1);
    EXPECT_EQ(engine->bufferTotal(), 112);

    const std::vector<std::int16_t> second(44100);
    // 88200 bytes / 4 bytes per stereo frame / 22050 frames a second = 1 second.
    ASSERT_TRUE(engine->loadBufferFromData(3, second.data(), AL_FORMAT_STEREO16, 88200, 22050));
    EXPECT_EQ(engine->bufferDurationInSeconds(3), 1);
    EXPECT_EQ(engine->bufferSizeInBytes(3), 88200);
    EXPECT_EQ(engine->bufferFrequencyInHertz(3), 22050);
    EXPECT_EQ(engine->bufferDurationInSeconds(4), -1);
}

TEST_F(SoundEngine, refusesWhatMakesNoSense) {
    load(0, 10);
    const std::vector<std::int16_t> samples(100);
    EXPECT_FALSE(engine->loadBufferFromData(-1, samples.data(), AL_FORMAT_MONO16, 200, kSecond));
    EXPECT_FALSE(engine->loadBufferFromData(1, nullptr, AL_FORMAT_MONO16, 200, kSecond));
    EXPECT_FALSE(engine->loadBufferFromData(1, samples.data(), 7, 200, kSecond));
    EXPECT_FALSE(engine->loadBufferFromData(1, samples.data(), AL_FORMAT_MONO16, 200, 0));
    EXPECT_FALSE(engine->validateBufferId(1));
    // An unknown sound and an unknown group are told apart by different return values.
    for (const int soundId : {-1, 1, 64, 1'000'000})
        EXPECT_EQ(play(soundId), CD_SOUND_REFUSED) << soundId;
    for (const int group : {-1, 1, 1'000'000})
        EXPECT_EQ(play(0, group), CD_SOURCE_NONE) << group;
    EXPECT_FALSE(engine->unloadBuffer(-1));
    EXPECT_FALSE(engine->unloadBuffer(1'000'000));
    // Callers may pass on what playSound() returned without checking it, so its failure values
    // must be harmless here.
    for (const std::uint32_t source : {0u, CD_SOUND_REFUSED, CD_SOURCE_NONE}) {
        engine->stopSound(source);
        engine->pauseSound(source);
        engine->resumeSound(source);
    }
    load(1, 20); // what went wrong before is nothing to it
    play(1);
    EXPECT_EQ(level(), 20);
}
