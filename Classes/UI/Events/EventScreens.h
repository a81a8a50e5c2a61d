#pragma once

// The events, as other screens reach them.

namespace Dunmarrow {
class CGameBaseLayer;
} // namespace Dunmarrow

// The pages of the events' hub, EventInterface.
enum EventPage : int {
    FirstChargePage = 1,
    SingleChargePage,
    TotalChargePage,
    MonthCardPage,
    FirstDaysPage,
    PlotCompetitionPage,
    SuccessiveChargePage,
    AuguryPage,
    AchievementsPage,
    SignInPage,
    PrayerPage,
};
void openEventPage(EventPage page);
void refreshEventsAfterRecharge(); // the hub's pages and dots, if it is there: a payment has come in

// The popups of the home page. Each is null when it can't be made.
Dunmarrow::CGameBaseLayer *createDailyTasksPopup();
Dunmarrow::CGameBaseLayer *createGrowthFundPopup();
Dunmarrow::CGameBaseLayer *createFestivalPopup();
Dunmarrow::CGameBaseLayer *createCarnivalPopup();
Dunmarrow::CGameBaseLayer *createLimitedActivitiesPopup();

void refreshBattleValueRanking(); // its ranking has arrived for BattleValueActivityInterface
