/*
 * Tells a player which map chests he has opened and where his crazy adventure stands. Both senders
 * are handed to one static OnTheWayIn, and read what the player's parts remember without changing
 * it.
 */
#include "standin/adventure/Adventure.h"

#include "standin/Replies.h"
#include "standin/Tables.h"

namespace standin {

static void sendStarRewards(Player &player) {
    const std::set<int> &taken = player.part<StarRewards>().taken;
    Payload message;
    message.u8(int(taken.size()));
    // The set gives the positions in ascending order; one that has no row in the table throws.
    for (const int position : taken) {
        const TableRow &reward = table("BattleLvReward").at(position);
        message.u16(reward["chapter"]).u8(reward["kind"]).u8(reward["stars"]);
    }
    player.send(kStarRewardsTaken, message);
}

static void sendCrazyAdventure(Player &player) {
    const CrazyRun &run = player.part<CrazyRun>();
    player.send(kCrazyAdventureState, Payload(42).at(0).u8(run.floor).u8(run.stage).at(8).u8(run.resets));
}

static const OnTheWayIn s_onTheWayIn(sendStarRewards, sendCrazyAdventure);

} // namespace standin
