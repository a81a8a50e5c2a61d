#include "standin/shared/Days.h"

#include "standin/Hooks.h"
#include "standin/shared/Role.h"

#include <chrono>
#include <ctime>

namespace standin {

namespace {

struct Calendar {
    int day = 0; // 0 before the first
    int week = 0;

    REMEMBERED(Calendar, day, week)
};

} // namespace

static int secondsAheadOfGreenwich(Player &player) {
    const std::time_t now = player.now();
    std::tm local{};
    localtime_r(&now, &local);
    return int(local.tm_gmtoff);
}

void turnTheCalendar(Player &player) {
    Calendar &calendar = player.part<Calendar>();
    const int day = int((player.now() + secondsAheadOfGreenwich(player)) / kDay);
    const int week = int((player.now() - player.part<Role>().created) / kWeek);
    if (week > calendar.week) {
        WeekEnds::run(player);
        player.forget(Weekly::kSection);
        calendar.week = week;
    }
    if (day > calendar.day) {
        if (calendar.day != 0)
            DayEnds::run(player);
        player.forget(Daily::kSection);
        calendar.day = day;
        DayBegins::run(player);
    }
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
