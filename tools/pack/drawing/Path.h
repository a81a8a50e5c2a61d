#pragma once

#include "tools/pack/SourceError.h"

#include <array>
#include <string_view>
#include <vector>

namespace pack {

struct Point {
    double x = 0;
    double y = 0;
};

struct Box {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    // The same box with its edges moved inwards.
    Box inset(double by) const { return {x + by, y + by, width - 2 * by, height - 2 * by}; }
    Box moved(double right, double down) const { return {x + right, y + down, width, height}; }
    Point middle() const { return {x + width / 2, y + height / 2}; }
};

// An outline of straight lines and curves, built step by step or read from the kit's short notation.
class Path {
public:
    struct Step {
        char command; // M, L, C or Z
        std::array<Point, 3> points{};
    };

    Path &move(double x, double y);
    Path &line(double x, double y);
    Path &curve(Point leave, Point arrive, Point to);
    Path &bend(Point towards, Point to); // a curve with one control point
    Path &arc(Point middle, double radiusX, double radiusY, double fromDegrees, double toDegrees);
    Path &close();
    Path &add(const Path &other);

    static Path rounded(const Box &box, double radius);
    static Path circle(double x, double y, double radius);
    static Path ellipse(double x, double y, double radiusX, double radiusY);
    static Path arch(const Box &box); // a rectangle with a half-round top

    // Reads M L Q C Z as in SVG, O x,y,radius for a circle and R x,y,width,height,radius for a rounded rectangle.
    static Path parse(std::string_view text, const Place &place);

    // Every x becomes sum - x.
    Path mirrored(double sum) const;
    double right() const; // the largest x of its points

    const std::vector<Step> &steps() const { return m_steps; }

private:
    Point last() const;

    std::vector<Step> m_steps;
};

} // namespace pack
