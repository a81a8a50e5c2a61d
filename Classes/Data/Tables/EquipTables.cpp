/*
 * Reads equipment, sets and upgrade costs, and works out while reading what screens show, so that
 * no screen converts values itself. Sets are linked into the pieces they name, which is why the
 * pieces must be read first. Costs are found by level, counted from 1.
 */
#include "Classes/Data/Tables/EquipTables.h"

#include <cmath>

namespace Dunmarrow {

// From this kind on, properties are fractions.
static constexpr int kFirstFraction = 3;

float SEquipBaseData::GetRefinePropValue(int refineLevel, int index) const {
    // The index is 0 or 1 and isn't checked. A value of 0.5 at level 4 gives 2.
    return refineLevel > 0 ? refineProps[index].value * refineLevel : 0;
}

// As screens write it, without what follows the point.
static std::int32_t shownValue(float value) {
    // Converting a float beyond the range of int32 is undefined, so such values, and NaN, become
    // 0.
    return std::fabs(value) < 2e9f ? static_cast<std::int32_t>(value) : 0;
}

void CEquipBaseData::readBuffer() {
    const auto readRow = [](auto &cells, SEquipBaseData &row) {
        cells(row.id, row.name, row.description, row.sellPrice, row.value2, row.icon, row.quality, row.type, row.value6,
              row.refineLimit, row.value8, row.propKind, row.baseValue, row.growth, row.value3, row.composeCount,
              row.decompose, row.refineProps);
        // A base value of 0.125 is shown as 12 for kind 3, but as 0 for kind 2. value3 is taken
        // times 100 for every kind.
        const float factor = row.propKind >= kFirstFraction ? 100 : 1;
        row.baseValueShown = shownValue(row.baseValue * factor);
        row.growthShown = shownValue(row.growth * factor);
        row.value3Shown = shownValue(row.value3 * 100);
    };
    readRows(readRow, &SEquipBaseData::id);
}

const SEquipBaseData *CEquipBaseData::GetEquipBaseByID(int id) const {
    return findRow(id, errorLine("GetEquipBaseByID", 95));
}

void CEquipBaseData::setCollocation(int id, const SEquipCollocationData *set) {
    // An id without a row is passed over; a piece named by two sets keeps the one linked last.
    if (SEquipBaseData *equip = findRow(id, errorLine("GetEquipBaseByID", 95)))
        equip->set = set;
}

void CEquipCollocationData::readBuffer() {
    readRows([](auto &cells, SEquipCollocationData &row) {
        cells(row.id, row.name, row.pieces, row.bonuses, row.fullBonus);
    });
}

void CEquipCollocationData::rowRead(SEquipCollocationData &row) {
    // The pieces keep this row's address, so it must not move afterwards.
    for (const int piece : row.pieces)
        m_equips.setCollocation(piece, &row);
}

void CEquipEhanceData::readBuffer() {
    readRows([](auto &cells, SEquipEhanceData &row) { cells(row.level, row.costs); });
}

const SEquipEhanceData *CEquipEhanceData::GetEquipEhanceDataByLvl(int level) const {
    // Found by position, so the rows must stand in order of level without gaps. Callers must
    // expect null for level 0 or one past the end.
    const SEquipEhanceData *row = rowAt(level, 1, assertLine("GetEquipEhanceDataByLvl", 153));
    if (!row)
        gameLog::assertion("GetEquipEhanceDataByLvl", 159);
    return row;
}

void CEquipRefineData::readBuffer() {
    readRows([](auto &cells, SEquipRefineData &row) { cells(row.level, row.costs); });
}

const SEquipRefineData *CEquipRefineData::GetEquipRefineDataByRefineLvl(int level) const {
    return rowAt(level, 1, assertLine("GetEquipRefineDataByRefineLvl", 193));
}

} // namespace Dunmarrow
