#pragma once

#include "tests/support/Allocations.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

// Frames of one kind, each finished before the next begins.
template <class Frame>
void measureFrames(benchmark::State &state, Frame frame) {
    int number = 0;
    const auto next = [&] {
        frame(number++);
        glFinish();
    };
    for (int i = 0; i < 3; ++i)
        next(); // what is made on first use
    const std::size_t before = allocationCount();
    for (auto _ : state)
        next();
    state.counters["allocations"] =
        benchmark::Counter(double(allocationCount() - before), benchmark::Counter::kAvgIterations);
}
