/*
 * Plays music and effects through the manager, the facade and single sources, and checks what can
 * be heard. Sounds get their loudness in thousandths, so the sum that level() gives tells which of
 * them play: 110 is music of 100 with an effect of 10. Modes, interruptions, muting and notices of
 * the program's life are then checked by that number. The manager and the audio session are
 * shared, so the fixture sets the mode and the session back after each test.
 */
#include "audio/CDAudioManager.h"

#include "audio/CDAudioInterruptTargetGroup.h"
#include "audio/CDSoundEngine.h"
#include "audio/SimpleAudioFacade.h"
#include "platform/Life.h"
#include "platform/MainQueue.h"
#include "tests/support/Listening.h"

#include <latch>

namespace {

using orvel2d::StrongRef;

class AudioManager : public Listening {
protected:
    ~AudioManager() override {
        platform::AudioSession::setOtherAudioPlaying(false);
        CDAudioManager::configure(CDAudioMode::musicWhenAlone);
    }

    // The loudness is also the file's name, so asking twice writes the same file again. At 20'000
    // the sound is short enough for one render of 44100 to get past its end.
    std::string sound(int thousandths) {
        return writeLevel(folder, std::to_string(thousandths) + ".wav", thousandths / 1000.0, 20'000);
    }
    static CDAudioManager *manager() { return CDAudioManager::sharedManager(); }
    static SimpleAudioEngine *facade() { return SimpleAudioEngine::sharedEngine(); }
};

} // namespace

TEST_F(AudioManager, musicDependsOnTheModeAndOnOthers) {
    using enum CDAudioMode;
    // The last row is a number outside the listed modes; it has to act like musicWhenAlone.
    const struct {
        CDAudioMode mode;
        bool alone, beside;
    } cases[] = {{effectsOnly, false, false}, {effectsAndMusic, true, true}, {musicWhenAlone, true, false},
                 {mediaPlayback, true, true}, {playAndRecord, true, true},   {CDAudioMode(9), true, false}};
    for (const auto &[mode, alone, beside] : cases) {
        for (const bool others : {false, true}) {
            platform::AudioSession::setOtherAudioPlaying(others);
            manager()->setMode(mode);
            manager()->playBackgroundMusic(sound(100), true);
            EXPECT_EQ(manager()->isBackgroundMusicPlaying(), others ? beside : alone) << int(mode) << others;
            // Without this, music of one case could still be playing when the next is checked.
            manager()->stopBackgroundMusic();
        }
    }
}

TEST_F(AudioManager, musicIsPausedResumedAndReplaced) {
    manager()->playBackgroundMusic(sound(100), true);
    EXPECT_EQ(level(), 100);
    manager()->pauseBackgroundMusic();
    EXPECT_EQ(level(), 0);
    manager()->resumeBackgroundMusic();
    EXPECT_EQ(level(), 100);
    manager()->stopBackgroundMusic();
    manager()->resumeBackgroundMusic();
    EXPECT_EQ(level(), 0) << "it was stopped, not paused";
    manager()->playBackgroundMusic(sound(200), true);
    EXPECT_EQ(level(), 200);

    // This is the path that sound(300) writes further down. Until then there is no file, and
    // asking for it also ends the 200 that was playing.
    const std::string late = folder.path() + "300.wav";
    manager()->playBackgroundMusic(late, true);
    EXPECT_EQ(level(), 0);
    EXPECT_FALSE(manager()->isBackgroundMusicPlaying());
    sound(300);
    manager()->playBackgroundMusic(late, true);
    EXPECT_EQ(level(), 300) << "a file that wasn't there is looked for again";
}

TEST_F(AudioManager, tellsWhenMusicHasFinished) {
    int finished = 0;
    // Starts the next piece from within the call. That one loops, so it doesn't finish in turn and
    // the count stays at 1.
    manager()->setBackgroundMusicCompletionListener([&] {
        ++finished;
        manager()->playBackgroundMusic(sound(200), true);
    });
    manager()->playBackgroundMusic(sound(100), false);
    // The order matters: rendering brings the piece to its end, and running the main queue then
    // lets the listener hear of it.
    platform::SoundDevice::render(44100);
    platform::MainQueue::run();
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(level(), 200);
}

TEST_F(AudioManager, muteReachesMusicAndEffects) {
    facade()->playBackgroundMusic(sound(100));
    facade()->playEffect(sound(10), true);
    EXPECT_EQ(level(), 110);
    facade()->setMute(true);
    EXPECT_EQ(level(), 0);
    facade()->playBackgroundMusic(sound(200));
    facade()->playEffect(sound(20), true);
    EXPECT_EQ(level(), 0);
    facade()->setMute(false);
    // Both effects are back, 10 + 20, also the one started while muted.
    EXPECT_EQ(level(), 30) << "music that was asked for meanwhile is loaded, not started";
    facade()->playBackgroundMusic(sound(200));
    facade()->setEnabled(false);
    EXPECT_EQ(level(), 0);
    EXPECT_EQ(facade()->playEffect(sound(10), false), CD_SOUND_REFUSED);
}

TEST_F(AudioManager, aMutedSourceStaysSilentWithAnotherFile) {
    CDLongAudioSource *source = manager()->audioSourceForChannel(1);
    // Muted before there is a file, so loading one must not reset it.
    source->setMute(true);
    source->load(sound(100));
    source->play();
    EXPECT_EQ(level(), 0);
    source->setMute(false);
    EXPECT_EQ(level(), 100);
}

TEST_F(AudioManager, anInterruptionInTheMiddleOfEverything) {
    facade()->playBackgroundMusic(sound(100));
    const auto effect = facade()->playEffect(sound(10), true);
    facade()->playEffect(sound(20), true);
    EXPECT_EQ(level(), 130);

    platform::AudioSession::beginInterruption();
    EXPECT_EQ(level(), 0);
    // What is asked for from here on has to be kept until the interruption ends. The effect of 10
    // is stopped and the one of 20 halved, which makes 100 + 10 = 110 afterwards. Muting and
    // unmuting must not bring the sound back early.
    facade()->preloadEffect(sound(1));
    facade()->stopEffect(effect);
    facade()->setEffectsVolume(0.5f);
    facade()->setMute(true);
    facade()->setMute(false);
    EXPECT_EQ(level(), 0);
    platform::AudioSession::endInterruption();
    EXPECT_EQ(level(), 110) << "all that was asked for meanwhile holds";
    facade()->playEffect(sound(1), true);
    facade()->setEffectsVolume(1);
    // The volume reaches effects that already play: 100 + 20 + 1.
    EXPECT_EQ(level(), 121);
}

// Nobody said that the interruption is over: the first sound that fails finds out.
TEST_F(AudioManager, aRefusedSoundTakesTheContextBack) {
    const std::string path = sound(10);
    facade()->preloadEffect(path);
    // Told to the manager alone; the session has no interruption of its own that could end.
    manager()->audioSessionInterrupted();
    platform::AudioSession::refuseActivation(1);
    // The first effect tries to take the context back and is refused once, so it gets no source.
    // The second succeeds; numbers of playing sounds lie below CD_SOUND_REFUSED.
    EXPECT_EQ(facade()->playEffect(path, true), CD_SOURCE_NONE);
    EXPECT_LT(facade()->playEffect(path, true), CD_SOUND_REFUSED);
    EXPECT_EQ(level(), 10);
}

TEST_F(AudioManager, restsWithTheProgram) {
    using enum CDResignBehavior;
    const struct {
        CDResignBehavior behavior;
        int resting, back;
    } cases[] = {{playOn, 100, 100}, {stopAndResume, 0, 100}, {stop, 0, 0}};
    for (const auto &[behavior, resting, back] : cases) {
        // Started anew for each case, as the one before may have left silence.
        manager()->playBackgroundMusic(sound(100), true);
        manager()->setResignBehavior(behavior, true);
        platform::Notices::post({.name = platform::Life::kWillResignActive});
        EXPECT_EQ(level(), resting);
        platform::Notices::post({.name = platform::Life::kDidBecomeActive});
        EXPECT_EQ(level(), back);
    }
    manager()->playBackgroundMusic(sound(100), true);
    platform::Notices::post({.name = platform::Life::kWillTerminate});
    EXPECT_EQ(level(), 0);
}

TEST_F(AudioManager, isMadeOnceAlsoInTheBackground) {
    // end() takes the state back to none, so the second round starts like the first.
    for (int round = 0; round < 2; ++round) { // the second after an end
        std::latch made(1);
        // The manager must be ready when the notice goes out, as the observer asks for it right
        // there. The latch holds the test until then, since the making goes on in the background.
        const auto observer = platform::Notices::observe(kCDN_AudioManagerInitialised, [&](const auto &) {
            EXPECT_TRUE(manager());
            made.count_down();
        });
        EXPECT_EQ(CDAudioManager::sharedManagerState(), CDAudioManagerState::none);
        CDAudioManager::initAsynchronously(CDAudioMode::effectsOnly);
        CDAudioManager::initAsynchronously(CDAudioMode::mediaPlayback); // too late
        made.wait();
        // Shows that the first request's mode holds: mediaPlayback would allow music.
        EXPECT_FALSE(manager()->willPlayBackgroundMusic());
        EXPECT_EQ(CDAudioManager::sharedManagerState(), CDAudioManagerState::created);
        CDAudioManager::end();
    }
}

TEST_F(AudioManager, hasTwoChannels) {
    EXPECT_TRUE(manager()->audioSourceForChannel(0)->backgroundMusic());
    // Channels are 0 and 1; a number on either side gives null.
    EXPECT_FALSE(manager()->audioSourceForChannel(-1));
    EXPECT_FALSE(manager()->audioSourceLoad(sound(1), 2));
    manager()->audioSourceLoad(sound(50), 1)->play();
    manager()->playBackgroundMusic(sound(100), true);
    EXPECT_EQ(level(), 150);
    manager()->audioSourceForChannel(1)->setEnabled(false);
    // A source that isn't enabled ignores play, so of the 150 only the music's 100 is left.
    manager()->audioSourceForChannel(1)->play();
    EXPECT_EQ(level(), 100);
}

TEST_F(AudioManager, groupsPassOnMuteAndEnabled) {
    const auto group = StrongRef<CDAudioInterruptTargetGroup>::adopt(new CDAudioInterruptTargetGroup);
    CDLongAudioSource *first = manager()->audioSourceForChannel(0), *second = manager()->audioSourceForChannel(1);
    group->addAudioInterruptTarget(first);
    // The group remembers its mute: first gets it now, second on joining.
    group->setMute(true);
    group->addAudioInterruptTarget(second);
    EXPECT_TRUE(first->mute() && second->mute());
    group->removeAudioInterruptTarget(first);
    group->setMute(false);
    group->setEnabled(false);
    // first left before the later calls, so it stays muted and enabled; second followed both and
    // is neither.
    EXPECT_TRUE(first->mute() && first->enabled());
    EXPECT_FALSE(second->mute() || second->enabled());
}
