/*
 * Works out from the game's tables and the player's progress which chapters and missions are open
 * and which mission follows which, and leads into two of the adventure's screens. Ordinary and
 * elite missions are told apart by id, and each kind has its own mark of progress. The search for
 * a mission's chapter uses the same cleaned list of missions that callers get, so both agree on
 * which slots are filled.
 */
#include "Classes/UI/Adventure/AdventureScreens.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"

using namespace Dunmarrow;

int getMaxOpenChapterIndex() {
    const SChapterBaseData *chapter = CGameDataManager::getInstance().GetBaseChapterData(g_MissionProgress.chapterId);
    return chapter ? chapter->bigId : 1;
}

// The ids of both kinds rise in the order in which they open.
bool isMissionOpen(int missionId) {
    if (!isEliteMission(missionId))
        return missionId <= g_MissionProgress.missionId;
    // Once all are won, the field holds a mark in place of the latest id, and that mark opens
    // every elite mission.
    return missionId <= g_MissionProgress.eliteMissionId || g_MissionProgress.eliteMissionId == kAllEliteMissionsWon;
}

const SChapterBaseData *getChapterOfMission(int missionId) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    // Stops at the first index without a row. Mission 0 is never found, because the lists leave
    // zeros out.
    for (int index = 0; const SChapterBaseData *chapter = tables.GetBaseChapterDataByIndex(index); ++index)
        if (std::ranges::count(getMissionsOfChapter(*chapter, isEliteMission(missionId)), missionId) > 0)
            return chapter;
    return nullptr;
}

std::vector<int> getMissionsOfChapter(const SChapterBaseData &chapter, bool isElite) {
    // The braces make a list that holds this one id, not a list of that many elements.
    std::vector<int> missions{chapter.eliteMission};
    if (!isElite)
        missions.assign(std::begin(chapter.missions), std::end(chapter.missions));
    // A zero is an empty slot, so a chapter without an elite mission gives an empty list.
    std::erase(missions, 0);
    return missions;
}

const SMissionBaseData *getMissionAfter(int missionId) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SMissionBaseData *mission = tables.GetBaseMissionData(missionId);
    // The next one is found by its place in the table, not by id + 1, and the final mission is
    // ruled out before the index is raised.
    const bool hasNext = mission && missionId != tables.GetFinalMissionId();
    return hasNext ? tables.GetBaseMissionDataByIndex(mission->index + 1) : nullptr;
}

int getLevelLayerAfterBattle() {
    if (const SkipLayerInfoData &way = SkipLayerInfoData::getInstance(); way.isActive())
        return way.returnInterface();
    return isEliteMission(g_nCurMissionId) ? EliteChapterInterface : ChapterInterface;
}

void enterCrazyAdventure() {
    if (hasLevel(LevelFunctionLimit.Open_Crazy))
        OpenInterface(CrazyAdventureInterface);
}

void enterMysteriousTreasure() {
    if (!hasLevel(LevelFunctionLimit.Open_Treasure))
        return;
    CMyseriousTreasureUIData &treasures = CMyseriousTreasureUIData::getInstance();
    if (treasures.getFirstReceiveBoxInfoFlag())
        return OpenInterface(TreasureInterface);
    treasures.clearEventLogs();
    // Named before the request goes out, so that the page is already awaited when the answer
    // comes.
    awaitPage(TreasureInterface);
    SendRequestAndWait(kTreasureBoxList);
}
