#pragma once

#include "tools/pack/drawing/Painter.h"

#include <optional>

namespace pack {

// How a shape is cut: the paints that depend on who is drawn, the width of its cream edge and where it is folded.
struct Cut {
    explicit Cut(const Look &look) : edge(look.measure("cut.picture")), edgeColour(look.colour("cut")) {}

    Colour skin{}, hair{}, cloth{}, accent{};
    double edge;
    Colour edgeColour;
    Point fold{54, 50};
    std::optional<double> mirror; // every x of the shape becomes this - x; the light stays where it is
};

// A colour that turns to shade across a slanted fold through the point.
Paint folded(const Look &look, const Colour &colour, Point through, double slant = 0.22, double amount = 1);

void drawShape(Painter &painter, const Shape &shape, const Cut &cut);

// Heads and pictures of heroes and monsters by number, from 1 up, in a square of 100.
void drawHeroHead(Painter &painter, int hero, double edge, std::optional<double> mirror = {});
void drawHeroTile(Painter &painter, int hero);
void drawMonsterHead(Painter &painter, int monster, double edge, std::optional<double> mirror = {});
void drawMonsterTile(Painter &painter, int monster);

// A thing without ground in a square of that size; weapons lie aslant. The edge is as wide at every size.
void drawIcon(Painter &painter, std::string_view shape, double size, const Colour &accent);
void drawIconTile(Painter &painter, std::string_view shape, const Colour &accent, const Colour &ground);

void drawStar(Painter &painter, double size, bool isLit);

// A puppet that stands at (0, 0) and faces left.
void drawHeroFigure(Painter &painter, int hero, const Look::Pose &pose);
void drawMonsterFigure(Painter &painter, int monster, const Look::Pose &pose);

} // namespace pack
