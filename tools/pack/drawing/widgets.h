#pragma once

#include "tools/pack/drawing/Painter.h"

namespace pack {

enum class State { Normal, Pressed, Disabled };

// A box always holds the whole picture, the thickness below and the shadow round it included.

void drawButton(Painter &painter, Box box, const Colour &colour, State state, const std::string &text, double size);
void drawPlate(Painter &painter, const Box &box, const Colour &colour); // a cream edge round a folded face
void drawRow(Painter &painter, Box box, const Colour &colour);
void drawPanel(Painter &painter, Box box, bool hasShadow, const Colour &colour);
void drawTitle(Painter &painter, Box box, const Colour &colour, const std::string &text);
void drawTab(Painter &painter, Box box, bool isOpen, const Colour &panel, const std::string &text);
void drawField(Painter &painter, Box box, bool hasFocus);

// Round and arched buttons without their captions: a cream edge round a folded face.
void drawRound(Painter &painter, Point middle, double radius, const Colour &colour);
void drawArched(Painter &painter, Box box, const Colour &colour);

// A bar's groove and what fills it; the fill lies 3 px inside the groove.
void drawGroove(Painter &painter, Box box);
void drawFill(Painter &painter, Box box, const Colour &colour);

void drawCheckBox(Painter &painter, Box box, bool isDisabled);
void drawTick(Painter &painter, Box box, bool isDisabled);
void drawKnob(Painter &painter, Box box);
void drawPin(Painter &painter, Point middle, double radius, bool isDisabled = false);
void drawNews(Painter &painter, Point middle);

// The line, photo corners and pins round a picture of 100 whose corner is at (0, 0).
void drawFrame(Painter &painter, int quality);

// One character in each cell, the lower half of each in shade.
void drawDigits(Painter &painter, Box box, const std::string &text, double size, const Colour &colour);

} // namespace pack
