#pragma once

namespace Dunmarrow {

// A value that grows by the same amount with every level.
struct SLevelValue {
    float value;  // at level 1
    float growth; // for each further level

    float at(float level) const { return value + (level - 1) * growth; }
    void readCells(auto &cells) { cells(value, growth); }
};

} // namespace Dunmarrow
