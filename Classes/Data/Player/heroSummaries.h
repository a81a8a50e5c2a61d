#pragma once

#include "Classes/NetWork/PlayerRecords.h"

#include <algorithm>
#include <cstdint>
#include <span>

namespace Dunmarrow::Data {

// Of all heroes that another player shows.
inline int battleValueOf(std::span<const GameNet::SHeroSummary> heroes) {
    std::int64_t sum = 0;
    for (const GameNet::SHeroSummary &hero : heroes)
        sum += hero.heroId != 0 ? hero.battleValue : 0;
    return static_cast<int>(std::clamp<std::int64_t>(sum, INT32_MIN, INT32_MAX));
}

} // namespace Dunmarrow::Data
