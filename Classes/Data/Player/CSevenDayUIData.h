#pragma once

#include <cstdint>
#include <vector>

namespace Dunmarrow {

struct SSevenDayCarnivalData;

// How far the player is with the seven-day carnival: a count for each type of task, which begins on a day of its own,
// and the tasks that each day lists under its three tabs. The tables fill the lists, the server and the game the
// counts.
class CSevenDayUIData {
public:
    static constexpr int kDays = 7;
    static constexpr int kTabs = 3;
    static constexpr int kTypes = 21;

    static CSevenDayUIData &getInstance();

    void setCDTime(int seconds);
    void updateCountdown(int seconds);
    int getCDTime() const { return m_secondsLeft; }
    std::uint8_t getOpenDay() const { return m_openDay; } // 0: the carnival is closed

    // Days and tabs count from 1.
    void setSevenDayUIItemInfo(int day, int tab, int taskId);
    const std::vector<int> &getSevenDayUIItems(int day, int tab) const { return m_tasks[day - 1][tab - 1]; }

    void setSevenDayTypeAtDay(int type, int day);
    void setSevenDayTypeProgressFromSever(int type, int progress);
    // Counts from the day on which the type begins.
    void addSevenDayTypeProgress(int type, int amount);
    int getTaskProgress(const SSevenDayCarnivalData &task) const;
    bool hasClaimableTask() const;

    // The task whose reward was asked for, until the server confirms it.
    void setWaitAwardID(int taskId) { m_waitAwardId = taskId; }
    void SetWaitAwardIDRewardFlag();

    // Another player signs in.
    void clearPlayerMarks();

private:
    void updateOpenDay();

    std::vector<int> m_tasks[kDays][kTabs];
    int m_progress[kTypes] = {};
    int m_typeDays[kTypes] = {};
    int m_secondsLeft = 0;
    std::uint8_t m_openDay = 0;
    int m_waitAwardId = 0;
};

} // namespace Dunmarrow
