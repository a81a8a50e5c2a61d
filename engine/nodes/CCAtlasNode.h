#pragma once

#include "engine/nodes/CCNodeRGBA.h"
#include "engine/nodes/CCTextureProtocol.h"

namespace orvel2d {

class CCTextureAtlas;

// Draws cells of a texture that is cut into a grid, all tinted with its one colour. A class that derives from it fills
// the quads.
class CCAtlasNode : public CCNodeRGBA, public CCTextureProtocol {
public:
    CCAtlasNode();
    ~CCAtlasNode() override;

    // False without a texture or where no cell fits into it; the node then draws nothing.
    bool initWithTexture(CCTexture2D *texture, unsigned itemWidth, unsigned itemHeight, unsigned itemsToRender);
    void calculateMaxItems();
    // The cell size is then one of pixels, not points, from the next calculateMaxItems on.
    void setIgnoreContentScaleFactor(bool ignore) { m_ignoreContentScaleFactor = ignore; }

    virtual CCTextureAtlas *getTextureAtlas() const { return m_textureAtlas; }
    virtual void setTextureAtlas(CCTextureAtlas *atlas);
    void setBlendFunc(ccBlendFunc blendFunc) override { m_blendFunc = blendFunc; }
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    virtual unsigned getQuadsToDraw() const { return m_quadsToDraw; }
    virtual void setQuadsToDraw(unsigned count) { m_quadsToDraw = count; }
    virtual void updateAtlasValues() {}
    CCTexture2D *getTexture() const override;
    void setTexture(CCTexture2D *texture) override;

    void draw() override;
    void setOpacityModifyRGB(bool modify) override { m_opacityModifyRGB = modify; }
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }

protected:
    unsigned m_itemsPerRow = 0;
    unsigned m_itemsPerColumn = 0;
    unsigned m_itemWidth = 0;
    unsigned m_itemHeight = 0;
    StrongRef<CCTextureAtlas> m_textureAtlas;
    bool m_opacityModifyRGB = false; // the picture is premultiplied, so opacity darkens the tint too
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    unsigned m_quadsToDraw = 0;
    bool m_ignoreContentScaleFactor = false;

private:
    void adoptAlphaOf(const CCTexture2D &texture);
};

} // namespace orvel2d
