#pragma once

#include <cstddef>
#include <cstdint>

// The wizard contest on the wire.
namespace Dunmarrow::GameNet {

inline constexpr int kWizardTurns = 10;

#pragma pack(push, 1)

struct SWizardCharInfo {
    std::uint64_t roleId; // 0 for a robot
    char name[24];        // may fill its field
    std::uint8_t gender;
    std::uint16_t level;
    std::uint16_t captainId;
    std::int32_t turnTimes[kWizardTurns]; // milliseconds
    std::int32_t battleValue;
};

struct SSCWizardAward {
    std::int32_t rank; // among the ten
    std::int32_t score;
    std::int32_t milliseconds;
    std::uint16_t place; // in the ranking of all
};

#pragma pack(pop)

static_assert(sizeof(SWizardCharInfo) == 81 && offsetof(SWizardCharInfo, turnTimes) == 37);
static_assert(sizeof(SSCWizardAward) == 14);

} // namespace Dunmarrow::GameNet
