#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// What the player's level allows, what enlarges the bag, and what may be bought again each day.

// What can be bought again each day, as the server and the table of prices count it.
enum ResetKind : std::uint8_t {
    StaminaReset = 1,
    MissionReset = 2,
    ArenaReset = 3,
    CopyReset = 4,
    SkillPointsReset = 7,
    CrazyAdventureReset = 8,
    GroceryReset = 9,
};

namespace Dunmarrow {

struct SPlayerBaseData {
    std::int32_t level; // the row's place counts, not this
    std::int32_t staminaLimit;
    std::int32_t exp; // that leads to the next level
    std::int32_t values3[2];
    std::int32_t friendsLimit;
    std::int32_t values6[3];
    std::int32_t equipLimit;     // pieces in the bag, before it is enlarged
    std::int32_t levelUpStamina; // given for leaving this level
    std::int32_t value11;
    std::int32_t captainShieldHp;
    std::int32_t giftLimits[2]; // gifts of stamina to friends in a day, by kind
    std::int32_t giftStamina;   // what one of them brings
};

class CPlayerBaseDataList : public CRowTable<SPlayerBaseData> {
public:
    // The first row stands for a level that the table doesn't have.
    const SPlayerBaseData *GetPlayerBaseByLvl(int level) const;

protected:
    void readBuffer() override;
};

struct SEnlargeBagData {
    std::int32_t times;
    std::int32_t value1;
    std::int32_t equipSlots; // added by this enlargement
};

class CEnlargeBagDataList : public CRowTable<SEnlargeBagData> {
public:
    // Counted from 1. The first row stands for an enlargement that the table doesn't have.
    const SEnlargeBagData *GetEnlargeBagBaseByTimes(int times) const;
    int GetDataNum() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

struct SResetPurchaseData {
    std::int32_t kind;
    std::int32_t vipTimes[19]; // in a day, for the VIP levels 0 to 18
    std::int32_t costs[110];   // diamonds for the first, the second …

    int timesForVip(int vipLevel) const;
    // The price of the next one after so many. What lies beyond the last price costs the same.
    int costAfter(int bought) const;
};

// A row for each ResetKind.
class CResetPurchaseBaseData : public CRowTable<SResetPurchaseData> {
public:
    const SResetPurchaseData *getResetTimesBaseData(unsigned int kind) const;
    // How often the player may, at the present VIP level.
    int getVipResetTimes(int kind) const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
