#pragma once

#include "extensions/controls/CCControl.h"

namespace orvel2d {
class CCSpriteFrame;
class CCString;
} // namespace orvel2d

namespace orvel2d::extension {

class CCScale9Sprite;

// A colour that a dictionary can hold.
class CCColor3bObject : public CCObject {
public:
    explicit CCColor3bObject(const ccColor3B &color) : value(color) {}

    ccColor3B value;
};

// A push button with a title on a nine-slice background. It may have a title, a title colour, a label and a background
// for each state; what a state lacks is that of the normal one. The background fits the title and its margins, or has
// a size of its own.
class CCControlButton : public CCControl {
public:
    CCControlButton();
    ~CCControlButton() override;

    bool init() override;
    // The title is a label of any kind.
    virtual bool initWithLabelAndBackgroundSprite(CCNode *titleLabel, CCScale9Sprite *background);
    virtual bool initWithTitleAndFontNameAndFontSize(const char *title, const char *fontName, float fontSize);
    virtual bool initWithBackgroundSprite(CCScale9Sprite *background);

    void setHighlighted(bool highlighted) override;
    void needsLayout() override;
    bool isPushed() const { return m_pushed; }
    // Takes touches although it or an ancestor is invisible.
    void SetIgnoreVisible(bool ignore) { m_ignoreVisible = ignore; }

    // Of each state
    virtual CCString *getTitleForState(CCControlState state) const;
    virtual void setTitleForState(CCString *title, CCControlState state);
    virtual ccColor3B getTitleColorForState(CCControlState state) const; // white where none is set
    virtual void setTitleColorForState(const ccColor3B &color, CCControlState state);
    virtual CCNode *getTitleLabelForState(CCControlState state) const;
    virtual void setTitleLabelForState(CCNode *label, CCControlState state); // null: it has none of its own
    virtual void setTitleTTFForState(const char *fontName, CCControlState state);
    virtual const char *getTitleTTFForState(CCControlState state) const; // "" for labels of another kind
    virtual void setTitleTTFSizeForState(float size, CCControlState state);
    virtual float getTitleTTFSizeForState(CCControlState state) const;
    virtual void setTitleBMFontForState(const char *fontFile, CCControlState state);
    virtual const char *getTitleBMFontForState(CCControlState state) const;
    virtual CCScale9Sprite *getBackgroundSpriteForState(CCControlState state) const;
    virtual void setBackgroundSpriteForState(CCScale9Sprite *sprite, CCControlState state);
    virtual void setBackgroundSpriteFrameForState(CCSpriteFrame *frame, CCControlState state);

    // Of the present state
    virtual CCString *getCurrentTitle() const { return m_currentTitle; }
    virtual const ccColor3B &getCurrentTitleColor() const { return m_currentTitleColor; }
    virtual CCNode *getTitleLabel() const { return m_titleLabel; }
    virtual void setTitleLabel(CCNode *label);
    virtual CCScale9Sprite *getBackgroundSprite() const { return m_backgroundSprite; }
    virtual void setBackgroundSprite(CCScale9Sprite *sprite);

    // Of all states at once, by state: CCString, CCColor3bObject, labels and CCScale9Sprite. Null: none.
    virtual CCDictionary *getTitleDispatchTable() const { return m_titles; }
    virtual void setTitleDispatchTable(CCDictionary *titles);
    virtual CCDictionary *getTitleColorDispatchTable() const { return m_titleColors; }
    virtual void setTitleColorDispatchTable(CCDictionary *colors);
    virtual CCDictionary *getTitleLabelDispatchTable() const { return m_titleLabels; }
    virtual void setTitleLabelDispatchTable(CCDictionary *labels);
    virtual CCDictionary *getBackgroundSpriteDispatchTable() const { return m_backgroundSprites; }
    virtual void setBackgroundSpriteDispatchTable(CCDictionary *sprites);

    // Size
    virtual const CCSize &getPreferredSize() const { return m_preferredSize; }
    virtual void setPreferredSize(const CCSize &size); // of the background; (0, 0) fits it to the title
    void setAdjustBackgroundImage(bool adjust);
    virtual int getHorizontalMargin() const { return m_marginH; }
    virtual int getVerticalMargin() const { return m_marginV; }
    virtual void setMargins(int horizontal, int vertical);
    virtual const CCPoint &getLabelAnchorPoint() const { return m_labelAnchorPoint; }
    virtual void setLabelAnchorPoint(const CCPoint &anchor);
    virtual bool getZoomOnTouchDown() const { return m_zoomOnTouchDown; }
    virtual void setZoomOnTouchDown(bool zoom) { m_zoomOnTouchDown = zoom; }

    void setOpacity(std::uint8_t opacity) override; // of the backgrounds too
    void setColor(const ccColor3B &color) override;

    bool ccTouchBegan(CCTouch *touch, CCEvent *event) override;
    void ccTouchMoved(CCTouch *touch, CCEvent *event) override;
    void ccTouchEnded(CCTouch *touch, CCEvent *event) override;
    void ccTouchCancelled(CCTouch *touch, CCEvent *event) override;

private:
    void replaceChild(CCDictionary &table, CCNode *child, CCControlState state);
    void replaceChildren(StrongRef<CCDictionary> &table, CCDictionary *children);
    void addPart(CCNode *part);
    void layOutIfCurrent(CCControlState state);
    void endPress(CCControlEvent event);

    StrongRef<CCString> m_currentTitle;
    ccColor3B m_currentTitleColor = ccWHITE;
    bool m_adjustBackgroundImage = false;
    StrongRef<CCNode> m_titleLabel;
    StrongRef<CCScale9Sprite> m_backgroundSprite;
    CCSize m_preferredSize;
    bool m_zoomOnTouchDown = false;
    CCPoint m_labelAnchorPoint;
    bool m_pushed = false;
    bool m_parentInited = false;
    bool m_ignoreVisible = false;
    StrongRef<CCDictionary> m_titles; // all by state
    StrongRef<CCDictionary> m_titleColors;
    StrongRef<CCDictionary> m_titleLabels; // they and the backgrounds are children too, most of them hidden
    StrongRef<CCDictionary> m_backgroundSprites;
    int m_marginV = 2;
    int m_marginH = 8;
};

} // namespace orvel2d::extension
