/*
 * Paints stage props by layering simple shapes: what is painted first lies behind, so shadows and
 * edges come before the faces that cover them. Colours and some measures come from the painter's
 * look, and nothing is kept from one call to the next. Arches and podiums share one helper that
 * fills a shape and then strokes its edge; the auditorium is put together from those arches and
 * from lamps.
 */
#include "tools/pack/drawing/props.h"

#include "tools/pack/drawing/cards.h"
#include "tools/pack/drawing/scenery.h"

#include <cmath>

namespace pack {

namespace {

constexpr double kEdge = 3;
constexpr double kFloor = 0.11; // half the height of a circle on the floor, by its width

void drawCut(Painter &painter, const Path &path, const Paint &face, const Colour &edge) {
    painter.fill(path, face);
    painter.line(path, edge, kEdge);
}

// On an S-curve that leaves and arrives along the longer side of the way.
Point between(Point from, Point to, double part) {
    // Eased values start and end slowly: a part of 0.25 becomes 0.0625 * 2.5 = 0.156. Only the
    // shorter side of the way is eased, so the curve sets out and arrives parallel to the longer
    // one.
    double eased = part * part * (3 - 2 * part);
    bool isLevel = std::abs(to.x - from.x) >= std::abs(to.y - from.y);
    return {std::lerp(from.x, to.x, isLevel ? part : eased), std::lerp(from.y, to.y, isLevel ? eased : part)};
}

} // namespace

// Half of the edge's stroke falls outside the path, so the arch is inset by that half to keep
// within the box.
void drawNiche(Painter &painter, Box box, const Colour &colour, const Colour &edge) {
    Point fold{box.x + box.width * 0.56, box.middle().y};
    drawCut(painter, Path::arch(box.inset(kEdge / 2)), folded(painter.look, colour, fold, 0.1, 0.5), edge);
}

void drawPodium(Painter &painter, Box box, const Colour &colour) {
    const Look &look = painter.look;
    box = box.inset(kEdge / 2);
    auto oval = [&box](double down) {
        return Path::ellipse(box.middle().x, box.y + box.width * (kFloor + down), box.width / 2, box.width * kFloor);
    };
    // The lower oval, shaded twice, is the podium's side. It must come first, as the top covers
    // all of it but a rim.
    drawCut(painter, oval(0.06), look.shade(look.shade(colour)), look.colour("cut"));
    drawCut(painter, oval(0), colour, look.colour("cut"));
}

void drawValance(Painter &painter, Box box, const Colour &first, const Colour &second, int scallops) {
    double width = box.width / scallops, round = width / 3;
    // Every `step`th scallop as one path, or the ground would show in hairlines between them.
    auto drawEach = [&](int start, int step, double down, const Colour &colour) {
        Path path;
        // With a width of 300 and 5 scallops each is 60 wide and its round end 20 deep, so the
        // sides stop 20 above the hem's lowest point.
        for (int i = start; i < scallops; i += step) {
            double left = box.x + i * width, hem = box.y + box.height - round + down;
            path.move(left + width, box.y).line(left + width, hem);
            path.arc({left + width / 2, hem}, width / 2, round, 0, 180).line(left, box.y).close();
        }
        painter.fill(path, colour);
    };
    drawEach(0, 1, 10, painter.look.colour("ink").faded(0.3));
    drawEach(0, 1, painter.look.measure("cut.button"), painter.look.colour("cut"));
    drawEach(0, 1, 0, first);
    drawEach(1, 2, 0, second);
}

void drawBeam(Painter &painter, Box box, double lean, bool fades) {
    // The centre of the pool of light, raised by half the ellipse's height so that its lowest
    // point touches the bottom of the box.
    double lamp = box.middle().x + lean, floor = box.y + box.height - box.width * kFloor;
    Path beam;
    beam.move(lamp - box.width * 0.12, box.y).line(lamp + box.width * 0.12, box.y).line(box.x + box.width, floor);
    beam.arc({box.middle().x, floor}, box.width / 2, box.width * kFloor, 0, 180).close();
    Colour light = painter.look.colour("moon");
    if (fades)
        painter.fill(beam, Paint({0, floor}, {0, box.y}, {{0, light.faded(0.6)}, {1, light.faded(0)}}));
    else
        painter.fill(beam, light.faded(0.16));
}

void drawRays(Painter &painter, Point middle, double radius, const Colour &colour, int count) {
    Path ray;
    // One ray, pointing up from (0, 0), is turned into each place. It spans about 15 degrees, so
    // more than 24 rays overlap.
    ray.move(0, 0).line(-radius * 0.13, -radius).line(radius * 0.13, -radius).close();
    for (int i = 0; i < count; ++i) {
        painter.at(middle, 1, 360.0 * i / count + 8, [&] {
            painter.fill(ray, Paint::glow({}, radius, {{0, colour}, {1, colour.faded(0)}}));
        });
    }
}

void drawTrail(Painter &painter, std::span<const Point> way, const Colour &colour) {
    constexpr double kDot = 4, kApart = 19;
    constexpr int kSteps = 1000;
    // The way needs at least one point. The last dot is remembered across legs, so the spacing
    // does not start afresh at a corner.
    Point last = way[0];
    painter.fill(Path::circle(last.x, last.y, kDot), colour);
    for (size_t leg = 1; leg < way.size(); ++leg) {
        for (int step = 1; step <= kSteps; ++step) {
            Point at = between(way[leg - 1], way[leg], double(step) / kSteps);
            if (std::hypot(at.x - last.x, at.y - last.y) >= kApart) {
                painter.fill(Path::circle(at.x, at.y, kDot), colour);
                last = at;
            }
        }
    }
}

void drawSeats(Painter &painter, Box box) {
    const Look &look = painter.look;
    constexpr double kApart = 96;
    painter.fill(Path::rounded(box, 0), look.colour("ink"));
    auto drawRow = [&](double left, double down, const Colour &colour) {
        for (double x = box.x + left; x < box.x + box.width; x += kApart)
            drawNiche(painter, {x, box.y + down, 91, 133}, colour, colour.towards(look.colour("moon"), 0.2));
    };
    drawRow(2.5, 34.5, look.colour("lair"));
    // Half a seat further left and 54 lower, this row shows between the seats behind it. The lamps
    // at 48, 144 and so on hang over the middles of the back row: 2.5 + 91 / 2 = 48.
    drawRow(2.5 - kApart / 2, 88.5, look.shade(look.colour("rust")));
    for (double x = box.x + kApart / 2; x < box.x + box.width; x += kApart)
        drawLamp(painter, {x, box.y});
}

} // namespace pack
