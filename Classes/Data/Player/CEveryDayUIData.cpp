/*
 * Holds the daily tasks, the activity points and the boxes that these open. InitFromPlayer copies
 * the player's record first, then tasks are chosen from the tables and put in display order.
 * Progress and receipts afterwards change the slots and move single entries in that order, without
 * sorting anew. Slots are indexed by task type, while m_order holds the types by their place on
 * the screen.
 */
#include "Classes/Data/Player/CEveryDayUIData.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/TaskTables.h"

#include <algorithm>

namespace Dunmarrow {

constexpr int kPointsForFullBar = 120;

CEveryDayUIData &CEveryDayUIData::getInstance() {
    static CEveryDayUIData s_data;
    return s_data;
}

bool CEveryDayUIData::TaskSlot::isReached() const {
    // A slot without a task is never reached, whatever its progress.
    return task && progress >= task->target;
}

void CEveryDayUIData::InitFromPlayer() {
    const GameNet::SDailyTaskRecord &record = Data::CPlayer::getInstance().GetPlayerEveryDayBaseInfo();
    // One number holds both sorts of marks: tasks count up from bit 0 by type, boxes count down
    // from bit 63, so box 1 is bit 62.
    const auto isSet = [marks = record.received](int bit) { return (marks >> bit & 1) != 0; };
    for (int box = 0; box < kBoxes; ++box)
        m_isBoxReceived[box] = isSet(63 - box);
    for (int type = 0; type < kSlots; ++type) {
        m_slots[type].progress = record.progress[type];
        m_slots[type].isReceived = isSet(type);
    }
    m_activityPoints = record.activityPoints;
    chooseTasks();
}

void CEveryDayUIData::ReloadTasks() {
    // Progress and receipts stay; only the tasks and their order are taken anew.
    chooseTasks();
    Data::CPlayerObserver::tell(&Data::CPlayerObserver::onDailyTasksReloaded);
}

// Takes the tasks for the player's level and lists them: first those to be received, then the open ones, then those
// received.
void CEveryDayUIData::chooseTasks() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    m_order.clear();
    for (int type = 0; type < kSlots; ++type) {
        TaskSlot &slot = m_slots[type];
        slot.id = tables.GetEveryDayTaskBaseDataIDByType(type);
        slot.task = slot.id != 0 ? tables.GetEveryDayTaskBaseDataByID(slot.id) : nullptr;
        // This progress doesn't come from the record. It must be set before the sort, which asks
        // whether the task is reached.
        if (type == kVipTask)
            slot.progress = 1;
        if (slot.task)
            m_order.push_back(type);
    }
    // Stable, so that within each of the three groups the tasks stay in order of type.
    std::ranges::stable_sort(m_order, {}, [this](int type) {
        const TaskSlot &slot = m_slots[type];
        return slot.isReceived ? 2 : slot.isReached() ? 0 : 1;
    });
}

void CEveryDayUIData::moveTask(int type, bool toFront) {
    const auto place = std::ranges::find(m_order, type);
    if (place == m_order.end())
        return;
    // Moves one entry and keeps the others in order: from 4, 7, 2, 9, task 2 goes to the front as
    // 2, 4, 7, 9 or to the back as 4, 7, 9, 2.
    if (toFront)
        std::rotate(m_order.begin(), place, place + 1);
    else
        std::rotate(place, place + 1, m_order.end());
}

void CEveryDayUIData::AddTaskProgress(int type, int amount) {
    if (type < 0 || type >= kSlots || !m_slots[type].task || m_slots[type].isReceived)
        return;
    TaskSlot &slot = m_slots[type];
    // Added in 64 bits, so the sum can't overflow before fit narrows it to the slot's 8.
    slot.progress = fit<std::uint8_t>(std::int64_t{slot.progress} + amount);
    if (slot.isReached())
        moveTask(type, true);
}

CEveryDayUIData::TaskSlot *CEveryDayUIData::selectedTask() {
    // m_selected serves tasks and boxes alike, so the caller must know which of them was chosen
    // and call the matching method.
    const bool isTask = m_selected >= 0 && m_selected < kSlots && m_slots[m_selected].task;
    return isTask ? &m_slots[m_selected] : nullptr;
}

void CEveryDayUIData::AddTaskActivity() {
    // This leaves no mark on the task, so a second call adds the points again.
    if (const TaskSlot *slot = selectedTask())
        m_activityPoints += slot->task->activityPoints;
}

void CEveryDayUIData::SetTaskReceived() {
    if (TaskSlot *slot = selectedTask()) {
        slot->isReceived = true;
        // Received tasks belong at the end, where chooseTasks would put them too.
        moveTask(m_selected, false);
    }
}

void CEveryDayUIData::setBoxRewarReceived() {
    if (isBox(m_selected))
        m_isBoxReceived[m_selected] = true;
}

const CEveryDayUIData::TaskSlot *CEveryDayUIData::getTaskInfo(int place) const {
    if (place >= 0 && place < getShowItemNum())
        return &m_slots[m_order[place]];
    logAssert();
    return nullptr;
}

int CEveryDayUIData::GetActivityPercent() const {
    // Multiplied before the division, which would otherwise give 0 for every bar that isn't full:
    // 30 points make 25 percent, 150 count as 120 and make 100.
    return std::clamp(m_activityPoints, 0, kPointsForFullBar) * 100 / kPointsForFullBar;
}

bool CEveryDayUIData::IsBoxCanReceive(int box) const {
    // isBox comes first because it guards both array accesses after it.
    return isBox(box) && !m_isBoxReceived[box] && m_activityPoints >= kPointsForBoxes[box];
}

bool CEveryDayUIData::HasRewardToReceive() const {
    // A received task stays reached, so the receipt has to be asked for as well.
    const auto isWaiting = [](const TaskSlot &slot) { return !slot.isReceived && slot.isReached(); };
    return std::ranges::any_of(m_slots, isWaiting) || IsBoxCanReceive(0) || IsBoxCanReceive(1) || IsBoxCanReceive(2);
}

} // namespace Dunmarrow
