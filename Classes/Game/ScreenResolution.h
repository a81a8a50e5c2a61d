#pragma once

#include "engine/base/CCGeometry.h"

// Screens are laid out for 768 x 1280 points, which are always shown whole and unstretched, in the middle. A taller or
// wider screen has more room around them.

void initializeResolution(); // once, as soon as there is a view

const orvel2d::CCSize &GetFrameSize();     // of the screen, in pixels
const orvel2d::CCPoint &GetScreenOffset(); // from the screen's corner to that of the layouts

// From the layout's coordinates to the screen's.
float AddScreenOffsetX(float x);
float AddScreenOffsetY(float y);
