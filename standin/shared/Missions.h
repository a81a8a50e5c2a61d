#pragma once

#include "standin/Player.h"

#include <map>

namespace standin {

// How far the player is on the map.
struct Missions {
    int current = 10101; // the one to be won next
    int currentElite = 0;
    std::map<int, int> stars; // by the missions that are won

    REMEMBERED(Missions, current, currentElite, stars)
};

struct Attempts {
    int used = 0;
    int resets = 0; // that were bought

    REMEMBERED(Attempts, used, resets)
};

// What he has tried today.
struct TodaysAttempts : Daily {
    static constexpr int kArenaChallenges = 10; // in a day

    std::map<int, Attempts> missions;   // by their ids
    std::map<int, Attempts> activities; // by those of GameActivity
    Attempts arena;
    int festival = 0;

    REMEMBERED(TodaysAttempts, missions, activities, arena, festival)
};

// The message that opens the door of the game.
void sendMissions(Player &player);

} // namespace standin
