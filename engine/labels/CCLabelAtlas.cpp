/*
 * Shows a text by aiming one quad for each byte at a cell of a grid texture. Both inits lead to
 * setString, which makes room in the atlas, sets how many quads are drawn and then has
 * updateAtlasValues fill in their places, texture coordinates and colours.
 */
#include "engine/labels/CCLabelAtlas.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/rendering/CCTextureCache.h"

#include <algorithm>
#include <cstring>

namespace orvel2d {

bool CCLabelAtlas::initWithString(const char *text, const char *charMapFile, unsigned itemWidth, unsigned itemHeight,
                                  unsigned startCharMap) {
    return initWithString(text, CCTextureCache::sharedTextureCache()->addImage(charMapFile), itemWidth, itemHeight,
                          startCharMap);
}

bool CCLabelAtlas::initWithString(const char *text, CCTexture2D *texture, unsigned itemWidth, unsigned itemHeight,
                                  unsigned startCharMap) {
    const unsigned length = text ? std::strlen(text) : 0;
    if (!initWithTexture(texture, itemWidth, itemHeight, length))
        return false;
    // Must be known before setString, which picks the cells by it.
    m_mapStartChar = startCharMap;
    setString(text);
    return true;
}

void CCLabelAtlas::setString(const char *text) {
    m_string = text ? text : "";
    const unsigned length = m_string.size();
    // Without an atlas, a whole cell in the row or room for the text, no quads are drawn, but the
    // text and content size are still taken. The row check also guards the division in
    // updateAtlasValues.
    const bool fits = m_textureAtlas && m_itemsPerRow > 0 &&
                      (length <= m_textureAtlas->getCapacity() || m_textureAtlas->resizeCapacity(length));
    setQuadsToDraw(fits ? length : 0);
    updateAtlasValues();
    setContentSize(CCSize(length * m_itemWidth, m_itemHeight));
}

void CCLabelAtlas::updateAtlasValues() {
    const unsigned count = std::min<unsigned>(getQuadsToDraw(), m_string.size());
    if (count == 0)
        return;
    const CCTexture2D *texture = m_textureAtlas->getTexture();
    // Cells are measured in points and the texture in pixels: a 16 point cell at scale 2 in a
    // texture 512 pixels wide spans 32 / 512 = 0.0625.
    const float scale = m_ignoreContentScaleFactor ? 1 : CCDirector::sharedDirector()->getContentScaleFactor();
    const float cellWidth = m_itemWidth * scale / texture->getPixelsWide();
    const float cellHeight = m_itemHeight * scale / texture->getPixelsHigh();
    const float width = m_itemWidth;
    const float height = m_itemHeight;
    const ccColor4B color = ccc4(m_displayedColor.r, m_displayedColor.g, m_displayedColor.b, m_displayedOpacity);

    ccV3F_C4B_T2F_Quad *quads = m_textureAtlas->getQuads();
    for (unsigned i = 0; i < count; ++i) {
        // A character before the map's first wraps to its end.
        const std::uint8_t cell = std::uint8_t(m_string[i] - m_mapStartChar);
        // With '0' (48) as the first character and 5 cells a row, '7' is cell 7: row 1, column 2.
        const unsigned row = cell / m_itemsPerRow;
        const float u = cell % m_itemsPerRow * cellWidth;
        const float v = row * cellHeight;
        const float x = i * width;
        quads[i] = {.tl = {{x, height, 0}, color, {u, v}},
                    .bl = {{x, 0, 0}, color, {u, v + cellHeight}},
                    .tr = {{x + width, height, 0}, color, {u + cellWidth, v}},
                    .br = {{x + width, 0, 0}, color, {u + cellWidth, v + cellHeight}}};
    }
    // The total only grows here; for a shorter text setString lowers the number to draw instead.
    if (count > m_textureAtlas->getTotalQuads())
        m_textureAtlas->increaseTotalQuadsWith(count - m_textureAtlas->getTotalQuads());
}

} // namespace orvel2d
