#pragma once

#include "engine/nodes/CCNodeRGBA.h"

#include <array>

namespace orvel2d {
class CCSprite;
class CCSpriteBatchNode;
class CCSpriteFrame;
} // namespace orvel2d

namespace orvel2d::extension {

// A picture that stretches to any size without spoiling its border. The cap insets cut it into three columns and three
// rows: corners keep their size, edges stretch along the border, the middle stretches both ways. All nine pieces are
// drawn in one call.
//
// The cap insets are (width of the left column, height of the top row, width and height of the middle piece); all 0
// cuts the picture into thirds. A new picture gives the sprite its own size.
class CCScale9Sprite : public CCNodeRGBA {
public:
    CCScale9Sprite();
    ~CCScale9Sprite() override;

    static CCScale9Sprite *create(); // shows nothing yet
    static CCScale9Sprite *create(const char *file);
    static CCScale9Sprite *createWithSpriteFrame(CCSpriteFrame *frame);

    // These may be called again to show another picture. One that cannot be loaded changes nothing, and is no failure.
    bool init() override;
    virtual bool initWithBatchNode(CCSpriteBatchNode *batchNode, const CCRect &rect, bool rotated,
                                   const CCRect &capInsets);
    virtual bool initWithBatchNode(CCSpriteBatchNode *batchNode, const CCRect &rect, const CCRect &capInsets);
    virtual bool initWithFile(const char *file, const CCRect &rect, const CCRect &capInsets);
    virtual bool initWithFile(const char *file, const CCRect &rect);
    virtual bool initWithFile(const CCRect &capInsets, const char *file);
    virtual bool initWithFile(const char *file);
    virtual bool initWithSpriteFrame(CCSpriteFrame *frame, const CCRect &capInsets);
    virtual bool initWithSpriteFrame(CCSpriteFrame *frame);
    virtual bool initWithSpriteFrameName(const char *name, const CCRect &capInsets); // false for an unknown name
    virtual bool initWithSpriteFrameName(const char *name);
    virtual bool updateWithBatchNode(CCSpriteBatchNode *batchNode, const CCRect &rect, bool rotated,
                                     const CCRect &capInsets);
    virtual void setSpriteFrame(CCSpriteFrame *frame);

    virtual CCSize getOriginalSize() const { return m_originalSize; }
    virtual CCSize getPreferredSize() const { return m_preferredSize; }
    virtual void setPreferredSize(const CCSize &size);
    void setContentSize(const CCSize &size) override;

    virtual CCRect getCapInsets() const { return m_capInsets; }
    virtual void setCapInsets(const CCRect &capInsets); // keeps the size
    // The same cuts by their distance from each side.
    virtual float getInsetLeft() const { return m_insetLeft; }
    virtual void setInsetLeft(float inset);
    virtual float getInsetTop() const { return m_insetTop; }
    virtual void setInsetTop(float inset);
    virtual float getInsetRight() const { return m_insetRight; }
    virtual void setInsetRight(float inset);
    virtual float getInsetBottom() const { return m_insetBottom; }
    virtual void setInsetBottom(float inset);

    float getCapsWidth() const { return m_columns[0] + m_columns[2]; } // narrower than this it is drawn inside out

    void visit() override;

    // These are the pieces' colour and opacity; without a picture the setters do nothing. A cascading parent gives its
    // own in their place.
    std::uint8_t getOpacity() const override { return m_opacity; }
    void setOpacity(std::uint8_t opacity) override;
    void updateDisplayedOpacity(std::uint8_t parentOpacity) override;
    const ccColor3B &getColor() const override { return m_color; }
    void setColor(const ccColor3B &color) override;
    void updateDisplayedColor(const ccColor3B &parentColor) override;
    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }

private:
    using Lengths = std::array<float, 3>;

    void cutPieces();
    void updatePositions();
    void updateCapInset();

    CCSize m_originalSize;
    CCSize m_preferredSize;
    CCRect m_capInsets;
    float m_insetLeft = 0;
    float m_insetTop = 0;
    float m_insetRight = 0;
    float m_insetBottom = 0;
    CCRect m_spriteRect; // in the texture
    bool m_spriteFrameRotated = false;
    Lengths m_columns{}; // widths, from the left
    Lengths m_rows{};    // heights, from the top
    bool m_positionsAreDirty = false;
    StrongRef<CCSpriteBatchNode> m_batchNode;
    std::array<std::array<StrongRef<CCSprite>, 3>, 3> m_pieces; // by row and column; the batch node's children
    bool m_opacityModifyRGB = false;
    std::uint8_t m_opacity = 255;
    ccColor3B m_color = ccWHITE;
};

} // namespace orvel2d::extension
