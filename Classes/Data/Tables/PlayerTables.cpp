/*
 * Fills the tables of player levels, bag enlargements and daily resets, whose rows are found by
 * their place counted from 1, not by the number in their first column. Levels and enlargements
 * fall back on the first row; a reset kind without a row gives null, which getVipResetTimes turns
 * into 0.
 */
#include "Classes/Data/Tables/PlayerTables.h"

#include "Classes/Data/Tables/aboutPlayer.h"

namespace Dunmarrow {

void CPlayerBaseDataList::readBuffer() {
    readRows([](auto &cells, SPlayerBaseData &row) {
        // Takes up the last five cells of a row, for which there are no fields.
        static constexpr SkippedNumber kUnused[5] = {};
        cells(row.level, row.staminaLimit, row.exp, row.values3, row.friendsLimit, row.values6, row.equipLimit,
              row.levelUpStamina, row.value11, row.captainShieldHp, row.giftLimits, row.giftStamina, kUnused);
    });
}

const SPlayerBaseData *CPlayerBaseDataList::GetPlayerBaseByLvl(int level) const {
    const SPlayerBaseData *row = rowAt(level, 1, errorLine("GetPlayerBaseByLvl", 87));
    return row ? row : rowAt(1, 1);
}

void CEnlargeBagDataList::readBuffer() {
    readRows([](auto &cells, SEnlargeBagData &row) { cells(row.times, row.value1, row.equipSlots); });
}

const SEnlargeBagData *CEnlargeBagDataList::GetEnlargeBagBaseByTimes(int times) const {
    const SEnlargeBagData *row = rowAt(times, 1, errorLine("GetEnlargeBagBaseByTimes", 34));
    return row ? row : rowAt(1, 1);
}

int SResetPurchaseData::timesForVip(int vipLevel) const {
    // A level outside the array takes the nearest end: 20 reads the entry for 18.
    return vipTimes[std::clamp<int>(vipLevel, 0, std::size(vipTimes) - 1)];
}

int SResetPurchaseData::costAfter(int bought) const {
    // After 0 purchases this is the first price, costs[0]; from 109 on it stays costs[109].
    return costs[std::clamp<int>(bought, 0, std::size(costs) - 1)];
}

void CResetPurchaseBaseData::readBuffer() {
    readRows([](auto &cells, SResetPurchaseData &row) { cells(row.kind, row.vipTimes, row.costs); });
}

const SResetPurchaseData *CResetPurchaseBaseData::getResetTimesBaseData(unsigned int kind) const {
    // As the place is the kind, places 5 and 6 need rows too, though ResetKind doesn't name them;
    // otherwise 7 to 9 would find the wrong ones.
    return rowAt(static_cast<int>(kind), 1, assertLine("getResetTimesBaseData", 57));
}

int CResetPurchaseBaseData::getVipResetTimes(int kind) const {
    const SResetPurchaseData *row = getResetTimesBaseData(kind);
    return row ? row->timesForVip(aboutPlayer::vipLevel()) : 0;
}

} // namespace Dunmarrow
