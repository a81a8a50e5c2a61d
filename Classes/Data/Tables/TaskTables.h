#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>

// What is to be done each day and what the growth plan pays for the levels reached.

namespace Dunmarrow {

inline constexpr int kVipTask = 15; // the type of daily task that is reached by having the VIP level that it stands for

struct SEveryDayTaskData {
    std::int32_t id;
    std::int32_t type; // 0 to 15
    const char *name;
    float value4;
    std::int32_t value5;
    const char *line; // what is to be done
    std::int32_t target;
    std::int32_t lowestLevel, highestLevel; // of the player; for type 15, VIP levels
    std::int32_t activityPoints;
    const char *text11;
    std::int32_t values12[2];
    SRewardItem rewards[4];
};

class CEveryDayTaskData : public CRowTable<SEveryDayTaskData> {
public:
    const SEveryDayTaskData *GetEveryDayTaskBaseDataByID(int id) const;
    // The task of a type for the player's level, 0 for none.
    int GetEveryDayTaskBaseDataIDByType(int type) const;

protected:
    void readBuffer() override;
};

struct SEveryDayTaskBoxData {
    std::int32_t box;
    SRewardItem rewards[3][3]; // for the levels below 16, below 30, and above
};

// Three boxes that open with the day's activity points.
class CEveryDayTaskBox : public CRowTable<SEveryDayTaskBoxData> {
public:
    // Both count from 0 to 2. The reward fits the player's level; null outside.
    const SRewardItem *GetDailyBoxData(int box, int reward) const;

protected:
    void readBuffer() override;

private:
    static constexpr int kBoxes = 3; // rows beyond them are no boxes
};

struct SGrowUpData {
    std::int32_t id;
    std::int32_t level; // that unlocks it
    std::int32_t amount;
};

// The first row is no reward.
class CGrowUpData : public CRowTable<SGrowUpData> {
public:
    const SGrowUpData *GetGrowUpDataByID(int id) const;
    int GetDataNum() const { return std::max(keyCount() - 1, 0); }
    bool IsCanReceiveGrowUp() const;
    bool IsGrowUpOver() const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
