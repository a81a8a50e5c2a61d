/*
 * Reads the boxes of the mysterious treasure and finds them by their place in the table, not by
 * id.
 */
#include "Classes/Data/Tables/TreasureTable.h"

namespace Dunmarrow {

void CMyseriousTreasureBaseData::readBuffer() {
    readRows([](auto &cells, SMyseriousTreasureBaseData &row) {
        cells(row.id, row.name, row.description, row.openLevel, row.seconds, row.missionId);
    });
}

const SMyseriousTreasureBaseData *CMyseriousTreasureBaseData::GetMyseriousTreasureBaseData(int index) const {
    constexpr int kBoxes = 5;
    // Further rows may be in the table, but index 5 and above get null.
    return index < kBoxes ? rowAt(index, 0) : nullptr;
}

} // namespace Dunmarrow
