/*
 * Reads four tables by listing the cells of their rows in order; arrays take as many cells as they
 * have numbers.
 */
#include "Classes/Data/Tables/UnusedTables.h"

namespace Dunmarrow {

void CWorldDropBaseData::readBuffer() {
    readRows([](auto &cells, SWorldDrop &row) { cells(row.id, row.values2, row.groups); }, &SWorldDrop::id);
}

void CAuguryBaseData::readBuffer() {
    readRows([](auto &cells, SAuguryDataBase &row) { cells(row.id, row.values2); }, &SAuguryDataBase::id);
}

void CReportBuffData::readBuffer() {
    readRows([](auto &cells, SReportBuffData &row) { cells(row.id, row.values2); }, &SReportBuffData::id);
}

// No key is passed here, unlike in the three tables above.
void CContinueAnswerData::readBuffer() {
    readRows([](auto &cells, SContinueAnswerData &row) { cells(row.answers, row.score); });
}

} // namespace Dunmarrow
