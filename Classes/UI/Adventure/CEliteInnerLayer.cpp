/*
 * Lists the missions of one chapter as rows and starts fights and sweeps from them. A mission id
 * chooses the chapter and whether its ordinary or elite list is shown; fill() then turns every id
 * that has table data into a row whose buttons carry their own actions. A sweep goes out through
 * s_sweep, which holds the mission until takeSweptMission() collects it. What the buttons do
 * depends on attempts and stars, so a row is right only as of its last fill().
 */
#include "Classes/UI/Adventure/CEliteInnerLayer.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/CBattleReminder.h"
#include "Classes/UI/Shared/closeIfOpen.h"

using namespace Dunmarrow;

void openEliteInnerLayer(int missionId) {
    // This test is also the guard for showChapterOf(), which dereferences the same lookup
    // unchecked.
    if (!getChapterOfMission(missionId))
        return logErrorValue(missionId);
    if (CEliteInnerLayer *popup = showPopup<CEliteInnerLayer>())
        popup->showChapterOf(missionId);
}

void closeEliteInnerLayer() {
    closeIfOpen<CEliteInnerLayer>();
}

namespace Dunmarrow {

enum Text : std::uint32_t { kSweepText = 910, kSweepOftenText };

static PendingRequest<int> s_sweep; // of this mission

void CEliteInnerLayer::showChapterOf(int missionId) {
    const SChapterBaseData &chapter = *getChapterOfMission(missionId);
    // The elite list is chosen only when the id is the chapter's own elite mission; any other id
    // gives the ordinary list.
    m_missions = getMissionsOfChapter(chapter, missionId == chapter.eliteMission);
    setTitle(chapter.name);
    fill();
    list()->scrollTo(std::size_t(std::ranges::find(m_missions, missionId) - m_missions.begin()));
}

void CEliteInnerLayer::fill() {
    std::vector<StageRow> rows;
    // Numbers follow the rows made, not the ids, so an id without table data leaves no gap. A
    // mission alone in its list gets 0.
    for (const int id : m_missions)
        if (const SMissionBaseData *mission = CGameDataManager::getInstance().GetBaseMissionData(id))
            rows.push_back(rowOf(*mission, m_missions.size() > 1 ? int(rows.size()) + 1 : 0));
    showRows(std::move(rows));
}

static int attemptsLeft(const SMissionBaseData &mission) {
    // Without a record no attempt has been used, and the full daily number is left.
    const auto *record = CGmameResetBuyTimesData::getInstance().getMissionChallengeData(mission.id);
    return mission.dailyAttempts - (record ? record->attempts : 0);
}

// As often as attempts and stamina allow. Where they allow none, the button leads to more, and says what that brings.
static int longSweep(const SMissionBaseData &mission) {
    constexpr int kMostRounds = 10;
    const int left = attemptsLeft(mission);
    // With 3 attempts left and stamina 50 at a cost of 6, paid is 8 and the answer 3; with stamina
    // 12 it is 2. When no attempts are left, the daily number stands in for them.
    const int rounds = std::min(kMostRounds, left > 0 ? left : mission.dailyAttempts);
    // The floor of 1 keeps a mission that costs nothing from dividing by zero.
    const int paid = Data::CPlayer::getInstance().GetCurTili() / std::max(mission.staminaCost, 1);
    return paid > 0 ? std::min(rounds, paid) : rounds;
}

static void fight(const SMissionBaseData &mission) {
    checkNoviceGuideClickAtTrigger(kFightTrigger);
    SendEnterBattleRequest(mission.id, 0, MissionBattle, true);
}

static void sweep(const SMissionBaseData &mission, int rounds) {
    // The request comes last in the chain, so a refusal by an earlier test sends nothing and
    // leaves the old drops and the current mission untouched.
    if (!hasLevel(LevelFunctionLimit.Open_SaoDang) || !canPayStamina(rounds * mission.staminaCost) ||
        !hasRoomForEquip() || !s_sweep.send(mission.id, kSweepMission, static_cast<std::uint8_t>(rounds), mission.id))
        return;
    g_nCurMissionId = mission.id;
    CBoxDropData::getInstance().Clear();
    CBoxDropData::getInstance().SetSaoDangSumTimes(rounds);
}

int CEliteInnerLayer::takeSweptMission() {
    // When no sweep is pending, the current mission is the answer.
    return s_sweep.take().value_or(g_nCurMissionId);
}

StageRow CEliteInnerLayer::rowOf(const SMissionBaseData &mission, int number) {
    constexpr int kStarsToSweep = 3;
    StageRow row = StageRow::ofMission(mission, number);
    row.isReached = isMissionOpen(mission.id);
    row.isLatest = mission.id == g_MissionProgress.missionId || mission.id == g_MissionProgress.eliteMissionId;
    // The actions hold the mission by reference, so the table entry must outlive the row.
    row.fight = {.act = [&mission] { fight(mission); }, .guideMark = row.isLatest ? kFightTrigger : 0};
    row.first.word = GetString(kSweepText);
    row.second.word = say(kSweepOftenText, longSweep(mission));
    // Without attempts all three buttons open the reminder. With attempts but fewer than three
    // stars, only the fight gets an action here.
    if (attemptsLeft(mission) <= 0) {
        row.fight.act = row.first.act =
            row.second.act = [this, &mission] { showBattleReminder(MissionReminder, this, mission.id); };
    } else if (row.stars >= kStarsToSweep) {
        row.first.act = [&mission] { sweep(mission, 1); };
        // The rounds are counted again at the tap, and may differ from the number on the button.
        row.second.act = [&mission] { sweep(mission, longSweep(mission)); };
    }
    return row;
}

} // namespace Dunmarrow
