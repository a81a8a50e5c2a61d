#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>

// The rewards on the pages of the events hub.

namespace Dunmarrow {

struct SAwardBaseData {
    std::int32_t id; // its hundred is the list that it belongs to
    const char *title;
    std::int32_t target; // for the story competition
    std::int32_t vipBadge;
    std::int32_t rewardCount; // 0 to 4
    SNamedRewardItem rewards[4];
};

// The rows of a list stand together. Positions count from 0; null outside.
class CAwardBaseData : public CRowTable<SAwardBaseData> {
public:
    int getOpenServerAwardNum() const { return m_lists[OpenServer].count; }
    int getSigninAwardNum() const { return m_lists[Signin].count; }
    int getPlotCompetitionAwardNum() const { return m_lists[PlotCompetition].count; }
    int getChargeSuccesssionAwardNum() const { return m_lists[ChargeSuccession].count; }
    const SAwardBaseData *getOpenServerAwardData(int position) const { return awardAt(OpenServer, position); }
    const SAwardBaseData *getSigninAwardData(int position) const { return awardAt(Signin, position); }
    const SAwardBaseData *getPlotCompetitionAwardData(int position) const { return awardAt(PlotCompetition, position); }
    const SAwardBaseData *getChargeSuccesssionAwardData(int position) const {
        return awardAt(ChargeSuccession, position);
    }
    const SAwardBaseData *getFirstRechargeAwardData() const { return lastOf(FirstRecharge); }
    const SAwardBaseData *getMonthCardAwardData() const { return lastOf(MonthCard); }

protected:
    void readBuffer() override;

private:
    enum List { None, OpenServer, Signin, FirstRecharge, MonthCard, PlotCompetition, ChargeSuccession, ListCount };
    struct Range {
        int first = 0;
        int last = -1;
        int count = 0;
    };

    void initialize();
    const SAwardBaseData *awardAt(List list, int position) const;
    const SAwardBaseData *lastOf(List list) const { return rowAt(m_lists[list].last, 0); }

    Range m_lists[ListCount];
};

struct SChargeExtraBaseData {
    std::int32_t id;
    const char *title;
    std::int32_t group;
    std::int32_t iActivity; // 1 a single charge, 2 charges in total, 3 another
    std::int32_t value;     // named to the server in a claim
    std::int32_t vipBadge;
    std::int32_t rewardCount; // 0 to 4
    SNamedRewardItem rewards[4];
};

// What extra charges bring, by activity and group. The rows of a group stand together.
class CChargeExtraBaseData : public CRowTable<SChargeExtraBaseData> {
public:
    int getExtraChargeNum(int group, int activity) const;
    // The group's first row, with the others behind it.
    const SChargeExtraBaseData *getExtraChargeData(int group, int activity) const;
    int getExtraChargeRowValue(int activity, int group, int row) const; // rows from 1

protected:
    void readBuffer() override;

private:
    struct Range {
        int first = 0;
        int count = 0;
    };

    void initialize();
    Range *groupOf(int group, int activity);
    const Range *groupOf(int group, int activity) const {
        return const_cast<CChargeExtraBaseData *>(this)->groupOf(group, activity);
    }

    Range m_groups[3][16]; // of 16, 8 and 4 groups
};

struct S30DaysDebrisData {
    std::int32_t values1[2];
    const char *text3;
    std::int32_t debrisId;
    std::int32_t count;
};

// The fragments that the daily sign-in gives, which change with the month.
class C30DaysDebrisTurn : public CRowTable<S30DaysDebrisData> {
public:
    const S30DaysDebrisData *Get30DaysDebrisByMonth(int month) const; // from 1

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow

namespace Macro {

inline constexpr int CHARGE_AWARD_TYPE_EACHEXTRA = 1;
inline constexpr int CHARGE_AWARD_TYPE_TOTALEXTRA = 2;

} // namespace Macro
