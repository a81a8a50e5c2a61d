// The chests that the stars of a page of the map open.

#include "standin/Replies.h"
#include "standin/adventure/Adventure.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Missions.h"

namespace standin {

static int starsOnPage(Player &player, int page, int kind) {
    constexpr int kOrdinary = 1, kElite = 2;
    const std::map<int, int> &won = player.part<Missions>().stars;
    int stars = 0;
    for (const TableRow &chapter : table("ChapterData").rows())
        if (chapter["bigId"] == page && (kind == kOrdinary || kind == kElite))
            for (const int mission : chapter.all(kind == kElite ? "eliteMission" : "missions"))
                stars += won.contains(mission) ? won.at(mission) : 0;
    return stars;
}

static void claimStarReward(Player &player, Fields request) {
    const TableRow &reward = table("BattleLvReward").at(request.u16(), Refusal::NoSuchReward);
    require(starsOnPage(player, reward["chapter"], reward["kind"]) >= reward["stars"], Refusal::RewardNotReached);
    require(player.part<StarRewards>().taken.insert(reward.id()).second, Refusal::RewardTaken);
    player.send(kClaimStarReward, awardList(grant(player, rewardsOf(reward))));
}

static const Replies s_replies{{kClaimStarReward, claimStarReward}};

} // namespace standin
