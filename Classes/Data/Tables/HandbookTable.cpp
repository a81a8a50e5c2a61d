/*
 * Sorts the handbook's rows into a grid of type by aptitude as they are read, so that a page is
 * fetched by its two indices without a search.
 */
#include "Classes/Data/Tables/HandbookTable.h"

namespace Dunmarrow {

static constexpr int kLowestAptitude = 11;
static constexpr int kHighestAptitude = 14;

void CTuJianHeroData::readBuffer() {
    readRows([](auto &cells, STuJianHeroData &row) { cells(row.id, row.type, row.aptitude, row.heroes); });
}

void CTuJianHeroData::rowRead(STuJianHeroData &row) {
    if (row.type < 0 || row.type > 3 || row.aptitude < kLowestAptitude || row.aptitude > kHighestAptitude)
        return;
    // Aptitude 14 gives 14 - 14 = 0 and aptitude 11 gives 3.
    STuJianPage &page = m_pages[row.type][kHighestAptitude - row.aptitude];
    std::ranges::copy(row.heroes, page.heroes);
    // Gaps are kept: places 5, 0, 7 count as 2.
    page.count = static_cast<std::int32_t>(std::ranges::count_if(row.heroes, [](int hero) { return hero != 0; }));
}

const STuJianPage *CTuJianHeroData::getTypeZiZHiHero(int type, int slot) const {
    return type >= 0 && type < 4 && slot >= 0 && slot < 4 ? &m_pages[type][slot] : nullptr;
}

} // namespace Dunmarrow
