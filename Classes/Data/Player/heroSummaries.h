#pragma once

#include "Classes/Common/fit.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>
#include <span>

namespace Dunmarrow::Data {

// Of all heroes that another player shows.
inline int battleValueOf(std::span<const GameNet::SHeroSummary> heroes) {
    std::int64_t sum = 0;
    for (const GameNet::SHeroSummary &hero : heroes)
        sum += hero.heroId != 0 ? hero.battleValue : 0;
    return fit<int>(sum);
}

} // namespace Dunmarrow::Data
