/*
 * Plays two scripts against the game's clock: one leaves the window minimised for hours at a time,
 * the other lets the clock run a month ahead and then puts it back. Both first bring stamina and
 * skill points down to known amounts, so that what the hours give back can be checked exactly. The
 * scripts are coroutines and so use EXPECT checks: an ASSERT holds a plain return, which a
 * coroutine can't have.
 */
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/shorthands.h"
#include "Classes/UI/Events/EventScreens.h"
#include "standin/shared/Days.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;

namespace {

const std::string kPoster = "shape_entry_inset", kDaysEnd = "'A new day has begun. Close the game and open it again.'";

Script spendsAllPoints(Traveller &traveller) {
    co_await traveller.orders("stamina 10");
    co_await traveller.orders("points 0");
}

Script claims(Traveller &traveller, EventPage page, std::string verb) {
    openEventPage(page);
    co_await traveller.taps(kPoster + "/'" + verb + "'");
    co_await traveller.sees("jianglitips_001");
    co_await takesWhatIsShown(traveller);
}

// He leaves the game open from noon on: the augur rests for six hours, and the second prayer begins at five.
Script leavesTheGameOpen(Traveller &traveller) {
    co_await spendsAllPoints(traveller);
    co_await claims(traveller, AuguryPage, "Ask her");
    co_await claims(traveller, PrayerPage, "Pray");
    co_await traveller.minimises(1);
    // An hour brings 12 stamina, as the 10 + 12 = 22 of the other script shows; the 50 comes from
    // the claims above.
    EXPECT_EQ(player().GetCurTili(), 10 + 50 + 12);
    EXPECT_EQ(player().GetCurSkillTips(), 20);

    co_await traveller.sees(kPoster + "/'Closed'");
    co_await traveller.minimises(4);
    co_await traveller.shows("prayer-begins", kPoster + "/'Open now'");
    co_await claims(traveller, PrayerPage, "Pray");
    openEventPage(AuguryPage);
    // 1 + 4 of the augur's six hours are over, so just under one is left; the star leaves the
    // seconds open.
    co_await traveller.shows("augur-rests", kPoster + "/'00:59:*'");
    co_await traveller.minimises(1);
    co_await traveller.shows("augur-is-back", kPoster + "/'Now'");
    co_await traveller.signsInAnew();

    co_await traveller.minimises(9);
    co_await traveller.shows("day-ends", kDaysEnd);
    co_await traveller.returns();
    EXPECT_EQ(player().GetCurAuguryVal(), 10);
    co_await traveller.seesNo(kDaysEnd);
}

Script hadTheWrongDate(Traveller &traveller) {
    constexpr double kMonth = 30 * 24;
    const int day = standin::currentDay(traveller.serversPlayer());
    co_await traveller.returns(kMonth);
    co_await spendsAllPoints(traveller);
    // The points were spent a month ahead, yet the regain has to count from the clock put right:
    // 10 + 12 after one hour.
    co_await traveller.returns(-kMonth);
    EXPECT_EQ(standin::currentDay(traveller.serversPlayer()), day);
    EXPECT_LE(CSevenDayUIData::getInstance().getCDTime(), standin::kWeek);
    co_await traveller.minimises(1);
    EXPECT_EQ(player().GetCurTili(), 22);
    EXPECT_EQ(player().GetCurSkillTips(), 20);
    co_await traveller.comesBackTomorrow();
    EXPECT_EQ(standin::currentDay(traveller.serversPlayer()), day + 1);
}

} // namespace

TEST(TimeJourney, anHourIsAnHourInAMinimisedWindow) {
    play({"time"}, leavesTheGameOpen);
}

TEST(TimeJourney, aClockThatWasAheadIsPutRight) {
    play({"time-ahead"}, hadTheWrongDate);
}
