/*
 * Turns styled text into a picture with premultiplied colours. `paint` has the text broken into
 * lines and sizes the picture, then makes a pass for the fill and perhaps one for the stroke:
 * `drawLine` gathers glyph masks in a `Coverage`, and `lay` puts the colour through it over what
 * is there. The shadow comes last because it is taken from the finished alpha. The lines belong to
 * the shared typesetter, so no other text may be set while they are drawn.
 */
#include "platform/TextPainter.h"

#include "platform/text/GlyphMasks.h"
#include "platform/text/Typesetter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace platform::TextPainter {

namespace {

constexpr float kShadowOpacity = 1.0f / 3;
constexpr float kMostBlur = 64;

using Pixel = std::array<std::uint8_t, 4>;

// Channels are clamped first, or the cast to a byte would wrap values outside 0 to 1.
Pixel toPixel(const Color &color) {
    const auto byte = [](float value) { return std::uint8_t(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
    return {byte(color.red), byte(color.green), byte(color.blue), 255};
}

// Both are parts of 255.
constexpr std::uint8_t multiply(unsigned one, unsigned other) {
    // Divides by 255 with shifts, rounded to the nearest: 128 * 128 gives 16512, then (16512 + 64)
    // >> 8 = 64, where the exact quotient is 64.25.
    const unsigned product = one * other + 128;
    return std::uint8_t((product + (product >> 8)) >> 8);
}

// What one pass of drawing covers of the picture.
struct Coverage {
    Coverage(int width, int height) : width(width), height(height), values(std::size_t(width) * height) {}

    // Fills a part of what is still uncovered, so overlapping glyphs never pass 255: 128 on 128
    // adds 64 and makes 192. Whatever lies outside the picture is cut off, which lets `x` and `y`
    // be negative.
    void add(const GlyphMask &mask, int x, int y) {
        const int left = std::max(0, x);
        const int right = std::min(width, x + mask.width);
        for (int row = std::max(0, y); row < std::min(height, y + mask.height); ++row) {
            std::uint8_t *covered = values.data() + row * width;
            const std::uint8_t *more = mask.coverage.data() + (row - y) * mask.width;
            for (int column = left; column < right; ++column)
                covered[column] += multiply(more[column - x], 255 - covered[column]);
        }
    }

    int width;
    int height;
    std::vector<std::uint8_t> values;
};

struct Pass {
    GlyphLook look;
    Pixel color;
};

std::vector<Pass> passesFor(const Style &style) {
    const int size = style.font.size;
    std::vector<Pass> passes{{{size}, toPixel(style.fill)}};
    // In the text's own colour a stroke would only make the bold letters run together.
    if (style.stroke && style.stroke->width > 0 && toPixel(style.stroke->color) != passes[0].color)
        passes.push_back({{size, style.stroke->width}, toPixel(style.stroke->color)});
    return passes;
}

void drawLine(Coverage &coverage, const SetText::Line &line, double scale, int x, int baseline, const GlyphLook &look) {
    static GlyphMasks s_masks;
    double position = 0;
    for (GSList *item = line.line->runs; item; item = item->next) {
        const auto *run = static_cast<PangoGlyphItem *>(item->data);
        for (const PangoGlyphInfo &glyph : std::span(run->glyphs->glyphs, std::size_t(run->glyphs->num_glyphs))) {
            // Half a step is added so that cutting off the fraction below rounds to the nearest
            // step. With four steps, say, 2.3 becomes 2.425: pixel 2, step 1, drawn at 2.25.
            const double place = (position + glyph.geometry.x_offset) * scale + 0.5 / GlyphMasks::kStepsInPixel;
            // Moves on before empty glyphs are skipped, or the gaps they stand for would close up.
            position += glyph.geometry.width;
            if (glyph.glyph == PANGO_GLYPH_EMPTY)
                continue;
            const int pixel = int(std::floor(place));
            const int step = int((place - pixel) * GlyphMasks::kStepsInPixel);
            const int drop = int(std::lround(glyph.geometry.y_offset * scale));
            const GlyphMask &mask = s_masks.find(run->item->analysis.font, glyph.glyph, step, look);
            coverage.add(mask, x + pixel + mask.left, baseline + drop + mask.top);
        }
    }
}

void lay(Picture &picture, const Pixel &color, const Coverage &coverage) {
    // One premultiplied shade for each possible coverage. No channel exceeds its coverage, so the
    // sums below stay within 255.
    std::array<Pixel, 256> shades;
    for (unsigned covered = 0; covered < shades.size(); ++covered)
        for (std::size_t channel = 0; channel < 4; ++channel)
            shades[covered][channel] = multiply(color[channel], covered);
    std::uint8_t *pixel = picture.pixels.data();
    for (const std::uint8_t covered : coverage.values) {
        const Pixel &shade = shades[covered];
        if (pixel[3] == 0) // everywhere in the first pass
            std::memcpy(pixel, shade.data(), 4);
        else
            for (std::size_t channel = 0; channel < 4; ++channel)
                pixel[channel] = shade[channel] + multiply(pixel[channel], 255 - covered);
        pixel += 4;
    }
}

// One half of a bell curve whose whole adds up to 1.
std::vector<float> bell(float width) {
    std::vector<float> curve{1};
    float sum = 1;
    for (int i = 1; i <= width; ++i) {
        // The width is two standard deviations. For 2 the values are 1, 0.61 and 0.14, their whole
        // sum 2.48, and the result 0.40, 0.24 and 0.05. Under 1 the loop does not run, and the
        // lone 1 blurs nothing.
        curve.push_back(std::exp(-2.0f * i * i / (width * width)));
        sum += 2 * curve.back();
    }
    for (float &value : curve)
        value /= sum;
    return curve;
}

// Blurs lines of values that begin `lineStep` apart; the values of one lie `step` apart.
void blur(std::vector<float> &values, int lines, int lineStep, int length, int step, const std::vector<float> &curve) {
    const int reach = int(curve.size()) - 1;
    // Results wait here until the line is finished, since later values still need the unblurred
    // ones. What lies beyond the ends counts as zero.
    std::vector<float> blurred(length);
    for (int i = 0; i < lines; ++i) {
        float *line = values.data() + i * lineStep;
        for (int at = 0; at < length; ++at) {
            blurred[at] = 0;
            for (int from = std::max(0, at - reach); from <= std::min(length - 1, at + reach); ++from)
                blurred[at] += line[from * step] * curve[std::abs(from - at)];
        }
        for (int at = 0; at < length; ++at)
            line[at * step] = blurred[at];
    }
}

// Lays a black copy of what is drawn behind it.
void addShadow(Picture &picture, const Shadow &shadow) {
    const int width = picture.width;
    const int height = picture.height;
    const int right = int(std::lround(shadow.x));
    const int up = int(std::lround(shadow.y));
    std::vector<float> shade(picture.pixels.size() / 4);
    // Positive `shadow.y` moves the shadow up: with 3, row 0 takes its value from row 3, and the
    // last 3 rows stay empty. The bounds keep the place read inside the picture.
    for (int y = std::max(0, -up); y < std::min(height, height - up); ++y)
        for (int x = std::max(0, right); x < std::min(width, width + right); ++x)
            shade[y * width + x] = kShadowOpacity * picture.pixels[((y + up) * width + x - right) * 4 + 3];
    const std::vector<float> curve = bell(std::clamp(shadow.blur, 0.0f, kMostBlur));
    blur(shade, height, width, width, 1, curve);
    blur(shade, width, 1, height, width, curve);
    for (std::size_t i = 0; i < shade.size(); ++i) {
        std::uint8_t &alpha = picture.pixels[i * 4 + 3];
        // Alpha alone changes: black adds nothing to premultiplied colours, and opaque pixels hide
        // the shadow.
        alpha += multiply(unsigned(shade[i]), 255 - alpha);
    }
}

int indentOf(const SetText::Line &line, int boxWidth, Horizontal horizontal) {
    // With a box of 100 and a line of 61.5, 38 pixels are free: centred text moves in by 19, text
    // on the right by 38.
    const int free = int(std::floor(boxWidth - line.width));
    return horizontal == Horizontal::Left ? 0 : horizontal == Horizontal::Center ? free / 2 : free;
}

} // namespace

Size measure(std::string_view text, const Font &font, Size box) {
    return typesetter().set(text, font, box).size;
}

std::optional<Picture> paint(std::string_view text, const Style &style) {
    if (style.font.size < 1 || std::max({style.font.size, style.box.width, style.box.height}) > kMaxPictureSide)
        return std::nullopt;
    const SetText set = typesetter().set(text, style.font, style.box);
    // The box grows to hold text that overflows it, so the free space shared out below is never
    // negative.
    const Size box{std::max(style.box.width, set.size.width), std::max(style.box.height, set.size.height)};
    const Shadow shadow = style.shadow.value_or(Shadow{});
    const float stroke = style.stroke ? std::ceil(style.stroke->width) : 0;
    const float marginX = std::max(stroke, std::abs(shadow.x));
    const float marginY = std::max(stroke, std::abs(shadow.y));
    Picture picture{.premultiplied = true};
    if (!picture.resize(std::size_t(box.width + marginX), std::size_t(box.height + marginY)))
        return std::nullopt;

    // A shadow to the left or above has the whole margin there; otherwise a stroke has half of it on each side.
    const int x = int(shadow.x < 0 ? marginX : std::ceil(stroke / 2));
    int y = int(shadow.y > 0 ? marginY : std::ceil(stroke / 2));
    if (style.vertical != Vertical::Top)
        y += (box.height - set.size.height) / (style.vertical == Vertical::Center ? 2 : 1);

    for (const Pass &pass : passesFor(style)) {
        // All lines of a pass share one coverage, so where glyphs overlap the colour is laid just
        // once.
        Coverage coverage(picture.width, picture.height);
        int baseline = y + set.ascent;
        for (const SetText::Line &line : set.lines) {
            drawLine(coverage, line, set.scale, x + indentOf(line, box.width, style.horizontal), baseline, pass.look);
            baseline += set.lineHeight;
        }
        lay(picture, pass.color, coverage);
    }
    if (style.shadow)
        addShadow(picture, shadow);
    return picture;
}

} // namespace platform::TextPainter
