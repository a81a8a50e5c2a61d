/*
 * Draws glyphs with Pango and Cairo into masks of one byte per pixel, and keeps them by font,
 * glyph, step and look. find() returns a kept mask or has trace() make one: it measures the ink,
 * makes room in whole pixels, and fills or strokes the outline straight into the mask's own
 * memory.
 */
#include "platform/text/GlyphMasks.h"

#include <cmath>
#include <hb-ot.h>

namespace platform::TextPainter {

static constexpr std::size_t kMostGlyphs = 8192; // about 8 MB

// Each value is mixed in after multiplying what came before, so the same numbers in other fields
// give another hash. The fields are those that the comparison of keys looks at.
std::size_t GlyphMasks::Hash::operator()(const Key &key) const {
    std::size_t hash = std::hash<const void *>()(key.font);
    for (const std::size_t value : {std::size_t(key.glyph), std::size_t(key.step), std::size_t(key.look.size),
                                    std::hash<float>()(key.look.outlineWidth)})
        hash = hash * 1000003 ^ value;
    return hash;
}

const GlyphMask &GlyphMasks::find(PangoFont *font, PangoGlyph glyph, int step, const GlyphLook &look) {
    const Key key{font, glyph, step, look};
    if (const auto known = m_entries.find(key); known != m_entries.end())
        return known->second.mask;
    // All masks go at once, with their hold on the fonts; this is one reason why a mask is valid
    // only until the next call.
    if (m_entries.size() >= kMostGlyphs)
        m_entries.clear();
    Entry entry{std::unique_ptr<PangoFont, Unref>(PANGO_FONT(g_object_ref(font))), trace(key)};
    return m_entries.emplace(key, std::move(entry)).first->second.mask;
}

// Of an emoji there is a picture and nothing to trace.
static bool hasOutlines(PangoFont *font) {
    hb_face_t *face = hb_font_get_face(pango_font_get_hb_font(font));
    return !hb_ot_color_has_png(face) && !hb_ot_color_has_svg(face) && !hb_ot_color_has_layers(face);
}

// Only adds the outline to the path; trace() decides whether it is filled or stroked.
static void drawGlyph(cairo_t *cairo, PangoFont *font, PangoGlyph glyph, int width) {
    PangoGlyphString *single = pango_glyph_string_new();
    pango_glyph_string_set_size(single, 1);
    single->glyphs[0].glyph = glyph;
    single->glyphs[0].geometry = {width, 0, 0};
    cairo_move_to(cairo, 0, 0);
    pango_cairo_glyph_string_path(cairo, font, single);
    pango_glyph_string_free(single);
}

// Stands in for a glyph without outlines. By the even-odd rule the inner rectangle is a hole in
// the outer: ink 100 pixels wide gives a frame of 80 around a gap of 66, with walls of 7.
static void drawBox(cairo_t *cairo, const PangoRectangle &ink) {
    const auto drawFrame = [&](double part) { // of the width and height
        const double width = part * ink.width / PANGO_SCALE, height = part * ink.height / PANGO_SCALE;
        cairo_rectangle(cairo, (double(ink.x) + ink.width / 2.0) / PANGO_SCALE - width / 2,
                        (double(ink.y) + ink.height / 2.0) / PANGO_SCALE - height / 2, width, height);
    };
    cairo_set_fill_rule(cairo, CAIRO_FILL_RULE_EVEN_ODD);
    drawFrame(0.8);
    drawFrame(0.66);
}

GlyphMask GlyphMasks::trace(const Key &key) {
    PangoRectangle ink;
    pango_font_get_glyph_extents(key.font, key.glyph, &ink, nullptr);
    GlyphMask mask;
    // A space, for one, has no ink. Its empty mask is kept like the others.
    if (ink.width <= 0 || ink.height <= 0)
        return mask;

    // The added pixel takes soft edges and the part of a pixel by which the glyph is moved.
    const double scale = key.look.size / double(Typesetter::kSetSize);
    // The pen runs along the middle of the outline, so half its width lies outside the letter.
    const double margin = key.look.outlineWidth / 2 + 1;
    // Fonts are set at kSetSize and scaled here. Pango counts 1024 units to a pixel, so at a scale
    // of 0.5, 2048 units are one pixel.
    const auto toPixels = [&](int units) { return units * scale / PANGO_SCALE; };
    // Edges are rounded outwards: ink that begins at 0.4, with a margin of 1, puts left at -1.
    mask.left = int(std::floor(toPixels(ink.x) - margin));
    mask.top = int(std::floor(toPixels(ink.y) - margin));
    mask.height = int(std::ceil(toPixels(ink.y + ink.height) + margin)) - mask.top;
    // Cairo wants its rows a little wider than some glyphs are.
    mask.width = cairo_format_stride_for_width(CAIRO_FORMAT_A8,
                                               int(std::ceil(toPixels(ink.x + ink.width) + margin)) - mask.left);
    // Zeros, so nothing is covered yet. The width is also the length of a row in bytes: 13 pixels
    // become 16.
    mask.coverage.resize(std::size_t(mask.width) * mask.height);

    cairo_surface_t *surface =
        cairo_image_surface_create_for_data(mask.coverage.data(), CAIRO_FORMAT_A8, mask.width, mask.height, mask.width);
    cairo_t *cairo = cairo_create(surface);
    // Moved before it is scaled, so the shift is in pixels: step 1 of 2 moves the glyph by half a
    // pixel.
    cairo_translate(cairo, double(key.step) / kStepsInPixel - mask.left, -mask.top);
    cairo_scale(cairo, scale, scale);
    if (hasOutlines(key.font))
        drawGlyph(cairo, key.font, key.glyph, ink.x + ink.width);
    else
        drawBox(cairo, ink);

    if (key.look.outlineWidth == 0) {
        cairo_fill(cairo);
    } else {
        // Cairo scales the pen too; dividing first brings it out at outlineWidth pixels.
        cairo_set_line_width(cairo, key.look.outlineWidth / scale);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke(cairo);
    }
    // Both go before the mask is handed out, as the surface draws into its memory.
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    return mask;
}

} // namespace platform::TextPainter
