#pragma once

#include "tools/pack/drawing/Painter.h"

namespace pack {

// What backgrounds are set up from, far to near.

void drawSky(Painter &painter, Box box, const Colour &top, const Colour &middle, const Colour &low, double at);
void drawNightStars(Painter &painter, Box box, int count);
void drawMoon(Painter &painter, Point middle, double radius);
void drawGlow(Painter &painter, Point middle, double radius, double opacity);
void drawLamp(Painter &painter, Point middle);

// A card whose upper edge runs in soft humps through the points and whose lower edge is the bottom.
void drawHills(Painter &painter, const std::vector<Point> &humps, double bottom, const Colour &colour, double light);

// An arched card, folded; the point is the middle of its foot.
void drawTree(Painter &painter, Point foot, double height, const Colour &colour);
void drawStone(Painter &painter, Point foot, double width, double height, double turn);
void drawCapstone(Painter &painter, Box box);

// The lit gate; the point is the middle of its sill.
void drawGate(Painter &painter, Point sill, double width, double height);
// Its light, from the sill down, which fades into the ground.
void drawGateLight(Painter &painter, Box box, const Colour &ground);

// A sheet of card over the whole picture, with an arched opening; lights along such an arch, from
// side to side; and a curtain.
void drawOpening(Painter &painter, Box opening, const Colour &colour);
void drawLights(Painter &painter, Box arch, int count);
void drawCurtain(Painter &painter, Box box, const Colour &colour, int folds);

// The game's name in letters of arches, as wide as given.
void drawLogo(Painter &painter, Point top, double width);

} // namespace pack
