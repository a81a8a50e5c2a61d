/*
 * Reads the alliance's levels, shop goods and box rewards. Each shop row is pushed into the levels
 * that may sell it, so the levels must be loaded first.
 */
#include "Classes/Data/Tables/AllianceTables.h"

#include <ranges>

namespace Dunmarrow {

void CAllianceLvlData::readBuffer() {
    readRows([](auto &cells, SAllianceLvlData &row) {
        cells(row.level, row.exp, row.value3, row.memberLimit, row.goodsCount, row.donationsPerDay, row.donations);
    });
}

void CAllianceLvlData::rowRead(SAllianceLvlData &row) {
    if (indexOf(row) > 0) {
        SAllianceLvlData &previous = *(&row - 1);
        // Known only once the next row is read: goods counts 5 and then 8 give the earlier level
        // 3.
        previous.goodsIncrease = std::int32_t(std::int64_t(row.goodsCount) - previous.goodsCount);
    }
}

const SAllianceLvlData *CAllianceLvlData::GetAllianceLvlData(int level) const {
    return rowAt(level, 1, errorLine("GetAllianceLvlData", 50));
}

void CAllianceLvlData::addGoods(const SAllianceShopData &goods) {
    for (SAllianceLvlData &row : rows())
        if (row.level >= goods.level && std::ssize(row.goods) < row.goodsCount)
            row.goods.push_back(goods);
}

void CAllianceShopData::readBuffer() {
    readRows([](auto &cells, SAllianceShopData &row) { cells(row.id, row.level, row.goods, row.currency, row.price); });
}

void CAllianceJiFenData::readBuffer() {
    readRows([](auto &cells, SAllianceJiFenData &row) { cells(row.points, row.level, row.rewards); });
}

const SAllianceJiFenData *CAllianceJiFenData::GetAllianceJiFenData(int key) const {
    // Searched from the end, so the highest key not above the wanted one wins: with rows for
    // levels 1 and 5, level 7 gets 5.
    for (const SAllianceJiFenData &row : rows() | std::views::reverse)
        if (row.key() <= key)
            return &row;
    return nullptr;
}

} // namespace Dunmarrow
