/*
 * Reads the sounds, whose rows name a file for each of three platforms, and keeps the one for
 * PlatformType.
 */
#include "Classes/Data/Tables/SoundTable.h"

#include "Classes/Common/Paths.h"

namespace Dunmarrow {

void CSoundBaseData::readBuffer() {
    const auto readRow = [](auto &cells, strSoundBaseData &row) {
        cells(row.id);
        // In the order of the cells. The other platforms' files must be skipped, or loop would be
        // read from one of them.
        for (const int platform : {WindowsPlatform, AndroidPlatform, IosPlatform})
            if (platform == PlatformType)
                cells(row.file);
            else
                cells(skipText);
        cells(row.loop);
    };
    readRows(readRow, &strSoundBaseData::id);
}

const strSoundBaseData *CSoundBaseData::getSoundByArray(unsigned int index) const {
    return rowAt(index, 0, assertLine("getSoundByArray", 77));
}

} // namespace Dunmarrow
