#pragma once

#include "engine/nodes/CCNode.h"
#include "engine/nodes/CCTextureProtocol.h"

namespace orvel2d {

class CCSprite;
class CCTextureAtlas;

// Draws all sprites below it, which share one texture, in one call. Their quads lie in its atlas in drawing order; a
// sprite that did not change costs nothing to draw again.
class CCSpriteBatchNode : public CCNode, public CCTextureProtocol {
public:
    CCSpriteBatchNode();
    ~CCSpriteBatchNode() override;

    static CCSpriteBatchNode *createWithTexture(CCTexture2D *texture, unsigned capacity);
    static CCSpriteBatchNode *create(const char *fileName, unsigned capacity); // null without its picture
    bool init() override;
    bool initWithTexture(CCTexture2D *texture, unsigned capacity);

    CCTexture2D *getTexture() const override;
    void setTexture(CCTexture2D *texture) override;
    void setBlendFunc(ccBlendFunc blendFunc) override { m_blendFunc = blendFunc; }
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    CCTextureAtlas *getTextureAtlas() const { return m_textureAtlas; }
    CCArray *getDescendants() const { return m_descendants; }

    // Takes sprites of its own texture only.
    using CCNode::addChild;
    void addChild(CCNode *child, int z, int tag) override;
    using CCNode::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void sortAllChildren() override;
    void draw() override;
    void visit() override;

    // For the sprites in it.
    bool accepts(CCNode *child) const;
    void appendChild(CCSprite *sprite);
    void removeSpriteFromAtlas(CCSprite *sprite);
    void reorderBatch(bool reorder) { m_reorderChildDirty = reorder; }
    // Places a sprite's quad without making the sprite a descendant.
    void insertQuadFromSprite(CCSprite *sprite, unsigned index);

protected:
    StrongRef<CCTextureAtlas> m_textureAtlas;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    StrongRef<CCArray> m_descendants; // every sprite of the batch, at its atlas index

private:
    void freeSprites();
    bool makeRoomForQuad();
    CCSprite *descendantAt(unsigned index) const;
    void updateAtlasIndex(CCSprite *sprite, unsigned &index);
    void placeInAtlas(CCSprite *sprite, unsigned index);
};

} // namespace orvel2d
