/*
 * Sets up a texture atlas for a grid of cells and draws its quads in one colour. Setting up counts
 * the cells that fit and picks the blending that suits the texture's alpha; drawing writes the
 * displayed colour into the quads' corners before handing them to the atlas. The texture is
 * reached through the atlas, so without an atlas there is no texture either.
 */
#include "engine/nodes/CCAtlasNode.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureAtlas.h"

namespace orvel2d {

CCAtlasNode::CCAtlasNode() = default;
CCAtlasNode::~CCAtlasNode() = default;

bool CCAtlasNode::initWithTexture(CCTexture2D *texture, unsigned itemWidth, unsigned itemHeight,
                                  unsigned itemsToRender) {
    m_itemWidth = itemWidth;
    m_itemHeight = itemHeight;
    m_textureAtlas = texture ? CCTextureAtlas::createWithTexture(texture, itemsToRender) : nullptr;
    // Needs the atlas in place, since getTexture reads the texture from it.
    calculateMaxItems();
    if (!texture || m_itemsPerRow == 0 || m_itemsPerColumn == 0) {
        m_textureAtlas = nullptr;
        return false;
    }
    // Set first, because adoptAlphaOf changes the blending only for a texture that is not
    // premultiplied.
    m_blendFunc = kBlendPremultiplied;
    adoptAlphaOf(*texture);
    m_quadsToDraw = itemsToRender;
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    return true;
}

void CCAtlasNode::calculateMaxItems() {
    m_itemsPerRow = m_itemsPerColumn = 0;
    const CCTexture2D *texture = getTexture();
    if (!texture || m_itemWidth == 0 || m_itemHeight == 0)
        return;
    const CCSize size = m_ignoreContentScaleFactor ? texture->getContentSizeInPixels() : texture->getContentSize();
    // The cast drops a cell that fits only in part: a width of 100 with cells of 32 gives 3.
    m_itemsPerRow = static_cast<unsigned>(size.width / m_itemWidth);
    m_itemsPerColumn = static_cast<unsigned>(size.height / m_itemHeight);
}

void CCAtlasNode::setTextureAtlas(CCTextureAtlas *atlas) {
    m_textureAtlas = atlas;
}

CCTexture2D *CCAtlasNode::getTexture() const {
    return m_textureAtlas ? m_textureAtlas->getTexture() : nullptr;
}

// Needs an atlas and a texture that is not null, as both are used unchecked.
void CCAtlasNode::setTexture(CCTexture2D *texture) {
    m_textureAtlas->setTexture(texture);
    adoptAlphaOf(*texture);
}

void CCAtlasNode::adoptAlphaOf(const CCTexture2D &texture) {
    m_opacityModifyRGB = texture.hasPremultipliedAlpha();
    if (!m_opacityModifyRGB)
        m_blendFunc = kBlendNonPremultiplied;
}

void CCAtlasNode::draw() {
    if (!m_textureAtlas || m_quadsToDraw == 0 || m_itemsPerRow == 0)
        return;
    setUpDraw();
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    const auto tinted = [this](int channel) -> std::uint8_t {
        // A channel of 200 at opacity 128 becomes 200 * 128 / 255 = 100.
        return m_opacityModifyRGB ? channel * m_displayedOpacity / 255 : channel;
    };
    const ccColor4B color =
        ccc4(tinted(m_displayedColor.r), tinted(m_displayedColor.g), tinted(m_displayedColor.b), m_displayedOpacity);
    // Keeps the colouring within the quads that the atlas has room for.
    const unsigned count = std::min(m_quadsToDraw, m_textureAtlas->getCapacity());
    for (auto &[tl, bl, tr, br] : std::span(m_textureAtlas->getQuads(), count))
        tl.colors = bl.colors = tr.colors = br.colors = color;
    m_textureAtlas->drawNumberOfQuads(m_quadsToDraw, 0);
}

} // namespace orvel2d
