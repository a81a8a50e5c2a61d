/*
 * Plays music and effects through the shared SimpleAudioEngine and measures the sum of both in the
 * rendered output. The tests cover volumes, unreadable and absurd files, a restart after end(),
 * and the reuse of buffer numbers by CDBufferManager. The last one runs in a process of its own,
 * where OpenAL finds no device, and checks that each call still returns.
 */
#include "audio/SimpleAudioEngine.h"

#include "audio/CDBufferManager.h"
#include "audio/CDSoundEngine.h"
#include "engine/files/CCFileUtils.h"
#include "tests/support/Listening.h"

namespace {

using orvel2d::CCFileUtils;
using OrvelSound::SimpleAudioEngine;

class SimpleAudio : public Listening {
protected:
    // With the folder on the search path, the tests can use bare names such as "music.wav".
    SimpleAudio() { CCFileUtils::sharedFileUtils()->addSearchPath(folder.path()); }
    // Drops the shared file utilities together with the search path, which would otherwise still
    // name this test's folder in the next one.
    ~SimpleAudio() override { CCFileUtils::purgeFileUtils(); }

    static SimpleAudioEngine *engine() { return SimpleAudioEngine::sharedEngine(); }
};

} // namespace

TEST_F(SimpleAudio, theTwoVolumesAreIndependentAndCut) {
    writeLevel(folder, "music.wav", 0.2, 20'000);
    writeLevel(folder, "effect.wav", 0.1, 20'000);
    engine()->playBackgroundMusic("music.wav", true);
    engine()->playEffect("effect.wav", true);
    const struct {
        float music, effects;
        int level;
    } cases[] = {{1, 1, 300}, {0.5f, 1, 200}, {0.5f, 0.5f, 150}, {9, -1, 200}, {-0.2f, 1.5f, 100}};
    // Music is worth 200 and the effect 100 at full volume. Volumes are cut to 0 to 1: with 9 and
    // -1 the music plays at 1 and the effect at 0, which leaves 200.
    for (const auto &[music, effects, heard] : cases) {
        engine()->setBackgroundMusicVolume(music);
        engine()->setEffectsVolume(effects);
        EXPECT_EQ(level(), heard) << music << " " << effects;
    }
}

TEST_F(SimpleAudio, whatCannotBeReadIsSilent) {
    // A RIFF header without a single chunk after it.
    folder.write("damaged.wav", "RIFF....WAVE");
    for (const char *name : {"missing.wav", "damaged.wav", ""}) {
        EXPECT_EQ(engine()->playEffect(name), CD_SOUND_REFUSED);
        engine()->playBackgroundMusic(name, true);
        engine()->preloadEffect(name);
        EXPECT_EQ(level(), 0);
    }
}

// Rates, widths and lengths that no file has: they may sound odd, and do no harm.
TEST_F(SimpleAudio, absurdHeadersDoNoHarm) {
    writeLevel(folder, "whole.wav", 0.1, 3000);
    const std::string whole = folder.read("whole.wav");
    // A plain PCM wave has a header of 44 bytes. Each of them is replaced in turn by four extreme
    // values, which makes 176 files.
    for (std::size_t at = 0; at < 44; ++at) {
        for (const char byte : {'\0', '\1', '\x7F', '\xFF'}) {
            std::string content = whole;
            content[at] = byte;
            const std::string path = folder.write("absurd" + std::to_string(at) + byte, content);
            engine()->playEffect(path);
            engine()->playBackgroundMusic(path, true);
            // Rendering makes the mixer work on the odd sound, which starting it alone would not
            // do.
            platform::SoundDevice::render(500);
        }
    }
    // Whatever still plays has to stop first, or it would add to the 0.1 expected from the intact
    // file.
    engine()->stopBackgroundMusic();
    engine()->stopAllEffects();
    engine()->playEffect("whole.wav");
    EXPECT_NEAR(platform::SoundDevice::render(1)[0], 0.1, 1e-3);
}

TEST_F(SimpleAudio, startsAnewAfterItsEnd) {
    writeLevel(folder, "music.wav", 0.2, 20'000);
    for (int round = 0; round < 2; ++round) {
        engine()->playBackgroundMusic("music.wav", true);
        engine()->playEffect("music.wav", true);
        EXPECT_EQ(level(), 400);
        SimpleAudioEngine::end();
        // A second end() in a row must do nothing, and the next round must get a working engine
        // again.
        SimpleAudioEngine::end();
        EXPECT_EQ(level(), 0);
    }
}

TEST_F(SimpleAudio, buffersAreUsedAgain) {
    const auto soundEngine = orvel2d::StrongRef<CDSoundEngine>::adopt(new CDSoundEngine);
    CDBufferManager buffers(soundEngine);
    const auto path = [this](int number) { return writeLevel(folder, std::to_string(number) + ".wav", 0.1, 10); };
    // Without permission to load, an unknown file gives -1. Loaded files get 0, 1, 2 in order, and
    // a known path gets its old number. The missing file uses up no number, and the one that
    // path(1) gives back goes to path(3).
    EXPECT_EQ(buffers.bufferForFile(path(0), false), -1);
    EXPECT_EQ(buffers.bufferForFile(path(0), true), 0);
    EXPECT_EQ(buffers.bufferForFile(path(1), true), 1);
    EXPECT_EQ(buffers.bufferForFile(path(0), true), 0);
    EXPECT_EQ(buffers.bufferForFile(folder.path() + "missing.wav", true), -1);
    EXPECT_EQ(buffers.bufferForFile(path(2), true), 2);
    buffers.releaseBufferForFile(path(1));
    buffers.releaseBufferForFile(folder.path() + "missing.wav");
    EXPECT_EQ(buffers.bufferForFile(path(3), true), 1);
}

// Everything still works, but for the sound.
TEST(SimpleAudioDeathTest, aMachineWithoutADeviceIsSilentInOneLine) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // a program of its own, which looks for devices anew
    setenv("ALSOFT_DRIVERS", "wave", 1);            // writes to a file, and has none
    const auto play = [] {
        const TemporaryFolder folder;
        const std::string path = writeLevel(folder, "sound.wav", 0.2, 20'000);
        bool isSilent = true;
        // Two rounds, yet the pattern below allows just one line of output, so the second start
        // must not repeat the notice.
        for (int round = 0; round < 2; ++round) {
            SimpleAudioEngine *engine = SimpleAudioEngine::sharedEngine();
            engine->setEffectsVolume(0.5f);
            engine->preloadEffect(path);
            engine->playBackgroundMusic(path, true);
            engine->pauseBackgroundMusic();
            engine->resumeBackgroundMusic();
            isSilent = isSilent && engine->playEffect(path) == CD_SOUND_REFUSED;
            engine->stopAllEffects();
            SimpleAudioEngine::end();
        }
        return isSilent;
    };
    // The result crosses from the child process to this one as its exit code, 0 for silent.
    EXPECT_EXIT(std::exit(play() ? 0 : 1), testing::ExitedWithCode(0), "^This machine has no sound device[^\n]*\n$");
    // The variable was changed in this process too, so later tests need a driver that offers a
    // device.
    setenv("ALSOFT_DRIVERS", "null", 1);
}
