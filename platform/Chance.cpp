#include "platform/Chance.h"

#include <random>

namespace platform::Chance {

static std::mt19937 &dice() {
    static std::mt19937 s_dice{std::random_device()()};
    return s_dice;
}

// Not by the standard distributions: with them a seed would give other numbers under another library.
int below(int count) {
    return count > 0 ? int(dice()() * std::uint64_t(count) >> 32) : 0;
}

float fraction() {
    return float(dice()() >> 8) * 0x1p-24f;
}

void seed(unsigned value) {
    dice().seed(value);
}

} // namespace platform::Chance
