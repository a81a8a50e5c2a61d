#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace Dunmarrow {

struct SEveryDayTaskData;

// The tasks of the day and the three boxes that open with the points they bring. Each of the 16 types of task has a
// slot; which task stands in it depends on the player's level.
class CEveryDayUIData {
public:
    static constexpr int kSlots = 16;
    static constexpr int kBoxes = 3;
    static constexpr int kPointsForBoxes[kBoxes] = {30, 60, 100};

    struct TaskSlot {
        int id = 0; // 0: no task of this type for the player
        std::uint8_t progress = 0;
        bool isReceived = false;
        const SEveryDayTaskData *task = nullptr;

        bool isReached() const;
    };

    static CEveryDayUIData &getInstance();

    void Reset() { *this = {}; }
    void InitFromPlayer(); // after the sign-in
    void ReloadTasks();    // the player's level has risen
    void AddTaskProgress(int type, int amount);

    // The task, by type, or the box whose reward was asked for, until the server answers.
    void setRewardType(int index) { m_selected = index; }
    void AddTaskActivity();
    void SetTaskReceived();
    void setBoxRewarReceived();

    // By place on the screen: what can be received stands first, what was received last.
    int getShowItemNum() const { return static_cast<int>(m_order.size()); }
    const TaskSlot *getTaskInfo(int place) const;

    int getTotalScore() const { return m_activityPoints; }
    int GetActivityPercent() const;
    bool getBoxFlag(int box) const { return isBox(box) && m_isBoxReceived[box]; }
    bool IsBoxCanReceive(int box) const;
    bool HasRewardToReceive() const;

private:
    static bool isBox(int box) { return box >= 0 && box < kBoxes; }
    void chooseTasks();
    void moveTask(int type, bool toFront);
    TaskSlot *selectedTask();

    std::array<TaskSlot, kSlots> m_slots;
    std::array<bool, kBoxes> m_isBoxReceived{};
    std::int32_t m_activityPoints = 0;
    int m_selected = 0;
    std::vector<int> m_order; // types
};

} // namespace Dunmarrow
