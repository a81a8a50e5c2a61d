/*
 * Reads the notices told to all players, whose rows hold a varying number of segments, and the
 * plain announcements. Both are fetched by place, the first from 1 and the second from 0.
 */
#include "Classes/Data/Tables/NoticeTables.h"

namespace Dunmarrow {

// After its first cells each row has the same number of places for segments, filled or not.
void CWorldNoticeDataList::readBuffer() {
    constexpr int kFirstCells = 2, kSegmentCells = 2;
    // The subtraction below needs at least the first cells.
    if (columns() < kFirstCells)
        throw Unreadable();
    // Twelve columns make (12 - 2) / 2 = 5 places. With a segmentCount of 3, three are read and
    // two skipped, so that each row consumes the same cells.
    readRows([places = (columns() - kFirstCells) / kSegmentCells](auto &cells, SWorldNoticeData &row) {
        std::int32_t segmentCount = 0;
        cells(row.type, segmentCount);
        row.segments.resize(checkedCount(segmentCount));
        for (std::size_t i = 0; i < places; ++i)
            if (i < row.segments.size())
                cells(row.segments[i]);
            else
                cells(skipNumber, skipText);
    });
}

const SWorldNoticeData *CWorldNoticeDataList::GetNoticeBaseByType(int type) const {
    return rowAt(type, 1, assertLine("GetNoticeBaseByType", 121));
}

void CNoticeData::readBuffer() {
    readRows([](auto &cells, SNoticeData &row) { cells(row.number, row.text); });
}

const SNoticeData *CNoticeData::GetNoticeData(unsigned int index) const {
    return rowAt(index, 0, assertLine("GetNoticeData", 29));
}

} // namespace Dunmarrow
