/*
 * Lists the stages of one copy and starts the battle of the stage that is tapped. The copy is
 * looked up by its activity id and kept as a pointer; fill turns its missions into rows, and fight
 * checks the attempts that they share. When none are left a reminder comes up instead, and its
 * callback refreshes the list of hunts if that is open.
 */
#include "Classes/UI/Trials/CChallengeInnerLayer.h"
#include "Classes/UI/Shared/closeIfOpen.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Shared/CBattleReminder.h"
#include "Classes/UI/Trials/CEventMaterialLayer.h"
#include "Classes/UI/Trials/Copies.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <span>

using namespace Dunmarrow;

void openCopyStages(int activityId) {
    // An open list of stages is closed first, so two copies never stand over each other. It closes
    // even when the id is unknown and nothing follows.
    closeChallengeInnerLayer();
    if (const ActivityItem *copy = CGameDataManager::getInstance().GetGameActivity(activityId))
        showPopup<CChallengeInnerLayer>(*copy);
}

void closeChallengeInnerLayer() {
    closeIfOpen<CChallengeInnerLayer>();
}

namespace Dunmarrow {

CChallengeInnerLayer *CChallengeInnerLayer::create(const ActivityItem &copy) {
    return orvel2d::createWith<CChallengeInnerLayer>(&CChallengeInnerLayer::initWithCopy, &copy);
}

bool CChallengeInnerLayer::initWithCopy(const ActivityItem *copy) {
    // Must be set before fill runs, which reads the copy without a check.
    m_copy = copy;
    return initList(ShapeFrame::popup("stages"));
}

void CChallengeInnerLayer::fill() {
    setTitle(nameOf(*m_copy));
    std::vector<StageRow> rows;
    for (const int id : std::span(m_copy->missions, std::size_t(m_copy->missionCount))) {
        const SMissionBaseData *mission = CGameDataManager::getInstance().GetBaseMissionData(id);
        if (!mission)
            continue;
        // Numbered by the rows made so far, so a mission without a table row leaves no gap: of
        // three with the second unknown, the others are 1 and 2.
        StageRow &row = rows.emplace_back(StageRow::ofMission(*mission, int(rows.size()) + 1));
        row.stars = StageRow::kNoStars;
        row.each = mission->itemCount;
        row.setAttempts(attemptsLeft(*m_copy), m_copy->dailyChallenges);
        row.fight.act = [this, id] { fight(id); };
    }
    const auto isOpen = [](const StageRow &row) { return row.level <= Data::CPlayer::getInstance().GetLevel(); };
    // Searched from the end, as the stages go from easy to hard: for levels 10, 20 and 30 a player
    // of level 25 gets the second marked. If none is open, none is marked.
    if (const auto hardest = std::find_if(rows.rbegin(), rows.rend(), isOpen); hardest != rows.rend())
        hardest->isLatest = true;
    showRows(std::move(rows));
}

void CChallengeInnerLayer::fight(int missionId) {
    // Counted anew at the tap, since the number in the row dates from the last fill.
    if (attemptsLeft(*m_copy) > 0)
        return SendEnterBattleRequest(missionId, m_copy->id, ActivityBattle, false);
    showBattleReminder(CopyReminder, this, std::uint32_t(m_copy->id), [] {
        if (CEventMaterialLayer *hunts = CEventMaterialLayer::instance())
            hunts->refill();
    });
}

} // namespace Dunmarrow
