/*
 * Keeps the day and the week that the player is in, which may lag behind the clock.
 * turnTheCalendar compares the stored Calendar with the clock and, where a day or week has passed,
 * runs the hooks for its end, forgets the data kept for it and runs the hooks for the new one. The
 * current... functions answer from the stored values, the ...ByTheClock functions from the present
 * time, and the gap between them shows what has passed since the page was last turned.
 */
#include "standin/shared/Days.h"

#include "standin/Hooks.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace standin {

namespace {

struct Calendar {
    int day = 0; // 0 before the first
    int week = 0;
    int turnsTold = 0; // of the days and weeks that have ended since

    REMEMBERED(Calendar, day, week, turnsTold)
};

} // namespace

static int secondsAheadOfGreenwich(Player &player) {
    const std::time_t now = player.now();
    std::tm local{};
    localtime_r(&now, &local);
    return int(local.tm_gmtoff);
}

int dayByTheClock(Player &player) {
    // Adding the offset first makes the day change at local midnight. Two hours ahead of
    // Greenwich, 22:00 there already belongs to the next day.
    return int((player.now() + secondsAheadOfGreenwich(player)) / kDay);
}

static int weekByTheClock(Player &player) {
    return int((player.now() - player.part<Role>().created) / kWeek);
}

void turnTheCalendar(Player &player) {
    Calendar &calendar = player.part<Calendar>();
    Moment &created = player.part<Role>().created;
    // A role made in the future, by a clock since put back, would have a negative age and so a
    // wrong week.
    created = std::min(created, player.now());
    const int day = dayByTheClock(player), week = weekByTheClock(player);
    // One day ahead is let pass, as a change of time zone can put the local date back by one. On
    // day 100 a stored 101 stays, while 102 is wound back.
    const bool wasAhead = calendar.day > day + 1; // by a wrong clock, which has been put right since
    calendar.turnsTold = 0;
    if (wasAhead)
        calendar.week = std::min(calendar.week, week);
    if (week > calendar.week) {
        // The order matters: the hooks for the end still find the old data and the old week, those
        // for the beginning find the data cleared and the new week set. Several missed weeks run
        // them once.
        WeekEnds::run(player);
        player.forget(Weekly::kSection);
        calendar.week = week;
        WeekBegins::run(player);
    }
    if (day > calendar.day || wasAhead) {
        // Before the first sign-in there is no day that could end.
        if (calendar.day != 0)
            DayEnds::run(player);
        player.forget(Daily::kSection);
        calendar.day = day;
        DayBegins::run(player);
    }
}

bool isWeekOver(Player &player) {
    return weekByTheClock(player) > currentWeek(player);
}

bool hasNewDayToBeTold(Player &player) {
    const int turns = dayByTheClock(player) - currentDay(player) + weekByTheClock(player) - currentWeek(player);
    // The exchange stores the new number and compares the old one. One day later that is 0 < 1,
    // and on asking again 1 < 1, so the same turn isn't told twice.
    return std::exchange(player.part<Calendar>().turnsTold, turns) < turns;
}

int currentDay(Player &player) {
    return player.part<Calendar>().day;
}

int currentWeek(Player &player) {
    return player.part<Calendar>().week;
}

int secondsUntilDay(Player &player, int day) {
    return player.secondsUntil(Moment(day) * kDay - secondsAheadOfGreenwich(player));
}

int secondsLeftInWeek(Player &player) {
    return player.secondsUntil(player.part<Role>().created + Moment(currentWeek(player) + 1) * kWeek);
}

int dayOfMonth(Player &player) {
    const std::chrono::sys_days day{std::chrono::days(currentDay(player))};
    return int(unsigned(std::chrono::year_month_day(day).day()));
}

} // namespace standin
