/*
 * Each effect is worked out from its box and painted at once, mostly as a strong colour with a
 * lighter core or a fade. Nothing is kept between calls. Bursts and sparks share one star outline,
 * and the puff borrows a shape from the look.
 */
#include "tools/pack/drawing/flashes.h"

#include "tools/pack/drawing/cards.h"

#include <cmath>
#include <numbers>

namespace pack {

namespace {

// Corners alternate between the full reach and the inner share of it, clockwise from the top. With
// 4 points there are 8 corners, 45 degrees apart; at size 1 the first touches the box's upper
// edge.
Path star(const Box &box, int points, double size, double inner = 0.45) {
    Path path;
    for (int i = 0; i < 2 * points; ++i) {
        double angle = std::numbers::pi * i / points, far = size * (i % 2 == 0 ? 1 : inner) / 2;
        double x = box.middle().x + box.width * far * std::sin(angle);
        double y = box.middle().y - box.height * far * std::cos(angle);
        i == 0 ? path.move(x, y) : path.line(x, y);
    }
    return path.close();
}

} // namespace

void drawBurst(Painter &painter, const Box &box, const Colour &colour, int points) {
    painter.fill(star(box, points, 1), colour);
    painter.fill(star(box, points, 0.66), painter.look.colour("cut"));
}

void drawSpark(Painter &painter, const Box &box, const Colour &colour) {
    painter.fill(star(box, 4, 1, 0.35), colour);
}

void drawSlash(Painter &painter, const Box &box, const Colour &colour) {
    auto blade = [&box](double inset) {
        auto at = [&](double x, double y) {
            // An inset of 0.14 draws the ends in to 0.07 and 0.93 of the width and lowers the
            // blade by 0.042 of the height.
            return Point{box.x + box.width * (0.5 + (x - 0.5) * (1 - inset)), box.y + box.height * (y + inset * 0.3)};
        };
        Path path;
        path.move(at(0, 1).x, at(0, 1).y);
        // The control point at -0.3 lies above the box, but the curve itself rises no higher than
        // 0.155 of the height from the top.
        path.bend(at(0.4, -0.3), at(1, 0.4)).bend(at(0.47, 0.12), at(0, 1));
        return path.close();
    };
    painter.fill(blade(0), colour);
    painter.fill(blade(0.14), painter.look.colour("moon"));
}

void drawRing(Painter &painter, const Box &box, const Colour &colour, double width) {
    Point middle = box.middle();
    auto ellipse = [&](double inset) {
        return Path::ellipse(middle.x, middle.y, box.width / 2 - inset, box.height / 2 - inset);
    };
    painter.fillBetween(ellipse(0), ellipse(width), colour);
    // With a width of 8 the light band lies between 2.4 and 4.96 from the outer edge.
    painter.fillBetween(ellipse(width * 0.3), ellipse(width * 0.62), painter.look.colour("cut"));
}

void drawRay(Painter &painter, const Box &box, const Colour &colour) {
    double middle = box.middle().x, foot = box.width * 0.14, bottom = box.y + box.height;
    Path ray;
    // The foot is 28 percent of the box's width, the top all of it.
    ray.move(middle - foot, bottom).line(box.x, box.y).line(box.x + box.width, box.y).line(middle + foot, bottom);
    painter.fill(ray.close(),
                 Paint({0, bottom}, {0, box.y}, {{0, colour}, {0.35, colour.faded(0.7)}, {1, colour.faded(0)}}));
}

void drawPuff(Painter &painter, const Box &box, const Colour &colour) {
    Cut cut(painter.look);
    cut.cloth = colour;
    // Only the width sets the scale, and the cut's edge grows with it.
    painter.at({box.x, box.y}, box.width / 100, [&] { drawShape(painter, painter.look.shape("cloud"), cut); });
}

void drawShine(Painter &painter, const Box &box, const Colour &colour) {
    // The shorter side counts, so the light stays round; it fades to nothing at its rim and shows
    // no edge.
    double radius = std::min(box.width, box.height) / 2;
    painter.fill(
        Path::circle(box.middle().x, box.middle().y, radius),
        Paint::glow(box.middle(), radius, {{0, colour.faded(0.8)}, {0.4, colour.faded(0.35)}, {1, colour.faded(0)}}));
}

} // namespace pack
