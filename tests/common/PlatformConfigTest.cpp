/*
 * Checks how Platform.json and localization/config.json together fill the global settings. read()
 * clears the globals, writes both files into a temporary folder on the search path, runs the
 * reader and returns its console output. The tests then compare the globals, and for bad input
 * also the complaint. Since the results are global, the fixture clears them again at the end, so
 * that later tests do not see them.
 */
#include "Classes/Common/PlatformConfig.h"

#include "engine/files/CCFileUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using orvel2d::CCFileUtils;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class PlatformConfig : public testing::Test {
protected:
    PlatformConfig() { CCFileUtils::sharedFileUtils()->addSearchPath(folder.path()); }
    ~PlatformConfig() override {
        forget();
        CCFileUtils::purgeFileUtils();
    }

    // FreshmanStatus and PlatformSetNames are not cleared here; objectsFillTheirValues relies on
    // that to show that the reader itself sets them back.
    static void forget() {
        PlatformName.clear();
        g_nPlatformId = g_nUseHost = 0;
        LoginServerAddress = {};
        MultiPlatformKey = false;
        Chat = {};
        HeroScale = {};
        LevelFunctionLimit = {};
        BuffShowStatus = {};
        KillBossMissionID = 0;
    }

    // Gives what was said on the console.
    std::string read(const std::string &platform, const std::string &config) {
        forget();
        folder.write("Platform.json", platform);
        folder.write("localization/config.json", config);
        testing::internal::CaptureStdout();
        readPlatformConfig();
        std::fflush(stdout);
        return testing::internal::GetCapturedStdout();
    }

    TemporaryFolder folder;
};

// One login server on the port.
std::string servers(const std::string &list, int port) {
    // Gives a bare member without outer braces, so that callers can join several with commas
    // inside one object.
    return '"' + list + R"(": [{"Ip": "127.0.0.1", "host": "localhost", "Port": )" + std::to_string(port) + "}]";
}

} // namespace

TEST_F(PlatformConfig, platformChoosesIdAndServers) {
    // "abc" is no full name here but gets 14 from "abcd", which begins with it. "ab" gets 3,
    // although "abcd" begins with it too.
    const std::string config = R"({"PlatformInfo": [{"PlatformName": "ab", "PlatformID": 3},
        {"PlatformName": "abcd", "PlatformID": 14}], )" +
                               servers("Ip_Port", 1) + "," + servers("Ip_Port_neiwang", 2) + "," +
                               servers("Ip_Port_unknown", 3) + "}";
    // A listed platform uses Ip_Port, "neiwang" its own list and an unlisted name Ip_Port_unknown.
    // Without any name the servers are those of "neiwang".
    struct {
        const char *platform;
        int id, port;
    } const cases[] = {
        {R"({"PlatformName": "abc", "UseHost": 1})", 14, 1},
        {R"({"PlatformName": "ab"})", 3, 1},
        {R"({"PlatformName": "neiwang"})", 0, 2},
        {R"({"PlatformName": "elsewhere"})", 0, 3},
        {"{}", 0, 2},
    };
    for (const auto &[platform, id, port] : cases) {
        read(platform, config);
        EXPECT_EQ(g_nPlatformId, id) << platform;
        EXPECT_EQ(LoginServerAddress[0].Port, port) << platform;
    }
    EXPECT_STREQ(LoginServerAddress[0].Ip, "127.0.0.1");
    EXPECT_STREQ(LoginServerAddress[0].host, "localhost");
}

TEST_F(PlatformConfig, serversThatDoNotFitAreLeftOut) {
    // The first host has 36 bytes, more than the 31 allowed, 70000 is beyond the highest port
    // 65535, and "b" is no object. The accepted ones close up: ports 2 and 3 stand fourth and
    // fifth in the list but land in places 0 and 1.
    const std::string text = read(R"({"PlatformName": "neiwang"})", R"({"Ip_Port_neiwang": [
        {"Ip": "127.0.0.1", "host": "a-name-that-is-longer-than-its-field", "Port": 1},
        {"Ip": "127.0.0.1", "host": "a", "Port": 70000}, "b", {"Ip": "127.0.0.1", "Port": 2},
        {"Ip": "127.0.0.1", "host": "c", "Port": 3}, {"Ip": "127.0.0.1", "host": "d", "Port": 4},
        {"Ip": "127.0.0.1", "host": "e", "Port": 5}]})");
    EXPECT_THAT(text, HasSubstr(R"(config.json, Ip_Port_neiwang: "host" is not at most 31 bytes long)"));
    EXPECT_EQ(LoginServerAddress[0].Port, 2) << "one without a host fits";
    EXPECT_EQ(LoginServerAddress[1].Port, 3);
}

TEST_F(PlatformConfig, objectsFillTheirValues) {
    read("{}", R"({"MultiPlatformKey": 1, "PlatformSet": {"two": "two", "one": "one"}, "FreshmanStatus": 0,
        "HeroScale": {"Hero_scale": 120}, "BuffShowStatus": {"Buff_None": 1, "Buff_DamageRate_Change": 2},
        "LevelFunctionLimit": {"Open_Achievement": 5, "Open_AllianceEvent": 21}, "Chat": {"ChatGuildInterval": 3},
        "FestivalLimt": {"EndTimesTamp": 5000000000},
        "Group_QQ": {"QQ2": {"key": "0123456789012345678901234567890123456789", "Id": "12345678"}}})");
    // The names keep the order of the file; sorted ones would begin with "one".
    EXPECT_THAT(PlatformSetNames, ElementsAre("two", "one"));
    EXPECT_EQ(FreshmanStatus, 0);
    // The file holds percent: 120 becomes 1.2.
    EXPECT_FLOAT_EQ(HeroScale.Hero_scale, 1.2f);
    // The first and the last buff are checked, because a name out of step with its place would
    // shift one of them.
    EXPECT_EQ(BuffShowStatus.front(), 1);
    EXPECT_EQ(BuffShowStatus.back(), 2);
    EXPECT_EQ(LevelFunctionLimit.Open_Achievement, 5);
    EXPECT_EQ(LevelFunctionLimit.Open_AllianceEvent, 21);
    EXPECT_EQ(Chat.ChatGuildInterval, 3);
    // The file's Chat object leaves this interval out, so it has its default beside the one that
    // was read.
    EXPECT_EQ(Chat.ChatWorldInterval, 10);
    // The value is larger than 32 bits can hold and would come out changed if it were narrowed on
    // the way.
    EXPECT_EQ(FestivalLimt.EndTimesTamp, 5000000000);
    // Asserted first because the lookups below would insert an empty entry for an absent name.
    ASSERT_EQ(QQJoinGroups.size(), 1);
    EXPECT_STREQ(QQJoinGroups["QQ2"].Id, "12345678");
    EXPECT_STREQ(QQJoinGroups["QQ2"].key, "0123456789012345678901234567890123456789");

    // The value 2 does not switch the key on, and the set stays empty although the file names a
    // platform. FreshmanStatus has no entry this time and returns to 1 from the 0 of the first
    // reading.
    read("{}", R"({"MultiPlatformKey": 2, "PlatformSet": {"one": "one"}})");
    EXPECT_FALSE(MultiPlatformKey);
    EXPECT_THAT(PlatformSetNames, IsEmpty());
    EXPECT_EQ(FreshmanStatus, 1);
}

TEST_F(PlatformConfig, damagedFilesLeaveTheDefaults) {
    const std::string good = R"({"KillBossMissionID": 5})";
    // With a bad Platform.json even the good config must not be applied, so the mission id stays
    // 0. The config cut to 20 bytes ends right after the member's name. The last case opens
    // 1048576 arrays, which must be reported as damage instead of using up the stack.
    struct {
        std::string platform, config, line;
    } const cases[] = {
        {"", good, "read json file[Platform.json] error!"},
        {"{\"PlatformName\"", good, "Platform.json is damaged"},
        {"7", good, "Platform.json holds no JSON object"},
        {"{}", "", "read json file[localization/config.json] error!"},
        {"{}", good.substr(0, 20), "config.json is damaged"},
        {"{}", R"({"KillBossMissionID": "5"})", R"(config.json: "KillBossMissionID" is not a whole number)"},
        {"{}", R"({"Chat": []})", R"(config.json: "Chat" is not an object)"},
        {"{}", std::string(1 << 20, '['), "config.json is damaged"},
    };
    for (const auto &[platform, config, line] : cases) {
        EXPECT_THAT(read(platform, config), HasSubstr(line));
        EXPECT_EQ(KillBossMissionID, 0);
        // This default holds even where "Chat" has the wrong type.
        EXPECT_EQ(Chat.ChatWorldInterval, 10);
    }
}
