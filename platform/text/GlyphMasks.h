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

struct GlyphLook {
    int size;
    float outlineWidth = 0; // 0 is the letter itself

    bool operator==(const GlyphLook &) const = default;
};

// Glyphs are traced once and kept: outlining them anew for each label would take most of the time a screen needs to
// open.
class GlyphMasks {
public:
    static constexpr int kStepsInPixel = 2; // places at which a glyph can stand between two pixels

    // The font is one of the typesetter's. The mask is valid until the next call.
    const GlyphMask &find(PangoFont *font, PangoGlyph glyph, int step, const GlyphLook &look);

private:
    struct Key {
        PangoFont *font;
        PangoGlyph glyph;
        int step;
        GlyphLook look;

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
