#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>
#include <string>
#include <vector>

// What money buys, what the VIP levels that come with it are worth, and what gold costs.

namespace Dunmarrow {

struct SShopRechargeBaseData {
    std::int32_t id; // 1 the month card, 2 the growth plan
    std::int32_t money;
    std::int32_t firstDiamonds; // on top of those that the money buys: the first time, and always for 1 and 2
    std::int32_t diamonds;      // and every other time

    enum Id { MonthCard = 1, GrowthPlan };
    bool IsMonthCard() const { return id == MonthCard; }
    bool IsGrowthPlan() const { return id == GrowthPlan; }
    // Whether the player still has the bonus of the first purchase before him.
    bool IsFirstChargeReward() const;
    int GetPayMoney() const; // in diamonds
    int GetDiamondNum() const;
};

class CShopRechargeData : public CRowTable<SShopRechargeBaseData> {
public:
    // Counted from 0. The first row stands for an offer that the table doesn't have.
    const SShopRechargeBaseData *GetShopRechargeDataByIndex(int index) const;
    int GetDataNum() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

struct SVipBaseData {
    std::int32_t level;
    std::int32_t threshold; // diamonds paid for that lead to the level
    // The privileges, one a line, in segments. One that begins with "c" is shown green, without that letter.
    std::vector<std::vector<std::string>> lines;
    std::int32_t giftPrice;
    std::int32_t giftCount;
    SRewardItem gifts[4];
};

class CVipBaseData : public CRowTable<SVipBaseData> {
public:
    // From level 1 on.
    const SVipBaseData *GetVipBaseDataByVipLvl(int level) const { return rowAt(level, 1); }
    int GetMaxVipLvl() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

struct SVipPrivilegeData {
    std::int32_t values1[2];
    std::int32_t auguryMinutes; // from one augury to the next
};

class CVipPrivilegeData : public CRowTable<SVipPrivilegeData> {
public:
    // From level 0 on.
    const SVipPrivilegeData *GetVipPrivilegeDataByVipLvl(int level) const { return rowAt(level, 0); }

protected:
    void readBuffer() override;
};

struct SMoneyProductData {
    std::int32_t times; // the how-manieth purchase of gold in a day
    std::int32_t diamonds;
    std::int32_t vipLevel; // whose last purchase this is
};

class CMoneyProductData : public CRowTable<SMoneyProductData> {
public:
    int GetTotalTimesByVipLvl(int vipLevel) const;
    int GetCostDiamondNumByTimes(int times) const; // from 1

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
