/*
 * Sends a node's drawing into a texture and then puts that texture on the screen. The caller runs
 * `beforeDraw`, draws the node and calls `afterDraw`, which undoes the saved state in reverse
 * order before `blit` draws. The grabber keeps the frame buffer and clear colour, the grid the
 * projection.
 */
#include "engine/director/CCGrid.h"

#include "engine/director/CCCamera.h"
#include "engine/matrix/matrixStack.h"
#include "engine/nodes/CCNode.h"
#include "engine/rendering/CCTexture2D.h"
#include "engine/rendering/ccGLStateCache.h"

namespace orvel2d {

CCGrabber::~CCGrabber() {
    if (m_frameBuffer)
        glDeleteFramebuffers(1, &m_frameBuffer);
}

void CCGrabber::beforeRender(CCTexture2D *texture) {
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &m_oldFrameBuffer);
    if (!m_frameBuffer)
        glGenFramebuffers(1, &m_frameBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, m_frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->getName(), 0);

    // The clear colour is shared GL state, so it is kept for `afterRender`. Clearing to
    // transparent black leaves the parts that the node doesn't cover see-through.
    glGetFloatv(GL_COLOR_CLEAR_VALUE, m_oldClearColor.data());
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void CCGrabber::afterRender(CCTexture2D *texture) {
    glBindFramebuffer(GL_FRAMEBUFFER, m_oldFrameBuffer);
    const auto [red, green, blue, alpha] = m_oldClearColor;
    glClearColor(red, green, blue, alpha);
}

CCGridBase::CCGridBase(CCTexture2D *texture, CCGrabber *grabber) : m_texture(texture), m_grabber(grabber) {}

CCGridBase::~CCGridBase() = default;

void CCGridBase::beforeDraw() {
    m_oldProjection = CCDirector::sharedDirector()->getProjection();
    set2DProjection();
    m_aside.emplace();
    m_grabber->beforeRender(m_texture);
}

void CCGridBase::afterDraw(CCNode *target) {
    m_grabber->afterRender(m_texture);
    Canvas::forgetTexture(m_texture->getName());
    m_aside.reset();
    CCDirector::sharedDirector()->setProjection(m_oldProjection);

    // The camera is applied only now, with the screen's projection back, so it moves the finished
    // picture and not the drawing inside the texture. The two translations make it turn about the
    // anchor point.
    CCCamera *camera = target->getCamera();
    if (camera->isDirty()) {
        const CCPoint &anchor = target->getAnchorPointInPoints();
        kmGLTranslatef(anchor.x, anchor.y, 0);
        camera->applyToMatrix();
        kmGLTranslatef(-anchor.x, -anchor.y, 0);
    }
    ccGLBindTexture2DN(0, m_texture->getName());
    blit();
}

void CCGridBase::set2DProjection() {
    const auto [width, height] = CCDirector::sharedDirector()->getWinSizeInPixels();
    glViewport(0, 0, static_cast<GLsizei>(width), static_cast<GLsizei>(height));
    kmMat4 matrix;
    kmGLMatrixMode(KM_GL_PROJECTION);
    kmGLLoadIdentity();
    kmGLMultMatrix(kmMat4OrthographicProjection(&matrix, 0, width, 0, height, -1, 1));
    kmGLMatrixMode(KM_GL_MODELVIEW);
    kmGLLoadIdentity();
}

} // namespace orvel2d
