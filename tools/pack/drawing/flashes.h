#pragma once

#include "tools/pack/drawing/Painter.h"

namespace pack {

// What effects are made of, each as large as its box.

void drawBurst(Painter &painter, const Box &box, const Colour &colour, int points);
void drawSpark(Painter &painter, const Box &box, const Colour &colour);
void drawSlash(Painter &painter, const Box &box, const Colour &colour);
void drawRing(Painter &painter, const Box &box, const Colour &colour, double width);
void drawRay(Painter &painter, const Box &box, const Colour &colour); // fades towards its upper, wider end
void drawPuff(Painter &painter, const Box &box, const Colour &colour);
void drawShine(Painter &painter, const Box &box, const Colour &colour); // a soft light

} // namespace pack
