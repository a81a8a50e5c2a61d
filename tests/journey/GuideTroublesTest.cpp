// The novice guide and a player who doesn't just follow: he is refused, taps beside, or does nothing at all.

#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "tests/journey/lessons.h"

namespace {

using Dunmarrow::Data::CPlayer;
using Dunmarrow::Front::CWarFront;

int shownInterface() {
    return Dunmarrow::Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

Script beginsAt(Traveller &traveller, int step) {
    saveGuideIdToServer(step);
    co_await traveller.signsInAnew();
}

// --- Refusals

struct Refused {
    int group, step;
    const char *order;           // that takes away what the step needs; null: the server refuses
    int standsAt, standsAtHome;  // after the press, and when he has gone home
};

Script isRefused(Traveller &traveller, Refused each) {
    co_await beginsAt(traveller, each.group);
    if (each.order)
        co_await traveller.orders(each.order);
    co_await followsTheGuide(traveller, {.until = each.step});
    if (!each.order)
        traveller.suffers("result 22");
    co_await followsTheFinger(traveller);
    traveller.recovers();
    co_await traveller.waits(0.5);
    EXPECT_EQ(g_GuideId, each.standsAt) << "refused at " << each.step;
    EXPECT_FALSE(Dunmarrow::CNetDelayLayer::isOpen()) << "refused at " << each.step;
    EXPECT_FALSE(isNoviceGuideShown() && g_GuideId == each.step) << "refused at " << each.step;

    // What is left of the group, if anything, ends; and the home page doesn't hold him to it.
    co_await followsTheGuide(traveller);
    OpenInterface(HomePageInterface);
    co_await traveller.rests();
    EXPECT_EQ(g_GuideId, each.standsAtHome) << "refused at " << each.step;
}

Script isRefusedEverywhere(Traveller &traveller) {
    constexpr Refused kCases[] = {
        {1101, 1103, nullptr, 1103, 1103},  {1110, 1113, "stamina 0", 1114, 1111}, {1120, 1123, "gold 0", 1123, 1135},
        {1134, 1138, nullptr, 1138, 1176},  {1134, 1142, "gold 0", 1144, 1176},
    };
    co_await traveller.orders("hero 10501 1 0");
    co_await traveller.orders("level 2");
    for (const Refused &each : kCases)
        co_await isRefused(traveller, each);
}

Script isRefusedLater(Traveller &traveller) {
    constexpr Refused kCases[] = {
        {1176, 1180, "gold 0", 1187, 1188},  {1200, 1206, "gold 0", 1206, 1301},  {1190, 1191, nullptr, 1191, 1191},
        {1190, 1192, nullptr, 1192, 1401}, {1400, 1406, "gold 0", 1408, 1501}, {1500, 1504, "item 201 0", 1505, 1700},
    };
    co_await traveller.orders("level 22");
    for (const Refused &each : kCases)
        co_await isRefused(traveller, each);
}

TEST(GuideTroubles, aRefusedPressTrapsNobody) {
    play({"guide-refused", Start::newPlayer, 0.2}, isRefusedEverywhere);
    play({"guide-refused-later", Start::levelNine, 0.2}, isRefusedLater);
}

// --- The first star reward

Script comesToTheStars(Traveller &traveller, int step) {
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await followsTheGuide(traveller, {.until = step});
}

Script isKeptFromTheStars(Traveller &traveller) {
    co_await beginsAt(traveller, 1500);
    co_await risesTo(traveller, 5);
    standin::setFlag(traveller.serversPlayer(), standin::Flag::GuideFinished, false);
    traveller.excuses("");
    co_await traveller.signsInAnew();

    co_await comesToTheStars(traveller, 1602);
    co_await traveller.signsInAnew();
    EXPECT_EQ(g_GuideId, 1500);

    co_await comesToTheStars(traveller, 1602);
    traveller.suffers("result 22");
    co_await followsTheFinger(traveller);
    traveller.recovers();
    co_await traveller.taps("shape_list_popup/close");
    EXPECT_EQ(g_GuideId, 1500);

    co_await traveller.taps("mainbottomlayer/Button_friends");
    co_await comesToTheStars(traveller, 1604);
    const auto gold = CPlayer::getInstance().GetCurGold();
    co_await followsTheFinger(traveller);
    co_await traveller.signsInAnew();
    co_await traveller.taps("mainbottomlayer/Button_risk");
    EXPECT_EQ(g_GuideId, 1500);
    EXPECT_FALSE(isNoviceGuideShown());
    EXPECT_EQ(CPlayer::getInstance().GetCurGold(), gold);
}

TEST(GuideTroubles, theStarRewardIsOfferedUntilItIsTaken) {
    play({"guide-stars", Start::newPlayer, 0.2}, isKeptFromTheStars);
}

// --- The overlay

Script dawdles(Traveller &traveller) {
    const CWarFront &war = CWarFront::getInstance();
    for (const int step : {1001, 1005, 1006, 1007}) {
        co_await followsTheGuide(traveller, {.until = step});
        if (step != 1007)
            co_await traveller.tapsAt({80, 900});
        co_await traveller.waits(5);
        EXPECT_EQ(g_GuideId, step);
        EXPECT_TRUE(isNoviceGuideShown() && war.IsWarPause()) << "at " << step;
    }
    co_await followsTheGuide(traveller, {.until = 1102});
    co_await traveller.taps("mainbottomlayer/Button_risk");
    EXPECT_EQ(shownInterface(), HomePageInterface) << "only the finger's button can be pressed";

    co_await traveller.losesTheLine();
    co_await traveller.taps("duanxian_layer/BtnRestart");
    co_await followsTheGuide(traveller, {.until = 1105});
}

TEST(GuideTroubles, theWarWaitsAndOnlyTheFingersControlCounts) {
    play({"guide-dawdling", Start::guided, 0.2}, dawdles);
}

TEST(GuideTroubles, theOpeningEndsForOneWhoOnlyWatches) {
    play({"guide-watching", Start::guided, 0.25}, [](Traveller &traveller) -> Script {
        co_await followsTheGuide(traveller, {.until = 1002});
        co_await traveller.until("the last dialogue", [] { return Traveller::find("plotlayer") != nullptr; }, 200);
        co_await followsTheGuide(traveller, {.until = 1102});
    });
}

} // namespace
