#include "engine/nodes/CCLayerColor.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCShaderCache.h"

namespace orvel2d {

CCLayerColor *CCLayerColor::create() {
    return createObject<CCLayerColor>();
}

bool CCLayerColor::init() {
    return initWithColor(ccc4(0, 0, 0, 0));
}

bool CCLayerColor::initWithColor(const ccColor4B &color) {
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    return initWithColor(color, window.width, window.height);
}

bool CCLayerColor::initWithColor(const ccColor4B &color, float width, float height) {
    if (!CCLayerRGBA::init())
        return false;
    m_blendFunc = kBlendNonPremultiplied;
    m_displayedColor = m_realColor = ccc3(color.r, color.g, color.b);
    m_displayedOpacity = m_realOpacity = color.a;
    updateColor();
    setContentSize(CCSize(width, height));
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor));
    return true;
}

void CCLayerColor::setContentSize(const CCSize &size) {
    m_squareVertices = {{{0, 0}, {size.width, 0}, {0, size.height}, {size.width, size.height}}};
    CCLayerRGBA::setContentSize(size);
}

void CCLayerColor::setColor(const ccColor3B &color) {
    CCLayerRGBA::setColor(color);
    updateColor();
}

void CCLayerColor::setOpacity(std::uint8_t opacity) {
    CCLayerRGBA::setOpacity(opacity);
    updateColor();
}

void CCLayerColor::updateColor() {
    m_squareColors.fill(ccc4f(m_displayedColor.r / 255.0f, m_displayedColor.g / 255.0f, m_displayedColor.b / 255.0f,
                              m_displayedOpacity / 255.0f));
}

void CCLayerColor::draw() {
    setUpDraw();
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_Position | kCCVertexAttribFlag_Color);
    glVertexAttribPointer(kCCVertexAttrib_Position, 2, GL_FLOAT, GL_FALSE, 0, m_squareVertices.data());
    glVertexAttribPointer(kCCVertexAttrib_Color, 4, GL_FLOAT, GL_FALSE, 0, m_squareColors.data());
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    ++g_drawCalls;
}

} // namespace orvel2d
