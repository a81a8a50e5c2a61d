// The wizard contest. The client runs the race, and tells the player's rank and times.

#include "standin/Hooks.h"
#include "standin/Replies.h"
#include "standin/battles/Battles.h"
#include "standin/letters/Letters.h"
#include "standin/ranks/Ranks.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <cmath>

namespace standin {

namespace {

constexpr int kTurns = 10, kRanks = 10;

struct WizardContests : Daily {
    int entries = 0; // that were fought to their end
    int score = 0;
    // Means something only once entries is above 0. Until then its 0 would pass for the best time
    // of all.
    int bestMilliseconds = 0;

    REMEMBERED(WizardContests, entries, score, bestMilliseconds)
};

} // namespace

static const TableRow &matchOf(Player &player) {
    const int level = player.part<Role>().level;
    const TableRow *match = table("WizardMatch").find([level](const TableRow &row) {
        return level >= row["lowestLevel"] && level <= row["highestLevel"];
    });
    require(match, Refusal::NoSuchBattle);
    return *match;
}

// Between those of the two robots nearest to him in strength, so that he isn't just as fast as one of them.
static int turnTime(int value, int turn) {
    // The search needs the rows in rising order of battleValue, and the clamp below needs at least
    // two of them.
    const std::vector<TableRow> &robots = table("MagicRobot").rows();
    const auto valueOf = [](const TableRow &robot) { return robot["battleValue"]; };
    // The clamp leaves a robot on either side, also for a value beyond the ends of the table; the
    // line through the outer two is then drawn on. With robots of 100 and 200 that take 9000 and
    // 8000, a value of 150 gives 8500 and one of 250 gives 7500.
    const auto stronger =
        std::clamp(std::ranges::lower_bound(robots, value, {}, valueOf), robots.begin() + 1, robots.end() - 1);
    const TableRow &weaker = *(stronger - 1);
    const double share = double(value - valueOf(weaker)) / (valueOf(*stronger) - valueOf(weaker));
    return int(std::lerp(weaker.at("times", turn), stronger->at("times", turn), share));
}

static Payload opponentRecord(const Other &other) {
    const int value = other.value();
    Payload record;
    record.u64(other.id).text(other.name, 24).u8(other.gender).u16(other.level).u16(other.heroes.front().id);
    for (int turn = 0; turn < kTurns; ++turn)
        record.i32(turnTime(value, turn));
    return record.i32(value);
}

// The battle has no request of its own, so it begins here.
static void listOpponents(Player &player, Fields) {
    constexpr int kEntriesADay = 3, kOpponents = 3;
    requireOpen(player, "Open_Wizard");
    require(player.part<WizardContests>().entries < kEntriesADay, Refusal::NoChallengesLeft);
    const TableRow &match = matchOf(player);
    // The match goes along as the subject, so that countContest takes the score from the row the
    // contest began with, even if the player's level has changed since.
    beginBattle(player, {.kind = BattleKind::Wizard, .mission = match["mission"], .subject = match.id()});
    count(player, Deed::WizardsListed);

    std::vector<Other> nearest = others();
    std::erase_if(nearest, [](const Other &other) { return !isOpenAt(other.level, "Open_Wizard"); });
    const int level = player.part<Role>().level;
    // Stable, so that equally near ones keep the order of others(). For level 30, others of 28,
    // 33, 31 and 29 come out as 31, 29, 28, 33.
    std::ranges::stable_sort(nearest, {}, [level](const Other &other) { return std::abs(other.level - level); });
    Payload list;
    list.u8(kOpponents);
    // Needs at least three others whose level opens the contest.
    for (const Other &other : std::span(nearest).first(kOpponents))
        list.add(opponentRecord(other));
    player.send(kWizardOpponents, list);
}

// Gives its score.
static int countContest(Player &player, const OpenBattle &battle, int rank, int milliseconds) {
    constexpr int kCellsOfRank = 3;
    // Each rank has three cells in a row, and the first is its score: rank 1 reads cell 0, rank 2
    // cell 3, rank 10 cell 27.
    const int score = table("WizardMatch").at(int(battle.subject)).at("ranks", (rank - 1) * kCellsOfRank);
    WizardContests &today = player.part<WizardContests>();
    // The day's first contest sets the time, as the smaller of it and the initial 0 would stay 0.
    // So this has to come before entries is raised.
    today.bestMilliseconds = today.entries == 0 ? milliseconds : std::min(today.bestMilliseconds, milliseconds);
    today.score += score;
    ++today.entries;
    count(player, Deed::WaveBeaten, battle.row()["waves"]);
    return score;
}

// A contest that is lost costs no entry.
static void endContest(Player &player, Fields request) {
    constexpr int kLongestTurn = 3600 * 1000;
    const int isWon = request.u8(), rank = request.u8();
    int milliseconds = 0;
    // The clamp keeps a negative turn from shortening the sum, and the sum within 10 * 3600000 =
    // 36000000, which an int holds.
    for (int turn = 0; turn < kTurns; ++turn)
        milliseconds += std::clamp(request.i32(), 0, kLongestTurn);
    // Before the checks, so that the battle is closed after a defeat and after a refused rank too.
    // Where none was open, the result is still sent, with a score of 0.
    const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Wizard);
    if (!isWon)
        return;
    require(rank >= 1 && rank <= kRanks, Refusal::NoSuchReward);
    const int score = battle ? countContest(player, *battle, rank, milliseconds) : 0;
    player.send(kWizardResult, Payload().i32(rank).i32(score).i32(milliseconds).u16(placeIn(player, Ranking::Wizard)));
}

static std::int64_t todaysValue(Player &player) {
    const WizardContests &today = player.part<WizardContests>();
    return today.entries > 0 ? wizardValue(today.score, today.bestMilliseconds) : 0;
}

// Runs at the end of the day. A place that no row of the prizes covers gets no letter.
static void rewardPlace(Player &player) {
    const int place = placeIn(player, Ranking::Wizard);
    const TableRow *prize = table("WizardRankAward").find([place](const TableRow &row) {
        return place >= row["rankFrom"] && place <= row["rankTo"];
    });
    if (!prize)
        return;
    Rewards rewards = rewardsOf(*prize);
    for (Reward &reward : rewards) // this table has the count before the id
        std::swap(reward.id, reward.count);
    sendLetter(player, "The wizard contest", "Place " + std::to_string(place) + ". This was left in the hat for you.",
               rewards);
}

static void writeContests(Player &player, Payload &record) {
    const WizardContests &today = player.part<WizardContests>();
    record.at(71).i32(today.score);
    record.at(196).u8(today.entries);
}

// These objects tie the functions above to requests, ranking, day's end and record; nothing here
// calls them directly.
static const Replies s_replies{{kWizardOpponents, listOpponents}, {kWizardResult, endContest}};
static const OwnValue s_ownValue(Ranking::Wizard, todaysValue);
static const DayEnds s_dayEnds(rewardPlace);
static const RecordFields s_recordFields(writeContests);

} // namespace standin
