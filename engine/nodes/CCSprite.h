#pragma once

#include "engine/nodes/CCNodeRGBA.h"
#include "engine/nodes/CCTextureProtocol.h"

#include <limits>

namespace orvel2d {

class CCSpriteBatchNode;
class CCSpriteFrame;
class CCTextureAtlas;

// A rectangle of a texture, which may lie turned by 90° inside it, be flipped, trimmed and tinted. It draws itself, or
// hands its quad to the batch node that it or an ancestor sprite was added to.
class CCSprite : public CCNodeRGBA, public CCTextureProtocol {
public:
    static constexpr unsigned kNotPlaced = std::numeric_limits<unsigned>::max();

    CCSprite();
    ~CCSprite() override;

    static CCSprite *create();
    static CCSprite *create(const char *fileName);                // null where the picture cannot be loaded
    static CCSprite *createWithSpriteFrame(CCSpriteFrame *frame); // null for a null frame
    static CCSprite *createWithSpriteFrameName(const char *frameName);

    bool init() override;
    virtual bool initWithTexture(CCTexture2D *texture);
    virtual bool initWithTexture(CCTexture2D *texture, const CCRect &rect);
    virtual bool initWithTexture(CCTexture2D *texture, const CCRect &rect, bool rotated);
    virtual bool initWithSpriteFrame(CCSpriteFrame *frame);
    virtual bool initWithSpriteFrameName(const char *frameName);
    virtual bool initWithFile(const char *fileName);
    virtual bool initWithFile(const char *fileName, const CCRect &rect);

    // What it shows. The texture of a batched sprite is that of its batch node and stays.
    void setTexture(CCTexture2D *texture) override;
    CCTexture2D *getTexture() const override { return m_texture; }
    void setBlendFunc(ccBlendFunc blendFunc) override { m_blendFunc = blendFunc; }
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    virtual void setTextureRect(const CCRect &rect);
    virtual void setTextureRect(const CCRect &rect, bool rotated, const CCSize &untrimmedSize);
    virtual void setVertexRect(const CCRect &rect) { m_rect = rect; }
    const CCRect &getTextureRect() const { return m_rect; }
    bool isTextureRectRotated() const { return m_rectRotated; }
    void setFlipX(bool flip);
    bool isFlipX() const { return m_flipX; }
    void setFlipY(bool flip);
    bool isFlipY() const { return m_flipY; }
    virtual void setDisplayFrame(CCSpriteFrame *frame);
    virtual bool isFrameDisplayed(CCSpriteFrame *frame);
    virtual CCSpriteFrame *displayFrame();
    virtual void setDisplayFrameWithAnimationName(const char *animationName, int frameIndex);
    const CCPoint &getOffsetPosition() const { return m_offsetPosition; }
    const ccV3F_C4B_T2F_Quad &getQuad() const { return m_quad; }

    // Batching
    virtual CCSpriteBatchNode *getBatchNode() const { return m_batchNode; }
    virtual void setBatchNode(CCSpriteBatchNode *batchNode);
    virtual bool isDirty() const { return m_dirty; }
    virtual void setDirty(bool dirty) { m_dirty = dirty; }
    virtual void setReorderChildDirtyRecursively();
    virtual void setDirtyRecursively(bool dirty);
    unsigned getAtlasIndex() const { return m_atlasIndex; }
    void setAtlasIndex(unsigned index) { m_atlasIndex = index; }
    CCTextureAtlas *getTextureAtlas() const { return m_textureAtlas; }
    void setTextureAtlas(CCTextureAtlas *atlas) { m_textureAtlas = atlas; }

    void setVertexZ(float z) override;
    void setVisible(bool visible) override;

    using CCNodeRGBA::addChild;
    void addChild(CCNode *child, int z, int tag) override;
    using CCNodeRGBA::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void reorderChild(CCNode *child, int z) override;
    void sortAllChildren() override;

    void draw() override;
    void updateTransform() override;

    void setOpacity(std::uint8_t opacity) override;
    void updateDisplayedOpacity(std::uint8_t parentOpacity) override;
    void setColor(const ccColor3B &color) override;
    void updateDisplayedColor(const ccColor3B &parentColor) override;
    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }

protected:
    virtual void setTextureCoords(const CCRect &rect);
    virtual void updateBlendFunc();
    void updateColor();
    void markTransformDirty() override;
    // The quad's corners: in the node's own space, or moved and turned by the transform.
    void placeQuad(const CCAffineTransform &transform, float z);

    CCTextureAtlas *m_textureAtlas = nullptr;
    unsigned m_atlasIndex = kNotPlaced;
    CCSpriteBatchNode *m_batchNode = nullptr;
    bool m_dirty = false;          // the quad in the atlas is out of date
    bool m_recursiveDirty = false; // so are those of the sprite children
    bool m_shouldBeHidden = false; // it or an ancestor inside the batch is invisible
    CCAffineTransform m_transformToBatch = CCAffineTransformIdentity;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    StrongRef<CCTexture2D> m_texture;
    CCRect m_rect; // in the texture, in points
    bool m_rectRotated = false;
    CCPoint m_offsetPosition; // lower left corner of the quad inside the content size
    CCPoint m_unflippedOffsetPositionFromCenter;
    ccV3F_C4B_T2F_Quad m_quad{};
    bool m_opacityModifyRGB = false;
    bool m_flipX = false;
    bool m_flipY = false;

private:
    void markDirtyInBatch();
};

} // namespace orvel2d
