/*
 * Fills the tables of tournament and contest robots, both keyed by id, and looks robots up with an
 * assertion line for ids that aren't there.
 */
#include "Classes/Data/Tables/RobotTables.h"

std::int32_t g_nPkRobootNum = 0;

namespace Dunmarrow {

void CSPkRobootData::readBuffer() {
    // The number of rows serves as the highest id only while the ids run from 1 without a gap.
    g_nPkRobootNum = GetBaseDataNum();
    readRows([](auto &cells, SPkRobootData &row) { cells(row.id, row.bands); }, &SPkRobootData::id);
}

const SPkRobootData *CSPkRobootData::GetPkRobootDataByID(int id) const {
    return findRow(id, assertLine("GetPkRobootDataByID", 46));
}

void CMagicRobotData::readBuffer() {
    const auto readRow = [](auto &cells, SMagicRobotData &row) {
        cells(row.id, row.name, row.value1, row.battleValue, row.values, row.turnTimes);
    };
    readRows(readRow, &SMagicRobotData::id);
}

const SMagicRobotData *CMagicRobotData::GetMagicRobotDataByID(int id) const {
    return findRow(id, assertLine("GetMagicRobotDataByID", 48));
}

} // namespace Dunmarrow
