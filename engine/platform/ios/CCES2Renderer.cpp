/*
 * Owns the framebuffer and decides at the start of a frame whether drawing goes into its texture
 * or straight into the window. After create, resize has to give the texture and any depth buffer
 * their storage before the first frame. beginFrame then picks the target, binding it when it
 * changes, and present shows the result in the way that fits the choice. Canvas supplies the
 * changed parts and is told to forget when the target is another one.
 */
#include "engine/platform/ios/CCES2Renderer.h"
#include "engine/base/CCLog.h"
#include "engine/rendering/Canvas.h"
#include "platform/Display.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

namespace orvel2d {

std::unique_ptr<CCES2Renderer> CCES2Renderer::create(unsigned depthFormat, unsigned pixelFormat) {
    std::unique_ptr<CCES2Renderer> renderer(new CCES2Renderer(depthFormat, pixelFormat));
    glGenFramebuffers(1, &renderer->m_defaultFramebuffer);
    glGenTextures(1, &renderer->m_colorTexture);
    // On failure the destructor still runs and deletes whichever name was made; GL ignores names
    // that are 0.
    if (!renderer->m_defaultFramebuffer || !renderer->m_colorTexture) {
        CCLog("Can't create default frame buffer");
        return nullptr;
    }
    return renderer;
}

CCES2Renderer::~CCES2Renderer() {
    CCLog("orvel2d: deallocing %s", description().c_str());
    glDeleteFramebuffers(1, &m_defaultFramebuffer);
    glDeleteTextures(1, &m_colorTexture);
    glDeleteRenderbuffers(1, &m_depthBuffer);
}

bool CCES2Renderer::resize(int width, int height) {
    m_backingWidth = width;
    m_backingHeight = height;
    CCLog("orvel2d: surface size: %dx%d", width, height);

    GLint boundTexture = 0;
    // The texture binding is saved here and put back below; the framebuffer binding is not, and
    // stays on this surface.
    glGetIntegerv(GL_TEXTURE_BINDING_2D, &boundTexture);
    glBindTexture(GL_TEXTURE_2D, m_colorTexture);
    if (m_pixelFormat == GL_RGB565)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGB, width, height, 0, GL_RGB, GL_UNSIGNED_SHORT_5_6_5, nullptr);
    else
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // ES 2.0 can sample a texture whose sides are not powers of two only with clamped edges.
    for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    glBindTexture(GL_TEXTURE_2D, GLuint(boundTexture));

    // This agrees with the framebuffer bound below, so the next beginFrame sees a move if the
    // window can take the picture.
    m_drawsIntoWindow = false;
    Canvas::forget();
    glBindFramebuffer(GL_FRAMEBUFFER, m_defaultFramebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_colorTexture, 0);
    if (m_depthFormat) {
        if (!m_depthBuffer)
            glGenRenderbuffers(1, &m_depthBuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, m_depthBuffer);
        glRenderbufferStorage(GL_RENDERBUFFER, m_depthFormat, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, m_depthBuffer);
        // The packed format holds both depth and stencil, so one buffer serves both attachments.
        if (m_depthFormat == GL_DEPTH24_STENCIL8_OES)
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_depthBuffer);
    }

    const GLenum status = glCheckFramebufferStatus(GL_FRAMEBUFFER);
    if (status != GL_FRAMEBUFFER_COMPLETE)
        CCLog("Failed to make complete framebuffer object 0x%X", status);
    return status == GL_FRAMEBUFFER_COMPLETE;
}

void CCES2Renderer::beginFrame() {
    const bool fits = m_pixelFormat == GL_RGBA8_OES && m_depthFormat == 0 &&
                      platform::Display::takesAsItIs({m_backingWidth, m_backingHeight});
    // The exchange stores the new choice and yields the old one, so this is true just when the
    // target changes: false to true binds 0, the window, and true to false binds the texture's
    // framebuffer.
    const bool moves = std::exchange(m_drawsIntoWindow, fits) != fits;
    if (moves)
        glBindFramebuffer(GL_FRAMEBUFFER, fits ? 0 : m_defaultFramebuffer);
    if (platform::Display::isOutdated() || moves)
        Canvas::forget();
}

void CCES2Renderer::present() {
    if (m_drawsIntoWindow)
        platform::Display::swap(Canvas::changedParts().empty());
    else
        platform::Display::present(m_colorTexture, Canvas::changedParts());
}

std::string CCES2Renderer::description() const {
    char text[80];
    std::snprintf(text, sizeof text, "<CCES2Renderer = %p | size = %ix%i>", static_cast<const void *>(this),
                  m_backingWidth, m_backingHeight);
    return text;
}

} // namespace orvel2d
