// How the player comes on in the adventure. The server does the same, and doesn't tell.

#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Adventure/AdventureScreens.h"

using namespace Dunmarrow;

// Books one attempt and the stars of this battle under g_nCurMissionId, which must still name the
// mission just fought.
void updateMissionProgress() {
    CGmameResetBuyTimesData &missions = CGmameResetBuyTimesData::getInstance();
    missions.changeMissionChallengeTimes(g_nCurMissionId, CGmameResetBuyTimesData::Attempts, 1);
    missions.setMissionStar(g_nCurMissionId, getBattleStars());
}

void countMissionsWon(int missionId, int times) {
    const bool isElite = isEliteMission(missionId);
    countForTask(isElite ? kEliteMissionTask : kMissionTask, times);
    countForEvents(isElite ? kEliteMissionsWon : kMissionsWon, times);
}

// Chapters are followed by index, not by id. After the last one the progress takes the marker
// kAllEliteMissionsWon in place of a mission.
static void openEliteMissionAfter(const SChapterBaseData &chapter) {
    const SChapterBaseData *next = tables().GetBaseChapterDataByIndex(chapter.index + 1);
    g_MissionProgress.eliteMissionId = next ? next->eliteMission : kAllEliteMissionsWon;
}

// The elite missions begin when the first page of the map is left.
static void openMissionAfter(const SMissionBaseData &won) {
    constexpr int kSecondPage = 2;
    const SMissionBaseData *next = getMissionAfter(won.id);
    const SChapterBaseData *left = tables().GetBaseChapterData(won.getStoryId());
    // After the last mission there is no chapter to reach, and the progress stays as it is.
    const SChapterBaseData *reached = next ? tables().GetBaseChapterData(next->getStoryId()) : nullptr;
    if (!left || !reached)
        return;
    g_MissionProgress.chapterId = reached->id;
    g_MissionProgress.missionIndex = missionIndexOf(next->id);
    // The id is read back from the reached chapter's own list, so chapter, index and mission agree
    // with each other.
    g_MissionProgress.missionId = reached->missions[g_MissionProgress.missionIndex];
    if (left->bigId < reached->bigId && reached->bigId == kSecondPage)
        g_MissionProgress.eliteMissionId = tables().GetBaseChapterDataByIndex(0)->eliteMission;
}

// Every win of a known mission counts for tasks and events, but only the one the player had got to
// moves the progress. Winning an older mission again falls through both branches.
void setNextMissionInfo() {
    const SMissionBaseData *mission = tables().GetBaseMissionData(g_nCurMissionId);
    if (!mission)
        return;
    countMissionsWon(mission->id, 1);
    if (mission->id == g_MissionProgress.eliteMissionId) {
        if (const SChapterBaseData *chapter = tables().GetChapterBaseByEliteMissionID(mission->id))
            openEliteMissionAfter(*chapter);
    } else if (mission->id == g_MissionProgress.missionId) {
        openMissionAfter(*mission);
        // By now missionId is already the mission just opened, so hasStars tells of that one and
        // not of the one won. Asking before openMissionAfter would give the stars of the wrong
        // mission.
        const auto *next = CGmameResetBuyTimesData::getInstance().getMissionChallengeData(g_MissionProgress.missionId);
        if (next)
            g_MissionProgress.hasStars = next->stars > 0;
    }
}
