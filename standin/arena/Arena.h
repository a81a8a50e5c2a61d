#pragma once

#include "standin/Player.h"

namespace standin {

// The challenges of the day are among TodaysAttempts.
struct Arena {
    int place = 0; // 0 until he first looks in
    Moment nextChallenge = 0;

    REMEMBERED(Arena, place, nextChallenge)
};

} // namespace standin
