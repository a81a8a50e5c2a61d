/*
 * Loads buffers on a background thread while the main thread plays, renders or destroys the
 * engine, and runs music on a device with its own thread. Completion arrives as a notice, which
 * the tests count with a latch. Afterwards the level of each sound shows whether its data ended up
 * under the right id.
 */
#include "audio/CDAsynchBufferLoader.h"
#include "audio/CDAudioManager.h"
#include "audio/CDSoundEngine.h"
#include "platform/MainQueue.h"
#include "platform/Notices.h"
#include "tests/support/Listening.h"

#include <latch>
#include <thread>

using orvel2d::StrongRef;

namespace {

class SoundEngineThreads : public Listening {
protected:
    // Sounds of the ids first to first + count - 1, each as loud as its id says.
    std::vector<StrongRef<CDBufferLoadRequest>> requests(int first, int count) {
        std::vector<StrongRef<CDBufferLoadRequest>> list;
        for (int id = first; id < first + count; ++id) {
            const std::string path = writeLevel(folder, std::to_string(id) + ".wav", id / 1000.0, 20'000);
            list.push_back(StrongRef<CDBufferLoadRequest>::adopt(new CDBufferLoadRequest(id, path)));
        }
        return list;
    }

    StrongRef<CDSoundEngine> engine = StrongRef<CDSoundEngine>::adopt(new CDSoundEngine);
};

} // namespace

// The table of buffers grows several times while the main thread plays from it.
TEST_F(SoundEngineThreads, loadsInTheBackgroundWhilePlaying) {
    engine->loadBuffer(1, writeLevel(folder, "steady.wav", 0.001, 20'000));
    // One count for each of the two calls below. It is declared before the observer, which refers
    // to it and so must go first.
    std::latch loaded(2);
    const auto observer =
        platform::Notices::observe(kCDN_AsynchLoadComplete, [&](const auto &) { loaded.count_down(); });
    engine->loadBuffersAsynchronously(requests(10, 100));
    engine->loadBuffersAsynchronously(requests(200, 100));
    // Polls instead of waiting, so that playing and loading overlap.
    while (!loaded.try_wait()) {
        EXPECT_LT(engine->playSound(1, 0, 1, 0, 1, false), CD_SOUND_REFUSED);
        // Sound 50 may not be loaded yet, so the result is left unchecked.
        engine->playSound(50, 0, 1, 0, 1, false);
        engine->setMasterGain(0.5f);
        platform::SoundDevice::render(500);
    }
    EXPECT_EQ(engine->asynchLoadProgress(), 1);
    engine->setMasterGain(1);
    // The first and last id of both batches, each heard alone at a level equal to its id.
    for (const int id : {10, 109, 200, 299}) {
        engine->stopAllSounds();
        engine->playSound(id, 0, 1, 0, 1, false);
        EXPECT_EQ(level(), id);
    }
}

TEST_F(SoundEngineThreads, endsInTheMiddleOfLoading) {
    engine->loadBuffersAsynchronously(requests(0, 100));
    // Nothing is checked afterwards: the test passes if letting go of the engine neither crashes
    // nor hangs.
    engine = nullptr;
}

TEST_F(SoundEngineThreads, tellsWhenNothingIsLeftToLoad) {
    std::latch loaded(1);
    const auto observer =
        platform::Notices::observe(kCDN_AsynchLoadComplete, [&](const auto &) { loaded.count_down(); });
    engine->loadBuffersAsynchronously({});
    // This blocks the main thread, so the notice must not depend on the main queue being run.
    loaded.wait();
    EXPECT_EQ(engine->asynchLoadProgress(), 1);
}

// On a device that runs by itself, which here nobody hears.
TEST(MusicThreads, goesOnWhileTheMainThreadIsBusy) {
    const TemporaryFolder folder;
    CDAudioManager *manager = CDAudioManager::sharedManager();
    std::atomic<int> finished = 0;
    manager->setBackgroundMusicCompletionListener([&] { ++finished; });
    const std::string first = writeLevel(folder, "first.wav", 0.1, 30'000);
    const std::string second = writeLevel(folder, "second.wav", 0.1, 30'000);
    for (int i = 0; i < 20; ++i) {
        // Looping is on unless i is a multiple of 3. Every call replaces the music before.
        manager->playBackgroundMusic(i % 2 ? first : second, i % 3);
        manager->rewindBackgroundMusic();
        manager->soundEngine()->stopAllSounds();
        manager->audioSourceForChannel(0)->setVolume(0.5f);
    }
    manager->playBackgroundMusic(first, false);
    // Waits for up to about five seconds. The loop holds the main thread, so it has to run the
    // main queue itself.
    for (int tries = 0; finished == 0 && tries < 500; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        platform::MainQueue::run();
    }
    // Only the last piece played to its end. The ones replaced before must not have been reported.
    EXPECT_EQ(finished, 1);
    // The listener refers to a local variable, so the manager ends before that goes away.
    CDAudioManager::end();
}
