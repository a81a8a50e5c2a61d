/*
 * Reads the items in column order, keyed by id, and hands findRow an error line with the method's
 * name when one is looked up.
 */
#include "Classes/Data/Tables/ItemTable.h"

namespace Dunmarrow {

void CItemBaseData::readBuffer() {
    const auto readRow = [](auto &cells, SItemBaseData &row) {
        cells(row.id, row.name, row.description, row.sellPrice, row.icon, row.quality, row.type, row.value8,
              row.canBeUsed, row.value10, row.useValue);
    };
    readRows(readRow, &SItemBaseData::id);
}

const SItemBaseData *CItemBaseData::GetItemBaseByID(int id) const {
    return findRow(id, errorLine("GetItemBaseByID", 53));
}

} // namespace Dunmarrow
