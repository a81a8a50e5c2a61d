#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

// What the client and the servers say to each other at sign-in, as it stands on the wire. A text from a server may fill
// its field to the last byte, without a zero.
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

// Both versions as they stand in SClientVersions, six numbers in one run.
using SVersionNumbers = std::array<std::uint16_t, 6>;

struct StrLoginAccountInfo {
    struct strPlatform_Android {
        char record[1024];
    };
    struct strPlatform_Unknown {
        char account[72];
        char name[24];
        char device[20];
        char unused[908];
    };

    std::uint16_t platformId;
    std::uint16_t one;
    SVersionNumbers versions;
    union {
        strPlatform_Android android; // of any platform with an id
        strPlatform_Unknown unknown;
    };
};

struct _SCSLoadPlayer {
    char account[72];
    std::uint64_t accountId;
    std::int32_t platformId;
    std::int32_t serverId;
    std::uint16_t one;
    SVersionNumbers versions;
};

struct _SCSCreateChar {
    char name[24];
    std::uint8_t figure;
};

#pragma pack(pop)

static_assert(sizeof(StrLoginAccountInfo) == 1040 && offsetof(StrLoginAccountInfo, unknown) == 16);
static_assert(sizeof(_SCSLoadPlayer) == 102 && offsetof(_SCSLoadPlayer, versions) == 90);
static_assert(sizeof(_SCSCreateChar) == 25);
static_assert(sizeof(_SLoginSucInfo) == 86);
static_assert(sizeof(_SGameServerInfo) == 98 && offsetof(_SGameServerInfo, id) == 88);

} // namespace Dunmarrow::GameNet

extern std::vector<Dunmarrow::GameNet::_SGameServerInfo> g_gsServerList; // from the last good reply
extern std::uint32_t g_nLastServerIndex;                                 // of the server last connected
