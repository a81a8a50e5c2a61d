#pragma once

#include "standin/Player.h"

namespace standin {

// One summon for diamonds is free every 24 hours, and a few for gold each day.
struct FreeDiamondSummon {
    Moment next = 0;

    REMEMBERED(FreeDiamondSummon, next)
};

struct FreeGoldSummons : Daily {
    int used = 0;

    REMEMBERED(FreeGoldSummons, used)
};

} // namespace standin
