#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/rendering/CCGLProgram.h"

namespace orvel2d {

class CCImage;
struct ccFontDefinition;

enum CCTexture2DPixelFormat {
    kCCTexture2DPixelFormat_RGBA8888,
    kCCTexture2DPixelFormat_RGB888,
    kCCTexture2DPixelFormat_RGB565,
    kCCTexture2DPixelFormat_A8,
    kCCTexture2DPixelFormat_I8,
    kCCTexture2DPixelFormat_AI88,
    kCCTexture2DPixelFormat_RGBA4444,
    kCCTexture2DPixelFormat_RGB5A1,
    kCCTexture2DPixelFormat_PVRTC4,
    kCCTexture2DPixelFormat_PVRTC2,
    kCCTexture2DPixelFormat_Default = kCCTexture2DPixelFormat_RGBA8888
};

// One GL texture and what the scene graph needs to know of it. Pictures come from the texture cache; only text and
// generated pixels make textures of their own.
class CCTexture2D : public CCObject {
public:
    CCTexture2D() = default;
    CCTexture2D(const CCTexture2D &) = delete;
    CCTexture2D &operator=(const CCTexture2D &) = delete;
    ~CCTexture2D() override;

    bool initWithData(const void *data, CCTexture2DPixelFormat format, unsigned pixelsWide, unsigned pixelsHigh,
                      const CCSize &contentSize);
    bool initWithImage(CCImage *image); // false when there is none or it is larger than the GL takes
    bool initWithString(const char *text, const ccFontDefinition &definition);
    bool initWithPVRFile(const char *path);

    virtual CCTexture2DPixelFormat getPixelFormat() const { return m_pixelFormat; }
    virtual unsigned getPixelsWide() const { return m_pixelsWide; }
    virtual unsigned getPixelsHigh() const { return m_pixelsHigh; }
    virtual GLuint getName() const { return m_name; }
    // The part of the texture that the content covers.
    virtual float getMaxS() const { return m_maxS; }
    virtual void setMaxS(float maxS) { m_maxS = maxS; }
    virtual float getMaxT() const { return m_maxT; }
    virtual void setMaxT(float maxT) { m_maxT = maxT; }
    virtual CCSize getContentSize() const; // in points
    virtual CCGLProgram *getShaderProgram() const { return m_shaderProgram; }
    virtual void setShaderProgram(CCGLProgram *program) { m_shaderProgram = program; }
    const CCSize &getContentSizeInPixels() const { return m_contentSize; }
    bool hasPremultipliedAlpha() const { return m_hasPremultipliedAlpha; }
    bool isOpaque() const { return m_isOpaque; } // known of pictures only

    void setAliasTexParameters(); // hard pixel edges

    // The format that pictures with alpha are kept in.
    static void setDefaultAlphaPixelFormat(CCTexture2DPixelFormat format);
    static CCTexture2DPixelFormat defaultAlphaPixelFormat();
    // PVR files don't say reliably whether their colours are premultiplied: one setting holds for all of them.
    static void PVRImagesHavePremultipliedAlpha(bool premultiplied);

private:
    void initPremultipliedATextureWithImage(CCImage &image);

    CCTexture2DPixelFormat m_pixelFormat = kCCTexture2DPixelFormat_Default;
    unsigned m_pixelsWide = 0;
    unsigned m_pixelsHigh = 0;
    GLuint m_name = 0;
    float m_maxS = 0;
    float m_maxT = 0;
    CCSize m_contentSize;
    bool m_hasPremultipliedAlpha = false;
    bool m_isOpaque = false;
    bool m_hasMipmaps = false;
    StrongRef<CCGLProgram> m_shaderProgram;
};

} // namespace orvel2d
