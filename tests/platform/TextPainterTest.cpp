/*
 * Measures and paints the same short strings and compares the sizes and pixels that come back. All
 * tests start from one font of size 20, and those that paint begin with plain() and change only
 * the fields they are about. Where the text lies is read back from the pixels by ink(), and
 * positions are checked as differences between two pictures, so the blank margin inside a glyph
 * cancels out.
 */
#include "platform/TextPainter.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace platform::TextPainter;

namespace {

const Font kFont{"Marker Felt", 20};

Style plain() {
    Style style;
    style.font = kFont;
    style.fill = {1, 1, 1};
    return style;
}

// Starts inside out, so that the first visible pixel sets all four sides. A picture without ink
// keeps right and bottom at -1.
struct Bounds {
    int left = 1 << 20, top = 1 << 20, right = -1, bottom = -1;
};

// Of everything that can be seen, or of what has some red.
Bounds ink(const Picture &picture, std::size_t channel = 3) {
    Bounds bounds;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            // Four bytes to a pixel and no gap between rows: pixel (3, 2) in a picture 10 wide
            // starts at (2 * 10 + 3) * 4 = 92, and its alpha is byte 95. Values under 30 are
            // passed over, or the faint edge of a glyph would widen the bounds.
            if (picture.pixels[static_cast<std::size_t>(y * picture.width + x) * 4 + channel] < 30)
                continue;
            bounds = {std::min(bounds.left, x), std::min(bounds.top, y), std::max(bounds.right, x),
                      std::max(bounds.bottom, y)};
        }
    }
    return bounds;
}

} // namespace

TEST(TextPainter, fitsThePictureToTheText) {
    const Size one = measure("Heroes", kFont);
    const Size wide = measure("Heroes of the hill", kFont);
    const Size both = measure("Heroes\nHeroes of the hill", kFont);
    EXPECT_EQ(both.width, wide.width);
    EXPECT_EQ(both.height, 2 * one.height);
    // Four characters, each as wide as the font size: 4 * 20.
    EXPECT_EQ(measure("黄金骑士", kFont).width, 80);
    const auto picture = paint("Heroes\nHeroes of the hill", plain());
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, both.width);
    EXPECT_EQ(picture->height, both.height);
    EXPECT_TRUE(picture->premultiplied);
}

TEST(TextPainter, wrapsWordsAndChineseInTheBox) {
    const int line = measure("a", kFont).height;
    // A box height of 0 sets no limit, as a width of 0 does further down.
    const Size words = measure("The chests of this wave stay in the hill.", kFont, {230, 0});
    EXPECT_LE(words.width, 230);
    EXPECT_EQ(words.height, 2 * line);
    // Five characters of 20 fill the 100, so eight break into 5 and 3, with no space to break at.
    EXPECT_EQ(measure("黄金骑士黄金骑士", kFont, {100, 0}).height, 2 * line);
    EXPECT_EQ(measure("a\n\nb", kFont).height, 3 * line);
    // Of a paragraph, whole lines that the box has room for.
    EXPECT_EQ(measure("黄金骑士黄金骑士黄金骑士", kFont, {100, 2 * line + 5}).height, 2 * line);
    // The first line stays even where the box is lower than a line.
    EXPECT_EQ(measure("黄金骑士", kFont, {0, 5}).height, line);
}

TEST(TextPainter, placesTheTextInItsBox) {
    Style style = plain();
    style.box = {200, 100};
    const Bounds topLeft = ink(*paint("口", style));
    style.horizontal = Horizontal::Right;
    style.vertical = Vertical::Bottom;
    const Bounds bottomRight = ink(*paint("口", style));
    style.horizontal = Horizontal::Center;
    style.vertical = Vertical::Center;
    const Bounds center = ink(*paint("口", style));
    // 20 is the width of the character and 24 the height of its line, so centring moves it by 90
    // and 38.
    EXPECT_EQ(bottomRight.left - topLeft.left, 200 - 20);
    EXPECT_EQ(bottomRight.top - topLeft.top, 100 - 24);
    EXPECT_EQ(center.left - topLeft.left, (200 - 20) / 2);
    EXPECT_EQ(center.top - topLeft.top, (100 - 24) / 2);
}

TEST(TextPainter, strokeAndShadowHaveRoom) {
    const Size size = measure("口", kFont);
    const Bounds body = ink(*paint("口", plain()));

    Style stroked = plain();
    stroked.stroke = Stroke{{0, 0, 0}, 1.5f};
    const auto outlined = paint("口", stroked);
    // The picture grows by 2 in all, not by 1.5 on either side.
    EXPECT_EQ(outlined->width, size.width + 2);
    EXPECT_EQ(outlined->height, size.height + 2);
    EXPECT_GT(ink(*outlined).right - ink(*outlined).left, body.right - body.left);

    Style shadowed = plain();
    // The second offset counts upwards while rows count downwards, so 3 puts the shadow above the
    // text and the text 3 rows lower.
    shadowed.shadow = Shadow{-4, 3, 0};
    const auto shaded = paint("口", shadowed);
    EXPECT_EQ(shaded->width, size.width + 4);
    EXPECT_EQ(shaded->height, size.height + 3);
    // The text has moved out of the shadow's way, which lies to its left and above.
    EXPECT_EQ(ink(*shaded, 0).left, body.left + 4);
    EXPECT_EQ(ink(*shaded, 0).top, body.top + 3);
    // One pixel inside the corner of the shadow, which lies where the text would be without it.
    // The text begins 4 further right, so this pixel must be covered but black.
    const std::size_t corner = static_cast<std::size_t>((body.top + 1) * shaded->width + body.left + 1) * 4;
    EXPECT_GT(shaded->pixels[corner + 3], 40);
    EXPECT_EQ(shaded->pixels[corner], 0);
}

TEST(TextPainter, setsTheGamesOwnFaceBold) {
    const auto weight = [](const char *font, std::optional<Stroke> stroke) {
        Style style = plain();
        style.font.name = font;
        style.stroke = stroke;
        double sum = 0;
        const auto picture = paint("Sir Calder 黄金骑士 18320", style);
        // The sum of all alpha bytes stands for the weight: bolder strokes cover more. Equal sums
        // below mean that both names lead to the same face.
        for (std::size_t i = 3; i < picture->pixels.size(); i += 4)
            sum += picture->pixels[i];
        return sum;
    };
    const double own = weight("Marker Felt", {});
    EXPECT_EQ(own, weight("Noto Sans CJK SC Bold", {}));
    EXPECT_GT(own, 1.2 * weight("Noto Sans CJK SC", {}));
    EXPECT_EQ(own, weight("Marker Felt", Stroke{{1, 1, 1}, 1.5f})); // in its own colour
    EXPECT_GT(weight("Marker Felt", Stroke{{0, 0, 0}, 1.5f}), own);
}

TEST(TextPainter, bearsWhatIsNoText) {
    const std::string chinese = "黄金骑士";
    // Each character takes three bytes, so this also cuts inside characters: 7 bytes are two whole
    // ones and a stray byte, and 7 / 3 * 20 = 40. The broken end has no width.
    for (std::size_t length = 0; length <= chinese.size(); ++length)
        EXPECT_EQ(measure(chinese.substr(0, length), kFont).width, static_cast<int>(length / 3) * 20);
    // Bytes that UTF-8 never uses, an encoded surrogate, control characters and a code point past
    // the last one still give a picture.
    EXPECT_TRUE(paint("\xff\xfe\x80 \xed\xa0\x80 \x01\t\r\n \xf4\x90\x80\x80", plain()));
    EXPECT_TRUE(paint(std::string_view("a\0b", 3), plain()));

    EXPECT_FALSE(paint("", plain()));
    // Too much text is refused like empty text or a font size of 0: the result is empty, so
    // callers have to test it.
    EXPECT_FALSE(paint(std::string(20000, 'm'), plain()));
    Style none = plain();
    none.font.size = 0;
    EXPECT_FALSE(paint("a", none));
}
