#pragma once

#include <atomic>
#include <cstdint>
#include <optional>

namespace standin {

using Moment = std::int64_t; // seconds since 1970

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour, kWeek = 7 * kDay;

// The only place where the servers read the time: the real one, or one that stands at a given moment until a test moves
// it. Any thread may read and move it.
class Clock {
public:
    explicit Clock(std::optional<Moment> heldAt = {}) : m_heldAt(heldAt) {}

    double seconds() const; // since 1970
    bool isHeld() const { return m_heldAt.has_value(); }
    void advance(double seconds) { m_advanced += seconds; }

private:
    const std::optional<Moment> m_heldAt;
    std::atomic<double> m_advanced = 0;
};

} // namespace standin
