#pragma once

#include "platform/Picture.h"
#include "platform/Touches.h"

struct SDL_Window;

// What the files of this folder share of the window.
namespace platform::Screen {

SDL_Window *window(); // null while closed

// From the window's own coordinates to the picture's pixels, and back.
Touches::Touch toPicture(int id, float x, float y);
void toWindow(float &x, float &y);

void uncovered(); // what it showed is lost

// Lies over the game's picture, stretched to its size, until it is set to nothing. Premultiplied.
void cover(std::optional<Picture> picture);

} // namespace platform::Screen
