// What can be claimed anew each day.

#include "standin/Replies.h"
#include "standin/events/Events.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Days.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Role.h"
#include "standin/shops/Shops.h"

#include <ctime>

namespace standin {

// Asks and sets the flag in one go, so a second claim on the same day meets the refusal.
static void onceToday(Player &player, Flag flag, Refusal otherwise = Refusal::RewardTaken) {
    require(!hasFlag(player, flag), otherwise);
    setFlag(player, flag);
}

// A list of SigninAward whose rows are taken one a day.
static const TableRow &takeTodaysRow(Player &player, int firstId, int row, int todaysRow, Flag taken) {
    constexpr int kMostRows = 99;
    // The lists lie in one table, a hundred ids apart. With a first id of 101 the last row is 101
    // + 98 = 199, so a request cannot reach into the list that starts at 201.
    require(row < kMostRows, Refusal::NoSuchReward);
    const TableRow &award = table("SigninAward").at(firstId + row, Refusal::NoSuchReward);
    // If today's row is 4, then 5 is not reached yet and 3 counts as taken. Row 4 itself stays
    // today's until the day ends, so the flag is what stops a second claim of it.
    require(row <= todaysRow, Refusal::RewardNotReached);
    require(row == todaysRow, Refusal::RewardTaken);
    onceToday(player, taken);
    return award;
}

static void claimLoginAward(Player &player, Fields request) {
    constexpr int kFirstDay = 101;
    const int today = player.part<Claims>().loginAwardRow;
    const TableRow &award = takeTodaysRow(player, kFirstDay, request.u8(), today, Flag::LoginAwardTaken);
    handOut(player, kClaimLoginAward, rewardsOf(award));
}

static void noteSignIn(Player &player) {
    player.part<Claims>().signedInAt = player.now();
}

// The month is that of the sign-in, in Greenwich, as on the client's page.
static Reward soulsOfTheMonth(Player &player) {
    const std::time_t signedInAt = player.part<Claims>().signedInAt;
    std::tm date{};
    gmtime_r(&signedInAt, &date);
    // The row is chosen by its position, and tm_mon counts from 0, so January is the first row and
    // the table needs twelve in order.
    const TableRow &souls = table("30daysSignDebris").rows().at(date.tm_mon);
    return {Kind::Souls, souls["hero"], souls["count"]};
}

static void claimSignIn(Player &player, Fields request) {
    constexpr int kFirstDay = 201;
    const int today = player.part<Claims>().signInRow;
    const TableRow &award = takeTodaysRow(player, kFirstDay, request.u8(), today, Flag::SignInAwardTaken);
    // A vipBadge of 0 means that the award is not doubled for anyone; with 2 it is doubled from
    // VIP level 2 upwards.
    const bool isDoubled = award["vipBadge"] > 0 && player.part<Role>().vipLevel >= award["vipBadge"];
    Rewards rewards = rewardsOf(award);
    for (Reward &reward : rewards) {
        // Souls in the award only mark the spot: hero and count come from the month's row. They
        // are put in before the doubling, so 5 souls of the month become 10.
        if (reward.kind == Kind::Souls)
            reward = soulsOfTheMonth(player);
        reward.count *= isDoubled ? 2 : 1;
    }
    handOut(player, kClaimSignIn, rewards);
}

static void claimMonthCard(Player &player, Fields) {
    constexpr int kDailyAward = 401;
    require(monthCardDays(player) > 0, Refusal::NoMonthCard);
    onceToday(player, Flag::MonthCardAwardTaken);
    // The award is the same row each day. The answer carries, after the list, the seconds until
    // the card ends.
    Payload answer = awardList(grant(player, rewardsOf(table("SigninAward").at(kDailyAward))));
    player.send(kClaimMonthCard, answer.i32(secondsUntilDay(player, player.part<Payments>().cardEnd)));
}

// The hour is the player's own, so only his client can check it.
static void pray(Player &player, Fields request) {
    constexpr int kStamina = 50;
    const int window = request.u8();
    require(window <= 1, Refusal::NoSuchReward);
    // Each window has a flag of its own, so both prayers can be claimed on one day.
    onceToday(player, window == 0 ? Flag::PrayedAtNoon : Flag::PrayedInTheEvening, Refusal::PrayedAlready);
    addStamina(player, kStamina);
    player.send(kClaimPrayer, Payload().i32(kStamina));
}

static int augursRest(Player &player) {
    // Rows of VIPbonus are found by position, so the first is that of VIP level 0.
    return table("VIPbonus").rows().at(player.part<Role>().vipLevel)["auguryMinutes"] * kMinute;
}

int secondsUntilAugury(Player &player) {
    return player.secondsUntil(player.part<Auguries>().next, augursRest(player));
}

static Reward drawOmen(Player &player) {
    enum { kKind, kId, kCount, kChance };
    const std::vector<TableRow> &omens = table("ZhanBuJiangLi").rows();
    int total = 0;
    for (const TableRow &omen : omens)
        total += omen.at("values", kChance);
    // The roll must lie from 0 to total - 1, or the search would run past the last omen. With
    // chances of 50, 30 and 20, a roll of 60 leaves 10 after the first and -20 after the second,
    // which is drawn. The search changes left as it goes, so it has to visit the omens in order.
    int left = player.roll(total);
    const TableRow &drawn = *std::ranges::find_if(
        omens, [&left](const TableRow &omen) { return (left -= omen.at("values", kChance)) < 0; });
    return {Kind(drawn.at("values", kKind)), drawn.at("values", kId), drawn.at("values", kCount)};
}

static void askTheAugur(Player &player, Fields) {
    constexpr int kADay = 10;
    requireOpen(player, "Open_Augury");
    Auguries &auguries = player.part<Auguries>();
    // Counted before it is compared, so the tenth of a day passes and the eleventh is refused.
    require(++auguries.made <= kADay, Refusal::NoAuguriesLeft);
    require(secondsUntilAugury(player) == 0, Refusal::AugurRests);
    // The rest is that of his VIP level now; secondsUntilAugury cuts it if a later level allows
    // less.
    auguries.next = player.now() + augursRest(player);
    count(player, Deed::Augury);
    handOut(player, kAskAugury, {drawOmen(player)});
}

static void claimDailyTask(Player &player, Fields request) {
    const TableRow &task = table("EveryDayTask").at(request.u16(), Refusal::NoSuchReward);
    const int type = task["type"];
    DailyTasks &tasks = player.part<DailyTasks>();
    // Compares the rows' addresses: of the tasks of a type, only the one that is now set for this
    // player can be claimed.
    require(dailyTask(player, type) == &task, Refusal::NoSuchReward);
    require(tasks.takenTypes.insert(type).second, Refusal::RewardTaken);
    // The VIP type has no progress to reach and is let through before its count is looked up.
    require(type == DailyTasks::kVipType || tasks.progress.at(type) >= task["target"], Refusal::RewardNotReached);
    tasks.points += task["activityPoints"];
    handOut(player, kClaimDailyTask, rewardsOf(task));
}

static void claimDailyBox(Player &player, Fields request) {
    constexpr int kPoints[] = {30, 60, 100}, kInABox = 3, kSecondTier = 16, kThirdTier = 30;
    const int box = request.u8(), level = player.part<Role>().level;
    DailyTasks &tasks = player.part<DailyTasks>();
    require(box < std::ssize(kPoints), Refusal::NoSuchReward);
    // Opening a box uses up no points, so 60 points open both box 0 and box 1, once each. The box
    // number is checked first, as it is an index here.
    require(tasks.points >= kPoints[box], Refusal::RewardNotReached);
    require(tasks.takenBoxes.insert(box).second, Refusal::RewardTaken);
    const Rewards ofAllTiers = rewardsOf(table("EveryDayTaskBox").at(box + 1));
    // A box's row lists three rewards for each tier, and each level bound that is met moves on by
    // one tier. Level 20 gives 3 * (1 + 0) = 3 and takes rewards 3 to 5; level 30 starts at 6.
    const int first = kInABox * ((level >= kSecondTier) + (level >= kThirdTier));
    handOut(player, kClaimDailyBox, {ofAllTiers.at(first), ofAllTiers.at(first + 1), ofAllTiers.at(first + 2)});
}

static const OnTheWayIn s_onTheWayIn(noteSignIn);
static const Replies s_replies{{kClaimLoginAward, claimLoginAward}, {kClaimSignIn, claimSignIn},
                               {kClaimMonthCard, claimMonthCard},   {kClaimPrayer, pray},
                               {kAskAugury, askTheAugur},           {kClaimDailyTask, claimDailyTask},
                               {kClaimDailyBox, claimDailyBox}};

} // namespace standin
