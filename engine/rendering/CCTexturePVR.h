#pragma once

#include "engine/base/CCObject.h"
#include "engine/rendering/CCTexture2D.h"

#include <cstdint>
#include <span>
#include <vector>

namespace orvel2d {

// Reads a PVR file of version 2 or 3, plain or inside a .ccz or .gz, into a GL texture with all its mipmap levels.
class CCTexturePVR : public CCObject {
public:
    static constexpr unsigned kMaxMipmaps = 16;

    CCTexturePVR() = default;
    CCTexturePVR(const CCTexturePVR &) = delete;
    CCTexturePVR &operator=(const CCTexturePVR &) = delete;
    ~CCTexturePVR() override;
    bool initWithContentsOfFile(const char *path);

    GLuint getName() const { return m_name; }
    unsigned getWidth() const { return m_width; }
    unsigned getHeight() const { return m_height; }
    unsigned getNumberOfMipmaps() const { return m_mipmaps.size(); }
    bool hasMipmaps() const; // down to the last: the GL shows nothing of a texture that lacks some
    CCTexture2DPixelFormat getFormat() const;
    bool hasAlpha() const { return m_hasAlpha; }
    bool hasPremultipliedAlpha() const { return m_hasPremultipliedAlpha; }
    void setRetainName(bool retain) { m_retainName = retain; } // the GL texture outlives this object

private:
    using Bytes = std::span<const std::uint8_t>;
    struct PixelFormat;
    static const PixelFormat kPixelFormats[];

    bool readFile(const char *path);
    bool unpackPVRv2Data(Bytes data);
    bool unpackPVRv3Data(Bytes data);
    bool setFormat(const PixelFormat *format, std::uint32_t width, std::uint32_t height);
    bool takeLevel(Bytes &data);
    bool createGLTexture();

    std::vector<std::uint8_t> m_file;
    std::vector<Bytes> m_mipmaps; // in m_file
    const PixelFormat *m_format = nullptr;
    GLuint m_name = 0;
    unsigned m_width = 0;
    unsigned m_height = 0;
    bool m_hasAlpha = false;
    bool m_hasPremultipliedAlpha = false;
    bool m_retainName = false;
};

} // namespace orvel2d
