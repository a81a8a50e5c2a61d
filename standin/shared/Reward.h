#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

namespace standin {

// What can be given or paid, by the numbers of the tables and the wire.
enum class Kind {
    Hero = 1,
    Item = 2,
    Equip = 3,
    Gold = 4,
    QuizScore = 5, // never an award: the client has no such kind
    Diamonds = 6,
    Souls = 7,     // of a hero
    Fragments = 8, // of a piece of equipment
    Merit = 9,
    Experience = 10,
    Honour = 11,
    Reputation = 12,
    DonationPoints = 13,
};

struct Reward {
    Kind kind{};
    int id = 0;
    int count = 0;

    bool operator==(const Reward &) const = default;
    REMEMBERED(Reward, kind, id, count)
};
using Rewards = std::vector<Reward>;

// A column of kind, id and count, kind, id and count …
Rewards rewardsOf(const TableRow &row, const std::string &column = "rewards", int times = 1);

} // namespace standin
