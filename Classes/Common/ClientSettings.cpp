#include "Classes/Common/ClientSettings.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/SettingsObject.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Game/CSoundManager.h"
#include "Classes/Game/SearchPaths.h"
#include "engine/base/CCLog.h"
#include "platform/WholeFile.h"

#include <algorithm>
#include <cstddef>
#include <cstdio>
#include <cstring>
#include <string_view>

using Dunmarrow::GameNet::_SGameServerInfo;
using orvel2d::CCLog;

std::int32_t MusicEnabled = 1;
std::int32_t EffectsEnabled = 1;
std::int32_t MusicVolume = 50;
std::int32_t EffectsVolume = 50;

char LoginAccountRecord[72] = "dun0001";
char LoginAccountText[24] = "dun0001";
std::uint8_t LastLoginServerCount = 0;
std::array<_SGameServerInfo, 2> LastLoginServers{};
std::int32_t HasLastLoginInfo = 0;

SClientVersions ClientVersions;
std::string IosURL;
std::string IosAppId;
std::string StoreURL;
std::string BundleId;

#pragma pack(push, 1)
// LoginInfo.bin; it ends after as many servers as it counts.
struct LoginInfo {
    std::uint8_t count;
    char account[sizeof LoginAccountRecord];
    char text[sizeof LoginAccountText];
    std::array<_SGameServerInfo, 2> servers;

    std::size_t size() const { return offsetof(LoginInfo, servers) + count * sizeof servers[0]; }
};
#pragma pack(pop)
static_assert(sizeof(LoginInfo) == 293);

static std::string musicPath() {
    return RootWritePath + "Music.bin";
}

static std::string loginInfoPath() {
    return RootWritePath + "LoginInfo.bin";
}

void readMusicSettings() {
    std::size_t size = 0;
    if (const auto bytes = platform::readWholeFile(musicPath(), size)) {
        std::array values{MusicEnabled, EffectsEnabled, MusicVolume, EffectsVolume};
        std::memcpy(values.data(), bytes.get(), std::min(size, sizeof values) / sizeof values[0] * sizeof values[0]);
        MusicEnabled = values[0];
        EffectsEnabled = values[1];
        MusicVolume = std::clamp(values[2], 0, 100);
        EffectsVolume = std::clamp(values[3], 0, 100);
        if (size < sizeof values)
            CCLog("%s is cut short; what it lacks keeps its value", musicPath().c_str());
    }
    ApplySoundVolume();
}

void writeMusicSettings() {
    const std::array values{MusicEnabled, EffectsEnabled, MusicVolume, EffectsVolume};
    if (!platform::replaceFile(musicPath(), {reinterpret_cast<const char *>(values.data()), sizeof values}))
        CCLog("%s could not be written; the sound settings are kept for this run only", musicPath().c_str());
}

void readLoginInfo() {
    logTrace("read last login info.");
    LoginInfo info{};
    std::size_t size = 0;
    if (const auto bytes = platform::readWholeFile(loginInfoPath(), size)) {
        std::memcpy(&info, bytes.get(), std::min(size, sizeof info));
        info.count = std::min<std::uint8_t>(info.count, info.servers.size());
        if (size >= info.size()) {
            copyStringN(LoginAccountRecord, info.account);
            copyStringN(LoginAccountText, info.text);
            LastLoginServerCount = info.count;
            std::copy_n(info.servers.begin(), info.count, LastLoginServers.begin());
            HasLastLoginInfo = 1;
        } else {
            CCLog("%s is cut short and is not used", loginInfoPath().c_str());
        }
    }
    logTrace("Read LastInfo File done!");
}

// The newest comes first; the one before it stays as the second.
static void rememberServer(const _SGameServerInfo &entered) {
    LastLoginServers[1] = LastLoginServers[0];
    LastLoginServers[0] = entered;
    LastLoginServerCount = std::min(LastLoginServerCount + 1, 2);
}

void writeLoginInfo() {
    logTrace("write login info.");
    if (g_nLastServerIndex < g_gsServerList.size())
        rememberServer(g_gsServerList[g_nLastServerIndex]);

    LoginInfo info{.count = LastLoginServerCount, .account = {}, .text = {}, .servers = LastLoginServers};
    copyStringN(info.account, LoginAccountRecord);
    copyStringN(info.text, LoginAccountText);
    if (info.count > 0)
        CCLog("W>ServerInfo %d", info.servers[0].id);
    if (platform::replaceFile(loginInfoPath(), {reinterpret_cast<const char *>(&info), info.size()}))
        logTrace("save LastInfo File done!");
    else
        CCLog("%s could not be written; the next start won't know this login", loginInfoPath().c_str());
}

// "2.1" is 2.1.0.
static void readVersion(const SettingsObject &settings, const char *key, const char *name,
                        std::array<std::int32_t, 3> &version) {
    char text[24];
    if (!settings.read(key, text))
        return;
    version = {};
    std::sscanf(text, "%d.%d.%d", &version[0], &version[1], &version[2]);
    CCLog("%s version=%d.%d.%d", name, version[0], version[1], version[2]);
}

void readAppInternalConfig() {
    const auto settings = SettingsObject::fromFile("app_internal.json");
    readVersion(settings, "ios_version", "binary", BinaryVersion);
    readVersion(settings, "res_version", "resource", ResourceVersion);
    settings.read("IosURL", IosURL);
    settings.read("IosAppId", IosAppId);
    settings.read("StoreURL", StoreURL);
    settings.read("BundleId", BundleId);
}
