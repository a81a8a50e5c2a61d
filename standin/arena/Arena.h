#pragma once

#include "standin/Player.h"

namespace standin {

// A ladder of the player and the others. The challenges of the day are among TodaysAttempts.
struct Arena {
    int place = 0;                     // 0 until he first looks in while it is open to him
    std::vector<std::uint64_t> rivals; // the ids of the others, the best first; he stands between them
    Moment nextChallenge = 0;

    REMEMBERED(Arena, place, rivals, nextChallenge)
};

} // namespace standin
