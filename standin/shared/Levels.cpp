/*
 * Handles levels, experience and the points that come back with time. Experience only piles up in
 * addExperience until levelUp turns it into levels. Stamina and skill points share refill, which
 * works out from the stored moment of the next point how many have come since. It runs when time
 * passes, where new points are sent, and when the player's record is written.
 */
#include "standin/shared/Levels.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <limits>

namespace standin {

static constexpr int kSecondsForStamina = 5 * kMinute, kSecondsForSkillPoint = 2 * kMinute;

const TableRow &levelRow(Player &player) {
    return table("PlayerBaseData").at(player.part<Role>().level);
}

bool isOpenAt(int level, const std::string &feature) {
    return level >= config("LevelFunctionLimit", feature);
}

void requireOpen(Player &player, const std::string &feature) {
    require(isOpenAt(player.part<Role>().level, feature), Refusal::LevelTooLow);
}

void addExperience(Player &player, int amount) {
    int &experience = player.part<Role>().experience;
    experience += std::min(amount, std::numeric_limits<int>::max() - experience);
}

void setLevel(Player &player, int level) {
    player.part<Role>().level = level;
    if (Hero *captain = player.part<Heroes>().inSlot(Hero::kCaptainsSlot))
        captain->level = std::max(captain->level, std::min(level, captain->row()["levelLimit"]));
}

void levelUp(Player &player) {
    Role &role = player.part<Role>();
    // Cost and stamina are read from the row of the level being left, so setLevel must come last.
    // With 300 experience and costs of 100 and 150 he rises twice and keeps 50. On the last level
    // experience just stays.
    while (table("PlayerBaseData").has(role.level + 1) && role.experience >= levelRow(player)["exp"]) {
        role.experience -= levelRow(player)["exp"];
        addStamina(player, levelRow(player)["levelUpStamina"]);
        setLevel(player, role.level + 1);
    }
    // The client levels up a little later, and would add its stamina to a figure that holds it already.
    constexpr int kQuietSeconds = 10;
    Moment &next = player.part<Points>().nextStamina;
    // A moment of 0 means that no point is awaited, and must stay 0.
    if (next != 0)
        next = std::max(next, player.now() + kQuietSeconds);
}

void addStamina(Player &player, int amount) {
    int &stamina = player.part<Points>().stamina;
    // Gifts may go beyond the staminaLimit of his level, which only holds back the points that
    // come with time.
    stamina += std::min(amount, Points::kMostStamina - stamina);
}

void payStamina(Player &player, int amount) {
    int &stamina = player.part<Points>().stamina;
    require(stamina >= amount, Refusal::TooLittleStamina);
    stamina -= amount;
}

void sendStamina(Player &player) {
    player.send(kStaminaChanged, Payload().i32(player.part<Points>().stamina));
}

// Adds the points that have come by now; whether there were any.
static bool refill(int &points, Moment &next, int limit, int interval, Moment now) {
    const int before = points;
    // A 0 starts a full interval from now. Otherwise the wait is held to one interval, so a clock
    // that was put back can't block the points for long.
    next = next == 0 ? now + interval : std::min(next, now + interval); // the clock may have been put right
    // Moving next on by whole intervals keeps the time already waited. With an interval of 300,
    // next at 1000 and now at 1700, three points come and next becomes 1900.
    for (; points < limit && next <= now; next += interval)
        ++points;
    // Whoever is full awaits nothing; the first refill after he has spent some starts a new
    // interval.
    if (points >= limit)
        next = 0;
    return points > before;
}

static bool refillStamina(Player &player) {
    Points &points = player.part<Points>();
    return refill(points.stamina, points.nextStamina, levelRow(player)["staminaLimit"], kSecondsForStamina,
                  player.now());
}

static bool refillSkillPoints(Player &player) {
    Points &points = player.part<Points>();
    return refill(points.skillPoints, points.nextSkillPoint, Points::kMostSkillPoints, kSecondsForSkillPoint,
                  player.now());
}

// The client awaits the next point from this word on, which comes late when the machine has slept.
static void sendNewPoints(Player &player) {
    Points &points = player.part<Points>();
    // Leaves a 0 alone, since refill has just found the points full.
    const auto beginAnew = [&player](Moment &next, int interval) { next = next == 0 ? 0 : player.now() + interval; };
    if (refillStamina(player)) {
        sendStamina(player);
        beginAnew(points.nextStamina, kSecondsForStamina);
    }
    if (refillSkillPoints(player)) {
        player.send(kSkillPointsChanged, Payload().i32(points.skillPoints));
        beginAnew(points.nextSkillPoint, kSecondsForSkillPoint);
    }
}

// With those that came while he was away.
static void writePoints(Player &player, Payload &record) {
    // Must come before the reading below, as it changes both the points and the moments that are
    // written.
    refillStamina(player);
    refillSkillPoints(player);
    const Points &points = player.part<Points>();
    record.at(39).i32(points.stamina);
    record.at(121).i32(points.skillPoints);
    record.at(126).i32(player.secondsUntil(points.nextSkillPoint));
    // With full stamina there is no next moment, so a whole interval is written instead.
    record.i32(points.nextStamina ? player.secondsUntil(points.nextStamina) : kSecondsForStamina);
}

static const TimePasses s_timePasses(sendNewPoints);
static const RecordFields s_recordFields(writePoints);

} // namespace standin
