/*
 * Reads where materials and hero souls are to be had and counts the filled places of each row.
 * Materials are found by their own id, souls by the first form of the hero's line.
 */
#include "Classes/Data/Tables/WhereToGetTables.h"

#include <algorithm>
#include <cstdlib>

namespace Dunmarrow {

void CSkipToMaterialData::readBuffer() {
    const auto readRow = [](auto &cells, SMaterialSkipData &row) {
        cells(row.itemId, row.sources);
        // A source is empty when its value is 0, whatever its kind: three such among the eight
        // leave a count of 5.
        const auto empty = std::ranges::count(row.sources, 0, &SMaterialSkipData::Source::value);
        row.sourceCount = static_cast<std::int32_t>(std::ssize(row.sources) - empty);
    };
    readRows(readRow, &SMaterialSkipData::itemId);
}

const SMaterialSkipData *CSkipToMaterialData::GetSkipMaterialBaseByID(int itemId) const {
    return findRow(itemId, assertLine("GetSkipMaterialBaseByID", 46));
}

void CSkipToHeroSoulData::readBuffer() {
    const auto readRow = [](auto &cells, SHeroSoulSkipData &row) {
        cells(row.lineId, row.kind, row.missionIds, row.text);
        row.missionCount =
            static_cast<std::int32_t>(std::ssize(row.missionIds) - std::ranges::count(row.missionIds, 0));
    };
    readRows(readRow, &SHeroSoulSkipData::lineId);
}

const SHeroSoulSkipData *CSkipToHeroSoulData::GetSkipHeroSoulDataBaseByID(int heroId) const {
    // The last digit is replaced by 1, so 1234 and 1230 both lead to 1231. The sum has 64 bits
    // because an id near the lowest int would overflow.
    const std::int64_t lineId = std::int64_t{heroId} - std::abs(heroId % 10) + 1;
    return findRow(static_cast<int>(lineId), assertLine("GetSkipHeroSoulDataBaseByID", 97));
}

} // namespace Dunmarrow
