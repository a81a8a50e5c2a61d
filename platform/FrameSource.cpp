/*
 * Counts display frames and makes the call when enough have passed, after the main queue's work is
 * done.
 */
#include "platform/FrameSource.h"
#include "platform/MainQueue.h"

#include <memory>

namespace platform::FrameSource {

static std::shared_ptr<const std::function<void()>> s_frame; // kept during its own call
static int s_interval = 1;
static int s_displayFrames = 0; // since the last call

void start(int interval, std::function<void()> frame) {
    s_frame = std::make_shared<const std::function<void()>>(std::move(frame));
    s_interval = std::max(interval, 1);
    s_displayFrames = 0;
}

void stop() {
    s_frame = nullptr;
}

void displayFrame() {
    MainQueue::run();
    // With an interval of 2 the count reaches 1, which returns, then 2, which calls.
    if (!s_frame || ++s_displayFrames < s_interval)
        return;
    s_displayFrames = 0;
    // `start` or `stop` inside the call drops the static pointer; this copy keeps the running
    // function alive.
    const auto frame = s_frame;
    (*frame)();
}

} // namespace platform::FrameSource
