#pragma once

#include "platform/Picture.h"

#include <optional>
#include <string>
#include <string_view>

// Draws text with the system's fonts, on the main thread. Text is UTF-8, and what is malformed in it does no harm: a
// character cut in half at the end is left out, the rest is drawn as replacement marks. Lengths are pixels.
namespace platform::TextPainter {

// A font name that the system lacks gives the game's own face, which has Chinese.
struct Font {
    std::string name;
    int size = 0;
};

struct Size {
    int width = 0;
    int height = 0;
};

struct Color {
    float red = 0;
    float green = 0;
    float blue = 0;
};

struct Stroke {
    Color color;
    float width = 0;
};

struct Shadow {
    float x = 0;
    float y = 0; // upwards
    float blur = 0;
};

enum class Horizontal { Left, Center, Right };
enum class Vertical { Top, Center, Bottom };

struct Style {
    Font font;
    Size box; // where the text wraps and what it is aligned in; 0 is no limit
    Horizontal horizontal = Horizontal::Left;
    Vertical vertical = Vertical::Top;
    Color fill;
    std::optional<Stroke> stroke;
    std::optional<Shadow> shadow;
};

// What the text needs when it wraps within the box.
Size measure(std::string_view text, const Font &font, Size box = {});

// The text in its box, which grows where the text needs more, plus a margin for stroke and shadow. Premultiplied.
// Nothing for a font size below 1 and for pictures too large to make.
std::optional<Picture> paint(std::string_view text, const Style &style);

} // namespace platform::TextPainter
