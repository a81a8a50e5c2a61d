/*
 * Builds outlines from four kinds of steps: move, line, cubic curve and close. Quadratic bends,
 * arcs, circles and rounded boxes are all turned into these, so whoever walks through the steps
 * needs to know no others. The building methods return the path itself and can be chained. Curves,
 * bends and arcs go on from the last point, so something must come before them. parse reads the
 * short notation of the kit and reports errors by column.
 */
#include "tools/pack/drawing/Path.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>
#include <string>

namespace pack {

Path &Path::move(double x, double y) {
    m_steps.push_back({'M', {{{x, y}}}});
    return *this;
}

Path &Path::line(double x, double y) {
    m_steps.push_back({'L', {{{x, y}}}});
    return *this;
}

Path &Path::curve(Point leave, Point arrive, Point to) {
    m_steps.push_back({'C', {leave, arrive, to}});
    return *this;
}

// A quadratic curve is the cubic one whose two control points lie two thirds of the way from each
// end to the single one. From 0,0 towards 30,60 to 60,0 they are 20,40 and 40,40.
Path &Path::bend(Point towards, Point to) {
    auto twoThirds = [towards](Point end) {
        return Point{end.x + (towards.x - end.x) * 2 / 3, end.y + (towards.y - end.y) * 2 / 3};
    };
    return curve(twoThirds(last()), twoThirds(to), to);
}

// The path must already stand at the arc's start, as no line is drawn to it. Degrees count from
// the right and, with y pointing down, clockwise.
Path &Path::arc(Point middle, double radiusX, double radiusY, double fromDegrees, double toDegrees) {
    // No curve covers more than 90°, where a cubic still comes very close to a circle: 360° take 4
    // parts, 100° take 2 of 50°. At least one part keeps the division below from being by zero.
    int parts = std::max(1, int(std::ceil(std::abs(toDegrees - fromDegrees) / 90)));
    double from = fromDegrees * std::numbers::pi / 180;
    double step = (toDegrees - fromDegrees) * std::numbers::pi / 180 / parts;
    // The length of the control arms in radii, about 0.552 for a quarter circle. It turns negative
    // along with the step, so arcs may also run backwards.
    double reach = 4.0 / 3 * std::tan(step / 4);
    // The point at an angle, moved along the tangent there: forwards to leave the start, backwards
    // to arrive at the end.
    auto at = [&](double angle, double along) {
        return Point{middle.x + radiusX * (std::cos(angle) - along * std::sin(angle)),
                     middle.y + radiusY * (std::sin(angle) + along * std::cos(angle))};
    };
    for (int i = 0; i < parts; ++i) {
        double start = from + i * step;
        curve(at(start, reach), at(start + step, -reach), at(start + step, 0));
    }
    return *this;
}

Path &Path::close() {
    m_steps.push_back({'Z'});
    return *this;
}

Path &Path::add(const Path &other) {
    m_steps.insert(m_steps.end(), other.m_steps.begin(), other.m_steps.end());
    return *this;
}

Path Path::rounded(const Box &box, double radius) {
    // Held to half the shorter side, so that corners don't overlap: a box of 100x20 with a radius
    // of 15 gets 10. A negative one becomes 0.
    double r = std::max(0.0, std::min({radius, box.width / 2, box.height / 2}));
    auto [x, y, w, h] = box;
    Path path;
    // Runs clockwise from the top edge; each line ends just where the next arc has to begin.
    path.move(x + r, y).line(x + w - r, y);
    path.arc({x + w - r, y + r}, r, r, -90, 0).line(x + w, y + h - r);
    path.arc({x + w - r, y + h - r}, r, r, 0, 90).line(x + r, y + h);
    path.arc({x + r, y + h - r}, r, r, 90, 180).line(x, y + r);
    return path.arc({x + r, y + r}, r, r, 180, 270).close();
}

Path Path::circle(double x, double y, double radius) {
    return ellipse(x, y, radius, radius);
}

Path Path::ellipse(double x, double y, double radiusX, double radiusY) {
    return Path().move(x + radiusX, y).arc({x, y}, radiusX, radiusY, 0, 360).close();
}

Path Path::arch(const Box &box) {
    // The top is a half circle as wide as the box, so the box should be at least half as high as
    // wide. At 40x60 the sides end 20 below the top.
    double r = box.width / 2;
    Path path;
    path.move(box.x, box.y + box.height).line(box.x, box.y + r).arc({box.x + r, box.y + r}, r, r, 180, 360);
    return path.line(box.x + box.width, box.y + box.height).close();
}

Path Path::parse(std::string_view text, const Place &place) {
    size_t at = 0;
    auto fail = [&](size_t where, const std::string &message) {
        throw SourceError({place.file, place.line, place.column + int(where)}, message);
    };
    auto number = [&] {
        double value = 0;
        // from_chars always expects a point in decimals, whatever the locale, and skips no blanks.
        auto [stop, error] = std::from_chars(text.data() + at, text.data() + text.size(), value);
        if (error != std::errc{})
            fail(at, "a number is missing in this path");
        at = stop - text.data();
        return value;
    };

    Path path;
    while (at < text.size()) {
        size_t start = at;
        char command = text[at++];
        constexpr std::string_view kCommands = "MLQCZOR";
        // How many numbers each command takes, in the order of kCommands.
        constexpr int kNumbers[] = {2, 2, 4, 6, 0, 3, 5};
        size_t kind = kCommands.find(command);
        if (kind == std::string_view::npos)
            fail(start, std::string("a path has no command '") + command + "'; there are M L Q C Z O R");
        // The other commands go on from a point, which an empty path doesn't have; O and R bring
        // their own start.
        if (path.m_steps.empty() && std::string_view("MOR").find(command) == std::string_view::npos)
            fail(start, "a path starts with M, O or R");
        double v[6]{};
        for (int i = 0; i < kNumbers[kind]; ++i) {
            // Commas stand only between the numbers of one command, and this test also steps over
            // them. The next command follows directly, as in M0,0L10,0Z.
            if (i > 0 && (at >= text.size() || text[at++] != ','))
                fail(start, std::string(1, command) + " takes " + std::to_string(kNumbers[kind]) + " numbers");
            v[i] = number();
        }
        switch (command) {
        case 'M':
            path.move(v[0], v[1]);
            break;
        case 'L':
            path.line(v[0], v[1]);
            break;
        case 'Q':
            path.bend({v[0], v[1]}, {v[2], v[3]});
            break;
        case 'C':
            path.curve({v[0], v[1]}, {v[2], v[3]}, {v[4], v[5]});
            break;
        case 'Z':
            path.close();
            break;
        case 'O':
            path.add(circle(v[0], v[1], v[2]));
            break;
        case 'R':
            path.add(rounded({v[0], v[1], v[2], v[3]}, v[4]));
            break;
        }
    }
    if (path.m_steps.empty())
        fail(0, "a path is missing");
    return path;
}

// Changes a copy. With a sum of 100, x = 30 becomes 70; to mirror about a line, pass twice its x.
Path Path::mirrored(double sum) const {
    Path path = *this;
    for (Step &step : path.m_steps)
        for (Point &point : step.points)
            point.x = sum - point.x;
    return path;
}

double Path::right() const {
    // Starts at 0, so a path wholly to the left gives 0. Control points count too, so a curve may
    // end short of the result.
    double right = 0;
    for (const Step &step : m_steps)
        for (const Point &point : step.points)
            right = std::max(right, point.x);
    return right;
}

Point Path::last() const {
    const Step &step = m_steps.back();
    // A curve ends at its third point, a move or line at its first. The path must have a step.
    return step.points[step.command == 'C' ? 2 : 0];
}

} // namespace pack
