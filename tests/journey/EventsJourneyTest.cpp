/*
 * Plays through the event pages and popups as a player would: coroutine scripts tap widgets named
 * by paths, let frames pass, and compare what the screen shows with the player data behind it.
 * Each test hands one script to a fresh play, and that script awaits smaller ones in turn, so they
 * all act on the same session. The order therefore matters: a script has to find the screen its
 * predecessor left, and a reward already taken can't be awaited again. Red dots on buttons and
 * tabs are checked around the claims, since they have to agree with what is left to take.
 */
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Events/EventScreens.h"
#include "standin/shared/Counting.h"
#include "standin/shops/Shops.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/kit/Traveller.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

// First parts of widget paths: the first two are layouts seen inside the hub, with a list or a
// single entry, and the third is the list that opens from the home page's buttons.
const std::string kPage = "shape_list_inset", kPoster = "shape_entry_inset", kPopup = "shape_list_popup";
const std::string kHome = "mainbottomlayer_01/";
const std::string kTasks = kHome + "5", kFund = kHome + "11", kHub = kHome + "12", kFestival = kHome + "14",
                  kCarnival = kHome + "16", kPower = kHome + "18", kOffers = kHome + "20";
// Keys into the server's ShopRecharge table, for use with pays.
constexpr int kMonthCard = 1, kSmallOffer = 3;

// A tab is named after the number of its page, so these paths follow the values of EventPage.
std::string tabOf(EventPage page) {
    return "events_hub/strip/" + std::to_string(page);
}

std::string dayTab(int day) {
    return kPopup + "/'Day " + std::to_string(day) + "'";
}

// False for a button that isn't there as well as for one without a visible dot. Where the
// difference matters, look for the button first. A button that is found must have a child with tag
// 1.
bool hasDot(const std::string &button) {
    orvel2d::CCNode *node = Traveller::find(button);
    return node && node->getChildByTag(1)->isVisible();
}

// Delivers a paid order straight to the server's player, without the shop's windows. The counter
// is static, so order numbers go on rising across scripts and tests in one run and no two payments
// share one.
Script pays(Traveller &traveller, int offer) {
    static int s_orders = 0;
    traveller.serversPlayer().act([offer](standin::Player &payer) {
        standin::deliverOrder(payer, std::to_string(++s_orders), standin::table("ShopRecharge").at(offer));
    });
    // The order was made on the server's side, so the client gets time to learn of it before the
    // caller checks anything.
    co_await traveller.frames(3);
    co_await traveller.rests();
}

// Rows that are ready come first, so all of them pass by the top.
Script claimsAll(Traveller &traveller, std::string list, int atLeast = 1) {
    // Expects the list to be open already. The limit of 50 ends the loop if a claimed row stays
    // ready at the top.
    int claims = 0;
    for (; Traveller::find(list + "/rows/[0]/'Claim'") && claims < 50; ++claims) {
        co_await traveller.taps(list + "/rows/[0]/'Claim'");
        co_await traveller.frames(2);
        // The reward window has to be gone before the next row is looked for and tapped.
        co_await takesWhatIsShown(traveller);
    }
    // With the default of 1, a list without anything to claim is a failure, so call this only
    // where something must be ready.
    EXPECT_GE(claims, atLeast) << list;
    EXPECT_LT(claims, 50) << list;
}

// Needs the open hub. The dot must be there before the claims and gone after them, which ties the
// mark to the rewards in both directions. Without a picture name the page is emptied but not
// photographed.
Script emptiesPage(Traveller &traveller, EventPage page, std::string picture = "") {
    EXPECT_TRUE(hasDot(tabOf(page))) << page;
    co_await traveller.taps(tabOf(page));
    if (!picture.empty())
        co_await traveller.shows(picture, kPage);
    co_await claimsAll(traveller, kPage);
    EXPECT_FALSE(hasDot(tabOf(page))) << page;
}

// Needs the open hub and a card that hasn't been used today. It leaves the month card page open,
// and goesThroughTheHub photographs it in that state.
Script usesMonthCard(Traveller &traveller) {
    EXPECT_TRUE(hasDot(tabOf(MonthCardPage)));
    co_await traveller.taps(tabOf(MonthCardPage));
    co_await traveller.taps(kPoster + "/'Claim'");
    co_await traveller.sees(kPoster + "/'Claimed'");
    EXPECT_FALSE(hasDot(tabOf(MonthCardPage)));
}

// For pages with one large button instead of rows. The text in afterwards is put between quotes in
// a path, so it may end in a star: "05:59:*" accepts a countdown whatever its seconds are.
Script usesPoster(Traveller &traveller, EventPage page, std::string picture, std::string afterwards) {
    EXPECT_TRUE(hasDot(tabOf(page))) << page;
    co_await traveller.taps(tabOf(page));
    co_await traveller.shows(picture, kPoster);
    co_await traveller.taps(kPoster + "/main");
    co_await traveller.sees("jianglitips_001");
    co_await takesWhatIsShown(traveller);
    co_await traveller.sees(kPoster + "/'" + afterwards + "'");
    EXPECT_FALSE(hasDot(tabOf(page))) << page;
}

// Enters by the first gift's button, not by the hub's own. The month card is bought on the way,
// before its page is used below, and closing the shop has to lead to the page of the first days.
Script goesThroughTheHub(Traveller &traveller) {
    co_await traveller.taps(kHome + "15");
    co_await traveller.shows("first-gift", kPoster + "/'First gift'");
    co_await traveller.taps(kPoster + "/'Buy diamonds'");
    co_await traveller.taps("shoplayer/['Month card']/3");
    co_await traveller.taps("chongzhi_tips_layer/'Close'");
    co_await traveller.taps("shoplayer/close");
    co_await traveller.sees(kPage + "/'First days'");

    // Every page in this table must have a dot when its turn comes, because emptiesPage demands it
    // and at least one claim.
    for (const auto &[page, picture] :
         std::vector<std::pair<EventPage, std::string>>{{FirstDaysPage, "first-days"},
                                                        {SignInPage, "sign-in"},
                                                        {AchievementsPage, "achievements"},
                                                        {SingleChargePage, "single"},
                                                        {TotalChargePage, "total"},
                                                        {PlotCompetitionPage, "race"},
                                                        {SuccessiveChargePage, "in-a-row"}})
        co_await emptiesPage(traveller, page, picture);
    EXPECT_EQ(player().GetPlotCompetitionDoneNum(0), 3);
    co_await usesMonthCard(traveller);
    co_await traveller.shows("card", kPoster);
    co_await usesPoster(traveller, PrayerPage, "prayer", "Prayed");
    // An absolute amount, not a difference: anything that changes the energy earlier in this
    // script shifts it.
    EXPECT_EQ(player().GetCurTili(), 550);
    co_await usesPoster(traveller, AuguryPage, "augury", "05:59:*");

    // The sign-in was already claimed in the loop above, so its page has no button left for a
    // second try. The request is sent directly instead, and it must not pay again.
    const int gold = player().GetCurGold();
    SendRequest(kClaimSignIn, std::uint8_t{0});
    co_await traveller.frames(2);
    // Without this pause the gold could be compared before an answer had arrived, and the check
    // would prove nothing.
    co_await traveller.rests();
    EXPECT_EQ(player().GetCurGold(), gold);
    co_await traveller.taps("events_hub/back");
    // Waiting for the button comes first because hasDot is also false for a missing one.
    co_await traveller.sees(kHub);
    EXPECT_FALSE(hasDot(kHub));
}

// Expects everything behind the button to be claimed. The popup must be gone before the dot is
// read, and the home page is then free for the next script.
Script leavesPopup(Traveller &traveller, std::string button) {
    co_await traveller.taps(kPopup + "/close");
    co_await traveller.seesNo(kPopup);
    EXPECT_FALSE(hasDot(button)) << button;
}

// Relies on the deeds counted in goesThroughThePopups, which have to make at least four tasks
// ready.
Script doesTheDailyTasks(Traveller &traveller) {
    EXPECT_TRUE(hasDot(kTasks));
    co_await traveller.taps(kTasks);
    co_await claimsAll(traveller, kPopup, 4);
    co_await traveller.waits(2);
    co_await traveller.shows("tasks", "daily_boxes/'35 points'");
    // The second box only shows what it holds, 48000. The gold is read after that, so the gain of
    // 24000 checked below belongs to the first box alone.
    co_await traveller.taps("daily_boxes/2");
    co_await traveller.sees("daily_boxes/'48000'");
    const int gold = player().GetCurGold();
    co_await traveller.taps("daily_boxes/1");
    co_await takesWhatIsShown(traveller);
    EXPECT_EQ(player().GetCurGold(), gold + 24000);
    co_await leavesPopup(traveller, kTasks);
}

// The purchase goes through the shop while the fund's popup waits beneath; once the shop is
// closed, the claims continue in that popup.
Script buysTheFund(Traveller &traveller) {
    co_await traveller.taps(kFund);
    co_await traveller.shows("fund", kPopup + "/'Buy for 98 yuan'");
    co_await traveller.taps(kPopup + "/'Buy for 98 yuan'");
    co_await traveller.taps("shoplayer/['Growth fund']/3");
    co_await traveller.taps("chongzhi_tips_layer/'Close'");
    co_await traveller.taps("shoplayer/close");
    // Read after the purchase and before the first claim, so the 52'000 are the sum of the fund's
    // rows and nothing else.
    const int diamonds = player().GetCurDiamond();
    co_await claimsAll(traveller, kPopup, 10);
    EXPECT_EQ(player().GetCurDiamond(), diamonds + 52'000);
    co_await traveller.shows("fund-taken", kPopup + "/'Level 55'");
    co_await leavesPopup(traveller, kFund);
}

Script emptiesTheCarnival(Traveller &traveller) {
    co_await traveller.taps(kCarnival);
    co_await traveller.shows("carnival", kPopup + "/'Claim'");
    for (const int day : {1, 2, 3, 4, 5, 7, 6}) { // the gold of the others counts for the sixth
        const std::string tab = dayTab(day);
        // The path finds the text on the tab; the dot is its sibling, a child of the same parent.
        // The pointer is kept across the claims below, so the tab must not be rebuilt meanwhile.
        orvel2d::CCNode *dot = Traveller::find(tab)->getParent()->getChildByTag(1);
        // Runs until the day's dot goes out, at most once for each of the day's lists. As
        // claimsAll wants at least one claim each time, tapping the day again has to bring up a
        // list that still has something ready.
        for (int list = 0; list < CSevenDayUIData::kTabs && dot->isVisible(); ++list) {
            co_await traveller.taps(tab);
            co_await claimsAll(traveller, kPopup);
        }
    }
    co_await traveller.taps(kPopup + "/'Final prize'");
    co_await traveller.shows("prize", kPopup + "/'The grand prize'");
    co_await claimsAll(traveller, kPopup);
    EXPECT_TRUE(player().GetStateFlag(CPlayer::SevenDayRewardTaken));
    // The prize has a popup of its own with the same path as the carnival's. This closes the first
    // of the two, and leavesPopup closes the other.
    co_await traveller.taps(kPopup + "/close");
    co_await leavesPopup(traveller, kCarnival);
}

Script takesOffersAndPower(Traveller &traveller) {
    co_await traveller.taps(kOffers);
    co_await traveller.shows("offers", kPopup + "/'Buy 3000 diamonds'");
    co_await claimsAll(traveller, kPopup, 2);
    co_await leavesPopup(traveller, kOffers);

    // This one is a whole page with a back button, not a popup, so leavesPopup can't be used and
    // the way home is checked by hand.
    co_await traveller.taps(kPower);
    co_await traveller.shows("power", "shape_list_page/'Claim'");
    co_await claimsAll(traveller, "shape_list_page", 3);
    co_await traveller.taps("shape_list_page/'Ranking'");
    co_await traveller.shows("ranking", "shape_list_page/rows/[1]");
    co_await traveller.taps("shape_list_page/'Prizes'");
    co_await traveller.shows("places", "shape_list_page/'First place'");
    co_await traveller.taps("shape_list_page/back");
    co_await traveller.sees(kPower);
    EXPECT_FALSE(hasDot(kPower));
}

Script goesThroughThePopups(Traveller &traveller) {
    // Eight of each deed are counted on the server's player before any popup opens. The minimum
    // numbers of claims in the scripts below depend on them.
    co_await traveller.findsChanged([](standin::Player &player) {
        for (const auto deed : {standin::Deed::MissionWon, standin::Deed::EliteWon, standin::Deed::HeroLevel})
            standin::count(player, deed, 8);
    });
    co_await doesTheDailyTasks(traveller);
    co_await buysTheFund(traveller);
    co_await emptiesTheCarnival(traveller);
    co_await takesOffersAndPower(traveller);
}

// Expects a player who has just signed in and claimed nothing today. On day 3 two sign-ins lie
// behind him, the carnival is at day 3 and the card has 28 days left; on day 8 the carnival is
// closed and its button gone.
Script claimsToday(Traveller &traveller, int day) {
    EXPECT_EQ(player().GetSignIndx(), day - 1);
    EXPECT_EQ(CSevenDayUIData::getInstance().getOpenDay(), day <= 7 ? day : 0);
    EXPECT_EQ(Traveller::find(kCarnival) != nullptr, day <= 7);
    EXPECT_EQ(player().getMonthlyCardDays(), 31 - day);
    EXPECT_EQ(CEveryDayUIData::getInstance().getTotalScore(), 0);
    // One small payment each day keeps the row of successive charges unbroken, which the hub's
    // page rewards further down.
    co_await pays(traveller, kSmallOffer);
    EXPECT_EQ(player().GetValidEachExtraCharge(), day <= 7 ? 1 : 2);
    EXPECT_EQ(hasDot(kOffers), day == 1 || day == 8) << "the goals begin anew with the week";
    if (hasDot(kOffers)) {
        co_await traveller.taps(kOffers);
        co_await claimsAll(traveller, kPopup);
        co_await leavesPopup(traveller, kOffers);
    }
    co_await traveller.taps(kTasks);
    co_await claimsAll(traveller, kPopup);
    co_await leavesPopup(traveller, kTasks);

    co_await traveller.taps(kHub);
    co_await emptiesPage(traveller, SignInPage);
    co_await usesMonthCard(traveller);
    if (day != 7) // six days are all that count
        co_await emptiesPage(traveller, SuccessiveChargePage);
    if (day <= 7)
        co_await emptiesPage(traveller, FirstDaysPage);
    // On day 7 the tab disappears once its last reward is taken, so it is already missing here
    // though it was emptied just above.
    EXPECT_EQ(Traveller::find(tabOf(FirstDaysPage)) != nullptr, day < 7);
}

Script comesEveryDay(Traveller &traveller) {
    // Paid once, before the first day, so that day 1 begins with 30 days on the card.
    co_await pays(traveller, kMonthCard);
    EXPECT_FALSE(player().checkAwardMonthlyCardAward()) << "a card that is new has not run out";
    for (int day = 1; day <= 8; ++day) {
        SCOPED_TRACE(day);
        co_await claimsToday(traveller, day);
        // Slightly more than a day, 36 seconds over, so that each sign-in falls on the next day
        // and not just short of it.
        co_await traveller.signsInAnew(24.01);
    }

    // The loop ends on day 9, with 31 - 9 = 22 days on the card. Three weeks later one is left,
    // and the day after that none.
    co_await traveller.signsInAnew(21 * 24);
    openEventPage(MonthCardPage);
    co_await usesMonthCard(traveller); // on its thirtieth day
    co_await traveller.comesBackTomorrow();
    EXPECT_EQ(player().getMonthlyCardDays(), 0);
    openEventPage(MonthCardPage);
    co_await traveller.sees(kPoster + "/'Buy diamonds'");
    EXPECT_FALSE(hasDot(tabOf(MonthCardPage)));
}

// The server begins it with the sign-in. Until then the client has nothing but the end of the old one.
void excusesTheNewWeek(Traveller &traveller) {
    for (const char *itsOwn : {"carnival task", "limited", "letter", "seconds of", "single charge", "total charge"})
        traveller.excuses(itsOwn);
}

// The veteran's first week has 23 hours left.
Script seesTheWeekEnd(Traveller &traveller) {
    // Leaves 40 seconds of the 23 hours: few enough for the countdown to read 00:00 and to end
    // within the 60 seconds allowed below. The division needs the 40.0, since whole numbers would
    // give 0.
    co_await traveller.signsInAnew(23 - 40.0 / 3600);
    openEventPage(SuccessiveChargePage);
    co_await traveller.sees(kPage + "/'Ends in 00:00:*'");
    OpenInterface(HomePageInterface);
    co_await traveller.taps(kCarnival);
    co_await traveller.taps(kPopup + "/'Final prize'");
    // The end comes while the prize lies over the carnival, so both popups have to close without a
    // tap.
    co_await traveller.until(
        "the carnival's end", [] { return !Traveller::find(kPopup); }, 60);
    EXPECT_FALSE(Traveller::find(kCarnival));
    co_await traveller.taps(kOffers);
    co_await traveller.sees(kPopup + "/'The time is up.'");

    excusesTheNewWeek(traveller);
    // The same for the week after. The seconds that have run since the first end are taken off the
    // 40.
    co_await traveller.signsInAnew(7 * 24 - 40.0 / 3600);
    openEventPage(SuccessiveChargePage);
    co_await traveller.sees(kPage + "/'Day after day'");
    // The open page has to give way to the first days by itself, without leaving the hub.
    co_await traveller.until(
        "the page's end", [] { return Traveller::find(kPage + "/'First days'"); }, 60);
    co_await traveller.waits(2);
    for (const EventPage page : {SuccessiveChargePage, PlotCompetitionPage, SingleChargePage, TotalChargePage})
        EXPECT_FALSE(Traveller::find(tabOf(page))) << page;
    excusesTheNewWeek(traveller);
}

// Each way is a carnival day, one of its lists and the interface its first row must lead to. That
// row has to offer 'Go', so it must be a task that isn't done yet.
Script goesWhereTasksAreDone(Traveller &traveller) {
    const std::tuple<int, std::string, int> ways[] = {{1, "Missions", ChapterInterface},
                                                      {1, "Gold summons", CallEquipInterface},
                                                      {2, "Elite missions", EliteChapterInterface},
                                                      {2, "Skills", HeroTrainInterface},
                                                      {3, "Materials", EventMaterialInterface},
                                                      {5, "Event copies", EventCopyInterface},
                                                      {5, "Refining", EquipListInterface},
                                                      {6, "Wizards", EventWizardInterface}};
    for (const auto &[day, list, interface] : ways) {
        co_await traveller.taps(kCarnival);
        co_await traveller.taps(dayTab(day));
        co_await traveller.taps(kPopup + "/subtabs/'" + list + "'");
        co_await traveller.taps(kPopup + "/rows/[0]/'Go'");
        EXPECT_EQ(Game::CRootScene::getInstance()->GetCurInterfaceLayer(), interface);
        // Skills are trained in a layer above the hero page, and only this way may open it.
        EXPECT_EQ(Traveller::find("heroinfo_skill_layer") != nullptr, interface == HeroTrainInterface);
        EXPECT_FALSE(Traveller::find(kPopup));
        // The next round starts from the carnival's button, which is on the home page.
        OpenInterface(HomePageInterface);
    }
    // These two open a window instead of changing the interface, so the third value is the button
    // that closes it.
    const std::tuple<int, std::string, std::string> popups[] = {{2, "Energy", "TiliTipsLayer/'Not now'"},
                                                                {3, "Gold", "money_product_layer/8"}};
    for (const auto &[day, list, close] : popups) {
        co_await traveller.taps(kCarnival);
        co_await traveller.taps(dayTab(day));
        co_await traveller.taps(kPopup + "/subtabs/'" + list + "'");
        co_await traveller.taps(kPopup + "/rows/[0]/'Go'");
        co_await traveller.taps(close);
        EXPECT_FALSE(Traveller::find(kPopup));
    }
}

// The same reward is claimed twice: first it is refused, so it stays ready, then the answer is
// held back.
Script claimsOnASlowLine(Traveller &traveller) {
    openEventPage(PlotCompetitionPage);
    co_await traveller.rests();
    traveller.suffers("result 82");
    co_await traveller.taps(kPage + "/'Claim'");
    traveller.recovers();
    EXPECT_TRUE(hasDot(tabOf(PlotCompetitionPage))) << "a refusal marks nothing";

    traveller.suffers("silent");
    co_await traveller.taps(kPage + "/'Claim'");
    // The page is left and closed while the claim is unanswered. Only then does the line recover,
    // so the late answer has to reach the player's data without the page that asked.
    OpenInterface(HomePageInterface);
    CloseInterface(EventInterface);
    traveller.recovers();
    co_await traveller.until("the mark", [] { return player().GetPlotCompetitionAwardFlag(0); });
}

Script celebrates(Traveller &traveller) {
    // The number of challenges left, as the popup must show it before each fight.
    for (const char *left : {"3", "2", "1"}) {
        co_await traveller.taps(kFestival);
        co_await traveller.sees("shape_entry_popup/facts/2/'" + std::string(left) + "'");
        co_await traveller.taps("shape_entry_popup/main");
        co_await fightsToTheEnd(traveller);
        EXPECT_FALSE(Traveller::find("shape_entry_popup"));
        // The first victory stands for all three in the pictures. The string_view makes this
        // compare the text; two plain pointers would be compared by address.
        if (left == std::string_view("3")) {
            co_await traveller.shows("won", "sljianglilayer/Button");
            co_await traveller.reads("sljianglilayer/LabelExp", "2");
            EXPECT_GT(numberAt("sljianglilayer/LabelGold"), 0);
        }
        co_await traveller.taps("sljianglilayer/Button");
    }
    // A fourth visit still opens the popup, but its button must no longer take a touch.
    co_await traveller.taps(kFestival);
    co_await traveller.shows("spent", "shape_entry_popup/'You have no challenges left today.'");
    EXPECT_FALSE(Traveller::find<orvel2d::ui::Widget>("shape_entry_popup/main")->isTouchEnabled());
}

} // namespace

TEST(EventsJourney, everyPageOfTheHubGivesItsRewards) {
    play({"hub", Start::veteran, 0.1}, goesThroughTheHub);
}

TEST(EventsJourney, everyPopupGivesItsRewards) {
    play({"event-popups", Start::veteran, 0.1}, goesThroughThePopups);
}

// This start has its first week ahead of it, so the first round finds day 1. The veteran's is
// nearly over, as seesTheWeekEnd shows.
TEST(EventsJourney, eightDaysMoveOnAndRunOut) {
    play({"eight-days", Start::levelNine, 0.1}, comesEveryDay);
}

TEST(EventsJourney, aCountdownEndsWhileItsPageIsOpen) {
    play({"week-ends", Start::veteran, 0.05}, seesTheWeekEnd);
}

TEST(EventsJourney, tasksLeadOnAndLateAnswersCount) {
    play({"event-ways", Start::veteran, 0.1}, [](Traveller &traveller) -> Script {
        co_await goesWhereTasksAreDone(traveller);
        co_await claimsOnASlowLine(traveller);
    });
}

TEST(EventsJourney, theFestivalIsFoughtThreeTimesADay) {
    play({"festival", Start::veteran, 0.1}, celebrates);
}
