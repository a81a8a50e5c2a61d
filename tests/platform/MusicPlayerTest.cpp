/*
 * Plays files of known samples through a sound device that is held and rendered by hand, so each
 * frame heard can be traced to its place in the file. ramp() writes a frame's number as its level,
 * hear() turns levels back into numbers, and count() gives the sequence expected from the start.
 * The end of the music is reported only when the main queue runs, so tests do that themselves.
 */
#include "platform/MusicPlayer.h"

#include "platform/AudioSession.h"
#include "platform/MainQueue.h"
#include "platform/SoundDevice.h"
#include "tests/support/writeSound.h"

#include <gmock/gmock.h>

namespace {

using namespace platform;
using testing::Each;
using testing::FloatNear;

constexpr int kRate = 44100;

// Each frame of the file has a level of its own.
double ramp(int frame, int channel) {
    // Frame 0 has the level 1/1024 and frame 999 has 1000/1024, then it starts over. The level is
    // never 0, which leaves 0 to mean silence; the right side is the left one negated.
    return (channel == 0 ? 1 : -1) * (frame % 1000 + 1) / 1024.0;
}

class Music : public testing::Test {
protected:
    Music() { SoundDevice::hold(); }
    ~Music() override {
        // The player goes before the device is released, so none is left when the device runs by
        // itself again.
        player.reset();
        SoundDevice::release();
    }

    void open(const std::string &path) {
        player = MusicPlayer::open(path);
        ASSERT_TRUE(player);
        player->listen([this] { ++finished; }, [this] { player->play(); });
    }

    // Which frame of the ramp is heard in each place; 0 for silence.
    static std::vector<int> hear(int frames) {
        std::vector<int> heard;
        const auto samples = SoundDevice::render(frames);
        for (std::size_t i = 0; i < samples.size(); i += 2) {
            // A level of 301/1024 comes back as 301. The check below also catches sides that are
            // swapped or mixed.
            heard.push_back(int(std::lround(samples[i] * 1024)));
            EXPECT_NEAR(samples[i + 1], -samples[i], 1e-4) << i / 2;
        }
        return heard;
    }

    TemporaryFolder folder;
    std::unique_ptr<MusicPlayer> player;
    int finished = 0;
};

std::vector<int> count(int frames) {
    std::vector<int> numbers;
    for (int i = 0; i < frames; ++i)
        numbers.push_back(i % 1000 + 1);
    return numbers;
}

} // namespace

TEST_F(Music, loopsWithoutAGap) {
    // Both lengths are multiples of 1000, so the numbers run on evenly over the seam and count()
    // needn't know the length. 132,300 frames are three passes of the longer file and 300 frames
    // more.
    for (const int length : {1000, 44'000}) { // shorter and longer than what is read ahead
        open(writeSound(folder, "ramp.wav", length, ramp));
        player->setNumberOfLoops(-1);
        player->play();
        EXPECT_EQ(hear(3 * kRate), count(3 * kRate)) << length;
        EXPECT_TRUE(player->isPlaying());
    }
}

TEST_F(Music, endsAfterItsLoopsAndCanStartAgain) {
    open(writeSound(folder, "ramp.flac", 30'000, ramp));
    for (const int loops : {0, 2}) {
        finished = 0;
        player->setNumberOfLoops(loops);
        player->play();
        // The number of loops counts repeats after the first pass: 2 gives three passes, or 90,000
        // frames.
        const int length = 30'000 * (loops + 1);
        EXPECT_EQ(hear(length), count(length)) << loops;
        EXPECT_THAT(hear(kRate), Each(0));
        EXPECT_FALSE(player->isPlaying());
        // The end has already been rendered, but the callback waits for the main queue.
        EXPECT_EQ(finished, 0) << "only the main thread calls";
        MainQueue::run();
        EXPECT_EQ(finished, 1);
    }
}

TEST_F(Music, pausesInItsPlaceAndRewinds) {
    open(writeSound(folder, "ramp.wav", 2 * kRate, ramp));
    player->play();
    hear(12'300);
    player->pause();
    EXPECT_THAT(hear(kRate), Each(0));
    EXPECT_FALSE(player->isPlaying());
    player->play();
    // 12,300 frames were heard, so the next is 12,300 % 1000 + 1 = 301; the silent second in
    // between didn't count.
    EXPECT_EQ(hear(3)[0], 301);
    player->rewind();
    EXPECT_EQ(hear(5000), count(5000));
    player->pause();
    // Rewinding a paused player must not start it.
    player->rewind();
    EXPECT_THAT(hear(5000), Each(0));
}

TEST_F(Music, monoIsHeardOnBothSidesAsLoudAsItIs) {
    open(writeLevel(folder, "level.wav", 0.5, kRate, 1));
    player->play();
    EXPECT_THAT(SoundDevice::render(1000), Each(FloatNear(0.5, 1e-4)));
    player->setVolume(0.25);
    // A new volume is reached by degrees, so these frames are thrown away before 0.5 * 0.25 =
    // 0.125 is checked. Below, a volume under zero acts as zero.
    SoundDevice::render(4000); // it gets there softly
    EXPECT_THAT(SoundDevice::render(1000), Each(FloatNear(0.125, 1e-4)));
    player->setVolume(-1);
    SoundDevice::render(4000);
    EXPECT_THAT(SoundDevice::render(1000), Each(0));
}

TEST_F(Music, standsStillWhileItIsInterrupted) {
    open(writeSound(folder, "ramp.wav", 2 * kRate, ramp));
    player->play();
    hear(500);
    AudioSession::beginInterruption();
    EXPECT_THAT(hear(kRate), Each(0));
    AudioSession::endInterruption();
    EXPECT_EQ(hear(1)[0], 501);

    AudioSession::beginInterruption();
    // A pause during the interruption must win over the resuming at its end.
    player->pause(); // the game thought better of it meanwhile
    AudioSession::endInterruption();
    EXPECT_THAT(hear(kRate), Each(0));
}

TEST_F(Music, refusesWhatIsNoMusic) {
    EXPECT_FALSE(MusicPlayer::open(folder.path() + "missing.ogg"));
    EXPECT_FALSE(MusicPlayer::open(writeLevel(folder, "three.wav", 0.1, 100, 3)));
    // A file without frames does open, but looping it endlessly must neither hang nor count as
    // playing.
    open(writeLevel(folder, "nothing.wav", 0, 0));
    player->setNumberOfLoops(-1);
    player->play();
    EXPECT_THAT(hear(kRate), Each(0));
    EXPECT_FALSE(player->isPlaying());
}
