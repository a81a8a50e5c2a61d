/*
 * Tests two decisions around a battle: which story dialogue FindPlot() offers, and whether
 * SendEnterBattleRequest() asks the server. Both depend on global state and on the package tables
 * that the fixture loads. Each row of a table sets that state, makes one call and compares the
 * result. The fixture puts the globals and the player back at the end, because they outlive the
 * test.
 */
#include "Classes/UI/Adventure/BattleEntry.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/StoryTable.h"
#include "Classes/Game/NetDelayLayer.h"
#include "tests/data/signIn.h"
#include "tests/game/GameStage.h"
#include "tests/game/openLine.h"
#include "tests/game/packageTables.h"

using namespace Dunmarrow;

namespace {

class BattleEntry : public GameStage {
protected:
    BattleEntry() { loadPackageTables(); }
    ~BattleEntry() override {
        g_MissionProgress.InitData();
        g_nCurMissionId = g_nBattleMode = 0;
        Data::CPlayer::getInstance().ReleaseAllData();
    }
};

} // namespace

TEST_F(BattleEntry, aDialogueHasItsMomentAndIsSeenOnce) {
    // A key is made of the mission, the kind and the step: 10101, 4 and 1 give 1010141. What was
    // seen is not judged by comparing keys, for 1010131 may still come after 1010141, but 1010141
    // may not come after 1010331.
    struct {
        const char *what;
        int latest, fought, shown, kind, step;
        int key; // 0: none
    } const cases[] = {
        {"before the latest mission", 10101, 10101, 0, 4, 1, 1010141},
        {"no such step", 10101, 10101, 0, 4, 2, 0},
        {"another mission is played", 10103, 10101, 0, 4, 1, 0},
        {"the opening is played in no mission", 10000, 0, 0, 7, 1, 1000071},
        {"after the battle that opened the latest mission", 10102, 10101, 1010141, 3, 1, 1010131},
        {"seen already", 10101, 10101, 1010141, 4, 1, 0},
        {"a later one was seen", 10101, 10101, 1010331, 4, 1, 0},
        {"what was seen last is unknown", 10101, 10101, 77, 4, 1, 0},
        {"nothing comes before the first mission", 10101, 5, 0, 3, 1, 0},
        {"an unknown mission", 5, 5, 0, 3, 1, 0},
        {"an unknown kind", 10101, 10101, 0, 8, 1, 0},
    };
    for (const auto &[what, latest, fought, shown, kind, step, key] : cases) {
        g_MissionProgress.missionId = latest;
        g_MissionProgress.shownPlotId = shown;
        g_nCurMissionId = fought;
        const SPlotBaseData *plot = FindPlot(kind, step);
        EXPECT_EQ(plot ? plot->key : 0, key) << what;
    }
}

TEST_F(BattleEntry, aDialogueThatWasShownOutOfTurnIsThereForTheNextPlayer) {
    const auto comesToTheFirstWin = [] {
        g_MissionProgress.missionId = g_nCurMissionId = 10101;
        g_MissionProgress.shownPlotId = 1010141;
        return FindPlot(PlotAfterMission, 1);
    };
    // The result points into the shared table, so this 0 stays there and hides the dialogue from
    // later searches. clearPlayerMarks() restores it for the next player.
    comesToTheFirstWin()->order = 0;
    EXPECT_FALSE(comesToTheFirstWin());
    CGameDataManager::getInstance().clearPlayerMarks();
    EXPECT_TRUE(comesToTheFirstWin());
}

TEST_F(BattleEntry, aBattleNeedsStaminaAndRoom) {
    // The line must be open before the rows below can send their requests.
    RawServer server;
    openLine(unit, server);
    Data::CPlayer &player = signIn([](auto &record) { record.level = 10; });
    struct {
        const char *what;
        int mission, type, stamina;
        bool isAsked;
        int current; // mission afterwards
    } const cases[] = {
        {"tired", 10101, MissionBattle, 5, false, 7},
        {"just enough", 10101, MissionBattle, 6, true, 10101},
        {"unknown", 5, MissionBattle, 100, false, 7},
        {"unknown, for the server to choose", 5, BossBattle, 0, true, 5},
        {"the crazy adventure asks by itself", 10101, CrazyAdventureBattle, 100, false, 7},
        {"a festival", 10101, FestivalBattle, 100, true, 10101},
    };
    for (const auto &[what, mission, type, stamina, isAsked, current] : cases) {
        player.SetCurTili(stamina);
        // Mission 7 is none of those asked for, so finding it unchanged shows that a refused
        // request left the state alone. Mission 10101 needs 6 stamina: with 5 it is refused, with
        // 6 it is asked for.
        g_nCurMissionId = 7;
        SendEnterBattleRequest(mission, 3, type, true);
        EXPECT_EQ(CNetDelayLayer::isOpen(), isAsked) << what;
        EXPECT_EQ(g_nCurMissionId, current) << what;
        // A delay layer left open would make the next row look as if it had been asked.
        RemoveNetDelayLayer();
    }
    // The activity is the second argument of the requests above.
    EXPECT_EQ(g_nCurActivityId, 3);
    EXPECT_TRUE(isClientBattle());
}
