#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>
#include <vector>

namespace Dunmarrow {

struct SPlotLineData {
    std::int32_t position;   // 0 to 2; at 1 the player speaks
    std::int32_t portrait;   // of the speaker; the player's is this one or, by gender, the next
    std::int32_t values3[2]; // unused
    const char *speaker;
    const char *text; // its first 'x' stands for the player's name

    void readCells(auto &cells) { cells(position, portrait, values3, speaker, text); }
};

constexpr std::int32_t plotKey(std::int64_t mission, std::int64_t kind, int step) {
    return static_cast<std::int32_t>(mission * 100 + kind * 10 + step);
}

// A scene that is played round a mission.
struct SPlotBaseData {
    std::int32_t key; // its plotKey
    // The row's place, from 0. Whoever shows the scenes sees from it which come later, and may set it to 0.
    mutable std::int32_t order;
    std::int32_t kind; // 1 to 7
    std::int32_t step; // within its kind
    std::vector<SPlotLineData> lines;
};

class CPlotBaseDataList : public CRowTable<SPlotBaseData> {
public:
    const SPlotBaseData *GetBasePlotData(int key) const { return findRow(key); }
    // Another player signs in: what was shown out of turn is in its turn again.
    void clearPlayerMarks();

protected:
    void readBuffer() override;
    void rowRead(SPlotBaseData &row) override;
};

} // namespace Dunmarrow
