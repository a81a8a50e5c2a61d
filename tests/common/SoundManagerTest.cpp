/*
 * Checks the choice, mixing and volume of music and effects by listening to the rendered output,
 * and then the sound table of the package. The suite writes a table and matching sound files once
 * and loads them into the global data manager. Each file's loudness equals its id, so level()
 * tells which sounds are playing: 1 and 10 together give 11. Rendering 30'000 outlasts a file of
 * 20'000, which leaves only looping sounds audible.
 */
#include "Classes/Game/CSoundManager.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SoundTable.h"
#include "Classes/Game/SearchPaths.h"
#include "engine/files/CCFileUtils.h"
#include "platform/SoundFile.h"
#include "tests/support/Listening.h"
#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

namespace {

using Dunmarrow::CSoundManager;
using orvel2d::CCFileUtils;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A table of five sounds, each as loud as its id says.
class SoundManager : public Listening {
protected:
    static void SetUpTestSuite() {
        s_folder = new TemporaryFolder;
        std::filesystem::create_directories(s_folder->path() + "sound/ios");
        TableFile table;
        for (const auto &[id, loops] : {std::pair{1, 0}, {2, 1}, {10, 0}, {20, 1}, {40, 1}}) {
            const std::string name = std::to_string(id) + ".wav";
            writeLevel(*s_folder, "sound/ios/" + name, id / 1000.0, 20'000);
            table.row(id, "w", "a", name, loops);
        }
        // A row without a file, for effects that are listed but cannot be played.
        table.row(100, "w", "a", "", 0);
        s_folder->write("data/GameSound.dat", table.bytes());
        CCFileUtils::sharedFileUtils()->setSearchPaths({s_folder->path()});
        // The files were written below sound/ios, so the platform has to match for them to be
        // found.
        PlatformType = IosPlatform;
        testing::internal::CaptureStdout(); // no other table is there
        Dunmarrow::CGameDataManager::getInstance().InitAllData();
        testing::internal::GetCapturedStdout();
    }
    static void TearDownTestSuite() {
        CCFileUtils::purgeFileUtils();
        delete s_folder;
    }

    SoundManager() {
        // The settings are global, so each test starts from full volume, where a level equals the
        // id; the manager has to be told of them.
        MusicEnabled = EffectsEnabled = 1;
        MusicVolume = EffectsVolume = 100;
        manager.ApplyVolume();
    }
    ~SoundManager() override {
        MusicVolume = EffectsVolume = 50;
        MusicEnabled = EffectsEnabled = 1;
    }

    CSoundManager manager;

private:
    static inline TemporaryFolder *s_folder;
};

} // namespace

TEST_F(SoundManager, musicGoesOnWhenItIsAskedForAgain) {
    manager.playMusic(20);
    EXPECT_EQ(level(), 20);
    // This runs past the end of the file, so music that is still heard must have looped.
    platform::SoundDevice::render(30'000);
    manager.playMusic(20);
    // Id 0 leaves the current music alone.
    manager.playMusic(0);
    EXPECT_EQ(level(), 20);
    manager.playMusic(40);
    EXPECT_EQ(level(), 40);

    MusicEnabled = 0;
    // While music is off, a request is ignored, but what already plays goes on.
    manager.playMusic(20);
    EXPECT_EQ(level(), 40);
    MusicEnabled = 1;
    testing::internal::CaptureStdout();
    // An unknown id is reported and does not stop the current music either.
    manager.playMusic(7);
    EXPECT_THAT(testing::internal::GetCapturedStdout(),
                HasSubstr("can't find the music ID} [func=playMusic,line=138]"));
    EXPECT_EQ(level(), 40);
    manager.playMusic(10); // no loop
    platform::SoundDevice::render(30'000);
    EXPECT_EQ(level(), 0);
}

TEST_F(SoundManager, effectsPlayOverEachOther) {
    manager.playEffect(1);
    manager.playEffect(10);
    // Id 7 is not in the table and 100 has no file, so neither adds to the level.
    manager.playEffect(7);
    manager.playEffect(100); // has no file
    EXPECT_EQ(level(), 11);
    // Switching effects off keeps new ones from starting; those already playing run to their end.
    EffectsEnabled = 0;
    manager.playEffect(10);
    EXPECT_EQ(level(), 11);
    platform::SoundDevice::render(30'000);
    EXPECT_EQ(level(), 0);
}

TEST_F(SoundManager, onlyPlayingIsSupported) {
    LogLines log;
    // An unknown first argument is ignored silently, whereas the known ones 0 and 1 with an action
    // other than 1 log an assertion.
    manager.handSound(5, 1, 1);
    EXPECT_THAT(log.take(), IsEmpty());
    manager.handSound(0, 1, 2);
    manager.handSound(1, 20, 3);
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("ASSERT: {handSound"), HasSubstr("ASSERT: {handSound")));
    EXPECT_EQ(level(), 0);
    manager.handSound(0, 1, 1);
    manager.handSound(1, 20, 1);
    EXPECT_EQ(level(), 21);
}

TEST_F(SoundManager, volumesAreCutAndHeardAtOnce) {
    manager.playMusic(20);
    const struct {
        // Volumes are cut to 0 to 100. Music 20 at 50 percent and effect 10 at 100 give 10 + 10 =
        // 20; then -5 and 150 become 0 and 100 and leave 10; then 150 and -1 leave the music's 20.
        int music, effects, kept[2], level;
    } cases[] = {{50, 100, {50, 100}, 20}, {-5, 150, {0, 100}, 10}, {150, -1, {100, 0}, 20}};
    for (const auto &[music, effects, kept, heard] : cases) {
        // The effect starts before the volumes change, which shows that sounds already playing
        // follow along.
        manager.playEffect(10);
        SetMusicVolume(music);
        SetEffectVolume(effects);
        EXPECT_EQ(MusicVolume, kept[0]);
        EXPECT_EQ(EffectsVolume, kept[1]);
        EXPECT_EQ(level(), heard);
        // Lets the effect end, or it would add to the next round's level.
        platform::SoundDevice::render(30'000);
    }
}

TEST_F(SoundManager, settingsAreHeardFromTheStart) {
    // The file holds four 32-bit numbers: two switches, then the music and effect volumes. Half of
    // 20 and 80 percent of 10 give the expected 10 + 8.
    const std::int32_t settings[] = {1, 1, 50, 80};
    folder.write("Music.bin", {reinterpret_cast<const char *>(settings), sizeof settings});
    RootWritePath = folder.path();
    readMusicSettings();
    ApplySoundVolume();
    manager.playMusic(20);
    manager.playEffect(10);
    EXPECT_EQ(level(), 10 + 8);
}

TEST_F(SoundManager, preloadsEffectsAndCountsAllRows) {
    g_iSoundPreloadCount = 0;
    preloadAllSoundEffect();
    // All six rows count, including the looping ones and the one without a file, so the progress
    // can reach the number of rows.
    EXPECT_EQ(g_iSoundPreloadCount, 6);
    EXPECT_EQ(g_iLoadingStage, LoadingSounds);
}

TEST_F(SoundManager, everyPlatformHasItsFolder) {
    const std::pair<int, const char *> cases[] = {
        {1, "sound/win/a.wav"}, {2, "sound/android/a.wav"}, {3, "sound/ios/a.wav"}, {4, nullptr}};
    for (const auto &[platform, path] : cases) {
        PlatformType = platform;
        EXPECT_STREQ(GetSoundPath("a.wav"), path);
    }
    // The loop has left platform 4, which has no folder, so both requests must stay silent.
    manager.playEffect(1);
    manager.playMusic(20);
    EXPECT_EQ(level(), 0);
    // The suite sets the platform only once, so it has to be put back for the tests that follow.
    PlatformType = IosPlatform;
}

// The game's own table and sounds.
TEST(SoundPackage, holdsEverySoundThatTheGameNames) {
    initializePaths();
    CCFileUtils *files = CCFileUtils::sharedFileUtils();
    // A table of its own, because the manager may still hold the small one from the suite above.
    Dunmarrow::CSoundBaseData table;
    ASSERT_TRUE(table.LoadDataFile(files->fullPathForFilename("data/GameSound.dat").c_str()));
    // The row number is checked before the lookup, and the loop ends at the last row, at 1000 or
    // at a null row.
    for (unsigned int i = 0;
         const auto *sound = i < 1000 && int(i) < table.GetSoundBaseDataNum() ? table.getSoundByArray(i) : nullptr;
         ++i) {
        const auto file = platform::SoundFile::open(files->fullPathForFilename(GetSoundPath(sound->file)));
        ASSERT_TRUE(file) << sound->file;
        // Looping sounds, the music, are stereo; the others have one channel.
        EXPECT_EQ(file->channels(), sound->loop != 0 ? 2 : 1) << sound->file;
    }
    // Music has to loop, or it would fall silent after one pass; the effects below must not, or
    // they would never end.
    for (const int music : {1, 6, 7, 8, 9, 10, 17, 19, 30})
        EXPECT_NE(table.GetSoundBaseDataByMap(music)->loop, 0) << music;
    for (const int effect : {2, 3, 4, 11, 12, 14, 16, 18, 20, 21, 22, 24, 28, 29, 31, 33, 34, 35, 36, 37, 38, 51, 52})
        EXPECT_EQ(table.GetSoundBaseDataByMap(effect)->loop, 0) << effect;
    CCFileUtils::purgeFileUtils();
}
