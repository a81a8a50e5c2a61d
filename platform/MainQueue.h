#pragma once

#include <functional>

// Work that other threads hand to the main thread.
namespace platform::MainQueue {

void post(std::function<void()> work);

// Runs what was posted before the call, in order; the frame source calls it on the main thread before each frame.
void run();

} // namespace platform::MainQueue
