/*
 * Decides whether a story dialogue is due and remembers it once shown, and checks and prepares a
 * battle before the server is asked for it. Dialogues have an order: the last one shown, kept in
 * the player's progress, decides which may still appear. Battles leave their mission, activity,
 * mode and type in globals, which are set before the request is sent.
 */
#include "Classes/UI/Adventure/BattleEntry.h"

#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/StoryTable.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"

using namespace Dunmarrow;

// The mission that a dialogue is about: the latest, or the one before it that has just been fought again.
static int plotMission(int kind) {
    const int latest = g_MissionProgress.missionId;
    // After a mission other than the latest, the dialogue is looked for one row earlier: with the
    // latest at index 7, that is the mission at index 6. The first row has none before it and
    // gives 0, on which FindPlot gives up.
    if (kind != PlotAfterMission || g_nCurMissionId == latest)
        return latest;
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SMissionBaseData *row = tables.GetBaseMissionData(latest);
    const SMissionBaseData *before = row && row->index > 0 ? tables.GetBaseMissionDataByIndex(row->index - 1) : nullptr;
    return before ? before->id : 0;
}

static const SPlotBaseData *lastPlot() {
    return CGameDataManager::getInstance().GetBasePlotData(g_MissionProgress.shownPlotId);
}

const SPlotBaseData *FindPlot(int kind, int step) {
    if (kind < PlotOfAnyMission || kind > PlotOfOpeningCompany)
        logAssert();
    const int mission = plotMission(kind);
    // Apart from the first kind and the opening mission, a dialogue must belong to the mission
    // being fought. If the latest is at index 7 and the one at index 3 is fought again,
    // plotMission gives index 6 and nothing is shown.
    if (mission == 0 || (kind != PlotOfAnyMission && mission != kOpeningMission && mission != g_nCurMissionId))
        return nullptr;
    const SPlotBaseData *plot = CGameDataManager::getInstance().GetBasePlotData(plotKey(mission, kind, step));
    // The key alone isn't enough: the row must also carry the kind and step that were asked for.
    if (!plot || plot->kind != kind || plot->step != step)
        return nullptr;
    // 0 means that no dialogue has been remembered yet, so there is no order to compare with.
    if (g_MissionProgress.shownPlotId == 0)
        return plot;
    const SPlotBaseData *last = lastPlot();
    // With the last one at order 12, another 12 or less is over and 13 or more may still come.
    return last && last->order < plot->order ? plot : nullptr;
}

bool OpenPlotLayer(int kind, int step) {
    const SPlotBaseData *plot = isNoviceGuideShown() ? nullptr : FindPlot(kind, step);
    // Nothing is remembered until the dialogue has really been shown, so one that fails can be
    // tried again.
    if (!plot || !showPlotDialogue(*plot))
        return false;
    const SPlotBaseData *last = g_MissionProgress.shownPlotId != 0 ? lastPlot() : nullptr;
    if (last && plot->order != last->order + 1) {
        // With the last at 12, a dialogue of order 15 comes here. Its order in the table's row
        // becomes 0, so FindPlot's 12 < 0 refuses it from then on, while the remembered id stays
        // and 13 can still have its turn.
        plot->order = 0; // out of turn: shown this once, and not remembered
        return true;
    }
    g_MissionProgress.shownPlotId = plot->key;
    SendRequest(kPlotShown, plot->key);
    return true;
}

// The crazy adventure asks by itself.
static bool isAskedForHere(int type) {
    return type >= MissionBattle && type <= FestivalBattle && type != CrazyAdventureBattle;
}

static void askForBattle(int missionId, int type) {
    switch (type) {
    case MissionBattle:
        return SendRequestAndWait(kMissionStart, std::int32_t{missionId});
    case ActivityBattle:
        return SendRequestAndWait(kActivityStart, std::int32_t{missionId}, g_nCurActivityId);
    // The one type that sends no request here: its battle opens at once.
    case WizardBattle:
        return openBattle();
    case BossBattle:
        return SendRequestAndWait(kBossStart);
    case TreasureBattle:
        return SendRequestAndWait(
            kTreasureStart,
            static_cast<std::uint8_t>(CMyseriousTreasureUIData::getInstance().getSelectTreasureBaseID()));
    case FestivalBattle:
        return SendRequestAndWait(kFestivalStart, std::uint8_t{1});
    }
}

void SendEnterBattleRequest(int missionId, int parameter, int type, bool takeChapter) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    g_nCurActivityId = static_cast<std::uint16_t>(parameter);
    const SMissionBaseData *mission = tables.GetBaseMissionData(missionId);
    // Other types may come with an id that has no row; they then skip the stamina check and leave
    // the current chapter as it is.
    if (!mission && (type == MissionBattle || type == ActivityBattle))
        return logErrorValue(missionId);
    if ((mission && !canPayStamina(mission->staminaCost)) || !hasRoomForEquip())
        return;

    if (takeChapter && mission)
        g_pCurChapter = tables.GetBaseChapterData(mission->getStoryId());
    if (isAskedForHere(type))
        g_nCurMissionId = missionId;
    // Set before askForBattle, which for one type opens the battle within the call.
    g_nBattleMode = ClientsBattle;
    g_pveBattleType = type;
    askForBattle(missionId, type);
}
