#pragma once

#include "standin/Player.h"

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
    int stage = 1;
    int resets = 0;

    REMEMBERED(CrazyRun, floor, stage, resets)
};

} // namespace standin
