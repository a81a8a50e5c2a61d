#pragma once

#include "standin/Player.h"

#include <set>

namespace standin {

// The chests of the map that he has opened.
struct StarRewards {
    std::set<int> taken; // positions in BattleLvReward

    REMEMBERED(StarRewards, taken)
};

} // namespace standin
