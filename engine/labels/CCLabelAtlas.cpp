#include "engine/labels/CCLabelAtlas.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/rendering/CCTextureCache.h"

#include <cstring>

namespace orvel2d {

bool CCLabelAtlas::initWithString(const char *text, const char *charMapFile, unsigned itemWidth, unsigned itemHeight,
                                  unsigned startCharMap) {
    return initWithString(text, CCTextureCache::sharedTextureCache()->addImage(charMapFile), itemWidth, itemHeight,
                          startCharMap);
}

bool CCLabelAtlas::initWithString(const char *text, CCTexture2D *texture, unsigned itemWidth, unsigned itemHeight,
                                  unsigned startCharMap) {
    const auto length = static_cast<unsigned>(text ? std::strlen(text) : 0);
    if (!initWithTexture(texture, itemWidth, itemHeight, length))
        return false;
    m_mapStartChar = startCharMap;
    setString(text);
    return true;
}

void CCLabelAtlas::setString(const char *text) {
    m_string = text ? text : "";
    const auto length = static_cast<unsigned>(m_string.size());
    const bool fits = m_textureAtlas && m_itemsPerRow > 0 &&
                      (length <= m_textureAtlas->getCapacity() || m_textureAtlas->resizeCapacity(length));
    setQuadsToDraw(fits ? length : 0);
    updateAtlasValues();
    setContentSize(CCSize(static_cast<float>(length * m_itemWidth), static_cast<float>(m_itemHeight)));
}

void CCLabelAtlas::updateAtlasValues() {
    const unsigned count = getQuadsToDraw();
    if (count == 0)
        return;
    const CCTexture2D *texture = m_textureAtlas->getTexture();
    const float scale = m_ignoreContentScaleFactor ? 1 : CCDirector::sharedDirector()->getContentScaleFactor();
    const float cellWidth = static_cast<float>(m_itemWidth) * scale / static_cast<float>(texture->getPixelsWide());
    const float cellHeight = static_cast<float>(m_itemHeight) * scale / static_cast<float>(texture->getPixelsHigh());
    const auto width = static_cast<float>(m_itemWidth);
    const auto height = static_cast<float>(m_itemHeight);
    const ccColor4B color = ccc4(m_displayedColor.r, m_displayedColor.g, m_displayedColor.b, m_displayedOpacity);

    ccV3F_C4B_T2F_Quad *quads = m_textureAtlas->getQuads();
    for (unsigned i = 0; i < count; ++i) {
        // A character before the map's first wraps to its end.
        const auto cell = static_cast<std::uint8_t>(static_cast<unsigned char>(m_string[i]) - m_mapStartChar);
        const float u = static_cast<float>(cell % m_itemsPerRow) * cellWidth;
        const float v = static_cast<float>(cell / m_itemsPerRow) * cellHeight;
        const float x = static_cast<float>(i) * width;
        quads[i] = {.tl = {{x, height, 0}, color, {u, v}},
                    .bl = {{x, 0, 0}, color, {u, v + cellHeight}},
                    .tr = {{x + width, height, 0}, color, {u + cellWidth, v}},
                    .br = {{x + width, 0, 0}, color, {u + cellWidth, v + cellHeight}}};
    }
    if (count > m_textureAtlas->getTotalQuads())
        m_textureAtlas->increaseTotalQuadsWith(count - m_textureAtlas->getTotalQuads());
}

} // namespace orvel2d
