#pragma once

#include "tools/pack/Csv.h"

#include <array>
#include <vector>

namespace pack {

// Where a card is, from its rest: to the right and down, turned clockwise by degrees, how large, how much of it is
// seen.
enum Measure : size_t { kRight, kDown, kTurn, kWide, kHigh, kSeen, kMeasures };
using Stance = std::array<double, kMeasures>;
constexpr Stance kRest{0, 0, 0, 1, 1, 1};

// How something gets from one key to the next: the part of the way that lies behind it after a part of the time.
using Ease = double (*)(double time);

// By the name that the sources give it. Null for another word.
Ease findEase(std::string_view name);
std::vector<std::string_view> easeNames();

// A key as the game's files have it: it goes to the next one by the game's easing of that number.
struct FrameKey {
    int frame = 0;
    Stance stance = kRest;
    int easing = 0;
    int display = 0; // -1: none
    std::string event = {};
};

// As few keys as show the same as these frames, sixtieths of a second, or nearly so when `rough` is above 1. `stops`
// are frames that stay keys.
std::vector<FrameKey> findKeys(const std::vector<Stance> &frames, const std::vector<int> &stops = {}, double rough = 1);

// What hangs loosely goes on swinging: so many times a second, with a part lost each time, and never beyond an angle.
struct Loose {
    double swings = 0;
    double loss = 0;
    double most = 0;
};
std::vector<double> follow(const std::vector<double> &way, const Loose &loose, bool loops);

} // namespace pack
