#pragma once

#include "Classes/Data/Player/EventPages.h"

// The events, as other screens reach them.

namespace Dunmarrow {
class CGameBaseLayer;
} // namespace Dunmarrow

void openEventPage(EventPage page); // of EventInterface
EventPage shownEventPage();         // while it is open
void refreshEventsAfterRecharge();  // those that are open, and their dots: a payment has come in

int festivalAttemptsLeft(); // today

// The popups of the home page. Each is null when it can't be made.
Dunmarrow::CGameBaseLayer *createDailyTasksPopup();
Dunmarrow::CGameBaseLayer *createGrowthFundPopup();
Dunmarrow::CGameBaseLayer *createFestivalPopup();
Dunmarrow::CGameBaseLayer *createCarnivalPopup();
Dunmarrow::CGameBaseLayer *createLimitedActivitiesPopup();
