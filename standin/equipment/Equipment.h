#pragma once

#include "standin/shared/Bag.h"

namespace standin {

// Whether the piece can rise by one level now: it is below its limit and the player's own level, and he has the gold.
bool canEnhance(Player &player, const Equip &piece);
// A level each, round after round, until none can rise; counted, and paid in one sum. Refuses when none can at all.
void enhanceInTurn(Player &player, const std::vector<Equip *> &pieces);

// What it takes to bring a piece of this one's quality to a level.
int enhancingPrice(const Equip &piece, int level);

struct RefiningCost {
    int item = 0;
    int count = 0;
    int gold = 0;
};
RefiningCost refiningCost(const Equip &piece, int level);

} // namespace standin
