/*
 * Shows the title label and background of the current state, sized to fit each other, and turns
 * touches into control events. Titles, colours, labels and sprites lie in four tables by state,
 * and a state without an entry borrows the normal one's. The labels and sprites of all states are
 * children at once, hidden but for the pair that needsLayout picks. A touch sets the highlight,
 * which changes m_state and lays out, and then sends its event. The tables are made by
 * initWithLabelAndBackgroundSprite, where the other init methods end.
 */
#include "extensions/controls/CCControlButton.h"

#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/labels/CCLabelBMFont.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/controls/CCScale9Sprite.h"

namespace orvel2d::extension {

namespace {

// Tag by which setHighlighted finds a zoom still running. The number is too large for a signed
// int, hence the cast.
constexpr int kZoomAction = int(0xCCCB0001);
constexpr float kZoomSeconds = 0.05f;
constexpr float kZoom = 1.1f;
constexpr float kDefaultFontSize = 12;
constexpr int kTitleZ = 1;

// What a state has, else what the normal one has.
template <class T>
T *find(const CCDictionary *table, CCControlState state) {
    if (!table)
        return nullptr;
    if (CCObject *own = table->objectForKey(std::intptr_t(state)))
        return static_cast<T *>(own);
    return static_cast<T *>(table->objectForKey(std::intptr_t(CCControlStateNormal)));
}

const char *textOf(const CCString *title) {
    return title ? title->getCString() : "";
}

CCRect CCRectUnion(const CCRect &one, const CCRect &other) {
    const float x = std::min(one.getMinX(), other.getMinX()), y = std::min(one.getMinY(), other.getMinY());
    return {x, y, std::max(one.getMaxX(), other.getMaxX()) - x, std::max(one.getMaxY(), other.getMaxY()) - y};
}

} // namespace

CCControlButton::CCControlButton() = default;
CCControlButton::~CCControlButton() = default;

bool CCControlButton::init() {
    return initWithTitleAndFontNameAndFontSize("", "Helvetica", kDefaultFontSize);
}

bool CCControlButton::initWithTitleAndFontNameAndFontSize(const char *title, const char *fontName, float fontSize) {
    return initWithLabelAndBackgroundSprite(CCLabelTTF::create(title, fontName, fontSize), CCScale9Sprite::create());
}

bool CCControlButton::initWithBackgroundSprite(CCScale9Sprite *background) {
    return initWithLabelAndBackgroundSprite(CCLabelTTF::create("", "Arial", 30), background);
}

bool CCControlButton::initWithLabelAndBackgroundSprite(CCNode *titleLabel, CCScale9Sprite *background) {
    if (!CCControl::init())
        return false;
    // From here on needsLayout does its work. The tables must follow before the next setter, as
    // setPreferredSize, setOpacity and setColor walk through the sprites.
    m_parentInited = true;
    for (StrongRef<CCDictionary> *table : {&m_titles, &m_titleColors, &m_titleLabels, &m_backgroundSprites})
        *table = CCDictionary::create();
    setTouchEnabled(true);
    m_pushed = false;
    m_zoomOnTouchDown = true;
    setPreferredSize(CCSizeZero);
    setIgnoreAnchorPointForPosition(false);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    setColor(ccWHITE);
    setOpacity(255);
    setOpacityModifyRGB(true);

    const auto *label = dynamic_cast<CCLabelProtocol *>(titleLabel);
    // The label's text and colour are entered first, because the layout writes the state's title
    // and colour onto the label; without a colour entry it would turn white.
    setTitleForState(CCString::create(label ? label->getString() : ""), CCControlStateNormal);
    if (const auto *colored = dynamic_cast<CCRGBAProtocol *>(titleLabel))
        setTitleColorForState(colored->getColor(), CCControlStateNormal);
    setTitleLabelForState(titleLabel, CCControlStateNormal);
    setBackgroundSpriteForState(background, CCControlStateNormal);
    setLabelAnchorPoint(CCPoint(0.5f, 0.5f));
    // Setting the anchor does not lay out by itself, though the label's box depends on it.
    needsLayout();
    return true;
}

// Layout

void CCControlButton::needsLayout() {
    if (!m_parentInited)
        return;
    if (m_titleLabel)
        m_titleLabel->setVisible(false);
    if (m_backgroundSprite)
        m_backgroundSprite->setVisible(false);

    m_currentTitle = getTitleForState(m_state);
    m_currentTitleColor = getTitleColorForState(m_state);
    m_titleLabel = getTitleLabelForState(m_state);
    m_backgroundSprite = getBackgroundSpriteForState(m_state);
    if (auto *label = dynamic_cast<CCLabelProtocol *>(m_titleLabel.get()); label && m_currentTitle)
        label->setString(m_currentTitle->getCString());
    if (auto *colored = dynamic_cast<CCRGBAProtocol *>(m_titleLabel.get()))
        colored->setColor(m_currentTitleColor);
    // addPart centred the anchor of the label, so the button's own setting is put on the one now
    // shown.
    setLabelAnchorPoint(m_labelAnchorPoint);

    const CCSize title = m_titleLabel ? m_titleLabel->boundingBox().size : CCSizeZero;
    if (m_backgroundSprite) {
        // The margins count on both sides: a title of 80 by 20 with margins 8 and 2 gives 96 by
        // 24.
        CCSize size(title.width + 2 * float(m_marginH), title.height + 2 * float(m_marginV));
        if (!m_adjustBackgroundImage) {
            size = m_backgroundSprite->getPreferredSize();
            // A side without a preferred length takes the title's: 120 by 0 with a title of 80 by
            // 20 gives 120 by 20.
            size = CCSize(size.width > 0 ? size.width : title.width, size.height > 0 ? size.height : title.height);
        }
        m_backgroundSprite->setContentSize(size);
    }

    // Both on one point, the button is as large as the two together.
    const std::array<CCNode *, 2> parts{m_titleLabel, m_backgroundSprite};
    // With centred anchors, a title of 80 by 20 and a background of 96 by 24 lie around the
    // origin, the box is 96 by 24, and both then move to (48, 12), its middle.
    CCRect box;
    for (CCNode *part : parts) {
        if (!part)
            continue;
        part->setPosition(CCPointZero);
        box = CCRectUnion(box, part->boundingBox());
    }
    setContentSize(box.size);
    for (CCNode *part : parts) {
        if (!part)
            continue;
        part->setPosition(CCPoint(box.size.width / 2, box.size.height / 2));
        part->setVisible(true);
    }
}

void CCControlButton::layOutIfCurrent(CCControlState state) {
    if (state == m_state)
        needsLayout();
}

void CCControlButton::setPreferredSize(const CCSize &size) {
    // A size of zero both ways means that the background follows the title. Any other is given to
    // the sprites of all states, and kept for those that addPart brings later.
    m_adjustBackgroundImage = size.width == 0 && size.height == 0;
    if (!m_adjustBackgroundImage)
        for (CCDictElement *entry : *m_backgroundSprites)
            static_cast<CCScale9Sprite *>(entry->getObject())->setPreferredSize(size);
    m_preferredSize = size;
    needsLayout();
}

void CCControlButton::setAdjustBackgroundImage(bool adjust) {
    m_adjustBackgroundImage = adjust;
    needsLayout();
}

void CCControlButton::setMargins(int horizontal, int vertical) {
    m_marginH = horizontal;
    m_marginV = vertical;
    needsLayout();
}

void CCControlButton::setLabelAnchorPoint(const CCPoint &anchor) {
    m_labelAnchorPoint = anchor;
    if (m_titleLabel)
        m_titleLabel->setAnchorPoint(anchor);
}

// States

void CCControlButton::setHighlighted(bool highlighted) {
    // Highlighted goes before disabled. The state is set ahead of the base's setHighlighted, which
    // lays out by it.
    m_state = highlighted ? CCControlStateHighlighted : isEnabled() ? CCControlStateNormal : CCControlStateDisabled;
    CCControl::setHighlighted(highlighted);
    // A finger that leaves and returns within 0.05 seconds would otherwise leave two zooms pulling
    // at the scale.
    stopActionByTag(kZoomAction);
    if (!m_zoomOnTouchDown)
        return;
    // CCScaleTo goes to an absolute scale, so a zoom that replaces one cut short still ends at 1
    // or 1.1. A disabled or selected button goes to 1.
    CCAction *zoom = CCScaleTo::create(kZoomSeconds, highlighted && isEnabled() && !isSelected() ? kZoom : 1);
    zoom->setTag(kZoomAction);
    runAction(zoom);
}

CCString *CCControlButton::getTitleForState(CCControlState state) const {
    return find<CCString>(m_titles, state);
}

void CCControlButton::setTitleForState(CCString *title, CCControlState state) {
    m_titles->removeObjectForKey(std::intptr_t(state));
    if (title)
        m_titles->setObject(title, std::intptr_t(state));
    layOutIfCurrent(state);
}

ccColor3B CCControlButton::getTitleColorForState(CCControlState state) const {
    const auto *color = find<CCColor3bObject>(m_titleColors, state);
    return color ? color->value : ccWHITE;
}

void CCControlButton::setTitleColorForState(const ccColor3B &color, CCControlState state) {
    m_titleColors->setObject(StrongRef<CCObject>::adopt(new CCColor3bObject(color)), std::intptr_t(state));
    layOutIfCurrent(state);
}

CCNode *CCControlButton::getTitleLabelForState(CCControlState state) const {
    return find<CCNode>(m_titleLabels, state);
}

void CCControlButton::setTitleLabelForState(CCNode *label, CCControlState state) {
    replaceChild(*m_titleLabels, label, state);
    layOutIfCurrent(state);
}

CCScale9Sprite *CCControlButton::getBackgroundSpriteForState(CCControlState state) const {
    return find<CCScale9Sprite>(m_backgroundSprites, state);
}

void CCControlButton::setBackgroundSpriteForState(CCScale9Sprite *sprite, CCControlState state) {
    replaceChild(*m_backgroundSprites, sprite, state);
    layOutIfCurrent(state);
}

// What is shown already stays, also where it is the normal state's.

void CCControlButton::setTitleLabel(CCNode *label) {
    // Otherwise a highlighted button that shows the normal label would enter the same node for the
    // highlighted state and add it as a child twice.
    if (label != m_titleLabel)
        setTitleLabelForState(label, m_state);
}

void CCControlButton::setBackgroundSprite(CCScale9Sprite *sprite) {
    if (sprite != m_backgroundSprite)
        setBackgroundSpriteForState(sprite, m_state);
}

void CCControlButton::setBackgroundSpriteFrameForState(CCSpriteFrame *frame, CCControlState state) {
    setBackgroundSpriteForState(CCScale9Sprite::createWithSpriteFrame(frame), state);
}

void CCControlButton::replaceChild(CCDictionary &table, CCNode *child, CCControlState state) {
    // The child may be the very node that is taken out below; this reference keeps it alive until
    // it is entered again.
    const StrongRef<CCNode> kept = child;
    if (auto *old = static_cast<CCNode *>(table.objectForKey(std::intptr_t(state))))
        removeChild(old, true);
    table.removeObjectForKey(std::intptr_t(state));
    if (!child)
        return;
    table.setObject(child, std::intptr_t(state));
    addPart(child);
}

void CCControlButton::addPart(CCNode *part) {
    part->setVisible(false);
    part->setAnchorPoint(CCPoint(0.5f, 0.5f));
    auto *background = dynamic_cast<CCScale9Sprite *>(part);
    addChild(part, background ? background->getZOrder() : kTitleZ);
    if (background && (m_preferredSize.width != 0 || m_preferredSize.height != 0))
        background->setPreferredSize(m_preferredSize);
}

// Whole tables

void CCControlButton::setTitleDispatchTable(CCDictionary *titles) {
    // The button shares the caller's dictionary and does not copy it. Null becomes an empty table,
    // since the setters use it unchecked.
    m_titles = titles ? titles : CCDictionary::create();
    needsLayout();
}

void CCControlButton::setTitleColorDispatchTable(CCDictionary *colors) {
    m_titleColors = colors ? colors : CCDictionary::create();
    needsLayout();
}

void CCControlButton::setTitleLabelDispatchTable(CCDictionary *labels) {
    replaceChildren(m_titleLabels, labels);
}

void CCControlButton::setBackgroundSpriteDispatchTable(CCDictionary *sprites) {
    replaceChildren(m_backgroundSprites, sprites);
}

void CCControlButton::replaceChildren(StrongRef<CCDictionary> &table, CCDictionary *children) {
    // The old table lives until its nodes are out. The order also suits a table set again or one
    // that shares nodes with the old: they are removed and then added anew.
    const StrongRef<CCDictionary> old = std::exchange(table, children ? children : CCDictionary::create());
    for (CCDictElement *entry : *old)
        removeChild(static_cast<CCNode *>(entry->getObject()), true);
    for (CCDictElement *entry : *table)
        addPart(static_cast<CCNode *>(entry->getObject()));
    needsLayout();
}

// Fonts

void CCControlButton::setTitleTTFForState(const char *fontName, CCControlState state) {
    // The new label starts at size 12 whatever the old one had, so a size is set after the font.
    setTitleLabelForState(CCLabelTTF::create(textOf(getTitleForState(state)), fontName, kDefaultFontSize), state);
}

const char *CCControlButton::getTitleTTFForState(CCControlState state) const {
    const auto *label = dynamic_cast<CCLabelTTF *>(getTitleLabelForState(state));
    return label ? label->getFontName() : "";
}

void CCControlButton::setTitleTTFSizeForState(float size, CCControlState state) {
    // A state without a label of its own gets the normal one here, whose size then changes for
    // each state that borrows it.
    if (auto *label = dynamic_cast<CCLabelTTF *>(getTitleLabelForState(state)))
        label->setFontSize(size);
}

float CCControlButton::getTitleTTFSizeForState(CCControlState state) const {
    const auto *label = dynamic_cast<CCLabelTTF *>(getTitleLabelForState(state));
    return label ? label->getFontSize() : 0;
}

void CCControlButton::setTitleBMFontForState(const char *fontFile, CCControlState state) {
    if (CCLabelBMFont *label = CCLabelBMFont::create(textOf(getTitleForState(state)), fontFile))
        setTitleLabelForState(label, state);
}

const char *CCControlButton::getTitleBMFontForState(CCControlState state) const {
    const auto *label = dynamic_cast<CCLabelBMFont *>(getTitleLabelForState(state));
    return label ? label->getFntFile() : "";
}

// Colour

void CCControlButton::setOpacity(std::uint8_t opacity) {
    CCControl::setOpacity(opacity);
    for (CCDictElement *entry : *m_backgroundSprites)
        static_cast<CCScale9Sprite *>(entry->getObject())->setOpacity(opacity);
}

void CCControlButton::setColor(const ccColor3B &color) {
    CCControl::setColor(color);
    for (CCDictElement *entry : *m_backgroundSprites)
        static_cast<CCScale9Sprite *>(entry->getObject())->setColor(color);
}

// Touches

bool CCControlButton::ccTouchBegan(CCTouch *touch, CCEvent *) {
    // False turns the touch down: nothing is pressed and no event is sent. m_ignoreVisible lets a
    // hidden button be pressed.
    if (!isRunning() || !isEnabled() || !isTouchInside(touch) ||
        !(m_ignoreVisible || (isVisible() && hasVisibleParents())))
        return false;
    m_pushed = true;
    setHighlighted(true);
    sendActionsForControlEvents(CCControlEventTouchDown);
    return true;
}

void CCControlButton::ccTouchMoved(CCTouch *touch, CCEvent *) {
    // A button disabled or selected during the press loses its highlight and sends no drag events.
    // The check of isHighlighted spares a new zoom and layout at each move.
    if (!isEnabled() || !isPushed() || isSelected()) {
        if (isHighlighted())
            setHighlighted(false);
        return;
    }
    // The highlight serves as the memory of where the finger was, so it is read before it changes.
    // From inside to outside, further out and back in, the events are DragExit, DragOutside and
    // DragEnter.
    const bool isInside = isTouchInside(touch), wasInside = isHighlighted();
    if (isInside != wasInside)
        setHighlighted(isInside);
    if (isInside)
        sendActionsForControlEvents(wasInside ? CCControlEventTouchDragInside : CCControlEventTouchDragEnter);
    else
        sendActionsForControlEvents(wasInside ? CCControlEventTouchDragExit : CCControlEventTouchDragOutside);
}

void CCControlButton::ccTouchEnded(CCTouch *touch, CCEvent *) {
    endPress(isTouchInside(touch) ? CCControlEventTouchUpInside : CCControlEventTouchUpOutside);
}

void CCControlButton::ccTouchCancelled(CCTouch *, CCEvent *) {
    endPress(CCControlEventTouchCancel);
}

void CCControlButton::endPress(CCControlEvent event) {
    // The press is over before the event goes out, so a handler sees the button released. Sending
    // is last because a handler may let go of the button, which sendActionsForControlEvents keeps
    // only for its own run.
    m_pushed = false;
    setHighlighted(false);
    sendActionsForControlEvents(event);
}

} // namespace orvel2d::extension
