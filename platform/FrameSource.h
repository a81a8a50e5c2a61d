#pragma once

#include <functional>

// Display frames, sixty a second, on the main thread while `Life::run` runs.
namespace platform::FrameSource {

// Calls `frame` once every `interval` display frames, in place of what was called before. An interval below 1 counts as
// 1. May be called from inside the call, as may `stop`.
void start(int interval, std::function<void()> frame);
void stop();

} // namespace platform::FrameSource
