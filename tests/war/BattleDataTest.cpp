// What is kept beside the rules, and how a war hangs in the life of the game.

#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Game/FrameRoutine.h"
#include "Classes/NetWork/MessageNames.h"
#include "engine/director/CCDirector.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "standin/Payload.h"
#include "tests/game/GameStage.h"
#include "tests/network/GameLine.h"
#include "tests/war/Field.h"

namespace Dunmarrow::Battle {

using BattleData = Field;

namespace {

// Notes the calls it gets in one common list, so that a test can check their order across
// different kinds of call. It takes the place of the current stage merely by being constructed,
// and once it is destroyed no stage is left.
struct WatchedStage : StandInStage {
    std::vector<std::string> seen;

    void SetFighterShade(int position, bool isOn) override { seen.push_back(isOn ? "shade" : "light"); }
    void AdvanceBattleGuide() override { seen.push_back("guide"); }
    void SetHeroHpPercent(int position, int percent) override { seen.push_back("life " + std::to_string(percent)); }
    void PreloadReserve(const SHeroBaseData &hero) override { seen.push_back("load " + std::to_string(hero.icon)); }
    void ShowReplacementFighter(const strFighterEnterEvent &) override { seen.push_back("reserve"); }
};

// A server that only listens.
struct Listener : GameLine {
    // GameLine is a test fixture, whose TestBody is pure virtual; the empty body lets a test
    // create a Listener as an ordinary object.
    void TestBody() override {}
    using GameLine::connect;

    // Returns the id and first number of each request since the last call, with 0 for an empty
    // payload. The step lets the line deliver first. Heartbeats are left out because they come on
    // their own schedule and would upset the exact lists.
    std::vector<std::pair<int, int>> reports() {
        unit.Step();
        std::vector<std::pair<int, int>> heard;
        for (const standin::Message &request : server.requests())
            if (request.id != kHeartbeat.id)
                heard.emplace_back(request.id, request.payload.empty() ? 0 : standin::Fields(request.payload).i32());
        return heard;
    }
};

} // namespace

TEST_F(BattleData, TheIconsCloseRanks) {
    // The second 5 is a duplicate, and 0 and 12 lie outside the places 1 to 11; all three give -1
    // and take no room, so 8 still gets index 2.
    for (const auto &[slot, place] : {std::pair(3, 0), {5, 1}, {5, -1}, {0, -1}, {12, -1}, {8, 2}})
        EXPECT_EQ(data.pushBackMaxSkillIcon(slot), place) << slot;
    EXPECT_EQ(data.removeMaxSkillIcon(3), 0);
    EXPECT_EQ(data.removeMaxSkillIcon(3), -1);
    EXPECT_EQ(data.getMaxSkillIconCount(), 2);
    // With 3 gone, 5 and 8 move up to indexes 0 and 1, and an index past the end reads as 0.
    EXPECT_THAT((std::array{data.getMaxSkillIconSlot(0), data.getMaxSkillIconSlot(1), data.getMaxSkillIconSlot(2)}),
                ElementsAre(5, 8, 0));
    EXPECT_FALSE(data.hasMaxSkillIcon(-5));
}

TEST_F(BattleData, AnAttackHitsAfterItsMovementAndItsFlight) {
    const auto attack = [](int attacker, Action action, int effectId) {
        return strAttackEffectUIEvent{.attack = {.attacker = attacker, .action = action},
                                      .effectId = effectId,
                                      .firstDelay = 0.5f,
                                      .isFirstPhase = true};
    };
    for (const auto &record : {attack(2, NormalAttack, 0), attack(2, SmallSkill, 7), attack(3, NormalAttack, 0)})
        data.pushAttackEffectUIEvent(record);
    // This drops the normal attack of 2 but leaves his skill, which carries an effect. Fighter 9
    // has nothing waiting, and the call changes nothing.
    data.removeAttackEffectUIEvent(2);
    data.removeAttackEffectUIEvent(9);
    // A hit is due firstDelay plus kFlight after the push, so nothing may land when the first half
    // second is over.
    seconds(0.5f);
    EXPECT_THAT(chronicle.take(), IsEmpty());
    seconds(StandInStage::kFlight);
    EXPECT_THAT(chronicle.take(), ElementsAre("hit 3 attack [][]"));
    frames(1);
    EXPECT_THAT(chronicle.take(), ElementsAre("hit 2 skill [][]"));
}

TEST_F(BattleData, TheStageHearsOfShadesTheGuideAndReservesInTimeAndOfBarsOnlyWhileTheWarRuns) {
    WatchedStage watched;
    bench(Fighters(1));
    start({{}, {.attack = 0}}, Fighters(1));
    war.setWarPause();
    PushHpPercentEvent(1, 50);
    PushShadeEvent(1, true, 0.5f);
    data.setGuidTime(0.25f);
    seconds(0.5f);
    // The shade and the guide's timer run on although the war is paused, while the life bar's 50
    // is dropped for good: it is missing from the later list as well. That list is cumulative, and
    // in it the reserve's figure is loaded before he is shown.
    EXPECT_THAT(watched.seen, ElementsAre("shade", "guide"));
    war.setWarStart();
    kill(2);
    frames(1);
    EXPECT_THAT(watched.seen, ElementsAre("shade", "guide", "light", "life 0", "load 1", "reserve"));
}

TEST_F(BattleData, WithoutAStageNothingIsShownOrKept) {
    { WatchedStage takesOverAndGoes; }
    data.setTapState(AutoControl);
    // At 500 a second the energy passes the full 1000 within the three seconds, so an ultimate
    // comes due as well as the chant, the shot and the timers.
    start({{.energyPerSecond = 500}, {}}, {{.small = {.kind = Skill::Hits, .chant = 0.5f}}});
    data.pushAttackEffectUIEvent(strAttackEffectUIEvent::shot(1, -1, 0.1f));
    PushShadeEvent(1, true, 0.5f);
    data.setGuidTime(0.25f);
    PushGoldDropEvent(10);
    seconds(3);
    EXPECT_THAT(chronicle.take({"hit"}), IsEmpty());
    EXPECT_EQ(data.getGoldDropNum(), 0);
}

TEST_F(BattleData, ItsKindIsInForceWhereTheClientFights) {
    using Test = bool (*)();
    // Looked up as kTests[other - 1], so the entries must stand in the order of the kinds, from
    // MissionBattle to FestivalBattle.
    constexpr Test kTests[] = {IsMissionBattle,        IsChallengeBattle, IsWizardBattle,           IsKillBossBattle,
                               IsCrazyAdventureBattle, IsTreasureBattle,  IsFestivalChallengeBattle};
    for (int type = MissionBattle; type <= FestivalBattle; ++type) {
        data.setPveBattleType(type);
        for (const int mode : {ClientsBattle, ServersBattle}) {
            g_nBattleMode = mode;
            for (int other = MissionBattle; other <= FestivalBattle; ++other) {
                const bool isIt = other == type && mode == ClientsBattle;
                EXPECT_EQ(data.isBattlePveType(other), isIt) << type << ", " << other;
                EXPECT_EQ(IsBattlePveType(other), isIt) << type << ", " << other;
                EXPECT_EQ(kTests[other - 1](), isIt) << type << ", " << other;
            }
        }
    }
    // The client's mode has to be back first: in ServersBattle the answer would be false anyway
    // and would not show that initPveBattleType cleared the kind.
    g_nBattleMode = ClientsBattle;
    data.initPveBattleType();
    EXPECT_FALSE(IsBattlePveType(FestivalBattle));
}

TEST_F(BattleData, TheWorldBossHasTheServersLifeAndHisDamageIsReportedOnce) {
    using Report = std::pair<int, int>;
    g_pveBattleType = BossBattle;
    data.setWorldBossHp(600);
    // Damage the server already counts from before this fight. It must be taken off the day's
    // total to find out which reports have arrived.
    constexpr int kDamageBefore = 50;
    const GameNet::_SKillBossSelfInfo standing{.damage = kDamageBefore};
    CKillBossData::getInstance().setSelfInfo(&standing);
    lineUp(Fighters(1));
    waves({Fighters(1)});
    war.InitWar();
    damageOf(1, -1);
    // The server's 600 of a full life of 1000 makes 60 percent.
    EXPECT_THAT(chronicle.take({"life"}), ElementsAre("life -1 60"));
    EXPECT_FALSE(war.ReportBossDamageFinal()) << "there is no line";

    Listener server;
    server.connect();
    damageOf(1, -1);
    seconds(180);
    // Both hits of 100 are in it, also the one struck while there was no line.
    EXPECT_THAT(server.reports(), ElementsAre(Report(kBossDamage.id, 200)));
    for (const int arrived : {0, 200}) { // before the line was cut
        // After a new line it is unknown whether the 200 arrived, so nothing may be reported until
        // the server has told its total. A total of 50 + 0 means they were lost and are sent
        // again; 50 + 200 means they are counted, and nothing follows.
        g_pGameNetManager->openRequests().onNewLine();
        war.AskForBossDamage();
        seconds(180);
        EXPECT_FALSE(war.ReportBossDamageFinal());
        EXPECT_THAT(server.reports(), ElementsAre(Report(kBossState.id, 0))) << "he is asked first";
        g_pGameNetManager->openRequests().onAnswer(kBossState);
        war.OnBossDamageOfDay(kDamageBefore + arrived);
        seconds(180);
        // The comparison serves as the vector's length: one report if nothing arrived, otherwise
        // none.
        EXPECT_EQ(server.reports(), std::vector<Report>(arrived == 0, {kBossDamage.id, 200}));
    }
    // By the hits struck here he would have 600 - 200 = 400 left. The server's 150 replaces that,
    // and the next hit leaves 50.
    data.setWorldBossHp(150);
    war.SyncWorldBossHp();
    seconds(180);
    damageOf(1, -1);
    EXPECT_EQ(at(-1).GetHp(), 50);

    // The second call must not add another death or victory.
    war.SetWarWon(*war.GetKillBossMonster());
    war.SetWarWon(*war.GetKillBossMonster());
    seconds(3);
    EXPECT_THAT(chronicle.take({"slain", "won"}), ElementsAre("slain -1", "won"));
    EXPECT_TRUE(war.ReportBossDamageFinal());
    // Three hits make 300, of which 200 are known to have arrived, so the result carries the
    // remaining 100. Sending it does not clear the amount.
    EXPECT_THAT(server.reports(), ElementsAre(Report(kBossResult.id, 100)));
    EXPECT_TRUE(war.ReportBossDamageFinal());
    EXPECT_THAT(server.reports(), ElementsAre(Report(kBossResult.id, 100))) << "the first may have been lost";

    war.InitWar();
    EXPECT_TRUE(war.ReportBossDamageFinal());
    EXPECT_THAT(server.reports(), ElementsAre(Report(kBossResult.id, 0))) << "a new fight";
}

using BattleInTheGame = GameStage;

TEST_F(BattleInTheGame, ItStandsStillWithTheDirector) {
    orvel2d::CCDirector &director = *orvel2d::CCDirector::sharedDirector();
    Front::CWarFront &war = Front::CWarFront::getInstance();
    WatchedStage watched;
    war.setWarStart();
    CBattleLayerData::getInstance().setGuidTime(0.25f);
    director.pause();
    updateRoutine(0.25f);
    director.resume();
    // Pausing and stopping the animation are separate states of the director, and either one must
    // hold the war. Of the three updates only the last counts, hence the 0.25 below.
    director.stopAnimation();
    updateRoutine(0.25f);
    EXPECT_THAT(watched.seen, IsEmpty());
    director.startAnimation();
    updateRoutine(0.25f);
    EXPECT_THAT(watched.seen, ElementsAre("guide"));
    EXPECT_EQ(war.getOneMonsterDeadTime(), 0.25f);
    // The war is a single shared instance and would otherwise go on into the next test.
    war.ResetWar();
}

TEST_F(BattleInTheGame, ItsEndReleasesItsFilesAndKeepsWhatTheResultNeeds) {
    auto &armatures = *orvel2d::extension::CCArmatureDataManager::sharedArmatureDataManager();
    CBattleLayerData &data = CBattleLayerData::getInstance();
    // Counts how many of the three armatures are loaded: those of figure 1, skill effect 40 and
    // buff effect 301. The first two files are added by hand below, while addBuffEffect loads its
    // own.
    const auto loaded = [&] {
        return std::ranges::count_if(std::array{"m_b_0001", "jntx_a_040", "jntx_a_301_2"},
                                     [&](const char *name) { return armatures.getArmatureData(name) != nullptr; });
    };
    armatures.addArmatureFileInfo(fighterFigureFile(1));
    armatures.addArmatureFileInfo(skillEffectFile(40));
    data.addPreloadId(CBattleLayerData::Figures, 1);
    for (const int effect : {40, 0, 40})
        data.addPreloadId(CBattleLayerData::SkillEffects, effect);
    data.addBuffEffect(301, 1);
    for (const int wave : {-1, 29, 30})
        data.setDropBoxFlagFromServer(1, wave);
    data.clearDropNums();
    data.addGoldDropNum(70);
    data.setTapState(AutoControl);
    // The 0 and the repeated 40 are not kept.
    EXPECT_THAT(data.getPreloadIds(CBattleLayerData::SkillEffects), ElementsAre(40));
    EXPECT_EQ(loaded(), 3);
    // Wave 29 is stored, but 30 and -1 are out of range and ignored.
    EXPECT_EQ(data.getDropBoxFlag(29) + data.getDropBoxFlag(30), 1);

    data.resetBattleData();
    EXPECT_EQ(loaded(), 0);
    EXPECT_EQ(data.getDropBoxFlag(29), 0);
    EXPECT_EQ(data.getGoldDropNum(), 70);
    EXPECT_FALSE(data.isTapStateNormal());
}

} // namespace Dunmarrow::Battle
