/*
 * Gives the held time while there is one and the system's otherwise; `s_held` serves for both,
 * with -1 meaning that the clock runs.
 */
#include "platform/Clock.h"

#include <atomic>
#include <chrono>

namespace platform::Clock {

static constexpr std::int64_t kRunning = -1;
static std::atomic<std::int64_t> s_held = kRunning;

std::int64_t now() {
    // Read once, so that a `release` on another thread can't slip between the test and the return.
    const std::int64_t held = s_held;
    if (held != kRunning)
        return held;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch).count();
}

std::int64_t seconds() {
    return now() / 1'000'000;
}

void hold(std::int64_t microseconds) {
    s_held = microseconds;
}

void advance(std::int64_t microseconds) {
    s_held += microseconds;
}

void release() {
    s_held = kRunning;
}

} // namespace platform::Clock
