#pragma once

#include "engine/base/CCObject.h"

#include <cstdint>
#include <span>
#include <vector>

namespace platform {
struct Picture;
}

namespace orvel2d {

enum CCImageFormat {
    kCCImageFormatJPEG,
    kCCImageFormatPNG,
    kCCImageFormatTIFF,
    kCCImageFormatWebP,
    kCCImageFormatRawData,
    kCCImageFormatUnknown // told by the bytes themselves; so are the first three
};

// A picture in memory, rows from the top, each pixel R, G, B, A: decoded, copied or a rendered text. A file is decoded
// into the memory of the picture before it.
class CCImage : public CCObject {
public:
    // Width, height and bits per component are those of raw pixels; other formats bring their own.
    bool initWithImageData(const void *data, int length, CCImageFormat format = kCCImageFormatUnknown, int width = 0,
                           int height = 0, int bitsPerComponent = 8);

    // The alignment's high four bits are 1 top, 2 bottom, 3 centre; its low ones 1 left, 2 right, 3 centre. A width or
    // height of 0 is no limit. Colours run from 0 to 1.
    bool initWithString(const char *text, unsigned width, unsigned height, int alignment, const char *fontName,
                        int fontSize, float fillRed, float fillGreen, float fillBlue, bool shadow, float shadowOffsetX,
                        float shadowOffsetY, float shadowOpacity, float shadowBlur, bool stroke, float strokeRed,
                        float strokeGreen, float strokeBlue, float strokeSize);

    virtual unsigned short getWidth() { return m_width; }
    virtual unsigned short getHeight() { return m_height; }
    virtual int getBitsPerComponent() { return m_bitsPerComponent; }
    const unsigned char *getData() const { return m_data.empty() ? nullptr : m_data.data(); }
    bool hasAlpha() const { return m_hasAlpha; }
    bool isPremultipliedAlpha() const { return m_premultipliedAlpha; }

private:
    bool initWithRawData(std::span<const std::uint8_t> pixels, int width, int height, int bitsPerComponent);
    bool initWithWebpData(std::span<const std::uint8_t> file);
    bool take(platform::Picture &&picture);

    unsigned short m_width = 0;
    unsigned short m_height = 0;
    int m_bitsPerComponent = 0;
    std::vector<std::uint8_t> m_data;
    bool m_hasAlpha = false;
    bool m_premultipliedAlpha = false;
};

} // namespace orvel2d
