#pragma once

#include <SDL.h>

// As the desktop would: the window is minimised, restored, given the focus.
inline void sendWindowEvent(SDL_WindowEventID what) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = what;
    SDL_PushEvent(&event);
}
