/*
 * Reads the partners and turns the whole numbers of their properties into the values for reckoning
 * and those for showing.
 */
#include "Classes/Data/Tables/PartnerTables.h"

namespace Dunmarrow {

static int remappedType(int type) {
    // Swaps 3 and 4, as 7 - 3 = 4 and 7 - 4 = 3.
    if (type == 3 || type == 4)
        return 7 - type;
    return type;
}

void CPartnerBaseData::readBuffer() {
    const auto readRow = [](auto &cells, SPartnerBaseData &row) {
        cells(row.id, row.name, row.values3, row.value8);
        for (SPartnerBaseData::Prop &prop : row.props)
            cells(prop.kind, prop.valueShown, prop.growthShown);
        cells(row.value18, row.value19, row.text20);

        row.type = remappedType(row.values3[4]);
        row.fraction19 = row.value19 / 100.0f;
        for (SPartnerBaseData::Prop &prop : row.props) {
            // A property without a value is neither counted nor scaled.
            if (prop.valueShown == 0)
                continue;
            row.propCount += 1;
            // Kinds above 2 become shares: 2500 gives a value of 0.25 but shows 25. The shown
            // numbers are divided last, since value and growth need them raw.
            const float unit = prop.kind > 2 ? 10000 : 100;
            prop.value = prop.valueShown / unit;
            prop.growth = prop.growthShown / unit;
            prop.valueShown /= 100;
            prop.growthShown /= 100;
        }
    };
    readRows(readRow, &SPartnerBaseData::id);
}

void CPartnerEhanceData::readBuffer() {
    readRows([](auto &cells, SParntenEhanceData &row) { cells(row.id, row.value2); }, &SParntenEhanceData::id);
}

} // namespace Dunmarrow
