#pragma once

#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"

#include <array>
#include <vector>

namespace standin {

// A hero of a formation, with all that counts in a fight. A client that is told of him makes a hero of the same value.
struct Fighter : Hero {
    std::array<Equip, 4> pieces{}; // an id of 0 is none
    std::vector<int> bonuses{};    // ids in HeroCollocation: of company, and of a piece that suits him
    int value = 0;                 // his battle value, with the talents of his team
};

// Those of `owned` that have a slot. Their pieces are looked up in `bag`.
std::vector<Fighter> fightersOf(const std::vector<Hero> &owned, const std::vector<Equip> &bag);

// What others see of a line-up: 7 bytes for each of `places`.
Payload heroSummaries(const std::vector<Fighter> &fighters, int places);

} // namespace standin
