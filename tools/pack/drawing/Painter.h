#pragma once

#include "tools/pack/drawing/Bitmap.h"
#include "tools/pack/drawing/Look.h"

#include <cairo.h>
#include <functional>
#include <memory>
#include <string>

namespace pack {

// A colour, or a run of colours along a line or out from a point.
struct Paint {
    struct Stop {
        double at;
        Colour colour;
    };

    Paint(const Colour &colour) : stops{{0, colour}} {}
    Paint(Point start, Point finish, std::vector<Stop> colours) : from(start), to(finish), stops(std::move(colours)) {}
    static Paint glow(Point middle, double size, std::vector<Stop> colours);

    Point from;
    Point to;
    double radius = 0;
    std::vector<Stop> stops;
};

struct TextStyle {
    enum class Align { Left, Middle, Right };

    double size = 0;
    Paint paint;
    Align align = Align::Middle;
    double outline = 0; // how far it reaches beyond the letters
    Colour outlineColour{};
};

// A picture in the making: what every drawing in the look is made of, on Cairo and Pango.
class Painter {
public:
    Painter(const Look &look, int width, int height);

    const Look &look;

    void fill(const Path &path, const Paint &paint);
    void fillBetween(const Path &outer, const Path &inner, const Paint &paint);
    void line(const Path &path, const Paint &paint, double width);

    // The baseline starts, is centred or ends at the point.
    void text(const std::string &text, Point baseline, const TextStyle &style);
    double textWidth(const std::string &text, double size) const;

    // Draws with another origin, size and angle (clockwise, in degrees).
    void at(Point origin, double scale, const std::function<void()> &draw) { at(origin, scale, 0, draw); }
    void at(Point origin, double scale, double turn, const std::function<void()> &draw);
    void inside(const Path &edge, const std::function<void()> &draw);
    void keepInside(const Path &edge);                            // all that follows, until the next edge
    void mirrored(double sum, const std::function<void()> &draw); // every x becomes sum - x

    bool isSound() const; // false once something couldn't be drawn, such as a picture of no size
    Bitmap bitmap() const;

private:
    void trace(const Path &path);
    void use(const Paint &paint);

    struct Free {
        void operator()(cairo_surface_t *surface) const { cairo_surface_destroy(surface); }
        void operator()(cairo_t *cairo) const { cairo_destroy(cairo); }
    };
    std::unique_ptr<cairo_surface_t, Free> m_surface;
    std::unique_ptr<cairo_t, Free> m_cairo;
};

} // namespace pack
