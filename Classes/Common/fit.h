#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// The value, or the nearest that a Number can hold.
template <class Number>
constexpr Number fit(std::int64_t value) {
    using Limits = std::numeric_limits<Number>;
    return static_cast<Number>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
}
