#pragma once

#include "standin/Player.h"
#include "standin/shared/Reward.h"

namespace standin {

// A reward that has been given, as the client hears of it.
struct Award {
    Reward reward;
    std::uint64_t code = 0; // of the new hero or piece, or of the item's pile
};
using Awards = std::vector<Award>;

// Gives the rewards. Gold and diamonds reach the client by the purse; everything else it adds by itself from the list,
// which must therefore be sent exactly once:
//     player.send(kClaimAchievement, awardList(grant(player, rewardsOf(row))));
// A hero of a line that the player has is listed as a hero, and turns into souls on both sides.
Awards grant(Player &player, const Rewards &rewards);
// What he pays for. Where a pile or a purse can't take it all, he is refused.
Awards grantBought(Player &player, const Rewards &rewards);

Payload awardRecord(const Award &award);
Payload awardList(const Awards &awards); // how many, and their records

} // namespace standin
