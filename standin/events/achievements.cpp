// What a player claims once in his life: achievements, and the steps of the growth plan.

#include "standin/Replies.h"
#include "standin/arena/Arena.h"
#include "standin/events/Events.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Others.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

// The argument names the column of ChapterData that lists the missions. A mission not yet won
// counts as 0 stars.
static int starsOf(Player &player, const std::string &missions) {
    const std::map<int, int> &won = player.part<Missions>().stars;
    int stars = 0;
    for (const TableRow &chapter : table("ChapterData").rows())
        for (const int mission : chapter.all(missions))
            stars += won.contains(mission) ? won.at(mission) : 0;
    return stars;
}

std::int64_t progressOf(Player &player, Achievement kind, int parameter) {
    // Counts the things whose measure is at least the parameter: heroes of levels 10, 25 and 30
    // with a parameter of 25 give 2. The measure may be a member pointer or a function, as
    // count_if takes it for its projection.
    const auto thoseWith = [parameter](const auto &things, auto measure) {
        return std::ranges::count_if(
            things, [parameter](int value) { return value >= parameter; }, measure);
    };
    const auto quality = [](const auto &thing) { return thing.row()["quality"]; };
    const std::vector<Hero> &heroes = player.part<Heroes>().all;
    const std::vector<Equip> &pieces = player.part<Bag>().equips;
    using enum Achievement;
    switch (kind) {
    case Level:
        return player.part<Role>().level;
    case Gold:
        // What was gained in all, not what is in the purse, so spending does not set him back.
        return player.part<Purse>().goldEverGained;
    case Waves:
        return player.part<Feats>().waves;
    case ArenaBattles:
        return player.part<Feats>().arenaBattles;
    case Power:
        return powerOf(player);
    case Stars:
        return starsOf(player, "missions");
    case EliteStars:
        return starsOf(player, "eliteMission");
    case AdventureStars:
        return player.part<Feats>().adventureStars;
    case PiecesRefined:
        return thoseWith(pieces, &Equip::refineLevel);
    case PiecesOfQuality:
        return thoseWith(pieces, quality);
    case SkillLevels:
        return player.part<Feats>().skillLevels;
    case HeroesOfQuality:
        return thoseWith(heroes, quality);
    case HeroesEvolved:
        return thoseWith(heroes, &Hero::step);
    case HeroesTrained:
        return thoseWith(heroes, &Hero::level);
    case HeroesPromoted:
        return thoseWith(heroes, &Hero::promotion);
    case ArenaPlace:
        return player.part<Arena>().place;
    }
    // The kind comes from a table number cast without a check, so one outside the enum ends here
    // and counts as no progress.
    return 0;
}

// Of the arena's places the first is the best, and 0 is none.
static bool isAchieved(Player &player, const TableRow &achievement) {
    const auto kind = Achievement(achievement["kind"]);
    const std::int64_t progress = progressOf(player, kind, achievement["parameter"]);
    // Here a smaller number is better, so the comparison is turned round. With a target of 100,
    // place 40 is enough and place 101 is not; without the test for 0, a player with no place
    // would pass.
    if (kind == Achievement::ArenaPlace)
        return progress > 0 && progress <= achievement["target"];
    return progress >= achievement["target"];
}

// Ids are added and not removed here, so progress that later falls, as when a piece is sold, takes
// nothing back. Those already noted are skipped, which spares counting their progress again.
static void noteAchievements(Player &player) {
    std::set<int> &achieved = player.part<Claims>().achieved;
    for (const TableRow &achievement : table("Achieve").rows())
        if (!achieved.contains(achievement.id()) && isAchieved(player, achievement))
            achieved.insert(achievement.id());
}

static void claimAchievement(Player &player, Fields request) {
    const TableRow &achievement = table("Achieve").at(request.i32(), Refusal::NoSuchReward);
    Claims &claims = player.part<Claims>();
    require(claims.achievements.insert(achievement.id()).second, Refusal::RewardTaken);
    // The set is filled as time passes, so something reached since the last time may not be in it
    // yet; then the progress is looked at directly.
    require(claims.achieved.contains(achievement.id()) || isAchieved(player, achievement), Refusal::RewardNotReached);
    handOut(player, kClaimAchievement, rewardsOf(achievement));
}

// A mask for each kind, which stands in its top byte.
static void sendAchievements(Player &player) {
    // Kind 3 with bits 0 and 2 taken is sent as 3 << 56 | 5. A bit must stay below 56 or it would
    // run into the kind, and the 1 is widened because an int is too narrow for such shifts. Kinds
    // with nothing taken are left out.
    constexpr int kKindsPlace = 56;
    std::map<std::uint64_t, std::uint64_t> taken;
    for (const TableRow &achievement : table("Achieve").rows())
        if (player.part<Claims>().achievements.contains(achievement.id()))
            taken[achievement["kind"]] |= std::uint64_t{1} << achievement["bit"];
    Payload message;
    message.u16(int(taken.size()));
    for (const auto &[kind, bits] : taken)
        message.u64(kind << kKindsPlace | bits);
    player.send(kAchievementsTaken, message);
}

static void claimGrowthFund(Player &player, Fields request) {
    constexpr int kLevelsApart = 5;
    const int level = request.u16();
    // The step is found by its level column, not by its id, so the request must name exactly the
    // level of a step.
    const TableRow *step = table("GrowthPlan").find("level", level);
    require(step && level > 0, Refusal::NoSuchReward);
    require(hasFlag(player, Flag::GrowthPlanBought), Refusal::NoGrowthPlan);
    require(player.part<Role>().level >= level, Refusal::RewardNotReached);
    std::uint32_t &taken = player.part<Claims>().growthGifts;
    // The division comes before the shift, so level 25 gives bit 5. Steps must be at least 5
    // levels apart to have bits of their own, and below level 160 to fit into 32 bits.
    const std::uint32_t bit = 1u << level / kLevelsApart;
    require(!(taken & bit), Refusal::RewardTaken);
    taken |= bit;
    gain(player, Kind::Diamonds, (*step)["diamonds"]);
    player.send(kClaimGrowthFund, Payload().i32((*step)["diamonds"]));
}

static const OnceInside s_onceInside(sendAchievements); // which missions are won counts
static const TimePasses s_timePasses(noteAchievements);
static const Replies s_replies{{kClaimAchievement, claimAchievement}, {kClaimGrowthFund, claimGrowthFund}};

} // namespace standin
