#include "platform/TextPainter.h"

#include "platform/text/GlyphMasks.h"
#include "platform/text/Typesetter.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace platform::TextPainter {

namespace {

constexpr float kShadowOpacity = 1.0f / 3;
constexpr float kMostBlur = 64;
// A stroke in the text's own colour makes it bold. In parts of the font size, this much is as strong as a bold face;
// more would close small Chinese characters.
constexpr float kBoldest = 1.0f / 20;

Typesetter &typesetter() {
    static Typesetter instance;
    return instance;
}

using Pixel = std::array<std::uint8_t, 4>;

Pixel toPixel(const Color &color) {
    const auto byte = [](float value) {
        return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
    };
    return {byte(color.red), byte(color.green), byte(color.blue), 255};
}

// Both are parts of 255.
constexpr std::uint8_t multiply(unsigned one, unsigned other) {
    const unsigned product = one * other + 128;
    return static_cast<std::uint8_t>((product + (product >> 8)) >> 8);
}

// What a text covers of its picture.
struct Coverage {
    int width;
    int height;
    std::vector<std::uint8_t> values = std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height);

    void add(const GlyphMask &mask, int x, int y) {
        const int left = std::max(0, x);
        const int right = std::min(width, x + mask.width);
        for (int row = std::max(0, y); row < std::min(height, y + mask.height); ++row) {
            std::uint8_t *covered = values.data() + row * width;
            const std::uint8_t *more = mask.coverage.data() + (row - y) * mask.width - x;
            for (int column = left; column < right; ++column)
                covered[column] =
                    static_cast<std::uint8_t>(covered[column] + multiply(more[column], 255 - covered[column]));
        }
    }
};

void lay(Picture &picture, const Pixel &color, const Coverage &coverage) {
    std::uint8_t *pixel = picture.pixels.data();
    for (const std::uint8_t covered : coverage.values) {
        for (std::size_t channel = 0; channel < 4; ++channel)
            pixel[channel] =
                static_cast<std::uint8_t>(multiply(color[channel], covered) + multiply(pixel[channel], 255 - covered));
        pixel += 4;
    }
}

struct Pass {
    int fontSize;
    GlyphPart part;
    Pixel color;
    float outlineWidth;
};

void drawLine(Coverage &coverage, const SetText::Line &line, double scale, double x, int baseline, const Pass &pass) {
    static GlyphMasks s_masks;
    int position = 0;
    for (GSList *item = line.line->runs; item; item = item->next) {
        const auto *run = static_cast<PangoGlyphItem *>(item->data);
        for (int i = 0; i < run->glyphs->num_glyphs; ++i) {
            const PangoGlyphInfo &glyph = run->glyphs->glyphs[i];
            const double place = x + (position + glyph.geometry.x_offset) * scale + 0.5 / GlyphMasks::kStepsInPixel;
            const double pixel = std::floor(place);
            position += glyph.geometry.width;
            if (glyph.glyph == PANGO_GLYPH_EMPTY)
                continue;
            const GlyphMask &mask = s_masks.find(run->item->analysis.font, pass.fontSize, glyph.glyph,
                                                 static_cast<int>((place - pixel) * GlyphMasks::kStepsInPixel),
                                                 pass.part, pass.outlineWidth);
            const double rise = std::round(glyph.geometry.y_offset * scale);
            coverage.add(mask, static_cast<int>(pixel) + mask.left, baseline + static_cast<int>(rise) + mask.top);
        }
    }
}

// Blurs lines of values that lie `step` apart and begin `lineStep` apart.
void blur(std::vector<float> &values, int lines, int lineStep, int length, int step, const std::vector<float> &kernel) {
    const int reach = static_cast<int>(kernel.size()) - 1;
    std::vector<float> line(static_cast<std::size_t>(length));
    for (int i = 0; i < lines; ++i) {
        float *first = values.data() + i * lineStep;
        for (int at = 0; at < length; ++at) {
            float sum = 0;
            for (int from = std::max(0, at - reach); from <= std::min(length - 1, at + reach); ++from)
                sum += first[from * step] * kernel[static_cast<std::size_t>(std::abs(from - at))];
            line[static_cast<std::size_t>(at)] = sum;
        }
        for (int at = 0; at < length; ++at)
            first[at * step] = line[static_cast<std::size_t>(at)];
    }
}

// One half of a bell curve whose whole adds up to 1.
std::vector<float> bell(float width) {
    std::vector<float> kernel{1};
    float sum = 1;
    for (int i = 1; i <= width; ++i) {
        kernel.push_back(std::exp(-2 * static_cast<float>(i * i) / (width * width)));
        sum += 2 * kernel.back();
    }
    for (float &value : kernel)
        value /= sum;
    return kernel;
}

// Lays a black copy of what is drawn behind it.
void addShadow(Picture &picture, const Shadow &shadow) {
    const int width = picture.width;
    const int height = picture.height;
    const int right = static_cast<int>(std::lround(shadow.x));
    const int up = static_cast<int>(std::lround(shadow.y));
    std::vector<float> shade(picture.pixels.size() / 4);
    for (int y = std::max(0, -up); y < std::min(height, height - up); ++y) {
        for (int x = std::max(0, right); x < std::min(width, width + right); ++x)
            shade[static_cast<std::size_t>(y * width + x)] =
                kShadowOpacity * picture.pixels[static_cast<std::size_t>((y + up) * width + x - right) * 4 + 3];
    }
    const std::vector<float> kernel = bell(std::clamp(shadow.blur, 0.0f, kMostBlur));
    blur(shade, height, width, width, 1, kernel);
    blur(shade, width, 1, height, width, kernel);
    for (std::size_t i = 0; i < shade.size(); ++i) {
        std::uint8_t &alpha = picture.pixels[i * 4 + 3];
        alpha = static_cast<std::uint8_t>(alpha + multiply(static_cast<int>(shade[i]), 255 - alpha));
    }
}

std::vector<Pass> passesFor(const Style &style) {
    const Pixel fill = toPixel(style.fill);
    if (!style.stroke || style.stroke->width <= 0)
        return {{style.font.size, GlyphPart::Body, fill, 0}};
    const Pixel stroke = toPixel(style.stroke->color);
    if (stroke == fill)
        return {{style.font.size, GlyphPart::Both, fill, std::min(style.stroke->width, style.font.size * kBoldest)}};
    return {{style.font.size, GlyphPart::Body, fill, 0},
            {style.font.size, GlyphPart::Outline, stroke, style.stroke->width}};
}

} // namespace

Size measure(std::string_view text, const Font &font, Size box) {
    return typesetter().set(text, font, box).size;
}

std::optional<Picture> paint(std::string_view text, const Style &style) {
    if (style.font.size < 1)
        return std::nullopt;
    const SetText set = typesetter().set(text, style.font, style.box);
    const Size box{std::max(style.box.width, set.size.width), std::max(style.box.height, set.size.height)};
    const Shadow shadow = style.shadow.value_or(Shadow{});
    const float stroke = style.stroke ? std::ceil(style.stroke->width) : 0;
    const int marginX = static_cast<int>(std::max(stroke, std::abs(shadow.x)));
    const int marginY = static_cast<int>(std::max(stroke, std::abs(shadow.y)));
    Picture picture;
    picture.premultiplied = true;
    if (!picture.resize(static_cast<std::size_t>(box.width + marginX), static_cast<std::size_t>(box.height + marginY)))
        return std::nullopt;

    // The shadow's side of the text has the whole margin; without a shadow there, the stroke has half of it on each
    // side.
    const int x = shadow.x < 0 ? marginX : static_cast<int>(std::ceil(stroke / 2));
    int y = shadow.y > 0 ? marginY : static_cast<int>(std::ceil(stroke / 2));
    if (style.vertical != Vertical::Top)
        y += (box.height - set.size.height) / (style.vertical == Vertical::Center ? 2 : 1);

    for (const Pass &pass : passesFor(style)) {
        Coverage coverage{picture.width, picture.height};
        int baseline = y + set.ascent;
        for (const SetText::Line &line : set.lines) {
            const double free = box.width - line.width;
            const double indent = style.horizontal == Horizontal::Left     ? 0
                                  : style.horizontal == Horizontal::Center ? std::floor(free / 2)
                                                                           : std::floor(free);
            drawLine(coverage, line, set.scale, x + indent, baseline, pass);
            baseline += set.lineHeight;
        }
        lay(picture, pass.color, coverage);
    }
    if (style.shadow)
        addShadow(picture, shadow);
    return picture;
}

} // namespace platform::TextPainter
