#pragma once

#include "standin/shared/Others.h"

#include <span>

namespace standin {

// What the player and the others are compared by. Theirs follows from their levels, and only those are ranked to whom
// the thing is open.
enum class Ranking { BattleValue, MissionStars, Wizard, CrazyAdventure, Boss };

// A theme keeps the player's own value, and says beside its rules where it is to be had. With 0 he has no place.
//     static const OwnValue s_ownDamage(Ranking::Boss, todaysDamage);
struct OwnValue {
    using Function = std::int64_t (*)(Player &player);
    OwnValue(Ranking ranking, Function valueOf);
};

// Of two with one score the faster is ahead.
std::int64_t wizardValue(int score, int bestMilliseconds);

const Other &bestOther(Ranking ranking);
int placeIn(Player &player, Ranking ranking); // from 1; 0 for none

// For a theme that has an order of its own.
struct Ranked {
    const Other *who;
    std::int64_t value;
    int place;
};
void sendRanked(Player &player, MessageName list, std::span<const Ranked> all, int ownPlace);

} // namespace standin
