/*
 * Keeps the last account and up to two servers in a file between runs. readLoginInfo fills the
 * globals from it, and writeLoginInfo puts the server just entered in front and writes the globals
 * back. The reading has to come first, or the file would be replaced without the servers it held.
 */
#include "Classes/NetWork/LoginInfo.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/Paths.h"
#include "Classes/Common/TextTools.h"
#include "engine/base/CCLog.h"
#include "platform/WholeFile.h"

#include <algorithm>
#include <cstddef>
#include <cstring>

using Dunmarrow::GameNet::_SGameServerInfo;
using orvel2d::CCLog;

char LoginAccountRecord[72] = "dun0001";
char LoginAccountText[24] = "dun0001";
std::uint8_t LastLoginServerCount = 0;
std::array<_SGameServerInfo, 2> LastLoginServers{};
LastLogin HasLastLoginInfo = NoLastLogin;

#pragma pack(push, 1)
// LoginInfo.bin; it ends after as many servers as it counts.
struct LoginInfo {
    std::uint8_t count;
    char account[sizeof LoginAccountRecord];
    char text[sizeof LoginAccountText];
    std::array<_SGameServerInfo, 2> servers;

    // 97 bytes before the servers and 98 for each: 97, 195 or 293.
    std::size_t size() const { return offsetof(LoginInfo, servers) + count * sizeof servers[0]; }
};
#pragma pack(pop)
static_assert(sizeof(LoginInfo) == 293);

static std::string loginInfoPath() {
    return RootWritePath + "LoginInfo.bin";
}

void readLoginInfo() {
    logTrace("read last login info.");
    LoginInfo info{};
    std::size_t size = 0;
    const auto bytes = platform::readWholeFile(loginInfoPath(), size);
    // A short file leaves the rest of info as initialized; bytes past 293 are ignored.
    std::copy_n(bytes.get(), std::min(size, sizeof info), reinterpret_cast<unsigned char *>(&info));
    // Limited to 2 before size() and the copying below rely on it.
    info.count = std::min<std::uint8_t>(info.count, info.servers.size());
    // A file that counts one server needs 195 bytes. A shorter one is put aside, and no global has
    // been touched.
    if (size >= info.size()) {
        copyStringN(LoginAccountRecord, info.account);
        copyStringN(LoginAccountText, info.text);
        LastLoginServerCount = info.count;
        std::copy_n(info.servers.begin(), info.count, LastLoginServers.begin());
        HasLastLoginInfo = LastLoginRead;
    } else {
        platform::putAside(loginInfoPath());
    }
    logTrace("Read LastInfo File done!");
}

// The newest comes first; the one before it stays as the second.
static void rememberServer(const _SGameServerInfo &entered) {
    // On the first server this moves an empty record, which the count of 1 keeps out of the file.
    LastLoginServers[1] = LastLoginServers[0];
    LastLoginServers[0] = entered;
    LastLoginServerCount = std::min(LastLoginServerCount + 1, 2);
}

void writeLoginInfo() {
    logTrace("write login info.");
    // Index 0 is also out of range while the list is empty; then the servers stay as they are.
    if (g_nLastServerIndex < g_gsServerList.size())
        rememberServer(g_gsServerList[g_nLastServerIndex]);

    LoginInfo info{.count = LastLoginServerCount, .account = {}, .text = {}, .servers = LastLoginServers};
    copyStringN(info.account, LoginAccountRecord);
    copyStringN(info.text, LoginAccountText);
    if (info.count > 0)
        CCLog("W>ServerInfo %d", info.servers[0].id);
    // Only as many servers as counted are written; a failure is logged and the game goes on.
    if (platform::replaceFile(loginInfoPath(), {reinterpret_cast<const char *>(&info), info.size()}))
        logTrace("save LastInfo File done!");
    else
        CCLog("%s could not be written; the next start won't know this login", loginInfoPath().c_str());
}
