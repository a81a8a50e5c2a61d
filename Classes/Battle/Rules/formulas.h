#pragma once

#include "Classes/Battle/Rules/WarTerms.h"
#include "Classes/Data/Player/BattleProps.h"

#include <algorithm>

// The sums of the war that need no fighter to be worked out.

namespace Dunmarrow::Battle {

inline constexpr float kUpperHand = 1.2f, kLowerHand = 0.8f;

// Each of the three races has the upper hand over the next, the last over the first.
constexpr float GetRestraintFactor(int attackerRace, int targetRace) {
    constexpr int kRaces = 3;
    const auto isRace = [](int race) { return race >= 1 && race <= kRaces; };
    if (!isRace(attackerRace) || !isRace(targetRace) || attackerRace == targetRace)
        return 1;
    return targetRace == attackerRace % kRaces + 1 ? kUpperHand : kLowerHand;
}

// The share that a well-timed ultimate adds to its damage or healing.
constexpr float gradeBonus(Grade grade) {
    return grade == PerfectGrade ? 0.3f : grade == GreatGrade ? 0.1f : 0;
}

// 100 percent halve an interval, -100 double it.
constexpr float intervalAtSpeed(float interval, float speedPercent) {
    const float gain = speedPercent / 100;
    return gain > 0 ? interval / (1 + gain) : interval * (1 - gain);
}

// A hero who loses all its life on the way has earned one ultimate, a captain a fifth of one. No wound is worth
// nothing.
constexpr int energyForWound(int damage, int baseMaxHp, bool isCaptain) {
    const float forAllLife = isCaptain ? kFullEnergy / 5 : kFullEnergy;
    return std::max(wholeOf(forAllLife * float(damage) / float(std::max(baseMaxHp, 1))), 1);
}

} // namespace Dunmarrow::Battle

namespace Dunmarrow::Front {

// Seconds until the hero of a slot, from 0, first uses its small skill: they come one after the other.
constexpr float CalculateFixedStartCDs(int slot) {
    return 2 + 0.5f * float(slot);
}

} // namespace Dunmarrow::Front

namespace Dunmarrow::Hero {

// What a bar shows, 0 to 100.
constexpr int calculatePercent(int part, int whole) {
    return whole != 0 ? static_cast<int>(std::clamp(part * 100.0 / whole, 0.0, 100.0)) : 0;
}

// Of a time; one that takes none is over.
constexpr int calculatePercent(float part, float whole) {
    return whole != 0 ? std::clamp(wholeOf(part * 100 / whole), 0, 100) : 100;
}

} // namespace Dunmarrow::Hero
