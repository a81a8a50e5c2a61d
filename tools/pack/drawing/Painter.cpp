/*
 * Draws paths and texts on a Cairo image and hands the result out as a Bitmap. Each drawing call
 * traces its outline into the context, sets the paint with use, and then fills or strokes, which
 * empties the outline for the next call. at, inside and mirrored change the context only while
 * their callback draws, so they can be nested. Cairo keeps its first error in the context, so
 * isSound can be asked once, after all the drawing.
 */
#include "tools/pack/drawing/Painter.h"

#include <cstring>
#include <pango/pangocairo.h>
#include <stdexcept>

namespace pack {

namespace {

struct Unref {
    void operator()(void *object) const { g_object_unref(object); }
};
using Layout = std::unique_ptr<PangoLayout, Unref>;

// The letters as they are drawn, not fitted to whole pixels: a text keeps its length at every size.
Layout layOut(cairo_t *cairo, const std::string &text, double size) {
    Layout layout(pango_cairo_create_layout(cairo));
    PangoContext *context = pango_layout_get_context(layout.get());
    cairo_font_options_t *options = cairo_font_options_create();
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    // The context takes a copy of the options, so they are destroyed here; the same goes for the
    // font description below.
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context, false);

    PangoFontDescription *font = pango_font_description_from_string("Noto Sans CJK SC Bold");
    // An absolute size is in units of the drawing, not in points. Pango counts in 1024ths, so a
    // size of 20 is passed as 20480.
    pango_font_description_set_absolute_size(font, size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);
    pango_layout_set_text(layout.get(), text.c_str(), int(text.size()));
    return layout;
}

double widthOf(const Layout &layout) {
    PangoRectangle extents;
    // Asks for the logical extents, not the ink: blanks at the ends count, as does the room around
    // the letters.
    pango_layout_get_extents(layout.get(), nullptr, &extents);
    return double(extents.width) / PANGO_SCALE;
}

} // namespace

Paint Paint::glow(Point middle, double size, std::vector<Stop> colours) {
    Paint paint(middle, middle, std::move(colours));
    // A radius above 0 is what makes use choose a radial pattern; from and to are both the middle.
    paint.radius = size;
    return paint;
}

Painter::Painter(const Look &pictureLook, int width, int height)
    : look(pictureLook), m_surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)),
      m_cairo(cairo_create(m_surface.get())) {
    // Cairo doesn't return null on failure but an object in an error state, so the status has to
    // be asked.
    if (!isSound()) {
        throw std::runtime_error("a picture of " + std::to_string(width) + "x" + std::to_string(height) +
                                 " can't be drawn");
    }
    cairo_set_line_join(m_cairo.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(m_cairo.get(), CAIRO_LINE_CAP_ROUND);
}

// Adds to Cairo's current path without drawing anything; the caller must fill, stroke or clip with
// it, or it would become part of the next shape.
void Painter::trace(const Path &path) {
    for (const auto &[command, points] : path.steps()) {
        const auto &[a, b, c] = points;
        switch (command) {
        case 'M':
            cairo_move_to(m_cairo.get(), a.x, a.y);
            break;
        case 'L':
            cairo_line_to(m_cairo.get(), a.x, a.y);
            break;
        case 'C':
            cairo_curve_to(m_cairo.get(), a.x, a.y, b.x, b.y, c.x, c.y);
            break;
        case 'Z':
            cairo_close_path(m_cairo.get());
            break;
        }
    }
}

void Painter::use(const Paint &paint) {
    if (paint.stops.size() == 1) {
        const Colour &colour = paint.stops[0].colour;
        cairo_set_source_rgba(m_cairo.get(), colour.red, colour.green, colour.blue, colour.opacity);
        return;
    }
    const auto &[from, to, radius, stops] = paint;
    cairo_pattern_t *pattern = radius > 0 ? cairo_pattern_create_radial(from.x, from.y, 0, to.x, to.y, radius)
                                          : cairo_pattern_create_linear(from.x, from.y, to.x, to.y);
    for (const auto &[at, colour] : stops)
        cairo_pattern_add_color_stop_rgba(pattern, at, colour.red, colour.green, colour.blue, colour.opacity);
    cairo_set_source(m_cairo.get(), pattern);
    // The context holds its own reference by now; this gives up ours.
    cairo_pattern_destroy(pattern);
}

void Painter::fill(const Path &path, const Paint &paint) {
    trace(path);
    use(paint);
    cairo_fill(m_cairo.get());
}

void Painter::fillBetween(const Path &outer, const Path &inner, const Paint &paint) {
    // Under this rule a point inside both paths is crossed twice and stays empty, whichever way
    // the paths run. The rule stays in the context, so it is set back for the other fills.
    cairo_set_fill_rule(m_cairo.get(), CAIRO_FILL_RULE_EVEN_ODD);
    fill(Path(outer).add(inner), paint);
    cairo_set_fill_rule(m_cairo.get(), CAIRO_FILL_RULE_WINDING);
}

void Painter::line(const Path &path, const Paint &paint, double width) {
    trace(path);
    use(paint);
    cairo_set_line_width(m_cairo.get(), width);
    cairo_stroke(m_cairo.get());
}

void Painter::text(const std::string &text, Point baseline, const TextStyle &style) {
    Layout layout = layOut(m_cairo.get(), text, style.size);
    // Left, Middle and Right count as 0, 1 and 2, so a text 60 wide starts 0, 30 or 60 before the
    // point. It should be a single line, since only the layout's first is drawn.
    cairo_move_to(m_cairo.get(), baseline.x - widthOf(layout) * int(style.align) / 2, baseline.y);
    // As outlines, because Cairo sets drawn letters on whole pixels.
    pango_cairo_layout_line_path(m_cairo.get(), pango_layout_get_line_readonly(layout.get(), 0));
    if (style.outline > 0) {
        use(style.outlineColour);
        // A stroke lies half inside the letters: an outline of 3 is drawn 6 wide, and the fill
        // then covers the inner half. The path is preserved for that fill.
        cairo_set_line_width(m_cairo.get(), 2 * style.outline);
        cairo_stroke_preserve(m_cairo.get());
    }
    use(style.paint);
    cairo_fill(m_cairo.get());
}

double Painter::textWidth(const std::string &text, double size) const {
    // Measured with the same layout as text() draws, so the two agree.
    return widthOf(layOut(m_cairo.get(), text, size));
}

void Painter::at(Point origin, double scale, double turn, const std::function<void()> &draw) {
    cairo_save(m_cairo.get());
    // Cairo applies these to a point in reverse: scaled, then turned, then moved. With origin
    // 100,50, scale 2 and turn 90, the point 10,0 becomes 20,0, then 0,20, and lands at 100,70.
    cairo_translate(m_cairo.get(), origin.x, origin.y);
    cairo_rotate(m_cairo.get(), turn * 3.14159265358979 / 180);
    cairo_scale(m_cairo.get(), scale, scale);
    draw();
    cairo_restore(m_cairo.get());
}

void Painter::inside(const Path &edge, const std::function<void()> &draw) {
    cairo_save(m_cairo.get());
    trace(edge);
    // A clip only narrows the one in force, so nested calls draw where all their edges overlap.
    cairo_clip(m_cairo.get());
    draw();
    cairo_restore(m_cairo.get());
}

void Painter::keepInside(const Path &edge) {
    // Without the reset the new edge would only narrow the last one. Nothing is saved here, so the
    // edge outlasts the call, unless an enclosing at, inside or mirrored restores the earlier one.
    cairo_reset_clip(m_cairo.get());
    trace(edge);
    cairo_clip(m_cairo.get());
}

void Painter::mirrored(double sum, const std::function<void()> &draw) {
    cairo_save(m_cairo.get());
    // Moving by sum after the flip keeps the picture in view: with a sum of 100, x = 30 becomes
    // 70. To mirror about a line, pass twice its x.
    cairo_translate(m_cairo.get(), sum, 0);
    cairo_scale(m_cairo.get(), -1, 1);
    draw();
    cairo_restore(m_cairo.get());
}

bool Painter::isSound() const {
    return cairo_status(m_cairo.get()) == CAIRO_STATUS_SUCCESS;
}

Bitmap Painter::bitmap() const {
    cairo_surface_t *surface = m_surface.get();
    // Cairo may still hold back drawing; its pixels may be read only after a flush.
    cairo_surface_flush(surface);
    Bitmap bitmap(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    for (int y = 0; y < bitmap.height; ++y) {
        // Copied row by row, because Cairo's rows may be longer than their pixels. The pixels
        // themselves need no change: ARGB32 is premultiplied with alpha in the highest byte, as in
        // Bitmap.
        std::memcpy(&bitmap.at(0, y),
                    cairo_image_surface_get_data(surface) + ptrdiff_t(y) * cairo_image_surface_get_stride(surface),
                    size_t(bitmap.width) * 4);
    }
    return bitmap;
}

} // namespace pack
