#include "Classes/Data/Tables/EffectTable.h"

namespace Dunmarrow {

void CEffectAnimationData::readBuffer() {
    readRows([](auto &cells, SEffectAnimationData &row) {
        cells(row.id, row.armatureName, row.imageFile, row.plistFile, row.armatureFile, row.value6, row.folder,
              row.value8);
    });
}

} // namespace Dunmarrow
