#pragma once

#include "standin/Player.h"

namespace standin {

// A day is one of the local calendar; weeks run from the making of the role. Only a sign-in turns the page, because no
// message could tell a client in play.
void turnTheCalendar(Player &player);
bool isWeekOver(Player &player);        // though he hasn't signed in since
bool hasNewDayToBeTold(Player &player); // likewise a day or a week; true once for each
int dayByTheClock(Player &player);

int currentDay(Player &player);  // that of the last sign-in, counted from 1970
int currentWeek(Player &player); // likewise, from 0
int secondsUntilDay(Player &player, int day);
int secondsLeftInWeek(Player &player);
int dayOfMonth(Player &player); // of the current day, from 1

} // namespace standin
