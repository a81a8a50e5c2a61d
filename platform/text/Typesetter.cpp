/*
 * Sets text with Pango through one shared layout. `set` makes the text valid, finds the font, lets
 * Pango wrap at one fixed size and returns the lines with the scale that turns their units into
 * pixels. Those lines point into the layout, so a further `set` spoils them, and `caretPlaces`
 * calls `set` too.
 */
#include "platform/text/Typesetter.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform::TextPainter {

namespace {

constexpr const char *kOwnFace = "Noto Sans CJK SC Bold";

// A line's height in parts of the font size. The face's own allows for the tallest scripts and sets lines far apart.
constexpr double kAscent = 0.96;
constexpr double kDescent = 0.24;

// More fits into no picture, and Pango's own widths could not hold it.
constexpr std::size_t kLongestText = 30000;

// Rounds up so as not to wrap early, and caps the result: a box of 32768 pixels at size 1 comes to
// 2^31 units, one more than an int holds.
int toUnits(double value) {
    return int(std::min<double>(std::ceil(value), std::numeric_limits<int>::max()));
}

} // namespace

std::string validText(std::string_view text) {
    text = text.substr(0, kLongestText);
    const char *end = nullptr;
    if (!g_utf8_validate_len(text.data(), text.size(), &end)) {
        const auto valid = std::size_t(end - text.data());
        // -2 means the bytes run out inside a character. One ASCII byte before three-byte
        // characters puts the cut at 30000 two bytes into one of them, and 29998 bytes remain.
        if (g_utf8_get_char_validated(end, gssize(text.size() - valid)) == gunichar(-2))
            text = text.substr(0, valid);
    }
    const std::unique_ptr<char, decltype(&g_free)> result(g_utf8_make_valid(text.data(), gssize(text.size())), &g_free);
    return result.get();
}

Typesetter &typesetter() {
    static Typesetter instance;
    return instance;
}

Typesetter::Typesetter()
    : m_fonts(pango_cairo_font_map_new()), m_context(pango_font_map_create_context(m_fonts.get())),
      m_layout(pango_layout_new(m_context.get())) {
    // The same shapes and widths on every screen, whatever its owner prefers for the desktop.
    cairo_font_options_t *options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(m_context.get(), options);
    cairo_font_options_destroy(options);
    // Positions rounded at the set size would become uneven gaps once scaled.
    pango_context_set_round_glyph_positions(m_context.get(), false);
    pango_context_set_language(m_context.get(), pango_language_from_string("zh-cn"));
    pango_layout_set_wrap(m_layout.get(), PANGO_WRAP_WORD_CHAR);
}

PangoFontDescription *Typesetter::find(const std::string &name) {
    auto &font = m_descriptions[name];
    if (!font) {
        font.reset(pango_font_description_from_string(name.c_str()));
        const char *family = pango_font_description_get_family(font.get());
        // The fallback is kept under the name asked for, so an unknown font is looked up just
        // once.
        if (!family || !pango_font_map_get_family(m_fonts.get(), family))
            font.reset(pango_font_description_from_string(kOwnFace));
        // Overrides any size written in the name, since `scale` relies on every text being set at
        // `kSetSize`.
        pango_font_description_set_absolute_size(font.get(), kSetSize * double(PANGO_SCALE));
    }
    return font.get();
}

SetText Typesetter::set(std::string_view text, const Font &font, Size box) {
    SetText result;
    // Size 40 gives 38 above the baseline and 10 below, 48 in all. This comes before the early
    // return, so empty text still has a line height.
    result.ascent = int(std::lround(font.size * kAscent));
    result.lineHeight = result.ascent + int(std::lround(font.size * kDescent));
    if (text.empty() || font.size < 1)
        return result;

    result.scale = font.size / double(kSetSize * PANGO_SCALE);
    pango_layout_set_font_description(m_layout.get(), find(font.name));
    pango_layout_set_width(m_layout.get(), box.width > 0 ? toUnits(box.width / result.scale) : -1);
    pango_layout_set_text(m_layout.get(), validText(text).c_str(), -1);

    // Of each paragraph the box shows as many lines as it has room for, and never less than one.
    const int room = box.height > 0 ? std::max(1, box.height / result.lineHeight) : std::numeric_limits<int>::max();
    int inParagraph = 0;
    double width = 0;
    for (GSList *item = pango_layout_get_lines_readonly(m_layout.get()); item; item = item->next) {
        auto *line = static_cast<PangoLayoutLine *>(item->data);
        inParagraph = line->is_paragraph_start ? 1 : inParagraph + 1;
        if (inParagraph > room)
            continue;
        PangoRectangle extents;
        pango_layout_line_get_extents(line, nullptr, &extents);
        result.lines.push_back({line, extents.width * result.scale});
        width = std::max(width, result.lines.back().width);
    }
    result.size = {int(std::ceil(width)), int(result.lines.size()) * result.lineHeight};
    return result;
}

// The layout counts the characters but the bytes are walked in `text`, so it has to be as
// `validText` leaves it.
std::vector<CaretPlace> Typesetter::caretPlaces(const std::string &text, const Font &font) {
    const SetText line = set(text, font, {});
    if (line.lines.empty())
        return {{0, 0}};
    int count = 0;
    const PangoLogAttr *characters = pango_layout_get_log_attrs_readonly(m_layout.get(), &count);
    std::vector<CaretPlace> places;
    const char *place = text.c_str();
    for (int i = 0; i < count; ++i) {
        // Skips places inside what a reader sees as one character: an e with a combining accent
        // after it has places at bytes 0 and 3.
        if (characters[i].is_cursor_position) {
            const auto byte = std::size_t(place - text.c_str());
            int x = 0;
            pango_layout_line_index_to_x(line.lines.front().line, int(byte), false, &x);
            places.push_back({byte, float(x * line.scale)});
        }
        // There is one attribute more than there are characters, for the end of the text, where
        // `place` stays on the terminator.
        if (*place)
            place = g_utf8_next_char(place);
    }
    return places;
}

} // namespace platform::TextPainter
