#include "platform/text/GlyphMasks.h"

#include <cmath>

namespace platform::TextPainter {

namespace {

constexpr std::size_t kMostGlyphs = 8192; // about 8 MB

} // namespace

std::size_t GlyphMasks::Hash::operator()(const Key &key) const {
    std::size_t hash = std::hash<const void *>()(key.font);
    for (const std::size_t value :
         {static_cast<std::size_t>(key.size), static_cast<std::size_t>(key.glyph), static_cast<std::size_t>(key.step),
          static_cast<std::size_t>(key.part), std::hash<float>()(key.outlineWidth)})
        hash = hash * 1000003 ^ value;
    return hash;
}

const GlyphMask &GlyphMasks::find(PangoFont *font, int size, PangoGlyph glyph, int step, GlyphPart part,
                                  float outlineWidth) {
    const Key key{font, size, glyph, step, part, outlineWidth};
    if (const auto known = m_entries.find(key); known != m_entries.end())
        return known->second.mask;
    if (m_entries.size() >= kMostGlyphs)
        m_entries.clear();
    Entry entry{std::unique_ptr<PangoFont, Unref>(PANGO_FONT(g_object_ref(font))), trace(key)};
    return m_entries.emplace(key, std::move(entry)).first->second.mask;
}

GlyphMask GlyphMasks::trace(const Key &key) {
    PangoRectangle ink;
    pango_font_get_glyph_extents(key.font, key.glyph, &ink, nullptr);
    GlyphMask mask;
    if (ink.width <= 0 || ink.height <= 0)
        return mask;

    // One pixel more all round takes the edges' soft pixels and the part of a pixel that the glyph is moved by.
    const double margin = key.outlineWidth / 2 + 1;
    const double size = key.size / static_cast<double>(Typesetter::kSetSize);
    const double scale = PANGO_SCALE / size;
    mask.left = static_cast<int>(std::floor(ink.x / scale - margin));
    mask.top = static_cast<int>(std::floor(ink.y / scale - margin));
    mask.width = static_cast<int>(std::ceil((ink.x + ink.width) / scale + margin)) - mask.left;
    mask.height = static_cast<int>(std::ceil((ink.y + ink.height) / scale + margin)) - mask.top;
    const int stride = cairo_format_stride_for_width(CAIRO_FORMAT_A8, mask.width);
    mask.coverage.resize(static_cast<std::size_t>(stride) * static_cast<std::size_t>(mask.height));

    cairo_surface_t *surface =
        cairo_image_surface_create_for_data(mask.coverage.data(), CAIRO_FORMAT_A8, mask.width, mask.height, stride);
    cairo_t *cairo = cairo_create(surface);
    cairo_surface_destroy(surface);
    cairo_translate(cairo, -mask.left + key.step / static_cast<double>(kStepsInPixel), -mask.top);
    cairo_scale(cairo, size, size);
    cairo_move_to(cairo, 0, 0);
    PangoGlyphString *single = pango_glyph_string_new();
    pango_glyph_string_set_size(single, 1);
    single->glyphs[0].glyph = key.glyph;
    single->glyphs[0].geometry = {ink.x + ink.width, 0, 0};
    pango_cairo_glyph_string_path(cairo, key.font, single);
    pango_glyph_string_free(single);

    if (key.part != GlyphPart::Outline)
        cairo_fill_preserve(cairo);
    if (key.part != GlyphPart::Body) {
        cairo_set_line_width(cairo, key.outlineWidth / size);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke(cairo);
    }
    cairo_destroy(cairo);
    mask.width = stride; // the padding is clear
    return mask;
}

} // namespace platform::TextPainter
