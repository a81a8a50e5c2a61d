// The scene of each kind of battle, and of the first one.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "tests/journey/kit/Battles.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;

namespace {

// Puts a single opponent with a full team into the client's arena data, as no server list is asked
// for in this script.
void chooseOpponent() {
    GameNet::SRankBaseInfo opponent{.roleId = 1, .level = 50};
    opponent.gender = 1;
    // The first hero is 20004 and the others follow in steps of 100: slot 1 gets 10204, slot 2
    // gets 10304.
    for (int slot = 0; slot < kSideSize; ++slot)
        opponent.heroes[slot] = {.id = std::uint16_t(slot == 0 ? 20004 : 10104 + slot * 100), .level = 50};
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    // The list is begun before the record is added, and the team is built last because it is made
    // from the record in slot 0.
    arena.beginCompetitionRankPacket();
    arena.addCompetitionRankInfo(opponent);
    arena.setComIndex(0);
    arena.buildChallengeHeroes(0);
}

// Without the server, which never hears of them: each is left in its middle.
Script seesEveryKind(Traveller &traveller) {
    // A mark for this table only: 0 stands for the arena, which is chosen through g_nBattleMode 2,
    // while the other kinds run in mode 1.
    constexpr int kArena = 0;
    const struct {
        const char *name;
        int kind, mission;
    } kKinds[] = {{"mission", MissionBattle, 20109},
                  {"elite", MissionBattle, 60301},
                  {"copy", ActivityBattle, 41102},
                  {"wizard", WizardBattle, 50201},
                  {"boss", BossBattle, 70001},
                  {"crazy", CrazyAdventureBattle, 81533},
                  {"treasure", TreasureBattle, 40303},
                  {"festival", FestivalBattle, 91001},
                  {"arena", kArena, 0}};
    CBattleLayerData &battle = CBattleLayerData::getInstance();
    // The opponent, the activity and the boss's health are set once by hand and serve the whole
    // loop.
    chooseOpponent();
    g_nCurActivityId = 101;
    battle.setWorldBossHp(1'500'000);
    battle.setTapState(AutoControl);
    for (const auto &[name, kind, mission] : kKinds) {
        g_nBattleMode = kind == kArena ? 2 : 1;
        g_nCurMissionId = mission;
        g_pveBattleType = kind;
        battle.initPreloadEffectList();
        co_await seesTheWarBegin(traveller);
        // The boss and the arena get 7 before their picture, the others 1.5.
        co_await traveller.waits(kind == BossBattle || kind == kArena ? 7 : 1.5);
        traveller.photograph(name);
        // Both checks compare with the kind, so they also fail when the arena's shield bar turns
        // up elsewhere or another kind lacks its auto button.
        EXPECT_EQ(Traveller::find("pvebattlelayer/AutoBtn") == nullptr, kind == kArena);
        EXPECT_EQ(Traveller::find("pvebattlelayer/EnemyShieldBar") != nullptr, kind == kArena);
        OpenInterface(HomePageInterface);
        // Leaving in the middle must end the war, or the next kind would start on top of this one.
        EXPECT_EQ(Front::CWarFront::getInstance().GetWarStatus(), Front::NoWar);
    }
}

TEST(BattleKindsJourney, showsEveryKind) {
    play({"kinds", Start::veteran, 0.05}, seesEveryKind);
}

Script fightsTheOpening(Traveller &traveller) {
    co_await traveller.sees("topinfolayer");
    // The mission is set before the interface is opened, so that the scene starts as the opening
    // battle.
    g_MissionProgress.missionId = kOpeningMission;
    g_playMode = 0;
    OpenInterface(OpeningInterface);
    co_await traveller.until(
        "the scene", [] { return g_CurBattleLayer != nullptr; }, 90);
    co_await traveller.shows("gate", "plotlayer");
    // Taps for as long as the talk is there, so the script needn't know how many lines it has.
    while (Traveller::find("plotlayer"))
        co_await traveller.tapsAt({384, 640});
    traveller.photograph("curtain");
    co_await traveller.waits(1.1);
    traveller.photograph("places");
    co_await seesTheWarBegin(traveller);
    EXPECT_TRUE(findGuideTarget(1001)) << "the stage";
    co_await traveller.waits(3);
    traveller.photograph("company");
    co_await fightsToTheEnd(traveller);
    co_await traveller.shows("after", "plotlayer");
    while (Traveller::find("plotlayer"))
        co_await traveller.tapsAt({384, 640});
    co_await traveller.sees("topinfolayer");
    // The opening must hand over to the first ordinary state: no opening battle any more, and
    // mission 10101 next.
    EXPECT_FALSE(isOpeningBattle());
    EXPECT_EQ(g_MissionProgress.missionId, 10101);
}

TEST(BattleKindsJourney, opensTheGameWithoutTheGuide) {
    play({"first-battle", Start::newPlayer, 0.1}, fightsTheOpening);
}

} // namespace
