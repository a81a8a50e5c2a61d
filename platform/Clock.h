#pragma once

#include <cstdint>

namespace platform::Clock {

// The one clock of the program: microseconds, and whole seconds, since 1970.
std::int64_t now();
std::int64_t seconds();

// From here on the clock stands still but for `advance`, so that a test chooses what time passes; `release` lets it
// run again.
void hold(std::int64_t microseconds);
void advance(std::int64_t microseconds);
void release();

} // namespace platform::Clock
