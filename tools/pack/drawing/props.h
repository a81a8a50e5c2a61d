#pragma once

#include "tools/pack/drawing/Painter.h"

#include <span>

namespace pack {

// What stands on a stage, hangs over it and lights it.

// A folded arch with a cut edge: booths, seats, towers, emblems.
void drawNiche(Painter &painter, Box box, const Colour &colour, const Colour &edge);
// As wide as the box, at its top; it takes 0.28 of that width downwards.
void drawPodium(Painter &painter, Box box, const Colour &colour);
// Scallops of two colours in turn. Their edge and their shadow reach 10 pixels below the box.
void drawValance(Painter &painter, Box box, const Colour &first, const Colour &second, int scallops);
// A spotlight that lights the whole lower edge of the box. Its lamp hangs `lean` to the right of the middle; where the
// light fades on its way up, there is none to be seen.
void drawBeam(Painter &painter, Box box, double lean, bool fades);
void drawRays(Painter &painter, Point middle, double radius, const Colour &colour, int count);
void drawTrail(Painter &painter, std::span<const Point> way, const Colour &colour);
// Footlights along the upper edge of the box, and two rows of seats.
void drawSeats(Painter &painter, Box box);

} // namespace pack
