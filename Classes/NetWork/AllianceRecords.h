#pragma once

#include <cstddef>
#include <cstdint>

namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

// An alliance in a ranking, or among those to join. A text may fill its field: read it with fieldText (TextTools.h).
struct _SSCGuildListData {
    std::uint32_t id;
    char name[27];
    std::uint8_t emblem;
    std::uint8_t level;
    char leaderName[24];
    std::uint16_t memberCount;
    std::uint8_t hasApplied; // the player
    std::uint8_t joinMode;   // 1 at once, 2 by application
};

#pragma pack(pop)

static_assert(sizeof(_SSCGuildListData) == 61 && offsetof(_SSCGuildListData, memberCount) == 57);

} // namespace Dunmarrow::GameNet
