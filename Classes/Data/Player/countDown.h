#pragma once

#include <algorithm>

// What is left of a time when some seconds have passed. 0 is over, and less is never.
constexpr int countDown(int left, int seconds) {
    return left > 0 ? std::max(left - seconds, 0) : left;
}
