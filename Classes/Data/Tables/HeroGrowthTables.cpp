/*
 * Reads the tables of what strengthening a hero costs and brings. Tables whose level or step is
 * the row's place are indexed from 1 with rowAt, while evolution and breakthrough rows are found
 * by a key. The evolution key is built during reading, as the file has no such column.
 */
#include "Classes/Data/Tables/HeroGrowthTables.h"

namespace Dunmarrow {

void CHeroEnhanceDataList::readBuffer() {
    readRows([](auto &cells, SHeroEnhanceData &row) { cells(row.level, row.goldCost); });
}

const SHeroEnhanceData *CHeroEnhanceDataList::GetHeroEnhanceDataByLvl(int level) const {
    // With 50 rows, level 49 still gets its cost, but level 50 gets null.
    return level < GetBaseDataNum() ? rowAt(level, 1) : nullptr;
}

void CHeroEvolutionDataList::readBuffer() {
    const auto readRow = [](auto &cells, SHeroEvolutionData &row) {
        cells(row.race, row.step, row.goldCost, row.materials);
        // The file gives the step reached, the key the step left: race 2 and step 3 make 200 + 3 -
        // 1 = 202. The sum is 64 bits wide, so it can't overflow before it is narrowed.
        row.key = std::int32_t(std::int64_t(row.race) * 100 + row.step - 1);
    };
    readRows(readRow, &SHeroEvolutionData::key);
}

void CEvolutionCoefficientDataList::readBuffer() {
    readRows([](auto &cells, SEvolutionCoefficientData &row) {
        cells(row.step, row.growthFactors, row.criticalRate, row.colourGrade, row.nameSuffix, row.heroLevel);
    });
}

const SEvolutionCoefficientData *CEvolutionCoefficientDataList::GetEvolutionCoefficientData(int step) const {
    return rowAt(step, 1, assertLine("GetEvolutionCoefficientData", 133));
}

void CBreakThroughDataList::readBuffer() {
    const auto readRow = [](auto &cells, SHeroBreakData &row) {
        cells(row.heroId, row.nextHeroId, row.goldCost, row.fragmentCost);
    };
    readRows(readRow, &SHeroBreakData::heroId);
}

void CShengGeDataList::readBuffer() {
    readRows(
        [](auto &cells, SHeroShengGeData &row) { cells(row.level, row.experience, row.costPerPoint, row.percents); });
}

} // namespace Dunmarrow
