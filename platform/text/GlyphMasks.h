#pragma once

#include "platform/text/Typesetter.h"

#include <cstdint>
#include <memory>
#include <pango/pangocairo.h>
#include <unordered_map>
#include <vector>

namespace platform::TextPainter {

// How much of each pixel a glyph covers.
struct GlyphMask {
    int left = 0; // from the glyph's origin on the baseline
    int top = 0;
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> coverage;
};

enum class GlyphPart { Body, Outline, Both };

// Glyphs are traced once and kept: outlining them anew for every label would take most of the time a screen needs to
// open.
class GlyphMasks {
public:
    static constexpr int kStepsInPixel = 2; // places at which a glyph can stand between two pixels

    // The font is one of the typesetter's, to be drawn in the given size.
    const GlyphMask &find(PangoFont *font, int size, PangoGlyph glyph, int step, GlyphPart part, float outlineWidth);

private:
    struct Key {
        PangoFont *font;
        int size;
        PangoGlyph glyph;
        int step;
        GlyphPart part;
        float outlineWidth;
        bool operator==(const Key &) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key &key) const;
    };
    struct Entry {
        std::unique_ptr<PangoFont, Unref> font; // kept, or another font could get its address
        GlyphMask mask;
    };

    static GlyphMask trace(const Key &key);

    std::unordered_map<Key, Entry, Hash> m_entries;
};

} // namespace platform::TextPainter
