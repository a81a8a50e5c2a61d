/*
 * Gathers work under a lock and runs it in batches.
 */
#include "platform/MainQueue.h"

namespace platform::MainQueue {

static std::mutex s_lock;
static std::vector<std::function<void()>> s_waiting;

void post(std::function<void()> work) {
    const std::lock_guard guard(s_lock);
    s_waiting.push_back(std::move(work));
}

void run() {
    std::vector<std::function<void()>> now;
    {
        // Held only for the swap, so that work may itself call `post`; what it adds waits for the
        // next `run`.
        const std::lock_guard guard(s_lock);
        now.swap(s_waiting);
    }
    for (const auto &work : now)
        work();
}

} // namespace platform::MainQueue
