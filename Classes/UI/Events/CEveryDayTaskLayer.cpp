/*
 * Lists the day's tasks below a head with the points gathered and the boxes they open. fill draws
 * both halves, while reloadTaskList and refreshScoreBoxes redraw one each when only that has
 * changed. All figures come from the day's shared data; the layer itself remembers just which box
 * has its contents shown. A claim is only sent from here, and the observer methods redraw once the
 * data has changed.
 */
#include "Classes/UI/Events/CEveryDayTaskLayer.h"

#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/TaskTables.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "extensions/Studio/GUI/LoadingBar.h"

using namespace orvel2d;
using namespace Dunmarrow::Event;

Dunmarrow::CGameBaseLayer *createDailyTasksPopup() {
    return Dunmarrow::CEveryDayTaskLayer::create();
}

namespace Dunmarrow {

static constexpr int kBoxes = CEveryDayUIData::kBoxes, kFirstBoxTag = 1, kFirstRewardTag = 11, kRewardsInABox = 3;

static CEveryDayUIData &today() {
    return CEveryDayUIData::getInstance();
}

bool CEveryDayTaskLayer::init() {
    if (!initList(ShapeFrame::popup("tasks")))
        return false;
    setTitle(say(kTasksText));
    m_boxes = addHead("json/daily_boxes.json");
    // The boxes' tags follow each other from 1, so box 2 has tag 3. The head has to be added
    // first, as they are looked up in it.
    for (int box = 0; box < kBoxes; ++box)
        onTap(find(kFirstBoxTag + box, m_boxes), [this, box] { tapBox(box); });
    // Begins with the first box not yet taken: if only box 0 is, box 1 is shown. It stops at the
    // last one, so the index stays valid when all are taken.
    while (m_shownBox < kBoxes - 1 && today().getBoxFlag(m_shownBox))
        ++m_shownBox;
    return true;
}

void CEveryDayTaskLayer::fill() {
    reloadTaskList();
    refreshScoreBoxes();
}

void CEveryDayTaskLayer::reloadTaskList() {
    std::vector<ClaimRow> rows;
    for (int place = 0; place < today().getShowItemNum(); ++place) {
        // Neither the slot nor its task is tested for null, so every place below getShowItemNum
        // must have both.
        const CEveryDayUIData::TaskSlot &slot = *today().getTaskInfo(place);
        const SEveryDayTaskData &task = *slot.task;
        rows.push_back({.title = task.name,
                        .text = say(kTaskLineText, task.line, task.activityPoints),
                        .done = slot.progress,
                        .aim = task.target,
                        .rewards = listOf(task.rewards),
                        .state = stateOf(slot.isReceived, slot.isReached(), ClaimState::OnTheWay),
                        .verb = claimVerb(task.type, kClaimDailyTask, std::uint16_t(task.id))});
    }
    showRows(std::move(rows));
}

void CEveryDayTaskLayer::refreshScoreBoxes() {
    find<ui::LoadingBar>("bar", find("gauge", m_boxes))->setPercent(today().GetActivityPercent());
    find<ui::Label>("points", m_boxes)->setText(say(kPointsText, today().getTotalScore()));
    for (int box = 0; box < kBoxes; ++box)
        showChest(find(kFirstBoxTag + box, m_boxes),
                  stateOf(today().getBoxFlag(box), today().IsBoxCanReceive(box), ClaimState::OnTheWay),
                  CEveryDayUIData::kPointsForBoxes[box]);
    find<ui::Label>("holds", m_boxes)->setText(say(kBoxText, CEveryDayUIData::kPointsForBoxes[m_shownBox]));
    // The table must hold an entry for each of these places in each box, since the result is
    // dereferenced. The cells have the tags 11 to 13.
    for (int i = 0; i < kRewardsInABox; ++i)
        showReward(*this, find(kFirstRewardTag + i, m_boxes),
                   *CGameDataManager::getInstance().GetDailyBoxData(m_shownBox, i));
}

void CEveryDayTaskLayer::tapBox(int box) {
    // Chosen and drawn before the claim, so a box that can't be taken yet, or has been already,
    // still shows what it holds. The number sent counts from 0.
    m_shownBox = box;
    refreshScoreBoxes();
    if (today().IsBoxCanReceive(box))
        g_claim.send(box, kClaimDailyBox, std::uint8_t(box));
}

} // namespace Dunmarrow
