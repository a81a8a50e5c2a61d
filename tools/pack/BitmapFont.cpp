/*
 * Draws every character into a picture of its own, packs the pictures into one sheet and describes
 * in text where each lies and how far it moves the pen. Glyphs, pictures and the sheet's frames
 * belong together by index, so none of them may be sorted or thinned out alone.
 */
#include "tools/pack/BitmapFont.h"

#include "tools/pack/Sheet.h"
#include "tools/pack/drawing/Painter.h"

#include <cmath>
#include <glib.h>
#include <set>

namespace pack {

namespace {

struct Glyph {
    gunichar character;
    int advance;
};

// The set puts the characters in order and drops those given twice. The text must be valid UTF-8,
// since GLib's stepping doesn't check it.
std::set<gunichar> charactersOf(const std::string &more) {
    std::set<gunichar> characters;
    for (gunichar c = ' '; c <= '~'; ++c)
        characters.insert(c);
    for (const char *c = more.c_str(); *c; c = g_utf8_next_char(c))
        characters.insert(g_utf8_get_char(c));
    return characters;
}

// A line holds at most 255 characters. The page name, which may be longer, is therefore joined on
// without it.
std::string print(const char *format, auto... values) {
    char line[256];
    std::snprintf(line, sizeof line, format, values...);
    return line;
}

} // namespace

BitmapFont makeBitmapFont(const Look &look, int size, const std::string &more, const Colour &colour,
                          const std::string &pageName) {
    TextStyle style{double(size), colour, TextStyle::Align::Left};
    style.outline = size * look.measure("digit.outline"); // it is read over anything
    style.outlineColour = look.colour("ink");
    // Room for the outline and one pixel more: an outline of 2.4 gives 3 + 1 = 4.
    int margin = int(std::ceil(style.outline)) + 1;
    int lineHeight = int(std::lround(size * 1.3));
    double baseline = lineHeight / 2.0 + size * look.measure("text.baseline");

    std::vector<Glyph> glyphs;
    std::vector<Bitmap> pictures;
    for (gunichar character : charactersOf(more)) {
        // A character takes up to six bytes, and GLib writes no end; the zeros supply it.
        char letter[7]{};
        g_unichar_to_utf8(character, letter);
        int advance = int(std::lround(Painter(look, 1, 1).textWidth(letter, size) + style.outline / 2));
        // Wider than the advance, so that strokes reaching past it are kept: advance 12, margin 4
        // and size 20 give 12 + 8 + 10 = 30.
        Painter painter(look, advance + 2 * margin + size / 2, lineHeight);
        painter.text(letter, {double(margin), baseline}, style);
        glyphs.push_back({character, advance});
        pictures.push_back(painter.bitmap());
    }

    Sheet sheet = makeSheet(pictures, false);
    std::string text = print(
        "info face=\"Noto Sans CJK SC\" size=%d bold=1 italic=0 charset=\"\" unicode=1 stretchH=100 smooth=1 aa=1 "
        "padding=0,0,0,0 spacing=2,2\n",
        size);
    text += print("common lineHeight=%d base=%ld scaleW=%d scaleH=%d pages=1 packed=0\n", lineHeight,
                  std::lround(baseline), sheet.picture.width, sheet.picture.height);
    text += "page id=0 file=\"" + pageName + "\"\n";
    text += print("chars count=%zu\n", glyphs.size());
    for (size_t i = 0; i < glyphs.size(); ++i) {
        const Sheet::Frame &frame = sheet.frames[i];
        // The text was drawn one margin in, which xoffset takes back: left 5 with margin 4 gives
        // 1. A frame without width, with nothing to place, gets 0.
        text += print("char id=%u x=%d y=%d width=%d height=%d xoffset=%d yoffset=%d xadvance=%d page=0 chnl=15\n",
                      glyphs[i].character, frame.x, frame.y, frame.width, frame.height,
                      frame.width > 0 ? frame.left - margin : 0, frame.top, glyphs[i].advance);
    }
    return {text, sheet.picture.png()};
}

} // namespace pack
