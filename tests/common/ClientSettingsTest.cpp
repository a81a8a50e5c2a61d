/*
 * Writes the settings files for sound, login and versions into a temporary folder, reads them back
 * and compares the global variables they fill. Since those are shared by the whole process,
 * forget() puts them back to their defaults, so that a later match can only come from the file.
 * Short, damaged and half-written files must leave usable values behind.
 */
#include "Classes/Common/ClientSettings.h"

#include "Classes/Common/Paths.h"
#include "Classes/NetWork/LoginInfo.h"
#include "audio/SimpleAudioEngine.h"
#include "engine/files/CCFileUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

using Dunmarrow::GameNet::_SGameServerInfo;
using orvel2d::CCFileUtils;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ClientSettings : public testing::Test {
protected:
    ClientSettings() {
        // Both paths point to the test's folder, so that nothing is read from or written to the
        // player's real files.
        RootWritePath = folder.path();
        CCFileUtils::sharedFileUtils()->addSearchPath(folder.path());
        forget();
    }
    ~ClientSettings() override {
        OrvelSound::SimpleAudioEngine::end(); // it was told the volumes
        CCFileUtils::purgeFileUtils();
    }

    // As at the program's start.
    static void forget() {
        MusicEnabled = EffectsEnabled = 1;
        MusicVolume = EffectsVolume = 50;
        std::strcpy(LoginAccountRecord, "default");
        std::strcpy(LoginAccountText, "default");
        LastLoginServerCount = 0;
        HasLastLoginInfo = NoLastLogin;
        ClientVersions = {};
        IosAppId.clear();
    }

    static std::string log(void (*read)()) {
        testing::internal::CaptureStdout();
        read();
        // Flushes what the C library still buffers, or it would be missing from the captured text.
        std::fflush(stdout);
        return testing::internal::GetCapturedStdout();
    }

    // Plays the part of a login: the chosen server sits in the middle of a list of three, and
    // writeLoginInfo() records it.
    static void enter(std::uint16_t server) {
        g_gsServerList.assign(3, _SGameServerInfo());
        g_gsServerList[1].id = server;
        g_nLastServerIndex = 1;
        writeLoginInfo();
    }

    static std::vector<int> lastServers() {
        std::vector<int> ids;
        for (int i = 0; i < LastLoginServerCount; ++i)
            ids.push_back(LastLoginServers[i].id);
        return ids;
    }

    auto sizeOf(const char *name) const { return std::filesystem::file_size(folder.path() + name); }

    TemporaryFolder folder;
};

// Copies the values as they lie in memory, so the name holds on a little-endian machine.
std::string littleEndian(std::initializer_list<std::int32_t> values) {
    return {reinterpret_cast<const char *>(values.begin()), values.size() * sizeof(std::int32_t)};
}

} // namespace

TEST_F(ClientSettings, soundIsReadAsFarAsItGoes) {
    const std::string whole = littleEndian({0, 7, 20, 400});
    struct {
        std::size_t size;
        std::array<std::int32_t, 4> values;
    } const cases[] = {{16, {0, 7, 20, 100}}, {10, {0, 7, 50, 50}}, {0, {1, 1, 50, 50}}};
    for (const auto &[size, values] : cases) {
        forget();
        folder.write("Music.bin", whole.substr(0, size));
        readMusicSettings();
        EXPECT_EQ((std::array{MusicEnabled, EffectsEnabled, MusicVolume, EffectsVolume}), values) << size;
    }
    EffectsVolume = 30;
    writeMusicSettings();
    forget();
    readMusicSettings();
    EXPECT_EQ(EffectsVolume, 30);
}

TEST_F(ClientSettings, lastServersComeNewestFirst) {
    readLoginInfo();
    EXPECT_EQ(HasLastLoginInfo, NoLastLogin);
    EXPECT_STREQ(LoginAccountRecord, "default");

    std::strcpy(LoginAccountRecord, "someone");
    enter(1);
    // One server takes 98 bytes and everything else 97, so two make 293. The file stays at that
    // size with the third login, as only the newest two are kept.
    EXPECT_EQ(sizeOf("LoginInfo.bin"), 195);
    enter(2);
    enter(3);
    EXPECT_EQ(sizeOf("LoginInfo.bin"), 293);
    EXPECT_THAT(lastServers(), ElementsAre(3, 2));
    // The same server again is not merged with its earlier entry.
    enter(3);
    forget();
    readLoginInfo();
    EXPECT_THAT(lastServers(), ElementsAre(3, 3));
    EXPECT_EQ(HasLastLoginInfo, LastLoginRead);
    EXPECT_STREQ(LoginAccountRecord, "someone");

    // An index outside the list of three must leave the record as it was.
    g_nLastServerIndex = 9;
    writeLoginInfo();
    EXPECT_THAT(lastServers(), ElementsAre(3, 3));
}

TEST_F(ClientSettings, outliveADeathInTheMiddleOfWriting) {
    std::strcpy(LoginAccountRecord, "someone");
    enter(1);
    // Fills both places with server 1. The child writes the same values again, so whichever
    // complete file survives reads the same.
    enter(1);
    // Kills the writer after 200 to 3800 microseconds, to catch it at different points of its
    // work.
    for (int delay = 200; delay < 4000; delay += 200) {
        const pid_t writer = fork();
        if (writer == 0) {
            std::freopen("/dev/null", "w", stdout);
            while (true) {
                enter(1);
                writeMusicSettings();
            }
        }
        usleep(delay);
        kill(writer, SIGKILL);
        // Only after this is the writer certainly gone and the file at rest.
        waitpid(writer, nullptr, 0);
        forget();
        readLoginInfo();
        ASSERT_STREQ(LoginAccountRecord, "someone");
        ASSERT_THAT(lastServers(), ElementsAre(1, 1));
    }
}

TEST_F(ClientSettings, loginIsForThePlayersEyesOnly) {
    enter(1);
    EXPECT_EQ(std::filesystem::status(folder.path() + "LoginInfo.bin").permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(ClientSettings, damagedLoginIsNotUsed) {
    enter(1);
    // 293 is the right length for two servers, so only the content is wrong. The count is cut to 2
    // and the account name to 71 characters.
    std::string content(293, 'x'); // counts 120 servers, and no text ends
    folder.write("LoginInfo.bin", content);
    forget();
    readLoginInfo();
    EXPECT_EQ(LastLoginServerCount, 2);
    EXPECT_EQ(std::string(LoginAccountRecord), std::string(71, 'x'));

    forget();
    // One byte short, the file is not used at all. Its content is kept under another name and the
    // defaults stay.
    folder.write("LoginInfo.bin", content.substr(0, 292));
    readLoginInfo();
    EXPECT_EQ(folder.read("LoginInfo.bin.damaged"), content.substr(0, 292));
    EXPECT_EQ(HasLastLoginInfo, NoLastLogin);
    EXPECT_STREQ(LoginAccountRecord, "default");
}

TEST_F(ClientSettings, versionsMayBeShort) {
    folder.write("app_internal.json", R"({"ios_version": "2.1", "res_version": "3.4.5", "IosAppId": "77"})");
    EXPECT_THAT(log(readAppInternalConfig), HasSubstr("binary version=2.1.0"));
    // The missing third part of "2.1" becomes 0.
    EXPECT_THAT(BinaryVersion, ElementsAre(2, 1, 0));
    EXPECT_THAT(ResourceVersion, ElementsAre(3, 4, 5));
    EXPECT_EQ(IosAppId, "77");
}

TEST_F(ClientSettings, damagedVersionsKeepTheirDefaults) {
    struct {
        const char *content, *line;
    } const cases[] = {
        {"", "read json file[app_internal.json] error!"},
        {R"({"ios_version": "2)", "damaged at byte 18"},
        {"[1]", "no JSON object"},
        {R"({"ios_version": 2})", R"("ios_version" is not a text)"},
        {R"({"ios_version": "1.2.3 and much more than a version"})", R"("ios_version" is not at most 23 bytes long)"},
    };
    // The second text breaks off after 18 bytes, which is the position reported. No case may
    // change the version, so there is no forget() in between.
    for (const auto &[content, line] : cases) {
        folder.write("app_internal.json", content);
        EXPECT_THAT(log(readAppInternalConfig), HasSubstr(line));
        EXPECT_THAT(BinaryVersion, ElementsAre(1, 0, 0));
    }
}
