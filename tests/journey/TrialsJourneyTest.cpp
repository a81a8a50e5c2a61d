// What lies behind the doors of the trials, through the real battle and back.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Trials/CEventWizardManager.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "standin/shared/Missions.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;

namespace {

const std::string kDoors = "shape_doors", kList = "shape_list_popup", kPage = "shape_entry_page";

Front::CWarFront &war() {
    return Front::CWarFront::getInstance();
}

bool isBattleSceneKept() {
    return g_CurBattleLayer != nullptr;
}

int shownInterface() {
    return Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

// Starts from a screen with the bottom bar and returns after the tap, so callers have to await
// what opens behind the door.
Script entersDoor(Traveller &traveller, std::string name) {
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps(kDoors + "/['" + name + "']/enter");
}

// The arched buttons of a poster, from the top. Its facts have the same tags.
Script tapsWay(Traveller &traveller, int way) {
    co_await traveller.sees(kPage);
    // From 1066 down by 136 for each way: way 0 is tapped at 1066, way 1 at 930. A bare point
    // names no widget, hence the wait for the page first.
    co_await traveller.tapsAt({704, 1066 - 136 * float(way)});
}

Script huntsForMaterial(Traveller &traveller) {
    static constexpr int kAttic = 2;
    // With 2 of 3 attempts used, 1/3 shows, the single fight brings it to 0/3, and the diamonds
    // paid later bring back 3/3.
    co_await traveller.findsChanged(
        [](standin::Player &player) { player.part<standin::TodaysAttempts>().activities[kAttic].used = 2; });
    co_await entersDoor(traveller, "Material hunts");
    co_await traveller.shows("doors", kDoors + "/['The Props Attic']/'* 1/3'");
    co_await traveller.taps(kDoors + "/['The Props Attic']/enter");
    co_await traveller.shows("stages", kList + "/[2]/'1/3'");
    co_await traveller.taps(kList + "/[0]/fight");
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.sees(kDoors + "/['The Props Attic']/'* 0/3'");

    // Opens the list by a call, with no door tapped. Closing it still has to uncover the doors
    // with the new count, and their back button has to lead to EventCopyInterface, not home.
    OpenInterface(HomePageInterface);
    openMaterialHunt(kAttic);
    co_await traveller.taps(kList + "/[0]/fight");
    // Nothing is left at 0/3, so the fight button asks for the price instead of starting a battle.
    co_await traveller.taps("shape_entry_popup/cost");
    co_await traveller.sees(kList + "/[0]/'3/3'");
    co_await traveller.taps(kList + "/close");
    co_await traveller.sees(kDoors + "/['The Props Attic']/'* 3/3'");
    co_await traveller.taps(kDoors + "/back");
    EXPECT_EQ(shownInterface(), EventCopyInterface);
}

Script fightsAnEventCopy(Traveller &traveller) {
    co_await traveller.orders("level 12");
    co_await entersDoor(traveller, "The Box Office");
    // Level 12 falls short of the second stage, so the fight below takes the first.
    co_await traveller.shows("stages", kList + "/[1]/'Level 30'");
    co_await traveller.taps(kList + "/[0]/fight");
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.taps(kDoors + "/['The Box Office']/enter");
    co_await traveller.sees(kList + "/[0]/'1/2'");
}

// The server has counted the result, and its reply is lost.
Script losesTheLineAndComesBack(Traveller &traveller) {
    // Callers make the server silent before the step whose reply is to be lost. The loss is
    // awaited before recovers(), so that connectsAgain() has a broken line to mend.
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await connectsAgain(traveller);
}

// The world boss

Script entersBossFight(Traveller &traveller) {
    co_await traveller.taps(kPage + "/'Fight'");
    co_await seesTheWarBegin(traveller);
}

Script hurtsTheBoss(Traveller &traveller) {
    // The war must have begun, as the boss's life is read at once. From 30000 the condition holds
    // below 28000, which the later check for more than 2000 damage relies on.
    const int life = war().GetKillBossMonster()->GetHp();
    const std::function<bool()> isHurt = [life] { return war().GetKillBossMonster()->GetHp() < life - 2000; };
    co_await fightsToTheEnd(traveller, isHurt);
}

Script losesRevivesAndWins(Traveller &traveller) {
    const CKillBossData &boss = CKillBossData::getInstance();
    // Noted before the first fight: the gold won is told from the difference, and the revival has
    // to cost just 1 diamond.
    const int gold = player().GetCurGold(), diamonds = player().GetCurDiamond();
    co_await entersDoor(traveller, "Curtain Call");
    co_await traveller.shows("poster", kPage + "/'Challenge'");
    co_await traveller.taps(kPage + "/'Challenge'");
    co_await traveller.shows("ready", kPage + "/'Now'");
    co_await entersBossFight(traveller);
    EXPECT_EQ(war().GetKillBossMonster()->GetHp(), war().GetKillBossMonster()->GetMaxHp()) << "both sides agree";
    co_await hurtsTheBoss(traveller);
    co_await givesUp(traveller);
    co_await traveller.shows("fallen", kPage + "/'in 1* s'");
    EXPECT_FALSE(isBattleSceneKept());
    EXPECT_GT(boss.getSelfHurtValue(), 2000);

    co_await traveller.taps(kPage + "/cost/'Revive'");
    EXPECT_TRUE(Traveller::find(kPage + "/'Fight'")) << "at once";
    EXPECT_EQ(player().GetCurDiamond(), diamonds - 1);
    co_await traveller.orders("boss 30000");
    co_await entersBossFight(traveller);
    co_await fightsToTheEnd(traveller);
    // With 500 gold before and 800 now, the popup has to say 300. The sum is worked out before the
    // wait, so the gold must already be credited when the fight ends.
    co_await traveller.shows("beaten", "shape_entry_popup/'" + std::to_string(player().GetCurGold() - gold) + "'");
    EXPECT_FALSE(isBattleSceneKept());
    co_await traveller.taps("shape_entry_popup/'Go on'");
    EXPECT_STREQ(boss.getKillBossName(), player().GetPlayerName());
    EXPECT_FALSE(Traveller::find<orvel2d::ui::Widget>(kPage + "/main")->isTouchEnabled()) << "until tomorrow";
    traveller.photograph("down");

    co_await tapsWay(traveller, 0);
    co_await traveller.shows("ranking", kList + "/own/'" + std::to_string(boss.getSelfHurtValue()) + "'");
    co_await traveller.taps(kList + "/close");
    co_await tapsWay(traveller, 1);
    co_await traveller.shows("shop", "dui_huan_shoplayer");
    co_await traveller.taps("dui_huan_shoplayer/close");
    co_await traveller.taps(kPage + "/back");
    EXPECT_EQ(shownInterface(), EventCopyInterface);

    // The rankings know his damage without a visit to the boss.
    const std::string damage = std::to_string(boss.getSelfHurtValue());
    // The damage is kept as text first, since signing in anew may change the data it came from.
    co_await traveller.signsInAnew();
    co_await traveller.taps("mainbottomlayer_01/10");
    co_await traveller.taps("shape_list_page/'Boss'");
    co_await traveller.reads("shape_list_page/own/value", damage);
}

Script fightsBesideTheOthers(Traveller &traveller) {
    co_await traveller.orders("level 26"); // with heroes who soon fall
    co_await entersDoor(traveller, "Curtain Call");
    co_await traveller.taps(kPage + "/'Challenge'");
    co_await entersBossFight(traveller);
    // Set only once the war has begun, so that the entry still gets its reply and the result
    // doesn't.
    traveller.suffers("silent");
    co_await fightsToTheEnd(traveller);
    co_await losesTheLineAndComesBack(traveller);
    co_await traveller.taps(kPage + "/'Challenge'");
    co_await traveller.sees(kPage + "/'Revive'");
    // The fight whose reply was lost has to count once, not twice or not at all.
    EXPECT_EQ(player().GetAttackBossCount(), 1);

    co_await traveller.taps(kPage + "/cost");
    co_await entersBossFight(traveller);
    // Ordered in the middle of the fight, so the boss falls by another hand and a different name
    // is noted as his killer.
    co_await traveller.orders("boss 0");
    co_await fightsToTheEnd(traveller);
    co_await traveller.sees("shape_entry_popup/'The curtain falls'");
    EXPECT_STRNE(CKillBossData::getInstance().getKillBossName(), player().GetPlayerName());
}

// The wizard contest

Script racesThroughTheTurns(Traveller &traveller, bool takesPictures) {
    // A great strike that ended the last turn would still be on the stage when the war's own end comes.
    const std::function<bool()> areStandingsShown = [] {
        // The condition also acts: it is tested over and over during the fight, and once the last
        // monster is up it leaves the play to AutoControl.
        if (war().IsLastMonster())
            CBattleLayerData::getInstance().setTapState(AutoControl);
        return Traveller::find(kList + "/'Turn *'");
    };
    co_await traveller.taps(kList + "/'Fight'");
    // Ten fights but nine taps on 'Next turn': the last standings stay open, and 'Finish' is left
    // to the caller.
    for (int turn = 1; turn <= 10; ++turn) {
        co_await fightsToTheEnd(traveller, areStandingsShown);
        // 'Turn *' fits the standings of any turn; this makes sure they are those of the one just
        // fought.
        co_await traveller.sees(kList + "/'Turn " + std::to_string(turn) + " of 10'");
        EXPECT_FALSE(Traveller::find(kList + "/close"));
        if (takesPictures && (turn == 1 || turn == 10))
            traveller.photograph("standings");
        if (turn < 10)
            co_await traveller.taps(kList + "/'Next turn'");
    }
}

Script winsAContest(Traveller &traveller) {
    const CEventWizardManager &contest = CEventWizardManager::getInstance();
    co_await entersDoor(traveller, "The wizard contest");
    co_await traveller.shows("poster", kPage + "/'Start'");
    co_await tapsWay(traveller, 1);
    co_await traveller.shows("rewards", kList + "/'Places 4 to 10'");
    co_await traveller.taps(kList + "/close");

    // The first start is given up, to see that it costs nothing, and the contest then begins again
    // from the poster.
    co_await traveller.taps(kPage + "/'Start'");
    co_await traveller.taps(kList + "/'Fight'");
    co_await givesUp(traveller);
    co_await traveller.taps("BtnOk");
    EXPECT_EQ(player().getWizardTime(), 0) << "a defeat costs no entry";

    co_await traveller.taps(kPage + "/'Start'");
    co_await traveller.shows("entrants", kList + "/'The ten wizards'");
    co_await racesThroughTheTurns(traveller, true);
    const strWizardPlayerInfo &self = contest.getSelfWizardInfo();
    // Turns are counted from 0 to 9 here, while timeOfTurns() is given the number of turns.
    for (int turn = 0; turn < 10; ++turn)
        EXPECT_GT(self.getEveryTrunkTime(turn), 0) << turn;
    // A shorter time must mean a smaller rank: 61000 comes before 65000. Equal times are passed
    // over, as either order is right, and so is his own entry if listed.
    for (const strWizardPlayerInfo &other : contest.getEntries())
        if (other.timeOfTurns(10) != self.timeOfTurns(10))
            EXPECT_EQ(other.timeOfTurns(10) < self.timeOfTurns(10), other.getRank() < self.getRank());
    co_await traveller.waits(3); // the war's own end passes behind the standings
    co_await traveller.taps(kList + "/'Finish'");
    co_await traveller.shows("result", kPage + "/'Hats off!'");
    EXPECT_EQ(g_WizardAward.milliseconds, self.timeOfTurns(10));
    EXPECT_GT(player().GetScore(), 0);
    EXPECT_FALSE(isBattleSceneKept());

    co_await traveller.taps(kPage + "/'Go on'");
    co_await tapsWay(traveller, 0);
    co_await traveller.shows("ranking", kList + "/own/'" + std::to_string(player().GetScore()) + "'");
    co_await traveller.taps(kList + "/close");
    co_await traveller.taps(kPage + "/back");
    EXPECT_EQ(shownInterface(), EventCopyInterface);
}

// The war goes on behind the question. Left open, it would take the touches from the standings that hide it.
Script hesitatesUntilTheTurnEnds(Traveller &traveller) {
    // Nobody acts while the question is open, so the turn may outlast the 30 seconds a wait
    // otherwise gets.
    constexpr double kLongestTurn = 120;
    co_await entersDoor(traveller, "The wizard contest");
    co_await traveller.taps(kPage + "/'Start'");
    co_await traveller.taps(kList + "/'Fight'");
    co_await seesTheWarBegin(traveller);
    // Opens the question whether to give up and leaves it unanswered, while the turn plays on to
    // its end.
    co_await traveller.taps("pvebattlelayer/25");
    co_await traveller.sees("battle_tips_layer");
    co_await traveller.until(
        "the standings", [] { return Traveller::find(kList + "/'Turn 1 of 10'") != nullptr; }, kLongestTurn);
    EXPECT_FALSE(Traveller::find("battle_tips_layer"));
    // The tap shows that the standings get the touches again; the contest is then given up in its
    // second turn.
    co_await traveller.taps(kList + "/'Next turn'");
    co_await givesUp(traveller);
    co_await traveller.taps("BtnOk");
}

Script finishesBeforeTheWarHasEnded(Traveller &traveller) {
    co_await entersDoor(traveller, "The wizard contest");
    co_await traveller.taps(kPage + "/'Start'");
    co_await racesThroughTheTurns(traveller, false);
    // The war is over but its own end is still to pass; finishing now and then waiting shows that
    // this end doesn't replace the result.
    EXPECT_TRUE(war().IsWarOver());
    co_await traveller.taps(kList + "/'Finish'");
    co_await traveller.waits(3);
    co_await traveller.sees(kPage + "/'Hats off!'");
    EXPECT_EQ(player().getWizardTime(), 1);

    co_await traveller.taps(kPage + "/'Go on'");
    co_await traveller.taps(kPage + "/'Start'");
    co_await racesThroughTheTurns(traveller, false);
    // Silent from here on, so that the reply to 'Finish' is the one lost. The contest was counted
    // all the same, so the number goes from 1 to 2, and not to 3.
    traveller.suffers("silent");
    co_await traveller.taps(kList + "/'Finish'");
    co_await losesTheLineAndComesBack(traveller);
    co_await traveller.sees(kPage + "/'Hats off!'");
    EXPECT_EQ(player().getWizardTime(), 2);
}

} // namespace

TEST(TrialsJourney, aHuntUsesUpItsAttemptsAndDiamondsBringThemBack) {
    play({.name = "hunt", .frame = kLongFrame}, huntsForMaterial);
}

TEST(TrialsJourney, anEventCopyIsFoughtFromItsStages) {
    play({.name = "event-copy", .frame = kLongFrame}, fightsAnEventCopy);
}

TEST(TrialsJourney, theBossIsLostToAndBeatenAfterARevival) {
    play({.name = "boss", .frame = kLongFrame}, losesRevivesAndWins);
}

TEST(TrialsJourney, aBossFightOutlastsTheLineAndEndsWhenOthersKillHim) {
    play({.name = "boss-others", .start = Start::levelNine, .frame = kLongFrame}, fightsBesideTheOthers);
}

TEST(TrialsJourney, theWizardsRaceThroughTenTurns) {
    play({.name = "wizards", .frame = kLongFrame}, winsAContest);
}

TEST(TrialsJourney, aContestCountsOnceHoweverItIsFinished) {
    play({.name = "wizards-hasty", .frame = kLongFrame}, finishesBeforeTheWarHasEnded);
}

TEST(TrialsJourney, theStandingsTakeThePlaceOfTheQuestionWhetherToGiveUp) {
    play({.name = "wizards-hesitant", .frame = kLongFrame}, hesitatesUntilTheTurnEnds);
}
