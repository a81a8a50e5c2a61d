#pragma once

#include "platform/TextPainter.h"

#include <map>
#include <memory>
#include <pango/pangocairo.h>
#include <vector>

namespace platform::TextPainter {

struct Unref {
    void operator()(void *object) const { g_object_unref(object); }
};
struct FreeFont {
    void operator()(PangoFontDescription *font) const { pango_font_description_free(font); }
};

// A text broken into lines.
struct SetText {
    struct Line {
        PangoLayoutLine *line;
        double width; // pixels
    };

    std::vector<Line> lines;
    double scale = 0; // from the lines' own units to pixels
    int ascent = 0;   // of the baseline below the line's top
    int lineHeight = 0;
    Size size;
};

// Finds fonts and breaks lines. Every text is set in one size and scaled, since looking up a font in a new size takes
// longer than a frame has.
class Typesetter {
public:
    static constexpr int kSetSize = 64;

    Typesetter();

    // The lines are valid until the next call.
    SetText set(std::string_view text, const Font &font, Size box);

private:
    PangoFontDescription *find(const std::string &name);

    std::unique_ptr<PangoFontMap, Unref> m_fonts;
    std::unique_ptr<PangoContext, Unref> m_context;
    std::unique_ptr<PangoLayout, Unref> m_layout;
    std::map<std::string, std::unique_ptr<PangoFontDescription, FreeFont>> m_descriptions;
};

} // namespace platform::TextPainter
