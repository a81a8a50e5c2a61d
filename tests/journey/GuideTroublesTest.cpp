// The novice guide and a player who doesn't just follow: he passes a reward by, taps beside, or does nothing at all.

#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Menu/COpenFunctionLayer.h"
#include "platform/Clock.h"
#include "tests/journey/lessons.h"

namespace {

using Dunmarrow::Data::CPlayer;
using Dunmarrow::Front::CWarFront;

int shownInterface() {
    return Dunmarrow::Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

// --- The first star reward

Script comesToTheStars(Traveller &traveller, int step) {
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await followsTheGuide(traveller, {.until = step});
}

Script isKeptFromTheStars(Traveller &traveller) {
    co_await beginsAt(traveller, 1500);
    co_await risesTo(traveller, 5);
    co_await traveller.findsChanged(
        [](standin::Player &player) { standin::setFlag(player, standin::Flag::GuideFinished, false); });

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

// --- The arena

// The news of the arena leads there before any screen has begun its lesson.
TEST(GuideTroubles, whoIsInTheArenaAlreadyIsNotSentThere) {
    play({"guide-arena", Start::levelNine, 0.2}, [](Traveller &traveller) -> Script {
        co_await beginsAt(traveller, 1190);
        co_await traveller.orders("level 10");
        ShowOpenFunctionTips(true);
        co_await traveller.taps("xingongneng_tips_layer/'Show me'");
        co_await traveller.until("the guide", isNoviceGuideShown);
        EXPECT_EQ(shownInterface(), CompetitionInterface);
        EXPECT_EQ(g_GuideId, 1192);
    });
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

TEST(GuideTroubles, whoOnlyWatchesIsTaughtTheGreatStrikeToo) {
    play({"guide-watching", Start::guided, 0.2}, [](Traveller &traveller) -> Script {
        co_await followsTheGuide(traveller, {.until = 1002});
        co_await traveller.until(
            "the lesson", [] { return isNoviceGuideShown() && g_GuideId == 1005; }, 200);
        EXPECT_TRUE(CWarFront::getInstance().IsWarPause());
        co_await followsTheGuide(traveller, {.until = 1102});
    });
}

TEST(GuideTroubles, aStallDoesNotSpoilTheBestMoment) {
    play({"guide-stall", Start::guided}, [](Traveller &traveller) -> Script {
        co_await followsTheGuide(traveller, {.until = 1005});
        co_await followsTheFinger(traveller);
        const auto &prompts = Dunmarrow::Battle::g_CurBattleLayer->getPrompts();
        const auto grade = [&] { return prompts.gradeOf(Dunmarrow::Battle::kOwnCaptain); };
        co_await traveller.until("the moment before", [&] { return grade() == Dunmarrow::Battle::GreatGrade; });
        platform::Clock::advance(500'000);
        co_await traveller.frames(2);
        EXPECT_EQ(grade(), Dunmarrow::Battle::PerfectGrade);
        co_await traveller.waits(2);
        traveller.photograph("held");
        co_await followsTheGuide(traveller, {.until = 1102});
    });
}

} // namespace
