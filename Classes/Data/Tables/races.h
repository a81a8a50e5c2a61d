#pragma once

namespace Dunmarrow::Battle {

// The bit that stands for a race, 1 to 3, in a mask of them.
constexpr int getRaceAttributeBit(int race) {
    return race >= 1 && race <= 3 ? 1 << (race - 1) : 0;
}

} // namespace Dunmarrow::Battle
