/*
 * Draws one plain coloured rectangle. The size setter writes corner positions and the colour
 * setters write corner colours into the same quad, so draw only sets up state and blending and
 * hands the quad over.
 */
#include "engine/nodes/CCLayerColor.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/Canvas.h"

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
    if (!CCLayer::init()) // whether colours cascade stays as it was
        return false;
    // The corner colours are not multiplied by their opacity, so blending has to do that. This
    // replaces the premultiplied default of the field.
    m_blendFunc = kBlendNonPremultiplied;
    m_displayedColor = m_realColor = ccc3(color.r, color.g, color.b);
    m_displayedOpacity = m_realOpacity = color.a;
    // Virtual: a derived class gets this call in the middle of its own initialisation.
    updateColor();
    setContentSize(CCSize(width, height));
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor));
    return true;
}

void CCLayerColor::setContentSize(const CCSize &size) {
    // The bottom left corner is not written, because it stays at the origin where the zeroed quad
    // already has it.
    m_square.tl.vertices = {0, size.height, 0};
    m_square.tr.vertices = {size.width, size.height, 0};
    m_square.br.vertices = {size.width, 0, 0};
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
    m_square.tl.colors = m_square.bl.colors = m_square.tr.colors = m_square.br.colors =
        ccc4(m_displayedColor.r, m_displayedColor.g, m_displayedColor.b, m_displayedOpacity);
}

void CCLayerColor::draw() {
    setUpDraw();
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    Canvas::draw({&m_square, 1});
}

} // namespace orvel2d
