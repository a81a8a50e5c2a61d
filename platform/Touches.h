#pragma once

#include <functional>
#include <span>

// Fingers on the picture, and the left mouse button as one finger.
namespace platform::Touches {

enum class Phase { began, moved, ended, cancelled };

struct Touch {
    int id;
    float x, y; // pixels of the picture from its top left corner
};

using Listener = std::function<void(Phase phase, std::span<const Touch> touches)>;

void listen(Listener listener); // the one listener; null for none

// Hears all touches in the listener's place until it is set to null. Those that are down at that moment are cancelled.
void capture(Listener captor);

// Reports touches to the listener as if they came from the screen.
void send(Phase phase, std::span<const Touch> touches);

void cancelAll(); // those that are down, as when the window loses the focus
bool anyDown();

} // namespace platform::Touches
