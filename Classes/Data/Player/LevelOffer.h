#pragma once

#include <cstdint>
#include <vector>

namespace Dunmarrow::Data {

class CEquip;
class CHero;

// What a button sells: levels, and the gold for all of them. The server does the same sums.
struct LevelOffer {
    int levels = 0; // 0 only where the tables end
    std::int64_t price = 0;
};

// The next level, whatever it costs, and up to `mostLevels` as the player's own level and his gold allow.
LevelOffer levelsFor(const CHero &hero, int mostLevels);
// Likewise, and without an end, for pieces that rise in turn, a level each.
LevelOffer levelsFor(const std::vector<const CEquip *> &pieces);

} // namespace Dunmarrow::Data
