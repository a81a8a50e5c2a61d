#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>

// Activities that come and go.

namespace Dunmarrow {

// A goal of a limited activity.
struct SLimitActivityData {
    std::int32_t id;
    std::int32_t value2;
    const char *title;
    const char *text;
    std::int32_t kind; // 0 to 20: what counts towards it, and the screen that "Go" opens
    std::int32_t target;
    std::int32_t value7;
    SRewardItem rewards[4];
    std::int32_t canGo;
    std::int32_t value21;
};

// Loading it tells CLimitUiData the goals of each kind.
class CLimitActivityData : public CRowTable<SLimitActivityData> {
public:
    const SLimitActivityData *GetLimitBaseData(int id) const { return findRow(id); }
    int GetLimitTypeByID(int id) const;

protected:
    void readBuffer() override;
    void rowRead(SLimitActivityData &row) override;
};

struct SActivityTypeID {
    std::int32_t id; // place in both lists, from 1
    std::int32_t finishedId;
    std::int32_t rewardId;
};

// The two lists of the battle-value activity, as ids of CActivityBasicData.
class CActivityTypeIDData : public CRowTable<SActivityTypeID> {
public:
    int getValueFineshedID(int id) const;
    int getValueRewardID(int id) const;
    int getFineshedItemNum() const { return m_finishedCount; }
    int getRewardItemNum() const { return m_rewardCount; }

protected:
    void readBuffer() override;
    void rowRead(SActivityTypeID &row) override;

private:
    int m_finishedCount = 0;
    int m_rewardCount = 0;
};

struct SActivityBasicData {
    std::int32_t id;
    std::int32_t kind; // 1: a battle value to reach
    const char *text;
    std::int32_t threshold;
    std::int32_t values5[2];
    SNamedRewardItem rewards[4];
    bool collected;
};

// The goals of the battle-value activity.
class CActivityBasicData : public CRowTable<SActivityBasicData> {
public:
    const SActivityBasicData *getActivityBasicData(int id) const;
    void SetBattleValueFinishedAwardFlag(int id, bool collected);
    // Whether the player's deck has reached a goal whose reward waits.
    bool IsExistBattleValueActivityRedFlag() const;
    // Another player signs in.
    void clearPlayerMarks();

protected:
    void readBuffer() override;
};

// An event copy or a challenge.
struct ActivityItem {
    std::int32_t id;
    const char *picture; // json/texture/pic/%s.png
    const char *name;
    const char *line;
    const char *text5;
    std::int32_t pageSlot; // from 1
    std::int32_t value7;
    std::int32_t buttonImage; // not shown: every door has the same button
    const char *text9;
    std::int32_t value10;
    const char *texts11[5];
    std::int32_t dailyChallenges;
    std::int32_t missions[10];
    std::int32_t values27[2];
    std::int32_t missionCount; // up to the first 0

    void initialize();
};

class CGameActivityData : public CRowTable<ActivityItem> {
public:
    const ActivityItem *getGameActivity(int id) const;

protected:
    void readBuffer() override;
    void rowRead(ActivityItem &row) override;
};

} // namespace Dunmarrow
