#pragma once

#include <cstddef>

// How often our own code has taken memory so far, on this thread; what drivers and libraries take doesn't count. For
// code that must not allocate:
//     const std::size_t before = allocationCount();
//     stage.frames(60);
//     EXPECT_EQ(allocationCount(), before);
std::size_t allocationCount();
