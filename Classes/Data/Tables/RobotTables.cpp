#include "Classes/Data/Tables/RobotTables.h"

std::int32_t g_nPkRobootNum = 0;

namespace Dunmarrow {

void CSPkRobootData::readBuffer() {
    g_nPkRobootNum = GetBaseDataNum();
    const auto readRow = [](auto &cells, SPkRobootData &row) {
        cells(row.id);
        for (SPkRobootData::Band &band : row.bands)
            cells(band.minimum, band.maximum, band.percent);
    };
    readRows(readRow, &SPkRobootData::id);
}

const SPkRobootData *CSPkRobootData::GetPkRobootDataByID(int id) const {
    return findRow(id, assertLine("GetPkRobootDataByID", 46));
}

void CReportBuffData::readBuffer() {
    readRows([](auto &cells, SReportBuffData &row) { cells(row.id, row.values); }, &SReportBuffData::id);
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
