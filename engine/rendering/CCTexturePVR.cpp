/*
 * Loads a PVR file in three steps: its bytes go into m_file, a header reader picks a row of the
 * format table and cuts the rest into mipmap levels, and these are uploaded one by one. The levels
 * are views into m_file, not copies, so m_file must not change once they are taken. Both header
 * readers share setFormat and takeLevel, and setFormat has to succeed first, because the size of a
 * level follows from the format and the picture's sides. A false from one of the steps ends the
 * loading.
 */
#include "engine/rendering/CCTexturePVR.h"

#include "engine/director/CCConfiguration.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/compression.h"
#include "engine/rendering/ccGLStateCache.h"

#include <GLES2/gl2ext.h>
#include <algorithm>
#include <bit>
#include <cstring>

namespace orvel2d {

namespace {

constexpr std::size_t kHeaderSize = 52; // of both versions

// The words of a header that are read; the file has them in this machine's byte order.
struct HeaderV2 {
    std::uint32_t headerLength, height, width, mipmapCount, flags, dataLength, bitsPerPixel;
    std::uint32_t redMask, greenMask, blueMask, alphaMask, tag, surfaceCount;
};
static_assert(sizeof(HeaderV2) == kHeaderSize && std::endian::native == std::endian::little);

// Packed because the 64-bit field would otherwise round the size up from 52 to 56 bytes.
struct __attribute__((packed)) HeaderV3 {
    std::uint32_t version, flags;
    std::uint64_t pixelFormat;
    std::uint32_t colorSpace, channelType, height, width, depth, surfaceCount, faceCount, mipmapCount, metadataLength;
};
static_assert(sizeof(HeaderV3) == kHeaderSize);

constexpr std::uint32_t kTagV2 = 0x21525650;    // "PVR!"
constexpr std::uint32_t kVersion3 = 0x03525650; // "PVR", 3
constexpr std::uint32_t kPremultipliedFlag = 2; // of version 3
constexpr std::uint32_t kFormatMask = 0xff;     // of version 2's flags
constexpr int kNotInV2 = -1;

// Version 3 names a format by the letters of its channels and the bits of each.
constexpr std::uint64_t channels(const char (&letters)[5], std::array<std::uint8_t, 4> bits) {
    // The letters fill the low four bytes and the bit counts the high four, the first channel
    // lowest; '-' counts as 0. "rgb-" with 5, 6, 5, 0 gives 0x0005060500626772.
    std::uint64_t value = 0;
    for (int i = 0; i < 4; ++i)
        value |= static_cast<std::uint64_t>(letters[i] == '-' ? 0 : letters[i]) << 8 * i |
                 static_cast<std::uint64_t>(bits[i]) << (32 + 8 * i);
    return value;
}

constexpr unsigned levelLength(unsigned length, std::size_t level) {
    // The shorter side reaches 1 first and stays there: level 5 of 64 x 16 is 2 x 1, as 16 >> 5
    // would be 0.
    return std::max(length >> level, 1u);
}

} // namespace

// One row for each pixel format that can be loaded: its code in both header versions, what the GL
// is told about it, and what the engine calls it. A format of 0 marks a compressed row, which is
// uploaded by another GL call.
struct CCTexturePVR::PixelFormat {
    int codeV2;
    std::uint64_t codeV3;
    GLenum internalFormat;
    GLenum format;
    GLenum type;
    unsigned bitsPerPixel;
    bool hasAlpha;
    CCTexture2DPixelFormat engineFormat;

    bool isCompressed() const { return format == 0; }
    bool isSupported() const {
        const CCConfiguration *driver = CCConfiguration::sharedConfiguration();
        // Compressed rows and BGRA depend on GL extensions; the other formats belong to the GL
        // itself.
        return isCompressed() ? driver->supportsPVRTC() : format != GL_BGRA_EXT || driver->supportsBGRA8888();
    }
    // Compressed pixels come in blocks of 8 bytes, at least two each way.
    std::uint64_t bytes(std::uint64_t width, std::uint64_t height) const {
        // In 64 bits, so that the product of large sides doesn't overflow.
        if (!isCompressed())
            return width * height * bitsPerPixel / 8;
        // A block covers 8 x 4 pixels at 2 bits and 4 x 4 at 4 bits. At 2 bits, 64 x 64 pixels are
        // 8 x 16 blocks or 1024 bytes, while a 4 x 4 level still takes the least, 2 x 2 blocks or
        // 32 bytes.
        const std::uint64_t blockWidth = bitsPerPixel == 2 ? 8 : 4;
        return std::max<std::uint64_t>(width / blockWidth, 2) * std::max<std::uint64_t>(height / 4, 2) * 8;
    }
};

// Searched by either code. The codes 0 to 3 of the compressed rows can't meet one made by
// channels(), whose high half isn't 0, and kNotInV2 can't be found because the masked flags are
// never negative.
const CCTexturePVR::PixelFormat CCTexturePVR::kPixelFormats[] = {
    {0x1a, channels("bgra", {8, 8, 8, 8}), GL_BGRA_EXT, GL_BGRA_EXT, GL_UNSIGNED_BYTE, 32, true,
     kCCTexture2DPixelFormat_RGBA8888},
    {0x12, channels("rgba", {8, 8, 8, 8}), GL_RGBA, GL_RGBA, GL_UNSIGNED_BYTE, 32, true,
     kCCTexture2DPixelFormat_RGBA8888},
    {0x10, channels("rgba", {4, 4, 4, 4}), GL_RGBA, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, 16, true,
     kCCTexture2DPixelFormat_RGBA4444},
    {0x11, channels("rgba", {5, 5, 5, 1}), GL_RGBA, GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1, 16, true,
     kCCTexture2DPixelFormat_RGB5A1},
    {0x13, channels("rgb-", {5, 6, 5, 0}), GL_RGB, GL_RGB, GL_UNSIGNED_SHORT_5_6_5, 16, false,
     kCCTexture2DPixelFormat_RGB565},
    {0x15, channels("rgb-", {8, 8, 8, 0}), GL_RGB, GL_RGB, GL_UNSIGNED_BYTE, 24, false, kCCTexture2DPixelFormat_RGB888},
    {0x1b, channels("a---", {8, 0, 0, 0}), GL_ALPHA, GL_ALPHA, GL_UNSIGNED_BYTE, 8, false, kCCTexture2DPixelFormat_A8},
    {0x16, channels("l---", {8, 0, 0, 0}), GL_LUMINANCE, GL_LUMINANCE, GL_UNSIGNED_BYTE, 8, false,
     kCCTexture2DPixelFormat_I8},
    {0x17, channels("la--", {8, 8, 0, 0}), GL_LUMINANCE_ALPHA, GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE, 16, true,
     kCCTexture2DPixelFormat_AI88},
    {kNotInV2, 0, GL_COMPRESSED_RGB_PVRTC_2BPPV1_IMG, 0, 0, 2, false, kCCTexture2DPixelFormat_PVRTC2},
    {0x18, 1, GL_COMPRESSED_RGBA_PVRTC_2BPPV1_IMG, 0, 0, 2, true, kCCTexture2DPixelFormat_PVRTC2},
    {kNotInV2, 2, GL_COMPRESSED_RGB_PVRTC_4BPPV1_IMG, 0, 0, 4, false, kCCTexture2DPixelFormat_PVRTC4},
    {0x19, 3, GL_COMPRESSED_RGBA_PVRTC_4BPPV1_IMG, 0, 0, 4, true, kCCTexture2DPixelFormat_PVRTC4},
};

CCTexturePVR::~CCTexturePVR() {
    // Also cleans up after an upload that failed halfway, since the name is set before the levels
    // are sent.
    if (m_name != 0 && !m_retainName)
        ccGLDeleteTexture(m_name);
}

CCTexture2DPixelFormat CCTexturePVR::getFormat() const {
    return m_format ? m_format->engineFormat : kCCTexture2DPixelFormat_Default;
}

bool CCTexturePVR::hasMipmaps() const {
    // The longer side decides. 256 x 64 needs 9 levels, as 256 >> 8 is 1; a single level doesn't
    // count as a chain.
    return m_mipmaps.size() > 1 && levelLength(std::max(m_width, m_height), m_mipmaps.size() - 1) == 1;
}

bool CCTexturePVR::initWithContentsOfFile(const char *path) {
    // The version 2 reader checks its tag before it sets a member, so a version 3 file comes to
    // the second reader with nothing changed.
    return readFile(path) && (unpackPVRv2Data(m_file) || unpackPVRv3Data(m_file)) && createGLTexture();
}

bool CCTexturePVR::readFile(const char *path) {
    // The endings are looked for anywhere in the name, ".ccz" before ".gz".
    if (strcasestr(path, ".ccz"))
        return ZipUtils::inflateCCZFile(path, m_file) > 0;
    if (strcasestr(path, ".gz"))
        return ZipUtils::inflateGZipFile(path, m_file) > 0;
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(path, "rb", &size);
    if (bytes)
        m_file.assign(bytes.get(), bytes.get() + size);
    return !m_file.empty();
}

bool CCTexturePVR::unpackPVRv2Data(Bytes data) {
    HeaderV2 header;
    if (data.size() < kHeaderSize)
        return false;
    std::memcpy(&header, data.data(), kHeaderSize);
    data = data.subspan(kHeaderSize);
    if (header.tag != kTagV2 || header.dataLength > data.size())
        return false;
    if (!CCConfiguration::sharedConfiguration()->supportsNPOT() &&
        !(std::has_single_bit(header.width) && std::has_single_bit(header.height)))
        return false;
    const auto *format =
        std::ranges::find(kPixelFormats, static_cast<int>(header.flags & kFormatMask), &PixelFormat::codeV2);
    if (!setFormat(format, header.width, header.height))
        return false;
    // Version 2 has one code for a compressed format with or without alpha, so the mask in the
    // header tells, not the table.
    m_hasAlpha = header.alphaMask != 0;

    data = data.first(header.dataLength);
    // This header's data length sets the number of levels: 4 x 4 pixels of 32 bits with 84 bytes
    // give levels of 64, 16 and 4 bytes. A rest too short for the next level makes the file fail,
    // and so does a length of 0.
    do {
        if (!takeLevel(data))
            return false;
    } while (!data.empty());
    return true;
}

bool CCTexturePVR::unpackPVRv3Data(Bytes data) {
    HeaderV3 header;
    if (data.size() < kHeaderSize)
        return false;
    std::memcpy(&header, data.data(), kHeaderSize);
    data = data.subspan(kHeaderSize);
    if (header.version != kVersion3 || header.metadataLength > data.size())
        return false;
    // The braces copy the code, because find takes a reference and a packed field may not be
    // aligned for one.
    const auto *format = std::ranges::find(kPixelFormats, std::uint64_t{header.pixelFormat}, &PixelFormat::codeV3);
    if (!setFormat(format, header.width, header.height))
        return false;
    m_hasAlpha = format->hasAlpha;
    m_hasPremultipliedAlpha = header.flags & kPremultipliedFlag;

    data = data.subspan(header.metadataLength);
    for (std::uint32_t level = 0; level < header.mipmapCount; ++level)
        if (!takeLevel(data))
            return false;
    // A mipmap count of 0 leaves nothing to show, and fails.
    return !m_mipmaps.empty();
}

// A row of the table or its end.
bool CCTexturePVR::setFormat(const PixelFormat *format, std::uint32_t width, std::uint32_t height) {
    const std::uint32_t largest = CCConfiguration::sharedConfiguration()->getMaxTextureSize();
    // The end is tested first, since it must not be dereferenced. The members are set only after
    // the last test has passed.
    if (format == std::end(kPixelFormats) || !format->isSupported())
        return false;
    if (width == 0 || height == 0 || width > largest || height > largest)
        return false;
    m_format = format;
    m_width = width;
    m_height = height;
    return true;
}

// The next mipmap level from the front of the data; each is half as large as the one before.
bool CCTexturePVR::takeLevel(Bytes &data) {
    const std::size_t level = m_mipmaps.size();
    if (level == kMaxMipmaps)
        return false;
    // The index of the new level is the number of those already taken. Its size is compared before
    // the span is cut, as first() may not reach beyond the data.
    const std::uint64_t bytes = m_format->bytes(levelLength(m_width, level), levelLength(m_height, level));
    if (bytes > data.size())
        return false;
    m_mipmaps.push_back(data.first(bytes));
    data = data.subspan(bytes);
    return true;
}

bool CCTexturePVR::createGLTexture() {
    // The rows lie in the file without padding. By default the GL expects them to start at
    // multiples of 4 bytes, which would skew, say, a 24-bit level that is 1 or 2 pixels wide.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glGenTextures(1, &m_name);
    ccGLBindTexture2D(m_name);
    // A chain that stops early gets the plain filter, which looks at level 0 alone.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);

    glGetError(); // an older one is not ours
    for (unsigned level = 0; level < m_mipmaps.size(); ++level) {
        const Bytes data = m_mipmaps[level];
        const GLsizei width = levelLength(m_width, level), height = levelLength(m_height, level);
        if (m_format->isCompressed())
            glCompressedTexImage2D(GL_TEXTURE_2D, level, m_format->internalFormat, width, height, 0, data.size(),
                                   data.data());
        else
            glTexImage2D(GL_TEXTURE_2D, level, m_format->internalFormat, width, height, 0, m_format->format,
                         m_format->type, data.data());
        if (glGetError() != GL_NO_ERROR)
            return false;
    }
    return true;
}

} // namespace orvel2d
