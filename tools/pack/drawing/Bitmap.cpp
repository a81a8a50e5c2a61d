#include "tools/pack/drawing/Bitmap.h"

#include <algorithm>
#include <png.h>
#include <stdexcept>

namespace pack {

static unsigned alphaOf(uint32_t pixel) {
    return pixel >> 24;
}

// As a file has them: red, green and blue, no longer multiplied, and then alpha if it is wanted.
static std::vector<uint8_t> channelsOf(const std::vector<uint32_t> &pixels, bool withAlpha) {
    std::vector<uint8_t> channels(pixels.size() * (withAlpha ? 4 : 3));
    uint8_t *next = channels.data();
    for (const uint32_t pixel : pixels) {
        const unsigned alpha = alphaOf(pixel);
        for (const int shift : {16, 8, 0})
            *next++ = alpha ? uint8_t(((pixel >> shift & 0xFF) * 255 + alpha / 2) / alpha) : 0;
        if (withAlpha)
            *next++ = uint8_t(alpha);
    }
    return channels;
}

std::string Bitmap::png() const {
    const bool hasAlpha = std::ranges::any_of(pixels, [](uint32_t pixel) { return alphaOf(pixel) != 255; });
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // Rows without a filter. Flat colours gain nothing by one, and the game would take over twice as long to read them.
    image.flags = PNG_IMAGE_FLAG_FAST;
    std::string file(PNG_IMAGE_PNG_SIZE_MAX(image), 0);
    png_alloc_size_t size = file.size();
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, channelsOf(pixels, hasAlpha).data(), 0, nullptr))
        throw std::runtime_error(std::string("a picture can't be written as PNG: ") + image.message);
    return file.substr(0, size);
}

} // namespace pack
