#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

namespace standin {

// The two events that reward payments, by their numbers in ChargeActivityAward: one for a single large payment, one for
// all of a week together. Of each, the groups 1 and 2 take turns by the week.
enum class ChargeEvent { Single = 1, Total = 2 };

struct ExtraCharges : Weekly {
    int largest = 0; // in diamonds, without bonuses
    int total = 0;
    std::uint32_t singleTaken = 0; // bit n: award n of the group that runs
    std::uint32_t totalTaken = 0;

    REMEMBERED(ExtraCharges, largest, total, singleTaken, totalTaken)
};

int runningChargeGroup(Player &player);
std::vector<const TableRow *> chargeAwards(Player &player, ChargeEvent event); // of that group, in their order
std::uint32_t chargeAwardsReached(Player &player, ChargeEvent event);          // a bit for each of them

void sendExtraCharges(Player &player); // after a payment or a claim: the client marks nothing by itself

} // namespace standin
