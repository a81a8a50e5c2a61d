#pragma once

#include <cstddef>
#include <cstdint>

// What players and the server say, as it stands on the wire and in the lists of ChatHistory.h. Names and texts may fill
// their field to the last byte, without a zero: read them with fieldText (TextTools.h).
namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

// Between two friends.
struct _SChatInfo {
    std::uint64_t roleId; // of the other one
    char text[120];
};

struct SChatWorld {
    std::uint64_t roleId;
    char name[24];
    std::uint8_t gender;
    std::uint16_t level;
    std::int32_t battleValue; // of the formation
    std::int32_t time;        // seconds since 1970
    char text[120];
};

// A player was lucky. The type chooses the row of the notice table that says it.
struct S_Net_WorldNotice {
    std::uint8_t type;
    char name[24];
    std::uint16_t value; // a hero for types 1 and 4, a piece of equipment for 2, a number for 5
};

struct SGMNoticeInfo {
    std::int32_t seconds; // that it is shown
    char text[300];
};

#pragma pack(pop)

static_assert(sizeof(_SChatInfo) == 128 && sizeof(SChatWorld) == 163 && offsetof(SChatWorld, text) == 43);
static_assert(sizeof(S_Net_WorldNotice) == 27 && sizeof(SGMNoticeInfo) == 304);

} // namespace Dunmarrow::GameNet
