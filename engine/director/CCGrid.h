#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/director/CCDirector.h"
#include "engine/rendering/Canvas.h"

#include <GLES2/gl2.h>
#include <array>
#include <optional>

namespace orvel2d {

class CCNode;
class CCTexture2D;

// Turns drawing into a texture, and back to the screen.
class CCGrabber : public CCObject {
public:
    ~CCGrabber() override;

    void beforeRender(CCTexture2D *texture);
    void afterRender(CCTexture2D *texture);

private:
    GLuint m_frameBuffer = 0; // made with the first use
    GLint m_oldFrameBuffer = 0;
    std::array<GLfloat, 4> m_oldClearColor{};
};

// Lets a node that carries it draw into a texture, which `blit` then puts on the screen in a shape of its own.
class CCGridBase : public CCObject {
public:
    ~CCGridBase() override;

    bool isActive() const { return m_active; }
    void setActive(bool active) { m_active = active; }

    void beforeDraw();
    void afterDraw(CCNode *target);
    virtual void blit() = 0;

protected:
    CCGridBase(CCTexture2D *texture, CCGrabber *grabber);

    void set2DProjection(); // one unit is one pixel

    bool m_active = false;
    StrongRef<CCTexture2D> m_texture;
    StrongRef<CCGrabber> m_grabber;
    ccDirectorProjection m_oldProjection = kCCDirectorProjection3D;
    std::optional<Canvas::Aside> m_aside; // while it draws into the texture
};

} // namespace orvel2d
