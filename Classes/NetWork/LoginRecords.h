#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

// What the login server sends, as it stands on the wire. A text may fill its field to the last byte, without a zero.
namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

struct _SLoginSucInfo {
    std::uint32_t result; // 0, or the code of a sign-in error
    std::uint64_t accountId;
    std::uint16_t serverCount; // records of game servers that follow
    char account[72];
};

struct _SGameServerInfo {
    char address[40];
    char host[20];
    char name[28];
    std::uint16_t id = 65535;
    std::uint16_t port;
    std::int32_t state; // the screen shows the text of 255 + state
    std::uint16_t unused;
};

#pragma pack(pop)

static_assert(sizeof(_SLoginSucInfo) == 86);
static_assert(sizeof(_SGameServerInfo) == 98 && offsetof(_SGameServerInfo, id) == 88);

} // namespace Dunmarrow::GameNet

extern std::vector<Dunmarrow::GameNet::_SGameServerInfo> g_gsServerList; // from the last good reply
extern std::uint32_t g_nLastServerIndex;                                 // of the server last connected
