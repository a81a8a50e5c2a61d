/*
 * Reads the scenes with their lines of speech and files each under a key made of mission, kind and
 * step. The number of columns tells how many lines a row has room for.
 */
#include "Classes/Data/Tables/StoryTable.h"

namespace Dunmarrow {

// After its first cells each row has the same number of places for lines, filled or not.
void CPlotBaseDataList::readBuffer() {
    // With 28 columns there is room for (28 - 4) / 6 = 4 lines.
    constexpr int kFirstCells = 4, kLineCells = 6;
    if (columns() < kFirstCells)
        throw Unreadable();
    if ((columns() - kFirstCells) % kLineCells != 0)
        gameLog::assertion("readBuffer", 12);
    const auto readRow = [places = (columns() - kFirstCells) / kLineCells](auto &cells, SPlotBaseData &row) {
        std::int32_t mission = 0, lineCount = 0;
        cells(mission, row.kind, row.step, lineCount);
        // Mission 12, kind 3, step 1 give 1231.
        row.key = plotKey(mission, row.kind, row.step);
        row.lines.resize(checkedCount(lineCount));
        for (std::size_t i = 0; i < places; ++i) {
            // An empty place still takes up six cells, four numbers and two texts, which must be
            // passed over.
            std::int32_t unused[4];
            if (i < row.lines.size())
                cells(row.lines[i]);
            else
                cells(unused, skipText, skipText);
        }
    };
    readRows(readRow, &SPlotBaseData::key);
    // Fewer keys than rows means that rows share a key.
    if (keyCount() < GetBaseDataNum())
        gameLog::assertInfo("error data", "readBuffer", 60);
}

void CPlotBaseDataList::clearPlayerMarks() {
    for (SPlotBaseData &row : rows())
        row.order = indexOf(row);
}

void CPlotBaseDataList::rowRead(SPlotBaseData &row) {
    row.order = indexOf(row);
}

} // namespace Dunmarrow
