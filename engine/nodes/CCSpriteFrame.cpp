/*
 * Describes a picture within a texture in pixels and derives the same measures in points. A frame
 * starts with a texture or with a file name only; in the second case getTexture asks the texture
 * cache when needed. Copies are built from the pixel values and then given the same texture.
 */
#include "engine/nodes/CCSpriteFrame.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCTextureCache.h"

namespace orvel2d {

CCSpriteFrame::~CCSpriteFrame() = default;

CCSpriteFrame *CCSpriteFrame::createWithTexture(CCTexture2D *texture, const CCRect &rect, bool rotated,
                                                const CCPoint &offset, const CCSize &untrimmedSize) {
    return createWith<CCSpriteFrame>(&CCSpriteFrame::initWithTexture, texture, rect, rotated, offset, untrimmedSize);
}

bool CCSpriteFrame::initWithTexture(CCTexture2D *texture, const CCRect &rect, bool rotated, const CCPoint &offset,
                                    const CCSize &untrimmedSize) {
    m_texture = texture;
    m_rectInPixels = rect;
    m_offsetInPixels = offset;
    m_untrimmedSizeInPixels = untrimmedSize;
    m_rotated = rotated;

    // Read once, here: at a factor of 2 a rectangle 100 pixels wide becomes 50 points, and a later
    // change of the factor does not reach this frame.
    const float scale = CCDirector::sharedDirector()->getContentScaleFactor();
    m_rect = CCRect(rect.origin.x / scale, rect.origin.y / scale, rect.size.width / scale, rect.size.height / scale);
    m_offset = offset / scale;
    m_untrimmedSize = CCSize(untrimmedSize.width / scale, untrimmedSize.height / scale);
    return true;
}

bool CCSpriteFrame::initWithTextureFilename(const char *fileName, const CCRect &rect, bool rotated,
                                            const CCPoint &offset, const CCSize &untrimmedSize) {
    m_textureFilename = fileName;
    return initWithTexture(nullptr, rect, rotated, offset, untrimmedSize);
}

CCObject *CCSpriteFrame::copyWithZone(CCZone *) {
    auto *copy = new CCSpriteFrame();
    copy->initWithTextureFilename(m_textureFilename.c_str(), m_rectInPixels, m_rotated, m_offsetInPixels,
                                  m_untrimmedSizeInPixels);
    // Needed because the call above sets the texture to null.
    copy->setTexture(m_texture);
    return copy;
}

CCTexture2D *CCSpriteFrame::getTexture() const {
    if (m_texture || m_textureFilename.empty())
        return m_texture;
    // The result is not stored, so later calls ask the cache again.
    return CCTextureCache::sharedTextureCache()->addImage(m_textureFilename.c_str());
}

void CCSpriteFrame::setTexture(CCTexture2D *texture) {
    m_texture = texture;
}

} // namespace orvel2d
