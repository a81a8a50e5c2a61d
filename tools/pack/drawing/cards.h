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

// What the number of a hero decides, from 1 up.
struct Hero {
    Hero(const Look &look, int number);

    bool isHelmet() const { return headgear == 3 || headgear == 8; }
    bool hidesFace() const { return headgear == 3; }
    bool hidesEars() const { return headgear == 2 || isHelmet(); }

    int index;
    int race;
    int headgear;
    int traits; // eyes and mouth go by another count than the headgear, so that each face comes under every hat
    std::string weapon;
    Cut cut;
};

Cut monsterCut(const Look &look, int monster);

// Heads and pictures of heroes and monsters, in a square of 100.
void drawHeroHead(Painter &painter, const Hero &hero, bool isAwake = true);
void drawHeroTile(Painter &painter, int hero);
void drawMonsterHead(Painter &painter, int monster, const Cut &cut, bool isAwake = true);
void drawMonsterTile(Painter &painter, int monster);

// A thing without ground in a square of that size; weapons lie aslant. The edge is as wide at every size.
void drawIcon(Painter &painter, std::string_view shape, double size, const Colour &accent);
void drawIconTile(Painter &painter, std::string_view shape, const Colour &accent, const Colour &ground);

void drawStar(Painter &painter, double size, bool isLit);

} // namespace pack
