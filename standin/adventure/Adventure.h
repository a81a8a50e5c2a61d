#pragma once

#include "standin/Player.h"

#include <array>
#include <set>

namespace standin {

// The chests of the map that he has opened.
struct StarRewards {
    std::set<int> taken; // positions in BattleLvReward

    REMEMBERED(StarRewards, taken)
};

// Today's run of the crazy adventure. A reset begins all of it anew, and counts itself.
struct CrazyRun : Daily {
    int floor = 1;
    int stage = 1; // 4 behind the last floor
    int resets = 0;
    std::vector<int> stars{}; // of each stage that is won
    int spentStars = 0;
    std::array<int, 6> buffs{}; // percent, by the property
    std::set<int> boxesTaken{}; // positions in BattleLvReward

    int starsWon() const;
    int starsOfFloor(int which) const;

    REMEMBERED(CrazyRun, floor, stage, resets, stars, spentStars, buffs, boxesTaken)
};

// The floors that he has won with all their stars, in any run.
struct PerfectFloors {
    std::uint64_t bits = 0; // the lowest is the first floor

    REMEMBERED(PerfectFloors, bits)
};

} // namespace standin
