#pragma once

#include "standin/Player.h"

#include <set>

namespace standin {

// What has been claimed on the pages of the events. The carnival, the limited activities and the daily tasks lie with
// their counts, in shared/Counting.h; what may be claimed once a day is a Flag.
struct Claims {
    int signInRow = 0; // today's, from 0
    int loginAwardRow = 0;
    std::uint32_t growthGifts = 0; // bit n: that of level 5 n

    REMEMBERED(Claims, signInRow, loginAwardRow, growthGifts)
};

struct WeeklyClaims : Weekly {
    int storyCompetition = 0;       // a bit for each entry
    std::set<int> battleValueGoals; // ids

    REMEMBERED(WeeklyClaims, storyCompetition, battleValueGoals)
};

struct Auguries : Daily {
    int made = 0;
    Moment next = 0;

    REMEMBERED(Auguries, made, next)
};

} // namespace standin
