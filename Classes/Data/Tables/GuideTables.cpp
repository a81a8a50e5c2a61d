/*
 * Fills the tables of guide steps and opening features, taking each row's cells in column order
 * and naming the member that findRow later matches.
 */
#include "Classes/Data/Tables/GuideTables.h"

namespace Dunmarrow {

void CFreshmanGuideData::readBuffer() {
    const auto readRow = [](auto &cells, SFreshmanGuide &row) {
        cells(row.id, row.level, row.target, row.waits, row.nextStep, row.silent, row.text, row.speechY, row.values8,
              row.trigger, row.overlayMode);
    };
    // Rows may share an id, so the reader must be told which one stays.
    readRows(readRow, &SFreshmanGuide::id, SameKey::LastWins);
}

void COpenFunctionData::readBuffer() {
    const auto readRow = [](auto &cells, SFunctionOpen &row) {
        cells(row.level, row.values2, row.name, row.description, row.jumpCode, row.jumpParameter, row.pointerX,
              row.pointerY);
    };
    readRows(readRow, &SFunctionOpen::level);
}

} // namespace Dunmarrow
