/*
 * Makes GL textures out of raw pixels, pictures, rendered text and PVR files. Text becomes a
 * picture first, a picture is converted to the default alpha format, and its pixels end in
 * initWithData, which creates and fills the texture; PVR files bypass that and bring a GL name of
 * their own. Two static settings, the default format and the PVR premultiplied flag, are read
 * while a texture is made, so a change leaves existing ones as they were. The object deletes its
 * GL name when it is destroyed.
 */
#include "engine/rendering/CCTexture2D.h"

#include "engine/director/CCConfiguration.h"
#include "engine/director/CCDirector.h"
#include "engine/files/CCImage.h"
#include "engine/labels/ccFontDefinition.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTexturePVR.h"
#include "engine/rendering/Canvas.h"
#include "engine/rendering/ccGLStateCache.h"

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

namespace orvel2d {

namespace {

CCTexture2DPixelFormat s_defaultAlphaPixelFormat = kCCTexture2DPixelFormat_Default;
bool s_pvrHasPremultipliedAlpha = false;

// The pixel format is the index into the table of these, so its rows must keep the order of
// CCTexture2DPixelFormat.
struct UploadFormat {
    unsigned bitsPerPixel;
    GLenum format;
    GLenum type;
};

// By pixel format. Compressed ones are uploaded by the PVR reader alone.
constexpr UploadFormat kUploadFormats[] = {
    {32, GL_RGBA, GL_UNSIGNED_BYTE},          {24, GL_RGB, GL_UNSIGNED_BYTE},
    {16, GL_RGB, GL_UNSIGNED_SHORT_5_6_5},    {8, GL_ALPHA, GL_UNSIGNED_BYTE},
    {8, GL_LUMINANCE, GL_UNSIGNED_BYTE},      {16, GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE},
    {16, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4}, {16, GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1},
};

// Finds the largest alignment at which rows follow each other without gaps. Three RGB888 pixels
// take 9 bytes, so the result is 1; with GL's default of 4, the second row would be read from byte
// 12.
int unpackAlignment(unsigned bytesPerRow) {
    for (int alignment : {8, 4, 2})
        if (bytesPerRow % alignment == 0)
            return alignment;
    return 1;
}

// Laid over the image bytes as they are, so the order of the channels and the size of four bytes
// have to stay.
struct Pixel {
    std::uint8_t r, g, b, a;
};

// Each pixel in the two bytes that `pack` makes of it.
template <class Pack>
std::vector<std::uint8_t> packed(std::span<const Pixel> pixels, Pack pack) {
    std::vector<std::uint8_t> result(pixels.size() * sizeof(std::uint16_t));
    std::uint8_t *out = result.data();
    for (const Pixel &pixel : pixels) {
        const std::uint16_t value = pack(pixel);
        // Copied in native byte order, which is how GL reads its 16-bit pixel types.
        std::memcpy(out, &value, sizeof(value));
        out += sizeof(value);
    }
    return result;
}

// The pixels in another format; nothing for RGBA8888, which they have already.
std::vector<std::uint8_t> convert(std::span<const Pixel> pixels, CCTexture2DPixelFormat format) {
    std::vector<std::uint8_t> result;
    switch (format) {
    case kCCTexture2DPixelFormat_RGB565:
        // Red 255, green 128 and blue 0 become 31, 32 and 0, together 0xFC00. The low bits of each
        // channel are cut off, not rounded.
        return packed(pixels, [](Pixel p) { return (p.r >> 3) << 11 | (p.g >> 2) << 5 | p.b >> 3; });
    case kCCTexture2DPixelFormat_RGBA4444:
        return packed(pixels, [](Pixel p) { return (p.r >> 4) << 12 | (p.g >> 4) << 8 | (p.b >> 4) << 4 | p.a >> 4; });
    case kCCTexture2DPixelFormat_RGB5A1:
        // One bit is left for alpha: 127 becomes 0 and 128 becomes 1.
        return packed(pixels, [](Pixel p) { return (p.r >> 3) << 11 | (p.g >> 3) << 6 | (p.b >> 3) << 1 | p.a >> 7; });
    case kCCTexture2DPixelFormat_A8:
        result.reserve(pixels.size());
        for (const Pixel &p : pixels)
            result.push_back(p.a);
        return result;
    case kCCTexture2DPixelFormat_RGB888:
        result.reserve(pixels.size() * 3);
        for (const Pixel &p : pixels)
            result.insert(result.end(), {p.r, p.g, p.b});
        return result;
    // Other formats without a case give nothing as well, and the picture is then uploaded as
    // RGBA8888.
    default:
        return result;
    }
}

} // namespace

CCTexture2D::~CCTexture2D() {
    if (m_name != 0)
        ccGLDeleteTexture(m_name);
}

bool CCTexture2D::initWithData(const void *data, CCTexture2DPixelFormat format, unsigned pixelsWide,
                               unsigned pixelsHigh, const CCSize &contentSize) {
    glGenTextures(1, &m_name);
    ccGLBindTexture2D(m_name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (format < std::size(kUploadFormats)) {
        const UploadFormat &upload = kUploadFormats[format];
        glPixelStorei(GL_UNPACK_ALIGNMENT, unpackAlignment(pixelsWide * upload.bitsPerPixel / 8));
        // OpenGL ES 2 wants the internal format to equal the format of the data. Null data
        // reserves the storage and leaves its content undefined.
        glTexImage2D(GL_TEXTURE_2D, 0, upload.format, pixelsWide, pixelsHigh, 0, upload.format, upload.type, data);
    }

    m_contentSize = contentSize;
    m_pixelsWide = pixelsWide;
    m_pixelsHigh = pixelsHigh;
    m_pixelFormat = format;
    // Both sizes are in pixels: content 100 wide in a texture 128 wide gives 0.78125.
    m_maxS = contentSize.width / pixelsWide;
    m_maxT = contentSize.height / pixelsHigh;
    // Raw data tells nothing of these. A picture's own values are set after this call, as they
    // would be cleared here.
    m_hasPremultipliedAlpha = false;
    m_isOpaque = false;
    m_hasMipmaps = false;
    m_shaderProgram = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTexture);
    return true;
}

bool CCTexture2D::initWithImage(CCImage *image) {
    const int largest = CCConfiguration::sharedConfiguration()->getMaxTextureSize();
    // A side equal to the limit is accepted. On false no GL texture has been made.
    if (!image || image->getWidth() > largest || image->getHeight() > largest)
        return false;
    initPremultipliedATextureWithImage(*image);
    return true;
}

void CCTexture2D::initPremultipliedATextureWithImage(CCImage &image) {
    const unsigned width = image.getWidth(), height = image.getHeight();
    // Reads four bytes for each pixel, so the image has to hold RGBA with 8 bits a channel.
    const std::span pixels(reinterpret_cast<const Pixel *>(image.getData()), width * height);
    const std::vector<std::uint8_t> converted = convert(pixels, s_defaultAlphaPixelFormat);
    const CCSize contentSize(width, height);
    if (converted.empty())
        initWithData(pixels.data(), kCCTexture2DPixelFormat_RGBA8888, width, height, contentSize);
    else
        initWithData(converted.data(), s_defaultAlphaPixelFormat, width, height, contentSize);
    m_hasPremultipliedAlpha = image.isPremultipliedAlpha();
    // Judged on the source, before conversion: an alpha of 200 becomes a full 1 in RGB5A1, yet the
    // picture doesn't count as opaque.
    m_isOpaque = std::ranges::all_of(pixels, [](const Pixel &pixel) { return pixel.a == 255; });
}

bool CCTexture2D::initWithString(const char *text, const ccFontDefinition &definition) {
    constexpr int kTopCentreBottom[] = {0x10, 0x30, 0x20};
    constexpr int kLeftCentreRight[] = {0x01, 0x03, 0x02};
    const unsigned vertical = definition.verticalAlignment;
    const unsigned horizontal = definition.horizontalAlignment;
    if (vertical > kCCVerticalTextAlignmentBottom)
        return false;
    // The high digit is vertical and the low one horizontal: 1 and 2 give 0x30 | 0x02 = 0x32. A
    // horizontal value past right is taken as right, while a vertical one past bottom has already
    // returned false.
    const int alignment =
        kTopCentreBottom[vertical] | kLeftCentreRight[std::min<unsigned>(horizontal, kCCTextAlignmentRight)];

    // The values of a shadow or stroke that is switched off are passed as 0, whatever the
    // definition holds.
    const bool shadow = definition.shadowEnabled;
    const bool stroke = definition.strokeEnabled;
    const auto part = [](std::uint8_t channel) { return channel / 255.0f; };
    const auto strokePart = [&](std::uint8_t channel) { return stroke ? part(channel) : 0; };
    const StrongRef<CCImage> image = StrongRef<CCImage>::adopt(new CCImage);
    return image->initWithString(text, static_cast<int>(definition.dimensions.width),
                                 static_cast<int>(definition.dimensions.height), alignment, definition.fontName.c_str(),
                                 definition.fontSize, part(definition.fillColor.r), part(definition.fillColor.g),
                                 part(definition.fillColor.b), shadow, shadow ? definition.shadowOffset.width : 0,
                                 shadow ? definition.shadowOffset.height : 0, shadow ? definition.shadowOpacity : 0,
                                 shadow ? definition.shadowBlur : 0, stroke, strokePart(definition.strokeColor.r),
                                 strokePart(definition.strokeColor.g), strokePart(definition.strokeColor.b),
                                 stroke ? definition.strokeSize : 0) &&
           initWithImage(image);
}

bool CCTexture2D::initWithPVRFile(const char *path) {
    const StrongRef<CCTexturePVR> pvr = StrongRef<CCTexturePVR>::adopt(new CCTexturePVR);
    if (!pvr->initWithContentsOfFile(path))
        return false;
    // The GL texture passes to m_name, to be deleted by the destructor here, while the reader
    // itself is needed only during this call.
    pvr->setRetainName(true);
    m_name = pvr->getName();
    m_pixelsWide = pvr->getWidth();
    m_pixelsHigh = pvr->getHeight();
    m_contentSize = CCSize(m_pixelsWide, m_pixelsHigh);
    m_maxS = m_maxT = 1;
    m_hasPremultipliedAlpha = s_pvrHasPremultipliedAlpha;
    m_pixelFormat = pvr->getFormat();
    m_hasMipmaps = pvr->hasMipmaps();
    return true;
}

CCSize CCTexture2D::getContentSize() const {
    // The stored size is in pixels: 200 at a scale of 2 are 100 points.
    const float scale = CCDirector::sharedDirector()->getContentScaleFactor();
    return {m_contentSize.width / scale, m_contentSize.height / scale};
}

void CCTexture2D::setAliasTexParameters() {
    Canvas::forgetTexture(m_name);
    ccGLBindTexture2D(m_name);
    // A mipmap filter on a texture without mipmaps would make it incomplete, and it would be
    // sampled as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, m_hasMipmaps ? GL_NEAREST_MIPMAP_NEAREST : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

void CCTexture2D::setDefaultAlphaPixelFormat(CCTexture2DPixelFormat format) {
    s_defaultAlphaPixelFormat = format;
}

CCTexture2DPixelFormat CCTexture2D::defaultAlphaPixelFormat() {
    return s_defaultAlphaPixelFormat;
}

void CCTexture2D::PVRImagesHavePremultipliedAlpha(bool premultiplied) {
    s_pvrHasPremultipliedAlpha = premultiplied;
}

} // namespace orvel2d
