#pragma once

#include <cstddef>
#include <cstdint>

namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

// A hero of a ranked player, with all that counts in a fight.
struct SRankHeroInfo {
    struct Skill {
        std::uint16_t unused;
        std::uint16_t level;
    };
    struct Equip {
        std::uint16_t id; // 0: none
        std::uint16_t level;
        std::uint8_t refineLevel;
    };

    std::uint16_t id; // 0: an empty place
    std::uint16_t level;
    std::uint8_t evolutionStep;
    std::uint32_t battleValue;
    std::uint16_t rankUpLevel;
    Skill skills[4];
    Equip equips[4];
    std::uint16_t combinations[4];
};

struct SRankBaseInfo {
    std::uint64_t roleId;
    char name[24]; // may fill its field: read it with fieldText (TextTools.h)
    std::uint8_t gender;
    std::uint16_t level;
    std::uint64_t value; // what the ranking is about
    std::int32_t arenaRank;
    std::uint8_t unused47[5];
    SRankHeroInfo heroes[17]; // by place in the formation
};

#pragma pack(pop)

static_assert(sizeof(SRankHeroInfo) == 55 && sizeof(SRankBaseInfo) == 987 && offsetof(SRankBaseInfo, heroes) == 52);

} // namespace Dunmarrow::GameNet
