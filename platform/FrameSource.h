#pragma once

#include <functional>

// Display frames on the main thread; `Life::run` makes sixty a second.
namespace platform::FrameSource {

// Calls `frame` once every `interval` display frames, in place of what was called before. An interval below 1 counts as
// 1. May be called from inside the call, as may `stop`.
void start(int interval, std::function<void()> frame);
void stop();

// One frame of the display: runs what other threads left in the main queue, then makes the call if its turn has come.
void displayFrame();

} // namespace platform::FrameSource
