/*
 * Paints the parts of a background, from sky and land to gate, curtain and logo, each straight
 * onto the painter at the place it is given. Most solid shapes get a fill and then a line mixed
 * towards the moon's colour, as if lit from above. Glows are stacks or gradients of faded colour
 * and need something painted beneath them to show on. Calls share no state, so the caller's order
 * alone decides what lies in front.
 */
#include "tools/pack/drawing/scenery.h"

#include "tools/pack/drawing/cards.h"
#include "tools/pack/drawing/widgets.h"

#include <cmath>
#include <numbers>
#include <random>

namespace pack {

namespace {

// Land is cut from card too, but its edge only catches the moon.
void drawLand(Painter &painter, const Path &path, const Colour &colour, Point fold, double light, double width) {
    painter.fill(path, folded(painter.look, colour, fold, 0.15, 0.9));
    painter.line(path, colour.towards(painter.look.colour("moon"), light), width);
}

} // namespace

void drawSky(Painter &painter, Box box, const Colour &top, const Colour &middle, const Colour &low, double at) {
    painter.fill(Path::rounded(box, 0), Paint({0, box.y}, {0, box.y + box.height}, {{0, top}, {at, middle}, {1, low}}));
}

void drawNightStars(Painter &painter, Box box, int count) {
    // The fixed seed gives the same stars each time, and a higher count adds stars without moving
    // the earlier ones. The numbers are scaled by hand, since the results of the standard
    // distributions may differ between libraries.
    std::minstd_rand random(3);
    auto upTo = [&random](double limit) { return limit * double(random() % 4096) / 4096; };
    for (int i = 0; i < count; ++i) {
        // Each star takes its numbers in this order, then one more for its opacity; changing the
        // order changes the whole sky. The radius comes out as 1.5, 2 or 2.5.
        double x = upTo(box.width), y = upTo(box.height), radius = 1.5 + std::floor(upTo(3)) / 2;
        painter.fill(Path::circle(box.x + x, box.y + y, radius),
                     painter.look.colour("moon").faded(upTo(1) < 0.5 ? 0.35 : 0.6));
    }
}

void drawMoon(Painter &painter, Point middle, double radius) {
    const Colour &moon = painter.look.colour("moon");
    // The halos overlap, so the light grows in steps towards the disc.
    painter.fill(Path::circle(middle.x, middle.y, radius * 1.9), moon.faded(0.07));
    painter.fill(Path::circle(middle.x, middle.y, radius * 1.45), moon.faded(0.1));
    painter.fill(Path::circle(middle.x, middle.y, radius), moon);
}

void drawGlow(Painter &painter, Point middle, double radius, double opacity) {
    const Look &look = painter.look;
    painter.fill(Path::circle(middle.x, middle.y, radius),
                 Paint::glow(middle, radius,
                             {{0, look.colour("glint").faded(opacity)},
                              {0.5, look.colour("gold").faded(opacity * 0.35)},
                              {1, look.colour("gold").faded(0)}}));
}

void drawLamp(Painter &painter, Point middle) {
    drawGlow(painter, middle, 20, 0.55);
    drawPin(painter, middle, painter.look.measure("pin"));
}

void drawHills(Painter &painter, const std::vector<Point> &humps, double bottom, const Colour &colour, double light) {
    Path top;
    top.move(humps[0].x, humps[0].y);
    for (size_t i = 1; i < humps.size(); ++i) {
        Point from = humps[i - 1], to = humps[i];
        // Both control points lie halfway across, level with the end they belong to, so the line
        // is flat at every hump and the pieces join without a kink. From (0, 100) to (200, 60)
        // they are (100, 100) and (100, 60). There must be at least one hump.
        double middle = (from.x + to.x) / 2;
        top.curve({middle, from.y}, {middle, to.y}, to);
    }
    // A copy is closed down to the bottom for the fill, so that the line after it follows the
    // upper edge only and not the sides.
    painter.fill(Path(top).line(humps.back().x, bottom).line(humps[0].x, bottom).close(), colour);
    painter.line(top, colour.towards(painter.look.colour("moon"), light), 4);
}

void drawTree(Painter &painter, Point foot, double height, const Colour &colour) {
    double width = height * 0.42;
    // The trunk goes first and reaches into the crown: of a height of 100 it takes the lowest 20,
    // while the crown ends 16 above the foot.
    painter.fill(Path::rounded({foot.x - width * 0.07, foot.y - height * 0.2, width * 0.14, height * 0.2}, 0),
                 colour.towards(painter.look.colour("ink"), 0.4));
    drawLand(painter, Path::arch({foot.x - width / 2, foot.y - height, width, height * 0.84}), colour,
             {foot.x + width * 0.05, foot.y - height / 2}, 0.28, 2.5);
}

void drawStone(Painter &painter, Point foot, double width, double height, double turn) {
    // With the foot as the origin, the stone tilts about the middle of its base.
    painter.at(foot, 1, turn, [&] {
        drawLand(painter, Path::arch({-width / 2, -height, width, height}), painter.look.colour("stone"),
                 {width * 0.08, -height / 2}, 0.45, 3);
    });
}

void drawCapstone(Painter &painter, Box box) {
    auto [x, y, w, h] = box;
    Path stone;
    stone.move(x, y + h * 0.87).bend({x + w * 0.02, y + h * 0.07}, {x + w * 0.24, y + h * 0.13});
    stone.line(x + w * 0.78, y).bend({x + w, y + h * 0.07}, {x + w, y + h * 0.8});
    stone.bend({x + w * 0.49, y + h * 1.07}, {x, y + h * 0.87}).close();
    drawLand(painter, stone, painter.look.colour("stone"), {x + w * 0.58, y + h * 0.47}, 0.45, 3);
}

void drawGate(Painter &painter, Point sill, double width, double height) {
    const Look &look = painter.look;
    const Colour &cut = look.colour("cut");
    double edge = look.measure("cut.button"), wall = width * 0.15;
    Box box{sill.x - width / 2, sill.y - height, width, height};
    // Moves both sides and the top inwards but leaves the bottom on the sill, so that nested
    // arches all stand on the same line.
    auto within = [&box](double by) {
        return Path::arch({box.x + by, box.y + by, box.width - 2 * by, box.height - by});
    };
    painter.fill(within(0), cut);
    painter.fill(within(edge), folded(look, look.colour("stone"), {sill.x + width * 0.06, box.middle().y}, 0.15, 0.9));

    // Joints between the stones, round the arch and down both walls.
    double inner = width / 2 - wall, outer = width / 2 - edge - 1, centre = box.y + width / 2;
    // Seven joints, 22.5 degrees apart; the fourth points straight up. The level ones at both ends
    // of the arch are left to the loop below, which draws them as the first pair on the walls.
    for (int i = 1; i < 8; ++i) {
        double x = -std::cos(std::numbers::pi * i / 8), y = -std::sin(std::numbers::pi * i / 8);
        painter.line(Path().move(sill.x + inner * x, centre + inner * y).line(sill.x + outer * x, centre + outer * y),
                     cut, 2.5);
    }
    for (double y : {centre, centre + (sill.y - centre) * 0.45})
        for (int side : {-1, 1})
            painter.line(Path().move(sill.x + side * inner, y).line(sill.x + side * outer, y), cut, 2.5);

    // The bands of light are painted from the widest to the narrowest, each covering the middle of
    // the one before. They begin 0.15, 0.235, 0.32 and 0.405 of the width inside the gate, so the
    // last is 0.19 of it wide.
    double ring = wall;
    for (const char *light : {"brass", "gold", "glint", "moon"}) {
        painter.fill(within(ring), look.colour(light));
        ring += width * 0.085;
    }
}

void drawGateLight(Painter &painter, Box box, const Colour &ground) {
    const Look &look = painter.look;
    auto at = [&box](double x, double y) { return Point{box.x + box.width * x, box.y + box.height * y}; };
    Path path;
    path.move(at(0.363, 0).x, box.y).line(at(0.637, 0).x, box.y);
    path.curve(at(0.651, 0.345), at(0.89, 0.464), at(1, 1)).line(box.x, box.y + box.height);
    path.curve(at(0.061, 0.464), at(0.349, 0.345), at(0.363, 0)).close();
    painter.fill(path,
                 Paint(at(0.5, 0), at(0.5, 0.94), {{0, look.colour("glint").faded(0.85)}, {1, ground.faded(0.25)}}));
}

void drawOpening(Painter &painter, Box opening, const Colour &colour) {
    constexpr double kBeyond = 4096; // the largest picture
    double right = opening.x + opening.width, bottom = opening.y + opening.height, radius = opening.width / 2;
    Path edge;
    edge.move(right, bottom).line(right, opening.y + radius);
    edge.arc({opening.x + radius, opening.y + radius}, radius, radius, 360, 180).line(opening.x, bottom);
    // One outline runs round the opening and then far outside the picture, which leaves the arch
    // free without cutting a hole. It ends level with the opening's bottom, so nothing below that
    // is covered.
    Path sheet = edge;
    sheet.line(-kBeyond, bottom).line(-kBeyond, -kBeyond).line(kBeyond, -kBeyond).line(kBeyond, bottom).close();
    painter.fill(sheet, colour);
    painter.line(edge, colour.towards(painter.look.colour("moon"), 0.3), 4);
}

void drawLights(Painter &painter, Box arch, int count) {
    double radius = arch.width / 2;
    for (int i = 0; i < count; ++i) {
        // The first light sits at the left end of the arc and the last at the right: five stand at
        // 0, 45, 90, 135 and 180 degrees. A single one would divide by zero without the lower
        // limit; it goes to the left end.
        double angle = std::numbers::pi * i / std::max(1, count - 1);
        drawLamp(painter, {arch.x + radius - radius * std::cos(angle), arch.y + radius - radius * std::sin(angle)});
    }
}

void drawCurtain(Painter &painter, Box box, const Colour &colour, int folds) {
    double width = box.width / folds;
    for (int i = 0; i < folds; ++i) {
        // Its upper end lies behind what the curtain hangs from.
        double x = box.x + i * width;
        // The round upper corners end half a fold's width above the box, so the folds are straight
        // where they come into view. The same rounding at the other end shapes the hem.
        Path fold = Path::rounded({x, box.y - width, width, box.height + width}, width / 2);
        painter.fill(fold, folded(painter.look, colour, {x + width * 0.6, box.y}, 0, 0.7));
        painter.line(fold, colour.towards(painter.look.colour("moon"), 0.2), 2.5);
    }
}

void drawLogo(Painter &painter, Point top, double width) {
    const Look &look = painter.look;
    constexpr std::string_view kName = "DUNMARROW";
    constexpr double kGap = 30, kOutline = 10;
    struct Letter {
        const Piece &piece;
        double left;
    };
    std::vector<Letter> letters;
    double right = 0;
    for (char letter : kName) {
        const Piece &piece = look.shape(std::string("letter") + letter)[0];
        letters.push_back({piece, right});
        right += piece.path.right() + kGap;
    }
    // The letters are stroked along their middle lines, so half a stroke and the outline stick out
    // on every side. The first letter's stroke stands for all of them.
    double line = letters[0].piece.width, margin = line / 2 + kOutline;
    // The gap after the last letter does not count. Were `right` 930 and the margin 20, the logo
    // would be 940 units wide, and a width of 470 would give a scale of 0.5.
    double scale = width / (right - kGap + 2 * margin);

    auto drawAll = [&](double down, double extra, const std::function<Colour(const Piece &)> &colour) {
        for (const auto &[piece, left] : letters) {
            painter.at({top.x + (margin + left) * scale, top.y + (margin + down) * scale}, scale,
                       [&, &letter = piece] { painter.line(letter.path, colour(letter), line + extra); });
        }
    };
    // Each pass draws the whole name before the next begins, so no letter's outline or slab can
    // cover its neighbour's face. The extra stroke adds kOutline on either side.
    drawAll(0, 2 * kOutline, [&](const Piece &) { return look.colour("ink"); });
    drawAll(look.measure("slab"), 0,
            [&](const Piece &piece) { return look.colour(piece.paint == 'g' ? "brass" : "slab"); });
    drawAll(0, 0, [&](const Piece &piece) { return *look.letter(piece.paint); });
}

} // namespace pack
