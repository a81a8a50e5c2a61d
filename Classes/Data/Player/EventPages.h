#pragma once

// The pages of the events' hub: which of them are there for the player, and where a reward waits. The hub's buttons,
// its red dots and that of the home page all go by these rules.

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

bool isEventPageThere(EventPage page);
bool hasEventReward(EventPage page);

// Rows count from 0. One that is due has been reached, and can still be taken.
bool isPlotCompetitionAwardDue(int row);
bool isSuccessiveChargeAwardDue(int row);
int daysForSuccessiveChargeAward(int row);

// The two pages that reward payments, each with the group of rewards that runs.
struct ChargeEvent {
    explicit ChargeEvent(EventPage page);

    int rows() const;
    bool isReceived(int row) const;
    bool isDue(int row) const;
    int secondsLeft() const;

    bool isTotal;
    int activity; // as the table and the server number it
    int group;    // 0: none runs
};

int currentPrayerWindow(); // 0 or 1; -1 outside both
