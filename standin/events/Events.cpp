/*
 * Keeps the award rows in step with the calendar and tells the client how the events stand. When a
 * day ends the rows move past what was taken, and when one begins in a new month the sign-ins
 * start over. The state lies in parts of the player; the record and the messages sent on his way
 * in are built from it. The objects at the end tie the functions to those moments, and handOut is
 * shared with the claims themselves.
 */
#include "standin/events/Events.h"

#include "standin/Replies.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Days.h"
#include "standin/shared/Role.h"

#include <algorithm>

namespace standin {

static void moveAwardsOn(Player &player) {
    Claims &claims = player.part<Claims>();
    // The flag adds 1 or 0, so a day without a claim leaves the row where it is and the award
    // waits. The flags must still be those of the day that ends.
    claims.signInRow += hasFlag(player, Flag::SignInAwardTaken);
    claims.loginAwardRow += hasFlag(player, Flag::LoginAwardTaken);
}

namespace {

// Remembered with the player, so that a new month is noticed even if he was away when it began.
struct SignInMonth {
    int firstDay = 0;

    REMEMBERED(SignInMonth, firstDay)
};

} // namespace

static void beginSignInsWithTheMonth(Player &player) {
    // The day number of the month's first day, the same all month long: day 500, if it is the
    // 12th, gives 489.
    const int firstDay = currentDay(player) - dayOfMonth(player) + 1;
    // The new value is stored and the old one compared in one step, so the row is reset once a
    // month.
    if (std::exchange(player.part<SignInMonth>().firstDay, firstDay) != firstDay)
        player.part<Claims>().signInRow = 0;
}

static void writeEvents(Player &player, Payload &record) {
    const Claims &claims = player.part<Claims>();
    record.at(69).u8(claims.signInRow).u8(claims.loginAwardRow);
    record.at(90).i32(claims.growthGifts);
    record.at(107).i32(secondsUntilAugury(player)).u8(player.part<Auguries>().made);
    record.at(216).u8(player.part<WeeklyClaims>().storyCompetition).i32(secondsLeftInWeek(player));
}

static void sendCarnival(Player &player) {
    const Carnival &carnival = player.part<Carnival>();
    const auto counts = std::span(carnival.counts).subspan(1); // there is no type 0
    const auto &tasks = table("SevenDay").rows();
    Payload message;
    message.i32(carnivalSecondsLeft(player)).u8(int(counts.size()));
    for (const int count : counts)
        message.i32(count);
    message.u8(int(tasks.size()));
    // A byte for each task in the order of the table, taken or not, without its id.
    for (const TableRow &task : tasks)
        message.u8(carnival.taken.contains(task.id()));
    player.send(kCarnivalState, message);
}

static void sendLimitedActivities(Player &player) {
    const LimitedActivities &activities = player.part<LimitedActivities>();
    // Several goals may share a kind and its count, so a kind is listed once, where it first
    // appears.
    std::vector<int> kinds;
    for (const TableRow &goal : table("LimitActivity").rows())
        if (std::ranges::find(kinds, goal["kind"]) == kinds.end())
            kinds.push_back(goal["kind"]);
    Payload message;
    message.u8(int(kinds.size()));
    for (const int kind : kinds)
        message.u8(kind).i32(activities.counts.at(kind)).i32(secondsLeftInWeek(player));
    message.u8(int(activities.taken.size()));
    for (const int id : activities.taken)
        message.u16(id);
    player.send(kLimitActivityState, message);
}

static void sendBattleValueGoals(Player &player) {
    const std::set<int> &taken = player.part<WeeklyClaims>().battleValueGoals;
    Payload message;
    message.i32(secondsLeftInWeek(player)).u16(int(taken.size()));
    for (const int id : taken)
        message.u16(id);
    player.send(kBattleValueActivityState, message);
}

// Two of the others have taken each prize before him.
int storyCompetitionTakers(Player &player, int entry) {
    constexpr int kOtherTakers = 2;
    // The shift comes before the mask. With storyCompetition at 4, entry 2 gives 4 >> 2 & 1 = 1
    // and so 3 takers, and entry 1 gives 2.
    return kOtherTakers + (player.part<WeeklyClaims>().storyCompetition >> entry & 1);
}

static void sendStoryCompetition(Player &player) {
    constexpr int kEntries = 7;
    Payload message;
    for (int entry = 0; entry < kEntries; ++entry)
        message.u16(storyCompetitionTakers(player, entry));
    player.send(kPlotCompetitionCounts, message);
}

void handOut(Player &player, MessageName claim, const Rewards &rewards) {
    // The client is told what grant gives back, which is not necessarily the list passed in.
    player.send(claim, awardList(grant(player, rewards)));
}

static const DayEnds s_dayEnds(moveAwardsOn);
static const DayBegins s_dayBegins(beginSignInsWithTheMonth);
static const RecordFields s_recordFields(writeEvents);
static const OnTheWayIn s_onTheWayIn(sendCarnival, sendLimitedActivities, sendBattleValueGoals, sendStoryCompetition);
static const Replies s_replies{{kPlotCompetitionCounts, answerWith<sendStoryCompetition>}};

} // namespace standin
