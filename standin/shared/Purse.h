#pragma once

#include "standin/Player.h"
#include "standin/shared/Reward.h"

namespace standin {

// The player's money of every kind. Read it here; change it only by the functions below.
struct Purse {
    int gold = 0;
    int diamonds = 0;
    int quizScore = 0;
    int merit = 0;
    int honour = 0;
    int reputation = 0;
    int donationPoints = 0;
    std::int64_t goldEverGained = 0;

    REMEMBERED(Purse, gold, diamonds, quizScore, merit, honour, reputation, donationPoints, goldEverGained)
};

// The client never works out gold and diamonds itself, so it is told the new sum at once; the other kinds it keeps up
// with on its own. Who can't pay is refused.
void pay(Player &player, Kind money, std::int64_t price);
void gain(Player &player, Kind money, std::int64_t amount);

int roomFor(Player &player, Kind money); // until the sum is at its end

// Counts the difference like those two, but tells nobody.
void setMoney(Player &player, Kind money, std::int64_t sum);

} // namespace standin
