// The claims of the carnival, and of the events that run by the week. What was reached in a week can be taken until the
// sign-in that begins the next.

#include "standin/Replies.h"
#include "standin/events/Events.h"
#include "standin/letters/Letters.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Days.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Others.h"
#include "standin/shared/Role.h"
#include "standin/shops/ExtraCharges.h"
#include "standin/shops/Shops.h"

namespace standin {

// Marks one reward in a mask of taken ones, or refuses if it was taken before. With taken at
// binary 101, bit 1 turns it into 111, while bit 2 is refused. Bits{1} has the mask's own type, so
// a mask wider than int can use its upper bits as well.
template <class Bits>
static void takeBit(Bits &taken, int bit) {
    require(!(taken >> bit & 1), Refusal::RewardTaken);
    taken |= Bits{1} << bit;
}

// --- The carnival

static std::int64_t carnivalProgress(Player &player, const TableRow &task) {
    enum Type { kEvolved = 18, kPromoted, kRefined };
    static const std::map<int, Achievement> kOwned{{kEvolved, Achievement::HeroesEvolved},
                                                   {kPromoted, Achievement::HeroesPromoted},
                                                   {kRefined, Achievement::PiecesRefined}};
    // Types 18 to 20 are measured through progressOf, with the task's parameter. Each other type
    // is looked up by its number among the carnival's own counts.
    const auto owned = kOwned.find(task["type"]);
    return owned != kOwned.end() ? progressOf(player, owned->second, task["parameter"])
                                 : player.part<Carnival>().counts.at(task["type"]);
}

static void claimCarnivalTask(Player &player, Fields request) {
    const TableRow &task = table("SevenDay").at(request.u8(), Refusal::NoSuchReward);
    // The second value of insert tells whether the id is new, so checking and marking are one
    // step.
    require(player.part<Carnival>().taken.insert(task.id()).second, Refusal::RewardTaken);
    require(carnivalDay(player) >= task["day"] && carnivalProgress(player, task) >= task["target"],
            Refusal::RewardNotReached);
    handOut(player, kClaimCarnivalTask, rewardsOf(task));
}

// The final prize goes by the tenths of all tasks that were claimed.
static int carnivalLevel(Player &player) {
    // Multiplying before dividing keeps the tenths: 45 of 60 tasks give 450 / 60 = 7, where 45 /
    // 60 alone would be 0. Level 10 takes every task.
    constexpr std::size_t kLevels = 10;
    return int(player.part<Carnival>().taken.size() * kLevels / table("SevenDay").rows().size());
}

static void claimCarnivalPrize(Player &player, Fields request) {
    constexpr int kLastDay = 7;
    const TableRow &prize = table("SevenDayAward").at(request.u8(), Refusal::NoSuchReward);
    require(!hasFlag(player, Flag::CarnivalPrizeTaken), Refusal::RewardTaken);
    // The prize can be fetched on the seventh day only. Any prize up to the level reached may be
    // picked, but one flag stands for all of them, so a lower one forfeits the higher.
    require(carnivalDay(player) == kLastDay && prize.id() <= carnivalLevel(player), Refusal::RewardNotReached);
    setFlag(player, Flag::CarnivalPrizeTaken);
    handOut(player, kClaimCarnivalPrize, rewardsOf(prize, "reward"));
}

// The carnival is a role's first week.
static void sendCarnivalPrize(Player &player) {
    const int level = carnivalLevel(player);
    // The flag is the one claimCarnivalPrize sets, so whoever fetched the prize himself gets no
    // letter. Level 0 has to leave here, before the level is used as a row's id below.
    if (currentWeek(player) != 0 || level == 0 || hasFlag(player, Flag::CarnivalPrizeTaken))
        return;
    setFlag(player, Flag::CarnivalPrizeTaken);
    sendLetter(player, "The carnival's final prize", "The carnival has left town. This was still on your table.",
               rewardsOf(table("SevenDayAward").at(level), "reward"));
}

// --- Goals of the week

static void claimLimitedGoal(Player &player, Fields request) {
    const TableRow &goal = table("LimitActivity").at(request.u16(), Refusal::NoSuchReward);
    LimitedActivities &activities = player.part<LimitedActivities>();
    // Goals of one kind share a count, and claiming doesn't use it up: a count of 5 meets both a
    // target of 3 and one of 5.
    require(activities.counts.at(goal["kind"]) >= goal["target"], Refusal::RewardNotReached);
    require(activities.taken.insert(goal.id()).second, Refusal::RewardTaken);
    handOut(player, kClaimLimitActivity, rewardsOf(goal));
}

static constexpr int kPowerGoal = 1, kPowerPrize = 2; // the kinds of ActivityInfoBasicData

static void claimPowerGoal(Player &player, Fields request) {
    const TableRow &goal = table("ActivityInfoBasicData").at(request.u16(), Refusal::NoSuchReward);
    // The table also holds the prizes for places. Without this check their ids could be claimed
    // here as if they were goals.
    require(goal["kind"] == kPowerGoal, Refusal::NoSuchReward);
    require(player.part<WeeklyClaims>().battleValueGoals.insert(goal.id()).second, Refusal::RewardTaken);
    require(player.part<Role>().battleValue >= goal["threshold"], Refusal::RewardNotReached);
    handOut(player, kClaimBattleValueGoal, rewardsOf(goal));
}

// Only those who are strictly stronger count, so a tie goes to the player: with three above him he
// is in place 4. A prize row covers the places up to its threshold, so place 4 fits a threshold of
// 5 but not one of 3. Where no row fits, no letter is sent.
static void sendPowerPrize(Player &player) {
    const int power = powerOf(player);
    const auto place =
        1 + std::ranges::count_if(others(), [power](const Other &other) { return other.value() > power; });
    const TableRow *prize = table("ActivityInfoBasicData").find([place](const TableRow &row) {
        return row["kind"] == kPowerPrize && place <= row["threshold"];
    });
    if (prize)
        sendLetter(player, "The week's strongest", "Your team ended the week in place " + std::to_string(place) + ".",
                   rewardsOf(*prize));
}

// Counts the chapters whose missions value the current mission has reached, less the one he is in.
// With values of 101, 201 and 301, mission 250 gives 2 - 1 = 1. Before the first value it is -1.
static int chaptersBehind(Player &player) {
    const std::vector<TableRow> &chapters = table("ChapterData").rows();
    const int mission = player.part<Missions>().current;
    return int(std::ranges::count_if(chapters, [mission](const TableRow &row) { return row["missions"] <= mission; })) -
           1;
}

static void claimStoryPrize(Player &player, Fields request) {
    constexpr int kFirstPrize = 501, kEntries = 7;
    // The client counts from 1, so a 0 becomes -1 and is refused. Entry 1 is row 501 and bit 0;
    // entry 7 is row 507 and bit 6.
    const int entry = request.u8() - 1;
    require(entry >= 0 && entry < kEntries, Refusal::NoSuchReward);
    const TableRow &prize = table("SigninAward").at(kFirstPrize + entry, Refusal::NoSuchReward);
    const int takers = storyCompetitionTakers(player, entry);
    takeBit(player.part<WeeklyClaims>().storyCompetition, entry);
    // The first entry, 0 here, needs two chapters behind the player, the next three, and so on.
    // The target is no goal here but the number of takers at which the prize is gone.
    require(chaptersBehind(player) > entry + 1 && takers < prize["target"], Refusal::RewardNotReached);
    handOut(player, kClaimPlotCompetition, rewardsOf(prize));
}

// --- What payments bring

static void claimSuccessiveCharge(Player &player, Fields request) {
    const Table &awards = table("SigninAward");
    const int entry = request.u8();
    const TableRow &award = awards.at(kGreatPrize + entry, Refusal::NoSuchReward);
    SuccessiveCharges &charges = player.part<SuccessiveCharges>();
    takeBit(charges.taken, entry);
    // Entry 0 is the great prize, and the rows after it belong to the days. It is due once no row
    // follows for another day: with rows for 5 days, days = 4 still finds the fifth and is
    // refused, while days = 5 finds no sixth. Any other entry needs at least that many days.
    require(entry == 0 ? !awards.has(kGreatPrize + charges.days + 1) : entry <= charges.days,
            Refusal::RewardNotReached);
    handOut(player, kClaimSuccessiveCharge, rewardsOf(award));
}

// One body serves both kinds of charge. The template arguments choose the message that is
// answered, the event whose awards are searched, and the mask that remembers them.
template <MessageName kClaim, ChargeEvent kEvent, std::uint32_t ExtraCharges::*kTaken>
static void claimChargeAward(Player &player, Fields request) {
    const int group = request.u8(), activity = request.u8(), value = request.i32();
    const std::vector<const TableRow *> awards = chargeAwards(player, kEvent);
    const auto award = std::ranges::find_if(awards, [value](const TableRow *row) { return (*row)["value"] == value; });
    require(group == runningChargeGroup(player) && activity == int(kEvent) && award != awards.end(),
            Refusal::NoSuchReward);
    // The bit is the award's position in the list from chargeAwards, so chargeAwardsReached and
    // the taken mask have to count in that same order. Reordering the awards would shift what was
    // already taken.
    const int bit = int(award - awards.begin());
    require(chargeAwardsReached(player, kEvent) >> bit & 1, Refusal::RewardNotReached);
    takeBit(player.part<ExtraCharges>().*kTaken, bit);
    handOut(player, kClaim, rewardsOf(**award));
    // The client is told anew, now that the mask has changed.
    sendExtraCharges(player);
}

static const WeekEnds s_weekEnds(sendPowerPrize, sendCarnivalPrize);
static const Replies s_replies{
    {kClaimCarnivalTask, claimCarnivalTask},
    {kClaimCarnivalPrize, claimCarnivalPrize},
    {kClaimLimitActivity, claimLimitedGoal},
    {kClaimBattleValueGoal, claimPowerGoal},
    {kClaimPlotCompetition, claimStoryPrize},
    {kClaimSuccessiveCharge, claimSuccessiveCharge},
    {kClaimSingleCharge, claimChargeAward<kClaimSingleCharge, ChargeEvent::Single, &ExtraCharges::singleTaken>},
    {kClaimTotalCharge, claimChargeAward<kClaimTotalCharge, ChargeEvent::Total, &ExtraCharges::totalTaken>}};

} // namespace standin
