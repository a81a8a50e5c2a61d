/*
 * Counts a player's deeds for daily tasks, limited events, the carnival of his first week and his
 * feats. count finds the deed in kCounts and passes it on to the counters named there, each of
 * which stops at its upper limit instead of wrapping. Two functions at the end are handed to
 * hooks: one counts a sign-in when a day begins, the other writes feats and daily tasks into the
 * player's record.
 */
#include "standin/shared/Counting.h"

#include "standin/Hooks.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <limits>

namespace standin {

namespace {

constexpr int kNone = -1;

// The task type is an index into DailyTasks::progress, the event kind one into EventCounts, and
// feat points to the member of Feats to raise. kNone or null means that the deed doesn't count
// there.
struct CountsAs {
    Deed deed;
    int taskType;
    int eventKind = kNone;
    int Feats::*feat = nullptr;
};

// Each Deed needs a row here, because count uses the result of its search without a check. Task
// types must stay below DailyTasks::kTypes, and event kinds below the size of EventCounts.
constexpr CountsAs kCounts[] = {
    {Deed::MissionWon, 0, 2},
    {Deed::EliteWon, 1, 3},
    {Deed::WaveBeaten, kNone, kNone, &Feats::waves},
    {Deed::HuntBegun, kNone, 8},
    {Deed::EventCopyBegun, kNone, 7},
    {Deed::EventCopyEnded, 8},
    {Deed::ArenaBegun, 9, 9, &Feats::arenaBattles},
    {Deed::WizardsListed, 11, 6},
    {Deed::BossBegun, 14},
    {Deed::AdventureBegun, 12},
    {Deed::AdventureStar, kNone, 16},
    {Deed::HeroLevel, 4},
    {Deed::SkillLevel, 5, 14, &Feats::skillLevels},
    {Deed::Promotion, 13},
    {Deed::EquipLevel, 6},
    {Deed::Augury, 7},
    {Deed::Refining, 10},
    {Deed::GoldDraw, 3, 10},
    {Deed::DiamondDraw, 2, 11},
    {Deed::GoldBought, kNone, 4},
    {Deed::StaminaBought, kNone, 5},
    {Deed::DiamondsBought, kNone, 17},
    {Deed::DiamondsSpent, kNone, 12},
    {Deed::GoldSpent, kNone, 13},
    {Deed::GoldGained, kNone, 15},
    {Deed::DaySignedIn, kNone, 1},
};

} // namespace

static void raise(int &counter, int by, int most = std::numeric_limits<int>::max()) {
    // Only what still fits is added: with a limit of 255, a counter at 250 that is raised by 10
    // grows by 5.
    counter += std::min(by, most - counter);
}

const TableRow *dailyTask(Player &player, int type) {
    const Role &role = player.part<Role>();
    const int level = type == DailyTasks::kVipType ? role.vipLevel : role.level;
    return table("EveryDayTask").find([&](const TableRow &task) {
        return task["type"] == type && task["lowestLevel"] <= level && level <= task["highestLevel"];
    });
}

int carnivalSecondsLeft(Player &player) {
    return player.secondsUntil(player.part<Role>().created + kWeek);
}

int carnivalDay(Player &player) {
    const int seconds = carnivalSecondsLeft(player);
    // With a little less than one day left this is 7 - 0 = 7. At the very start seven full days
    // are left, and the 0 that comes out is lifted to 1.
    return seconds > 0 ? std::max(7 - seconds / kDay, 1) : 0;
}

static void countForTask(Player &player, int type, int times) {
    // writeCounts sends each progress as one byte.
    constexpr int kMostProgress = 255;
    DailyTasks &tasks = player.part<DailyTasks>();
    if (dailyTask(player, type) && !tasks.takenTypes.contains(type))
        raise(tasks.progress[type], times, kMostProgress);
}

static void countForEvents(Player &player, const CountsAs &as, int times) {
    raise(player.part<LimitedActivities>().counts[as.eventKind], times);
    const TableRow *task = table("SevenDay").find("type", as.eventKind);
    // Signing in counts from the first day whatever the table says. A kind without a row gets 0,
    // which each day reaches, even the 0 of a carnival that is over.
    const int firstDay = as.deed == Deed::DaySignedIn ? 1 : task ? (*task)["day"] : 0;
    if (carnivalDay(player) >= firstDay)
        raise(player.part<Carnival>().counts[as.eventKind], times);
}

void count(Player &player, Deed deed, int times) {
    const CountsAs &as = *std::ranges::find(kCounts, deed, &CountsAs::deed);
    if (as.taskType != kNone)
        countForTask(player, as.taskType, times);
    if (as.eventKind != kNone)
        countForEvents(player, as, times);
    if (as.feat)
        raise(player.part<Feats>().*as.feat, times);
}

static void countTheDay(Player &player) {
    count(player, Deed::DaySignedIn);
}

static void writeCounts(Player &player, Payload &record) {
    const Feats &feats = player.part<Feats>();
    record.at(146).i32(feats.waves).i32(feats.arenaBattles).i32(feats.skillLevels);

    const DailyTasks &tasks = player.part<DailyTasks>();
    // One mask holds both sets: task types go up from bit 0, boxes down from bit 63, so box 2 is
    // bit 61. The 1 must be 64 bits wide, or the higher shifts would be undefined.
    std::uint64_t taken = 0;
    for (const int type : tasks.takenTypes)
        taken |= std::uint64_t(1) << type;
    for (const int box : tasks.takenBoxes)
        taken |= std::uint64_t(1) << (63 - box);
    record.at(162);
    for (const int progress : tasks.progress)
        record.u8(progress);
    record.i32(tasks.points).u64(taken);
}

static const DayBegins s_dayBegins(countTheDay);
static const RecordFields s_recordFields(writeCounts);

} // namespace standin
