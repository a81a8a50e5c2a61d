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

// A place between two characters, or at an end of the line, where a caret can stand.
struct CaretPlace {
    std::size_t byte; // of the text
    float x;          // pixels from the line's left end
};

// The text as far as it can be set. A character cut in half at the end is left out; whatever else is malformed becomes
// a replacement mark.
std::string validText(std::string_view text);

// Finds fonts and breaks lines. Every text is set in one size and scaled, since looking up a font in a new size takes
// longer than a frame has.
class Typesetter {
public:
    static constexpr int kSetSize = 64;

    Typesetter();

    // The lines are valid until the next call.
    SetText set(std::string_view text, const Font &font, Size box);
    // Of a text of one line, in the order of its bytes; one at least.
    std::vector<CaretPlace> caretPlaces(const std::string &text, const Font &font);

private:
    PangoFontDescription *find(const std::string &name);

    std::unique_ptr<PangoFontMap, Unref> m_fonts;
    std::unique_ptr<PangoContext, Unref> m_context;
    std::unique_ptr<PangoLayout, Unref> m_layout;
    std::map<std::string, std::unique_ptr<PangoFontDescription, FreeFont>> m_descriptions;
};

Typesetter &typesetter();

} // namespace platform::TextPainter
