#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>

// The seven-day carnival. How far the player is with it: CSevenDayUIData.

namespace Dunmarrow {

struct SSevenDayCarnivalData {
    std::int32_t id;  // from 1, without a gap
    std::int32_t day; // 1 to 7
    std::int32_t tab; // 1 to 3
    const char *tabTitle;
    const char *text;
    std::int32_t type; // 0 to 20: what counts towards it, and the screen that "Go" opens
    std::int32_t target;
    std::int32_t parameter; // for the types 18 to 20, the level that a hero or a piece must have to count
    SRewardItem rewards[4];
    std::int32_t canGo;
    std::int32_t value22;
    bool claimed;
};

// Loading it tells CSevenDayUIData the tasks of each day.
class CSevenDayCarnivalData : public CRowTable<SSevenDayCarnivalData> {
public:
    const SSevenDayCarnivalData *GetSevenDayBaseData(int id) const { return findRow(id); }
    int GetSevenDayBaseDataNum() const { return GetBaseDataNum(); }
    int GetSevenDayFinishReward() const; // tasks claimed
    void SetRewardFlag(int position, bool claimed);
    // Another player signs in.
    void clearPlayerMarks();

protected:
    void readBuffer() override;
    void rowRead(SSevenDayCarnivalData &row) override;
};

struct SSevenDayAwardData {
    std::int32_t level; // reached with so many tenths of all tasks claimed
    SRewardItem reward;
};

class CSevenDayAllAwardData : public CRowTable<SSevenDayAwardData> {
public:
    const SSevenDayAwardData *GetSevenDayAllAwardData(int level) const { return findRow(level); }
    int GetMaxLevel() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
