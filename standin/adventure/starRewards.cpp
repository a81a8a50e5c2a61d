// The chests that stars open: those of a page of the map, and those of a floor of the crazy adventure.

#include "standin/Hooks.h"
#include "standin/Replies.h"
#include "standin/adventure/Adventure.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Missions.h"

namespace standin {

// The values are those of the column "kind" in BattleLvReward.
enum ChestKind { kOrdinary = 1, kElite, kFloor };

// A page is made up of all chapters with its bigId. Elite missions stand in a column of their own,
// and a mission that he hasn't won adds nothing.
static int starsOnPage(Player &player, int page, int kind) {
    const std::map<int, int> &won = player.part<Missions>().stars;
    int stars = 0;
    for (const TableRow &chapter : table("ChapterData").rows())
        if (chapter["bigId"] == page)
            for (const int mission : chapter.all(kind == kElite ? "eliteMission" : "missions"))
                stars += won.contains(mission) ? won.at(mission) : 0;
    return stars;
}

static void claimStarReward(Player &player, Fields request) {
    const TableRow &reward = table("BattleLvReward").at(request.u16(), Refusal::NoSuchReward);
    // For a floor's chest the column "chapter" holds the floor, for the others the page of the
    // map.
    const int chapter = reward["chapter"], kind = reward["kind"];
    CrazyRun &run = player.part<CrazyRun>();
    const int stars = kind == kFloor ? run.starsOfFloor(chapter) : starsOnPage(player, chapter, kind);
    // A floor's chest is remembered in the run and can be opened again in a new one; a chest of
    // the map is remembered apart from it.
    std::set<int> &taken = kind == kFloor ? run.boxesTaken : player.part<StarRewards>().taken;
    require(stars >= reward["stars"], Refusal::RewardNotReached);
    // The insertion both tests and marks the chest, so it has to come after the check of the
    // stars: a chest refused for too few stars stays unopened.
    require(taken.insert(reward.id()).second, Refusal::RewardTaken);
    player.send(kClaimStarReward, awardList(grant(player, rewardsOf(reward))));
}

// Lists the chests of the map alone; those of the floors are in the run's boxesTaken.
static void sendStarRewards(Player &player) {
    const std::set<int> &taken = player.part<StarRewards>().taken;
    Payload message;
    message.u8(int(taken.size()));
    for (const int position : taken) {
        const TableRow &reward = table("BattleLvReward").at(position);
        message.u16(reward["chapter"]).u8(reward["kind"]).u8(reward["stars"]);
    }
    player.send(kStarRewardsTaken, message);
}

static const Replies s_replies{{kClaimStarReward, claimStarReward}};
static const OnTheWayIn s_onTheWayIn(sendStarRewards);

} // namespace standin
