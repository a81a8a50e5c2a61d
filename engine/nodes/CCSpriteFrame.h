#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <string>

namespace orvel2d {

class CCTexture2D;

// One picture inside a texture: its rectangle, whether it lies turned by 90°, and what was trimmed around it.
// Sizes are given in pixels and read in points.
class CCSpriteFrame : public CCObject {
public:
    ~CCSpriteFrame() override;

    static CCSpriteFrame *createWithTexture(CCTexture2D *texture, const CCRect &rect, bool rotated,
                                            const CCPoint &offset, const CCSize &untrimmedSize);
    bool initWithTexture(CCTexture2D *texture, const CCRect &rect, bool rotated, const CCPoint &offset,
                         const CCSize &untrimmedSize);
    // The texture is loaded when it is asked for.
    bool initWithTextureFilename(const char *fileName, const CCRect &rect, bool rotated, const CCPoint &offset,
                                 const CCSize &untrimmedSize);
    CCObject *copyWithZone(CCZone *zone) override;

    CCTexture2D *getTexture() const;
    void setTexture(CCTexture2D *texture);
    const CCRect &getRect() const { return m_rect; }
    bool isRotated() const { return m_rotated; }
    const CCPoint &getOffset() const { return m_offset; } // of the trimmed centre from the untrimmed one
    const CCSize &getUntrimmedSize() const { return m_untrimmedSize; }
    const CCRect &getRectInPixels() const { return m_rectInPixels; }
    const CCPoint &getOffsetInPixels() const { return m_offsetInPixels; }
    const CCSize &getUntrimmedSizeInPixels() const { return m_untrimmedSizeInPixels; }

private:
    CCPoint m_offset;
    CCSize m_untrimmedSize;
    CCRect m_rectInPixels;
    bool m_rotated = false;
    CCRect m_rect;
    CCPoint m_offsetInPixels;
    CCSize m_untrimmedSizeInPixels;
    StrongRef<CCTexture2D> m_texture;
    std::string m_textureFilename;
};

} // namespace orvel2d
