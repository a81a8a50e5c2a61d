/*
 * Plays the end of a battle from the decided war to the screen that follows, with the test in the
 * server's place. A fight sets the global battle state, ends the war by a win or an exit and has
 * the result sent; the test then compares the requests, feeds in a reply and looks at the window
 * and the player's data. The war, the battle data and the progress are shared by the whole
 * program, so each fight has to set them again before it starts. Many cases repeat a reply or a
 * touch, because a result may be asked for twice but must be counted once.
 */
#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Battle/Results/CBattleFailLayer.h"
#include "Classes/Battle/Results/CBattleWinLayer.h"
#include "Classes/Battle/Results/CPlayerLvUp.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Trials/CEventWizardManager.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;
using standin::Payload;
using testing::ElementsAre;
using Requests = std::vector<std::string>;

namespace {

constexpr int kArena = 0; // in place of a kind

// A battle whose war is decided by a word, over a blank scene.
class Results : public HomeStage {
protected:
    Results() {
        // The tests ask which interface is current, not what it shows, so those after
        // LoginInterface are replaced by blank ones.
        for (int index = LoginInterface + 1; index < kInterfaceCount; ++index)
            replaceInterface(index, createBlank);
        g_MissionProgress = {.chapterId = 301, .missionId = 30108, .eliteMissionId = 60201};
        // Both activities have to be known before a battle is fought in them: the first test reads
        // the challenges of activity 1 straight through the pointer that getActivityInfo()
        // returns.
        for (const std::uint16_t activity : {1, 101}) {
            const GameNet::_SSCActivityInfo info{activity, 0, 0};
            CGmameResetBuyTimesData::getInstance().addActivityInfo(&info);
        }
    }

    // Brings a battle of the given kind to its end and sends its result. The globals are set
    // before the war is reset and started, and the war is decided before sendBattleResult() is
    // called. The arena has no kind of its own: it is told by battle mode 2, while the others run
    // in mode 1.
    void fight(int kind, bool isWon, int mission = 10102, int activity = 0) {
        scene->ClearAllLayers();
        OpenInterface(BattleInterface);
        g_nBattleMode = kind == kArena ? 2 : 1;
        g_nCurMissionId = mission;
        g_nCurActivityId = std::uint16_t(activity);
        g_pveBattleType = kind;
        // A test may fight several times, and the status left by the last fight would otherwise
        // still stand when the new result is to be sent.
        battle.setEndMsgStatus(Battle::ResultNotSent);
        Front::CWarFront &front = Front::CWarFront::getInstance();
        front.ResetWar();
        front.setWarStart();
        isWon ? front.SetWarWon(*front.getSelfCaptain()) : front.exitWar();
        battle.sendBattleResult();
    }
    void answer(MessageName message, const Payload &payload = Payload()) { receive(message.type, message.id, payload); }
    // Wins a mission and answers it at once. The requests are taken out and dropped, so that a
    // later requests() shows just what the test itself has caused, and half a second passes for
    // the window.
    void winMission(int mission, int experience = 0) {
        fight(MissionBattle, true, mission);
        answer(kMissionResult, Payload().i32(experience).i32(100));
        requests();
        pass(0.5);
    }
    // Waits in small steps until the isolation layer has closed by itself, and taps only then. The
    // frame afterwards lets the tap take effect before the test looks.
    void tap() {
        while (CTouchIsolationLayer::isOpen())
            pass(0.05);
        stage.tap({384, 1100});
        stage.frame();
    }

    // Gives null while no win window is open, so it also serves as the question whether there is
    // one. canPress() doesn't check for that and needs an open window.
    static CBattleWinLayer *win() { return CBattleWinLayer::isOpen() ? CBattleWinLayer::instance() : nullptr; }
    static bool canPress(const char *button) { return findWidget(win()->GetLayout(), button)->isEnabled(); }

    Battle::CBattleLayerData &battle = Battle::CBattleLayerData::getInstance();
};

} // namespace

TEST_F(Results, eachKindReportsInItsOwnWayAndLeadsBackToItsScreen) {
    const Payload spoils = Payload().i32(0).i32(100), crystals = Payload().u8(2).u16(201).i32(3).u64(77);
    // An empty reply means that the battle is over without an answer: no delay overlay may open,
    // and the fail window comes at once. Activity 101 and the festival are answered even when
    // lost, and so they end in the win window.
    const struct {
        int kind, activity;
        bool isWon;
        Requests sent;
        std::optional<std::pair<MessageName, Payload>> reply;
        int back;
    } battles[] = {
        {MissionBattle, 0, true, {"6/23:6", "6/2:6"}, {{kMissionResult, spoils}}, ChapterInterface},
        {MissionBattle, 0, false, {"6/23:6", "6/2:6"}, {}, ChapterInterface},
        {ActivityBattle, 1, true, {"6/23:6", "6/5:7"}, {{kActivityResult, spoils}}, EventMaterialInterface},
        {ActivityBattle, 1, false, {"6/23:6", "6/5:7"}, {}, EventCopyInterface},
        {ActivityBattle, 101, false, {"6/23:6", "6/5:7"}, {{kActivityResult, spoils}}, EventCopyInterface},
        {WizardBattle, 0, false, {"6/7:42"}, {}, EventWizardInterface},
        {CrazyAdventureBattle,
         0,
         true,
         {"6/23:6", "6/21:3"},
         {{kCrazyAdventureResult, crystals}},
         CrazyAdventureInterface},
        {CrazyAdventureBattle, 0, false, {"6/23:6", "6/21:3"}, {}, CrazyAdventureInterface},
        {TreasureBattle, 0, true, {"6/25:2"}, {{kTreasureResult, Payload().i32(5).u8(0)}}, TreasureInterface},
        {TreasureBattle, 0, false, {"6/25:2"}, {}, TreasureInterface},
        {FestivalBattle, 0, false, {"6/23:6", "6/27:1"}, {{kFestivalResult, Payload()}}, HomePageInterface},
        {kArena, 0, false, {"6/9:9"}, {}, CompetitionInterface},
    };
    for (const auto &each : battles) {
        SCOPED_TRACE(testing::Message() << "kind " << each.kind << (each.isWon ? ", won" : ", lost"));
        fight(each.kind, each.isWon, 10102, each.activity);
        EXPECT_EQ(requests(), each.sent);
        EXPECT_EQ(CNetDelayLayer::isOpen(), each.reply.has_value());
        if (each.reply)
            answer(each.reply->first, each.reply->second);
        pass(1);
        // The window follows from the reply and not from isWon, as the lost but answered battles
        // show.
        const CGameBaseLayer *screen = each.reply ? static_cast<CGameBaseLayer *>(win()) : shown<CBattleFailLayer>();
        ASSERT_TRUE(screen);
        // The test for a reply comes first because canPress() would go through a null window after
        // a plain defeat. The button for the next mission is enabled after a won mission and after
        // no other battle in the table.
        EXPECT_EQ(each.reply && canPress("ButtonNext"), each.kind == MissionBattle && each.isWon);
        // A touch on the battle behind the open window must not send the result again, which the
        // last check of the round would notice.
        battle.onBattleScreenTouched();
        press(screen, each.reply ? "Button" : "BtnOk");
        EXPECT_EQ(scene->GetCurInterfaceLayer(), each.back);
        EXPECT_FALSE(win() || shown<CBattleFailLayer>());
        // The next screen may send requests of its own, so just the battle's own report is ruled
        // out here.
        EXPECT_THAT(requests(), testing::Not(testing::Contains(each.sent.back())));
    }
    // These are the sums over the whole table. Activity 1 was fought twice, won and lost, and yet
    // stands at one challenge.
    EXPECT_TRUE(player.getCrazyAdventureFlag());
    EXPECT_EQ(player.getFestivalLimtChallengeTime(), 1);
    EXPECT_EQ(player.getHonor(), 10);
    EXPECT_EQ(CGmameResetBuyTimesData::getInstance().getActivityInfo(1)->challenges, 1);
}

TEST_F(Results, theBossHasNoResultScreen) {
    // Each round sends the result twice, once by the fight and once by the touch after the overlay
    // has gone, and gets two replies. Two battles with four replies must leave the count at 2.
    for (const bool isWon : {true, false}) {
        fight(BossBattle, isWon);
        RemoveNetDelayLayer(); // it has run out
        battle.onBattleScreenTouched();
        EXPECT_THAT(requests(), ElementsAre("6/13:4", "6/13:4"));
        for (int replies = 0; replies < 2; ++replies)
            answer(kBossResult, Payload(68).at(52).i32(900));
        EXPECT_EQ(scene->GetCurInterfaceLayer(), isWon ? KillBossShowInterface : KillBossChallengeInterface);
    }
    EXPECT_EQ(player.GetAttackBossCount(), 2);
    EXPECT_EQ(CKillBossData::getInstance().getSelfHurtValue(), 900);
}

TEST_F(Results, theBossFallsOnlyInHisOwnBattle) {
    Front::CWarFront &front = Front::CWarFront::getInstance();
    // This test doesn't go through fight(), so it sets the mode and the kind by hand.
    g_nBattleMode = 1;
    for (const int kind : {MissionBattle, BossBattle}) {
        g_pveBattleType = kind;
        front.ResetWar();
        // Without a running war the message must change nothing, or the next war would begin as
        // one already over. In a running one it ends the boss battle but leaves the mission alone.
        answer(kBossKilled);
        EXPECT_EQ(front.GetWarStatus(), Front::NoWar);
        front.setWarStart();
        answer(kBossKilled);
        EXPECT_EQ(front.IsWarOver(), kind == BossBattle);
    }
    // The war is shared with the tests that follow, and this one has just been ended.
    front.ResetWar();
}

TEST_F(Results, robotsFillTheWizardsField) {
    // Robots fill the list up to nine opponents: 3 named ones leave room for 6, while 9 or 12
    // leave none. The player's own entry comes last in each case, and robots alone have a time for
    // their turns.
    for (const auto &[named, robots] : {std::pair(0, 9), {3, 6}, {9, 0}, {12, 0}}) {
        Payload list = Payload().u8(named);
        for (int i = 0; i < named; ++i)
            list.add(Payload(81).u64(i + 1).bytes(std::string(24, 'x')));
        answer(kWizardOpponents, list);
        const auto entries = CEventWizardManager::getInstance().getEntries();
        EXPECT_EQ(std::ranges::count(entries, strWizardPlayerInfo::Robot, &strWizardPlayerInfo::kind), robots);
        EXPECT_EQ(entries.back().kind, strWizardPlayerInfo::Self);
        for (const strWizardPlayerInfo &entry : entries)
            EXPECT_EQ(entry.timeOfTurns(10) > 0, entry.kind == strWizardPlayerInfo::Robot);
    }
}

// The last standings can be answered before the war has ended, or after.
TEST_F(Results, aWonContestIsReportedByItsStandingsAndCountsOnce) {
    // Unlike a lost contest, which reports at once, a won one sends nothing by itself, not even on
    // a touch. The report goes out through sendWizardBattleResult().
    fight(WizardBattle, true);
    battle.onBattleScreenTouched();
    EXPECT_THAT(requests(), testing::IsEmpty());
    for (int sent = 0; sent < 2; ++sent)
        sendWizardBattleResult();
    EXPECT_THAT(requests(), ElementsAre("6/7:42", "6/7:42"));
    for (int replies = 0; replies < 2; ++replies) {
        answer(kWizardResult, Payload().i32(2).i32(800).i32(50'000).u16(4));
        // After each reply the war's end is told once more. It must neither send a request nor
        // count again: the contest stays at one and the score at 800.
        battle.sendBattleResult();
        battle.onBattleScreenTouched();
    }
    EXPECT_THAT(requests(), testing::IsEmpty());
    EXPECT_EQ(scene->GetCurInterfaceLayer(), WizardEndInterface);
    EXPECT_EQ(player.GetScore(), 800);
    EXPECT_EQ(player.getWizardTime(), 1);
}

TEST_F(Results, aBetterPlaceInTheArenaWaitsForTheNewLists) {
    // Builds one payload that serves for both messages. It holds two entries of 987 bytes, each
    // with its rank at offset 43, and ends with the player's own rank once more.
    const auto sendLists = [this](int ownRank, int othersRank) {
        Payload list = Payload().u8(1).u8(2);
        list.add(Payload(987).u64(7).at(43).i32(othersRank)).add(Payload(987).at(43).i32(ownRank)).i32(ownRank);
        answer(kArenaRanking, list);
        answer(kArenaOpponents, list);
    };
    // The player stands at 13, just behind an opponent at 12, so a win has a better place to
    // bring.
    sendLists(13, 12);
    CCompetitionRankData::getInstance().setComIndex(0);
    fight(kArena, true);
    EXPECT_FALSE(win());
    EXPECT_THAT(requests(), ElementsAre("6/9:9"));
    RemoveNetDelayLayer(); // they were lost on the way, and the server won't tell them again by itself
    // Once the overlay is gone, a touch asks for the result and for both lists again. The window
    // still stays away until the lists have come.
    battle.onBattleScreenTouched();
    EXPECT_THAT(requests(), ElementsAre("6/9:9", "13/3:0", "13/4:0"));
    EXPECT_FALSE(win());
    sendLists(12, 13);
    ASSERT_TRUE(win());
    EXPECT_EQ(textOf(win(), "LabelGold"), "12");
    EXPECT_TRUE(hasWonArenaRank());

    // The player is now at 12 and the opponent at 13, so this win can't improve the place. There
    // is nothing to wait for, and the window opens at once.
    fight(kArena, true);
    EXPECT_TRUE(win());
    EXPECT_FALSE(hasWonArenaRank() || CNetDelayLayer::isOpen());
    EXPECT_EQ(player.getHonor(), 40);
    EXPECT_EQ(player.getPvPChallengeNum(), 2);
}

TEST_F(Results, aReplyThatIsLateAndThenComesTwiceCountsOnce) {
    // 30108 is the mission at which the fixture's progress stands, so this win has to open 30109.
    fight(MissionBattle, true, 30108);
    battle.onBattleScreenTouched();
    EXPECT_THAT(requests(), ElementsAre("6/23:6", "6/2:6")) << "not while the overlay waits";
    RemoveNetDelayLayer();
    battle.onBattleScreenTouched();
    EXPECT_THAT(requests(), ElementsAre("6/23:6", "6/2:6"));

    answer(kBattleDrops, Payload().u8(1).u8(2).u16(301).i32(2).u64(77));
    answer(kMissionResult, Payload().i32(50).i32(100));
    // The second pair of replies is empty. It must not clear the item that the first one brought,
    // nor charge the player again: 86 less 6 is 80, and a second charge would make it 74.
    answer(kBattleDrops, Payload().u8(0));
    answer(kMissionResult, Payload().i32(0).i32(0));
    pass(0.5);
    EXPECT_EQ(findWidget(win()->GetLayout(), 60)->getChildrenCount(), 1u);
    EXPECT_EQ(player.GetCurTili(), 86 - 6);
    EXPECT_EQ(player.GetExp(), 4970 + 50);
    EXPECT_EQ(CGmameResetBuyTimesData::getInstance().getMissionChallengeData(30108)->attempts, 1);
    EXPECT_EQ(g_MissionProgress.missionId, 30109);
}

TEST_F(Results, theFirstWinOpensTheNextMissionAndTheButtonAsksForIt) {
    constexpr int kNone = 0;
    // Each row gives the progress before the win, the mission won, the progress after it and the
    // mission the button asks for. Winning 10109 opens the next chapter at 20101 and also the
    // first elite mission, 60101. Repeating 10104 moves nothing, but the button still leads on to
    // 10105. Elite mission 60301 is opened by winning 60201 in both cases, yet it is asked for
    // with the ordinary progress at 30101 and not at 20105.
    const struct {
        int ordinary, elite, won, ordinaryThen, eliteThen, asked;
    } wins[] = {
        {10108, 0, 10108, 10109, 0, 10109},
        {10108, 0, 10104, 10108, 0, 10105},
        {10109, 0, 10109, 20101, 60101, 20101},
        {20109, 60101, 20109, 30101, 60101, 30101},
        {30109, 60301, 30109, 30109, 60301, kNone},
        {30101, 60201, 60201, 30101, 60301, 60301},
        {20105, 60201, 60201, 20105, 60301, kNone},
        {30101, 60301, 60101, 30101, 60301, 60201},
        {30101, 60301, 60301, 30101, kAllEliteMissionsWon, kNone},
    };
    for (const auto &each : wins) {
        SCOPED_TRACE(each.won);
        // The chapter is the mission number without its last two digits: 10108 / 100 is 101.
        g_MissionProgress = {each.ordinary / 100, each.ordinary, 3010931, 0, each.elite}; // all stories are seen
        // Refilled in each round, so that no row fails for want of tili after the wins before it.
        player.SetCurTili(100);
        winMission(each.won);
        EXPECT_EQ(g_MissionProgress.missionId, each.ordinaryThen);
        EXPECT_EQ(g_MissionProgress.chapterId, each.ordinaryThen / 100);
        EXPECT_EQ(g_MissionProgress.eliteMissionId, each.eliteThen);
        // The request gets no consent, the overlay goes and another message arrives. The button
        // must then work a second time and ask for the same mission. Where there is none to ask
        // for, the current mission stays the one that was won.
        for (int refused = 0; refused < 2; ++refused) {
            press(win(), "ButtonNext");
            EXPECT_EQ(requests(), each.asked == kNone ? Requests() : Requests{"6/1:4"});
            EXPECT_EQ(g_nCurMissionId, each.asked == kNone ? each.won : each.asked);
            RemoveNetDelayLayer();
            answer(kHeartbeat, Payload());
        }
    }
}

TEST_F(Results, aNewPlayerGoesBackForHisFirstLessonsBeforeTheNextMission) {
    constexpr int kInFirstMission = 1114;
    FreshmanStatus = 1;
    // At step 1114 the way back is open but the next mission is not. From the skills lesson on,
    // both buttons can be pressed.
    for (const int step : {kInFirstMission, int(kSkillsLessonStep)}) {
        g_GuideId = std::uint16_t(step);
        winMission(10101);
        EXPECT_TRUE(canPress("Button"));
        EXPECT_EQ(canPress("ButtonNext"), step == kSkillsLessonStep);
    }
}

TEST_F(Results, theBarIsFullAtTheLastLevel) {
    // There is no further level to measure the 50 points against, so the bar must show 100 and not
    // a share of the next level.
    player.SetLevel(CGameDataManager::getInstance().GetMaxPlayerLvl());
    player.SetExp(0);
    winMission(10102, 50);
    tap();
    auto *frame = findWidget(win()->GetLayout(), "LoadingBarImage");
    EXPECT_EQ(findWidget<orvel2d::ui::LoadingBar>(frame, "LoadingBar")->getPercent(), 100);
}

TEST_F(Results, aTouchEndsTheCountAndTheButtonsWaitForTheNewLevel) {
    winMission(10102, 5000);
    // The player's data has the new level as soon as the reply is in, while the window is still
    // counting and the level window has not come up yet.
    EXPECT_EQ(player.GetLevel(), 49);
    EXPECT_FALSE(shown<CPlayerLvUp>());
    // The first tap ends the count, so that the label shows the final level, and the second brings
    // up the level window. The buttons stay disabled until that one is closed.
    tap();
    EXPECT_EQ(textOf(win(), "lvLabel"), std::to_string(player.GetLevel()));
    tap();
    ASSERT_TRUE(shown<CPlayerLvUp>()) << "its headline still plays";
    EXPECT_FALSE(canPress("Button"));
    // A tap during the headline would not close the level window, so its time has to run out
    // first.
    pass(3);
    tap();
    EXPECT_FALSE(shown<CPlayerLvUp>());
    EXPECT_TRUE(canPress("Button"));
}
