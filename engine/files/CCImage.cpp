/*
 * Fills an image with four-byte pixels from raw memory, a packed picture or painted text. Raw
 * pixels are checked against the given size and copied straight in. The other sources first
 * produce a separate picture, whose pixels, size and alpha state are then moved in together. An
 * image can be filled again, but what a failure leaves of the earlier content depends on the
 * source.
 */
#include "engine/files/CCImage.h"

#include "platform/Picture.h"
#include "platform/TextPainter.h"

#include <filesystem>
#include <span>
#include <webp/decode.h>

namespace orvel2d {

namespace {

// Of the alignment codes 1 to 3; anything else is the first.
template <class Place>
Place placeOf(int code, Place first, Place second, Place center) {
    return code == 2 ? second : code == 3 ? center : first;
}

} // namespace

bool CCImage::initWithImageData(const void *data, int length, CCImageFormat format, int width, int height,
                                int bitsPerComponent) {
    if (!data || length <= 0)
        return false;
    // The check for a positive length must come first: -1 would turn into an enormous size here.
    const std::span bytes(static_cast<const std::uint8_t *>(data), std::size_t(length));
    if (format == kCCImageFormatRawData)
        return initWithRawData(bytes, width, height, bitsPerComponent);
    if (format == kCCImageFormatWebP)
        return initWithWebpData(bytes);
    // The old pixels are handed to the decoder for reuse, so after a failure the image must not go
    // on claiming their size.
    m_width = m_height = 0;
    auto picture = platform::decodePicture(bytes, std::move(m_data));
    return picture && take(std::move(*picture));
}

bool CCImage::initWithRawData(std::span<const std::uint8_t> pixels, int width, int height, int bitsPerComponent) {
    // Four bytes per pixel are required whatever the bits per component say. A picture of 2 by 3
    // needs 24 bytes; of 30, the last 6 are ignored. The sides are checked before they are
    // narrowed to 16 bits.
    if (width <= 0 || height <= 0 || width > platform::kMaxPictureSide || height > platform::kMaxPictureSide ||
        std::size_t(width) * std::size_t(height) * 4 > pixels.size())
        return false;
    m_width = std::uint16_t(width);
    m_height = std::uint16_t(height);
    m_bitsPerComponent = bitsPerComponent;
    m_hasAlpha = true;
    m_data.assign(pixels.begin(), pixels.begin() + width * 4l * height);
    return true;
}

bool CCImage::initWithWebpData(std::span<const std::uint8_t> file) {
    WebPDecoderConfig config;
    platform::Picture picture;
    if (!WebPInitDecoderConfig(&config) || WebPGetFeatures(file.data(), file.size(), &config.input) != VP8_STATUS_OK ||
        !picture.resize(std::size_t(config.input.width), std::size_t(config.input.height)))
        return false;
    config.output.colorspace = MODE_RGBA;
    // The decoder writes into the picture's own memory, so the size had to be read and the buffer
    // made beforehand, and the library has no output buffer to free. A row of 10 pixels has a
    // stride of 40 bytes.
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {picture.pixels.data(), picture.width * 4, picture.pixels.size()};
    return WebPDecode(file.data(), file.size(), &config) == VP8_STATUS_OK && take(std::move(picture));
}

bool CCImage::initWithString(const char *text, unsigned width, unsigned height, int alignment, const char *fontName,
                             int fontSize, float fillRed, float fillGreen, float fillBlue, bool shadow,
                             float shadowOffsetX, float shadowOffsetY, float, float shadowBlur, bool stroke,
                             float strokeRed, float strokeGreen, float strokeBlue, float strokeSize) {
    if (!text)
        return false;
    using namespace platform::TextPainter;
    Style style;
    // Folder and extension are dropped: "fonts/title.ttf" asks for the font "title".
    style.font = {std::filesystem::path(fontName ? fontName : "").stem(), fontSize};
    style.box = {int(width), int(height)};
    // For 0x12 the low half is 2, so right, and the high half is 1, so top.
    style.horizontal = placeOf(alignment & 0xf, Horizontal::Left, Horizontal::Right, Horizontal::Center);
    style.vertical = placeOf(alignment >> 4, Vertical::Top, Vertical::Bottom, Vertical::Center);
    style.fill = {fillRed, fillGreen, fillBlue};
    if (stroke)
        style.stroke = {{strokeRed, strokeGreen, strokeBlue}, strokeSize};
    if (shadow)
        style.shadow = {shadowOffsetX, shadowOffsetY, shadowBlur};
    auto picture = paint(text, style);
    return picture && take(std::move(*picture));
}

// Moves the pixels instead of copying them. It gives true so that callers can chain it behind
// their own check, which leaves the image untouched when that check fails.
bool CCImage::take(platform::Picture &&picture) {
    m_width = std::uint16_t(picture.width);
    m_height = std::uint16_t(picture.height);
    m_bitsPerComponent = 8;
    m_hasAlpha = true;
    m_premultipliedAlpha = picture.premultiplied;
    m_data = std::move(picture.pixels);
    return true;
}

} // namespace orvel2d
