// The novice guide and a player who doesn't just follow: he passes a reward by, taps beside, or does nothing at all.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Guide/CGrayBackground.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Menu/COpenFunctionLayer.h"
#include "platform/Clock.h"
#include "standin/friends/Friends.h"
#include "standin/shared/Counting.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/lessons.h"

namespace {

using Dunmarrow::Data::CPlayer;
using Dunmarrow::Front::CWarFront;

int shownInterface() {
    return Dunmarrow::Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

// --- The first star reward

Script comesToTheStars(Traveller &traveller, int step) {
    // The star lesson is called up by this button, not by the home page.
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await followsTheGuide(traveller, {.until = step});
}

// GuideFinished is what marks the star lesson as done. Clearing it on the server makes the lesson
// due again, whatever the way here has set.
Script hasStarsToShow(Traveller &traveller, int step) {
    co_await beginsAt(traveller, step);
    co_await risesTo(traveller, 5);
    co_await traveller.findsChanged(
        [](standin::Player &player) { standin::setFlag(player, standin::Flag::GuideFinished, false); });
}

// The reward is missed in two ways, by signing out at 1602 and by a refusal from the server there,
// and must be offered again each time. Only the third visit goes through; after it the lesson must
// stay away. The resting step is 1500 throughout, so it can't tell the cases apart: the last check
// needs isNoviceGuideShown().
Script isKeptFromTheStars(Traveller &traveller) {
    co_await hasStarsToShow(traveller, 1500);
    co_await comesToTheStars(traveller, 1602);
    co_await traveller.signsInAnew();
    EXPECT_EQ(g_GuideId, 1500);

    co_await comesToTheStars(traveller, 1602);
    // The refusal lasts until recovers(), so it covers just the one press at 1602.
    traveller.suffers("result 22");
    co_await followsTheFinger(traveller);
    traveller.recovers();
    co_await traveller.taps("shape_list_popup/close");
    EXPECT_EQ(g_GuideId, 1500);

    // Goes to another page first, so that the next tap on Button_risk comes to the chapters anew.
    co_await traveller.taps("mainbottomlayer/Button_friends");
    co_await comesToTheStars(traveller, 1604);
    // By 1604 the press refused above has gone through. The gold noted here must be the same after
    // the new sign-in, when it comes from the server again.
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

TEST(GuideTroubles, whoHasTakenAStarRewardIsNotTaughtIt) {
    play({"guide-stars-taken", Start::newPlayer, 0.2}, [](Traveller &traveller) -> Script {
        co_await hasStarsToShow(traveller, 1200);
        co_await traveller.orders("level 6");
        beginLessonOfLevel(6); // it waits for the home page, and the stars for its end
        OpenInterface(ChapterInterface);
        // He claims with his own taps and not at the finger's bidding, and the server must set the
        // same flag that the lesson would have set.
        co_await traveller.taps("levelmap/rewards");
        co_await traveller.taps("shape_list_popup/'Claim'");
        co_await traveller.sees("shape_list_popup/'Claimed'");
        EXPECT_TRUE(hasFlag(traveller.serversPlayer(), standin::Flag::GuideFinished));
    });
}

// --- What a level opens

TEST(GuideTroubles, aLessonSilencesOnlyTheNewsOfItsOwnLevel) {
    // He starts at level 13, one point of experience short of 14, so a single sweep lifts him.
    // Level 14 has a lesson of its own, while the news of the event copies is still owed from
    // before: that news must come, and after it the lesson.
    play({"guide-sweep", Start::levelNine, 0.2}, [](Traveller &traveller) -> Script {
        co_await traveller.findsChanged([](standin::Player &player) {
            auto &role = player.part<standin::Role>();
            role.level = 13;
            role.experience = standin::table("PlayerBaseData").at(13)["exp"] - 1;
            role.lastFunction = 11; // he has followed the news of the augur, and then signed out
            role.guideStep = 1400;
        });
        openEliteInnerLayer(10101);
        co_await traveller.taps("shape_list_popup/[0]/first");
        co_await traveller.taps("new_lvup_layer/onward");
        co_await traveller.taps("'Done'");
        co_await traveller.sees("xingongneng_tips_layer/'Event copies'");
        co_await traveller.taps("xingongneng_tips_layer/'Later'");
        // Gives a second piece of news time to appear; without the wait its absence would prove
        // nothing.
        co_await traveller.waits(1);
        EXPECT_FALSE(Traveller::find("xingongneng_tips_layer"));
        // The lesson can't start while the list is open, so it is closed before the guide is
        // awaited.
        co_await traveller.taps("shape_list_popup/close");
        co_await traveller.until("the lesson", isNoviceGuideShown);
        EXPECT_EQ(g_GuideId, 1401);
    });
}

// One point short of level 7, any victory with experience lifts him. As lastFunction is 6, the
// news up to that level counts as followed, and the next piece is the one to be told.
TEST(GuideTroubles, aVictoryTellsWhatItsLevelOpens) {
    play({"guide-news", Start::levelNine, 0.2}, [](Traveller &traveller) -> Script {
        co_await traveller.findsChanged([](standin::Player &player) {
            auto &role = player.part<standin::Role>();
            role.level = 6;
            role.experience = standin::table("PlayerBaseData").at(6)["exp"] - 1;
            role.lastFunction = 6;
        });
        co_await entersMission(traveller, 10101);
        co_await fightsToTheEnd(traveller);
        co_await traveller.taps("new_lvup_layer/onward");
        co_await traveller.sees("xingongneng_tips_layer/'Automatic tapping'");
    });
}

// --- What the player has found out by himself

Script isTaughtNothingKnown(Traveller &traveller) {
    using namespace standin;
    const struct {
        int restsAt, level, next;
        std::function<void(Player &)> finds;
    } lessons[] = {
        {1176, 3, 1187, [](Player &player) { count(player, Deed::SkillLevel); }},
        {1187, 4, 1200, [](Player &player) { setFlag(player, Flag::SignInAwardTaken); }},
        {1200, 6, 1300, [](Player &player) { player.part<Heroes>().all[0].step = 1; }},
        {1300, 9, 1190, [](Player &player) { player.part<Friends>().all = {{.name = "Osk"}}; }},
        {1190, 10, 1400, [](Player &player) { count(player, Deed::ArenaBegun); }},
        {1400, 14, 1500, [](Player &player) { player.part<Bag>().equips[0].refineLevel = 1; }},
        {1500, 22, 1700, [](Player &player) { player.part<Heroes>().all[0].promotion = 1; }},
    };
    // Each row's `next` is the `restsAt` of the row after it, and the deeds pile up on one player.
    // Level and step are still set afresh, so a row doesn't lean on where the guide was left.
    for (const auto &[restsAt, level, next, finds] : lessons) {
        co_await traveller.findsChanged([=](Player &player) {
            player.part<Role>().level = level;
            player.part<Role>().guideStep = restsAt;
        });
        EXPECT_TRUE(isNoviceGuideShown()) << "at level " << level;
        co_await traveller.findsChanged(finds);
        EXPECT_FALSE(isNoviceGuideShown()) << "at level " << level;
        EXPECT_EQ(g_GuideId, next);
    }
}

TEST(GuideTroubles, nobodyIsTaughtWhatHeKnows) {
    play({"guide-known", Start::newPlayer, 0.2}, isTaughtNothingKnown);
}

// The lesson has been called, and waits for the home page.
TEST(GuideTroubles, whatIsDoneOnTheWayHomeIsNotTaught) {
    play({"guide-on-the-way", Start::newPlayer, 0.2}, [](Traveller &traveller) -> Script {
        co_await beginsAt(traveller, 1176);
        // Away from the home page, so that the lesson called below has to wait: the guide already
        // stands at 1177, but nothing is shown yet.
        OpenInterface(ChapterInterface);
        co_await traveller.orders("level 3");
        tryShowNoviceGuide();
        EXPECT_EQ(g_GuideId, 1177);
        // Raising a skill is what the waiting lesson would teach. Coming home must therefore move
        // the guide from 1177 to 1187 and show nothing.
        openHeroTraining(CPlayer::getInstance().GetHeroInBagByIdx(0), SkillTab, true);
        co_await traveller.taps("heroinfo_skill_layer/100");
        OpenInterface(HomePageInterface);
        co_await traveller.waits(1);
        EXPECT_EQ(g_GuideId, 1187);
        EXPECT_FALSE(isNoviceGuideShown());
    });
}

// --- The arena

// The news of the arena leads there before any screen has begun its lesson.
TEST(GuideTroubles, whoIsInTheArenaAlreadyIsNotSentThere) {
    // The lesson is called by level 10 but hasn't begun when the news takes him to the arena. The
    // guide then starts at 1192, passing over 1191, since he is already there.
    play({"guide-arena", Start::levelNine, 0.2}, [](Traveller &traveller) -> Script {
        co_await beginsAt(traveller, 1190);
        co_await traveller.orders("level 10");
        ShowOpenFunctionTips();
        co_await traveller.taps("xingongneng_tips_layer/'Show me'");
        co_await traveller.until("the guide", isNoviceGuideShown);
        EXPECT_EQ(shownInterface(), CompetitionInterface);
        EXPECT_EQ(g_GuideId, 1192);
    });
}

// --- The overlay

Script dawdles(Traveller &traveller) {
    const CWarFront &war = CWarFront::getInstance();
    // Somebody else has fought the world boss before, with "Full auto", and signed out.
    auto &battle = Dunmarrow::Battle::CBattleLayerData::getInstance();
    // The battle data is a single shared instance, so these settings are still in it when the
    // guided battle starts. Were they kept, the battle would tap for him and the steps below
    // wouldn't wait.
    battle.setPveBattleType(BossBattle);
    battle.setTapState(Dunmarrow::Battle::AutoWithUltimates);
    // At each of these steps he does nothing for a while, and at all but the last he also taps
    // beside the finger's control. Neither may move the guide on or let the war run.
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

    // Losing the line in the middle of a group must leave a guide that can still be followed, here
    // as far as 1105.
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
        // Nothing is tapped from here on: the war has to run by itself until the step of the great
        // strike comes up and halts it.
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
        // The reference points into the current battle layer, so it and `grade` may be used only
        // while that battle is on; following the guide to 1102 leaves it.
        const auto &prompts = Dunmarrow::Battle::g_CurBattleLayer->getPrompts();
        const auto grade = [&] { return prompts.gradeOf(Dunmarrow::Battle::kOwnCaptain); };
        // Great is the grade just before Perfect. The clock is moved at this point because one
        // long frame could carry the prompt right across the best moment, and the guide would have
        // nothing left to hold.
        co_await traveller.until("the moment before", [&] { return grade() == Dunmarrow::Battle::GreatGrade; });
        platform::Clock::advance(500'000);
        co_await traveller.frames(2);
        EXPECT_EQ(grade(), Dunmarrow::Battle::PerfectGrade);
        co_await traveller.waits(2);
        traveller.photograph("held");
        co_await followsTheGuide(traveller, {.until = 1102});
    });
}

// --- Taps that go on

// Who strikes five times a second, at whatever is there, and how often he looked at each thing that came meanwhile.
struct Striker {
    Traveller &traveller;
    // Keyed by "step 1005" for a step of the guide, or by the text itself for words and buttons,
    // so each new sentence of a conversation has its own count.
    std::map<std::string, int> looks = {};

    // Runs across many frames and uses its Striker after each of them, so the Striker must outlive
    // the call. The 2000 blows are a bound: at five a second they last 400 seconds, and then the
    // check below fails instead of the test hanging.
    Script strikesUntil(std::function<bool()> isEnough) {
        constexpr int kMostBlows = 2000;
        for (int left = kMostBlows; left > 0 && !isEnough(); --left) {
            // Looks before striking, since the blow may sweep away the very thing to be counted.
            look();
            co_await traveller.tapsAt(isNoviceGuideShown() ? Dunmarrow::CGrayBackground::instance()->placeToTap()
                                                           : orvel2d::CCPoint(540, 570));
        }
        EXPECT_TRUE(isEnough());
    }
    void look() {
        if (isNoviceGuideShown())
            ++looks["step " + std::to_string(g_GuideId)];
        for (const char *thing : {"plotlayer/words", "battle_faillayer/'Find equipment'"})
            if (Traveller::find(thing))
                ++looks[Traveller::textOf(thing)];
    }
};

// Strikes through the opening and then through a battle he is bound to lose, and asks that nothing
// went by too fast to read. Three looks mean that a thing was still there after two blows, as each
// look comes before its blow.
Script strikesOnAndOn(Traveller &traveller) {
    constexpr int kTooStrong = 30101, kWordsOfTheOpening = 8, kStepsOfTheOpening = 6, kLooks = 3;
    Striker striker{traveller};
    co_await striker.strikesUntil([] { return g_GuideId == 1102; });
    // Eight sentences and six steps make at least 14 different keys; fewer would mean that
    // something was never seen at all.
    EXPECT_GE(striker.looks.size(), kWordsOfTheOpening + kStepsOfTheOpening);

    // Level and mission are ordered only to let him into the battle.
    co_await traveller.orders("level 30");
    co_await traveller.orders("mission 30101");
    co_await entersMission(traveller, kTooStrong);
    co_await striker.strikesUntil([] { return Traveller::find("battle_faillayer") != nullptr; });
    // The blows go on while the page of the defeat is open, which is when its button gathers its
    // looks; the page must also give way in the end.
    co_await striker.strikesUntil([] { return !Traveller::find("battle_faillayer"); });
    EXPECT_TRUE(striker.looks.contains("Find equipment"));
    for (const auto &[thing, looks] : striker.looks)
        EXPECT_GE(looks, kLooks) << thing;
}

TEST(GuideTroubles, whoStrikesOnAndOnStillReadsWhatComes) {
    play({"guide-striking", Start::guided, 0.05}, strikesOnAndOn);
}

} // namespace
