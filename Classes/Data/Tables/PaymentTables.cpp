/*
 * Fills the recharge, VIP and gold-purchase tables and answers questions of price and reward from
 * them. Each readBuffer gives readRows a lambda that names the fields in the order of the cells.
 * What a recharge brings also depends on the player's mask of used first purchases, so the answer
 * can change while the table stays the same.
 */
#include "Classes/Data/Tables/PaymentTables.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/aboutPlayer.h"

#include <stdexcept>

namespace Dunmarrow {

bool SShopRechargeBaseData::IsFirstChargeReward() const {
    if (firstDiamonds == diamonds)
        return false;
    const int used = aboutPlayer::firstChargesUsed();
    // Bit number id of the mask is set once the bonus is used: with used = 8, id 3 gives false and
    // id 2 true. Ids outside 0 to 15 count as unused.
    return id < 0 || id >= 16 || !(used >> id & 1);
}

int SShopRechargeBaseData::GetPayMoney() const {
    // Widened before multiplying, so that a large product isn't formed in 32 bits.
    return static_cast<int>(std::int64_t{money} * g_iMoneyExchangeDiamandRate);
}

int SShopRechargeBaseData::GetDiamondNum() const {
    return IsMonthCard() || IsGrowthPlan() || IsFirstChargeReward() ? firstDiamonds : diamonds;
}

void CShopRechargeData::readBuffer() {
    readRows(
        [](auto &cells, SShopRechargeBaseData &row) { cells(row.id, row.money, row.diamonds, row.firstDiamonds); });
}

const SShopRechargeBaseData *CShopRechargeData::GetShopRechargeDataByIndex(int index) const {
    const SShopRechargeBaseData *row = rowAt(index, 0, errorLine("GetShopRechargeDataByIndex", 77));
    return row ? row : rowAt(0, 0);
}

// Cuts at ";" into lines, then each line at "*" into segments: "a*b;c" becomes {{a, b}, {c}}.
static std::vector<std::vector<std::string>> splitPrivileges(const char *text) {
    std::vector<std::string> texts;
    splitCString(text, ";", texts);
    std::vector<std::vector<std::string>> lines(texts.size());
    for (std::size_t line = 0; line < texts.size(); ++line)
        splitString(texts[line], "*", lines[line]);
    return lines;
}

void CVipBaseData::readBuffer() {
    readRows([](auto &cells, SVipBaseData &row) {
        char privileges[2048] = "";
        cells(row.level, row.threshold, privileges, row.giftPrice, row.giftCount, row.gifts);
        row.lines = splitPrivileges(privileges);
        // Refused before the clamp below, since std::min would let a negative count through. Too
        // large a count is cut to the array: 6 becomes 4.
        if (row.giftCount < 0)
            throw std::length_error("gifts");
        row.giftCount = std::min<std::int32_t>(row.giftCount, std::size(row.gifts));
    });
}

void CVipPrivilegeData::readBuffer() {
    readRows([](auto &cells, SVipPrivilegeData &row) { cells(row.values1, row.auguryMinutes); });
}

void CMoneyProductData::readBuffer() {
    const auto readRow = [](auto &cells, SMoneyProductData &row) { cells(row.times, row.diamonds, row.vipLevel); };
    // Several purchases can share a VIP level. With LastWins the key leads to the last of them,
    // whose times is the level's total, so the rows must stand in rising order of times.
    readRows(readRow, &SMoneyProductData::vipLevel, SameKey::LastWins);
}

int CMoneyProductData::GetTotalTimesByVipLvl(int vipLevel) const {
    const SMoneyProductData *last = findRow(vipLevel);
    return last ? last->times : 0;
}

int CMoneyProductData::GetCostDiamondNumByTimes(int times) const {
    // Goes by the row's place, not by the VIP key or the times column.
    const SMoneyProductData *row = rowAt(times, 1);
    return row ? row->diamonds : 0;
}

} // namespace Dunmarrow
