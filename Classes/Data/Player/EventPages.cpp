/*
 * Decides, from the player's present state and the tables, whether a page of the events' hub is
 * shown and whether a reward waits on it. hasEventReward asks isEventPageThere first and then goes
 * by the page: those with rows of awards run a rule for one row through isAnyDue, the others test
 * flags, counts or times. The two payment pages share ChargeEvent, which picks the running group
 * when it is built, so one is made afresh for each question. Nothing is kept here between calls.
 */
#include "Classes/Data/Player/EventPages.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/shorthands.h"
#include "platform/Clock.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

// The row's chapter has to be behind the player, not merely reached: row 0 needs a current chapter
// of index 2 or more, row 3 one of 5 or more. The award's target serves as a limit on takers, so
// the row closes for everybody once that many have had it. A missing award or chapter counts as
// not due.
bool isPlotCompetitionAwardDue(int row) {
    constexpr int kMostRows = 7; // whose takers the server counts
    const SAwardBaseData *award = tables().GetAwardBaseData().getPlotCompetitionAwardData(row);
    const SChapterBaseData *chapter = tables().GetBaseChapterData(g_MissionProgress.chapterId);
    return award && row < kMostRows && chapter && row + 1 < chapter->index &&
           !player().GetPlotCompetitionAwardFlag(row) && player().GetPlotCompetitionDoneNum(row) < award->target;
}

// The first row is the great prize, for as many days as there are lesser ones.
int daysForSuccessiveChargeAward(int row) {
    // With 8 rows in the table, row 0 asks for 7 days and row 3 for 3.
    return row == 0 ? tables().GetAwardBaseData().getChargeSuccesssionAwardNum() - 1 : row;
}

bool isSuccessiveChargeAwardDue(int row) {
    constexpr int kAwardBits = 8;
    const int days = player().GetCZSuccessionDays(), needed = daysForSuccessiveChargeAward(row);
    // The bound is tested before the flag, so a row from 8 up is neither looked up nor due,
    // however long the table is.
    return row < kAwardBits && !player().GetCZSuccessionAwardFlag(row) && (row == 0 ? days == needed : days >= needed);
}

// isTotal has to stay declared before the other two members: members are initialised in the order
// of their declaration, and both of the others read it. Any page but TotalChargePage is treated as
// the single charge.
ChargeEvent::ChargeEvent(EventPage page)
    : isTotal(page == TotalChargePage),
      activity(isTotal ? Macro::CHARGE_AWARD_TYPE_TOTALEXTRA : Macro::CHARGE_AWARD_TYPE_EACHEXTRA),
      group(isTotal ? player().GetVaildTotalExtraCharge() : player().GetValidEachExtraCharge()) {}

int ChargeEvent::rows() const {
    return tables().GetChargeExtraBaseData().getExtraChargeNum(group, activity);
}

bool ChargeEvent::isReceived(int row) const {
    return isTotal ? player().IsTotalExtraChargeAwardReceived(group, row)
                   : player().IsEachExtraChargeAwardReceived(group, row);
}

bool ChargeEvent::isDue(int row) const {
    return !isReceived(row) && (isTotal ? player().IsTotalExtraChargeAwardReached(group, row)
                                        : player().IsEachExtraChargeAwardReached(group, row));
}

int ChargeEvent::secondsLeft() const {
    return isTotal ? player().GetTotalExtraChargeValue(group) : player().GetEachExtraChargeValue(group);
}

int currentPrayerWindow() {
    const std::time_t now = platform::Clock::seconds();
    std::tm localTime{};
    localtime_r(&now, &localTime);
    return getPrayTimeIndex(localTime);
}

bool isEventPageThere(EventPage page) {
    switch (page) {
    case FirstChargePage:
        return player().getFeeRewardTag() == 0;
    case SingleChargePage:
    case TotalChargePage:
        return ChargeEvent(page).group != 0;
    case FirstDaysPage:
        return !player().IsLoginAwardOver();
    case PlotCompetitionPage:
        return !player().IsPlotCompetitionEventOver();
    case SuccessiveChargePage:
        return !player().IsCZSuccessionEventOver();
    case AuguryPage:
        return player().GetLevel() >= LevelFunctionLimit.Open_Augury;
    case MonthCardPage:
    case AchievementsPage:
    case SignInPage:
    case PrayerPage:
        return true;
    }
    // Every page of the enum returns from its case, so only a number that is no page gets here.
    return false;
}

template <class Rule>
static bool isAnyDue(int rows, Rule isDue) {
    // The first row that is due ends the search, and a table without rows gives false.
    for (int row = 0; row < rows; ++row)
        if (isDue(row))
            return true;
    return false;
}

bool hasEventReward(EventPage page) {
    // A hidden page never reports a reward. For the payment pages this also stops group 0 before
    // its rows are counted.
    if (!isEventPageThere(page))
        return false;
    const CAwardBaseData &awards = tables().GetAwardBaseData();
    switch (page) {
    case FirstChargePage: // its reward comes as a letter
        return false;
    case SingleChargePage:
    case TotalChargePage: {
        const ChargeEvent event(page);
        return isAnyDue(event.rows(), [&event](int row) { return event.isDue(row); });
    }
    case MonthCardPage:
        return player().getMonthlyCardDays() > 0 && !player().GetStateFlag(CPlayer::MonthCardAwardGone);
    case FirstDaysPage:
        return !player().GetStateFlag(CPlayer::LoginAwardTaken);
    case PlotCompetitionPage:
        return isAnyDue(awards.getPlotCompetitionAwardNum(), isPlotCompetitionAwardDue);
    case SuccessiveChargePage:
        return isAnyDue(awards.getChargeSuccesssionAwardNum(), isSuccessiveChargeAwardDue);
    case AuguryPage:
        return player().GetCurAuguryVal() > 0 && player().GetAuguryLeftTime() == 0;
    case AchievementsPage:
        return player().GetLevel() >= LevelFunctionLimit.Open_Achievement &&
               tables().GetAchieveBaseDataList().HasAchieveToReceive();
    case SignInPage:
        return !player().GetStateFlag(CPlayer::SignedInToday);
    case PrayerPage:
        return currentPrayerWindow() != -1 && !player().GetPrayFlag(currentPrayerWindow());
    }
    return false;
}
