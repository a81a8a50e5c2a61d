#pragma once

#include "standin/Player.h"

namespace standin {

// Today's turns at the world boss and in the wizard contest.
struct Contests : Daily {
    int bossAttacks = 0;
    int bossRevives = 0;
    int wizardEntries = 0;

    REMEMBERED(Contests, bossAttacks, bossRevives, wizardEntries)
};

} // namespace standin
