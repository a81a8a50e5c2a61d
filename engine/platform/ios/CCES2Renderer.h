#pragma once

#include <memory>
#include <string>

namespace orvel2d {

// The surface that the engine draws into: a framebuffer whose colours are a texture, so that the window can show it at
// any size, with depth and stencil where they are asked for. Without a graphics chip that copy is dear: while the
// window can take the picture as it is, frames are drawn straight into it.
class CCES2Renderer {
public:
    // GL formats; a depth format of 0 means none. Null where the GL makes no framebuffer.
    static std::unique_ptr<CCES2Renderer> create(unsigned depthFormat, unsigned pixelFormat);
    CCES2Renderer(const CCES2Renderer &) = delete;
    CCES2Renderer &operator=(const CCES2Renderer &) = delete;
    ~CCES2Renderer();

    bool resize(int width, int height); // false where the framebuffer is incomplete
    void beginFrame();
    void present();

    int backingWidth() const { return m_backingWidth; }
    int backingHeight() const { return m_backingHeight; }
    unsigned defaultFramebuffer() const { return m_defaultFramebuffer; }
    std::string description() const;

private:
    CCES2Renderer(unsigned depthFormat, unsigned pixelFormat)
        : m_depthFormat(depthFormat), m_pixelFormat(pixelFormat) {}

    unsigned m_depthFormat;
    unsigned m_pixelFormat;
    int m_backingWidth = 0;
    int m_backingHeight = 0;
    unsigned m_defaultFramebuffer = 0;
    unsigned m_colorTexture = 0;
    unsigned m_depthBuffer = 0;
    bool m_drawsIntoWindow = false;
};

} // namespace orvel2d
