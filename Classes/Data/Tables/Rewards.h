#pragma once

#include <cstdint>

namespace Dunmarrow {

// What the game gives for something done or paid. setAwardIcon shows the kinds; kind 0 stands for nothing.
struct SRewardItem {
    std::int32_t kind;
    std::int32_t id;
    std::int32_t count;

    template <class Cells>
    void readCells(Cells &cells) {
        cells(kind, id, count);
    }
};

// As some tables write it, with a name that only their authors read.
struct SNamedRewardItem : SRewardItem {
    const char *name;

    template <class Cells>
    void readCells(Cells &cells) {
        cells(kind, name, id, count);
    }
};

} // namespace Dunmarrow
