/*
 * Reads the contest's matches and rank rewards. A match is chosen by the player's level, a reward
 * row by its place in the table.
 */
#include "Classes/Data/Tables/WizardTables.h"

namespace Dunmarrow {

void CWizardMatchData::readBuffer() {
    readRows([](auto &cells, SWizardMatchData &row) {
        cells(row.id, row.lowestLevel, row.highestLevel, row.mission, row.ranks);
    });
}

const SWizardMatchData *CWizardMatchData::getWizardMatchBase(int level) const {
    // Both bounds belong to the range; the first row that holds the level is taken.
    const auto holdsLevel = [level](const SWizardMatchData &row) {
        return row.lowestLevel <= level && level <= row.highestLevel;
    };
    return firstRow(holdsLevel, assertLine("getWizardMatchBase", 62));
}

void CWizardRankBaseData::readBuffer() {
    readRows([](auto &cells, SWizardRankBaseData &row) {
        cells(row.rankFrom, row.rankTo);
        for (SRewardItem &reward : row.rewards)
            cells(reward.kind, reward.count, reward.id); // in an order of its own
    });
}

// The index is that of the row, not a rank: one row covers rankFrom to rankTo.
const SWizardRankBaseData *CWizardRankBaseData::getWizardRankBase(int index) const {
    return rowAt(index, 0, assertLine("getWizardRankBase", 59));
}

} // namespace Dunmarrow
