/*
 * Keeps s_down in step with the touches that pass through, and hands them to the captor, or to the
 * listener while there is none.
 */
#include "platform/Touches.h"

#include <vector>

namespace platform::Touches {

static Listener s_listener;
static Listener s_captor;
static std::vector<Touch> s_down;

void listen(Listener listener) {
    s_listener = std::move(listener);
}

void capture(Listener captor) {
    // Comes before the change, so the receiver until now hears the cancellation and not the new
    // captor.
    cancelAll();
    s_captor = std::move(captor);
}

void send(Phase phase, std::span<const Touch> touches) {
    for (const Touch &touch : touches) {
        const auto known = std::ranges::find(s_down, touch.id, &Touch::id);
        if (phase == Phase::ended || phase == Phase::cancelled)
            s_down.erase(known, known == s_down.end() ? known : known + 1);
        else if (known != s_down.end())
            *known = touch;
        else if (phase == Phase::began)
            s_down.push_back(touch);
    }
    if (const Listener listener = s_captor ? s_captor : s_listener) // it may be changed meanwhile
        listener(phase, touches);
}

void cancelAll() {
    // A copy, because send erases from s_down while it walks the touches given.
    const std::vector<Touch> down = s_down;
    if (!down.empty())
        send(Phase::cancelled, down);
}

bool anyDown() {
    return !s_down.empty();
}

} // namespace platform::Touches
