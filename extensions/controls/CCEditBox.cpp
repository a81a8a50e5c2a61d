/*
 * Lets a button take typed text by handing its text, font, limits and keyboard to an editor from
 * createSystemEditBox. Calls pass through tellEditor, which drops them while there is no editor,
 * so a text or colour set before initWithSizeAndBackgroundSprite is lost. Changes to the node go
 * to the button first, because the editor may read the new state back from the box. Keyboard
 * notices become a distance by which the editor is asked to move the view.
 */
#include "extensions/controls/CCEditBox.h"

#include "extensions/controls/CCScale9Sprite.h"

namespace orvel2d::extension {

static constexpr float kGapAboveKeyboard = 4;

CCEditBox::CCEditBox() = default;

CCEditBox::~CCEditBox() {
    // The move leaves the member null before the editor dies at the end of this body, so a
    // keyboardWillHide that comes meanwhile finds no editor and does nothing.
    const auto unlinked = std::move(m_editBoxImpl); // it may close the keyboard, which every box hears of
}

CCEditBox *CCEditBox::create(const CCSize &size, CCScale9Sprite *normal, CCScale9Sprite *highlighted,
                             CCScale9Sprite *disabled) {
    auto *box = createWith<CCEditBox>(&CCEditBox::initWithSizeAndBackgroundSprite, size, normal);
    if (box && highlighted)
        box->setBackgroundSpriteForState(highlighted, CCControlStateHighlighted);
    if (box && disabled)
        box->setBackgroundSpriteForState(disabled, CCControlStateDisabled);
    return box;
}

bool CCEditBox::initWithSizeAndBackgroundSprite(const CCSize &size, CCScale9Sprite *background) {
    if (!initWithBackgroundSprite(background))
        return false;
    // The button must be ready by now, as the editor may add children to it in initWithSize. The
    // setters below then reach both.
    m_editBoxImpl = createSystemEditBox(this);
    m_editBoxImpl->initWithSize(size);
    setZoomOnTouchDown(false);
    setPreferredSize(size);
    setPosition(CCPointZero);
    addTargetWithActionForControlEvents(this, controlevent_selector(CCEditBox::touchUpInsideAction),
                                        CCControlEventTouchUpInside);
    return true;
}

void CCEditBox::touchUpInsideAction(CCObject *, CCControlEvent) {
    tellEditor(&CCEditBoxImpl::openKeyboard);
}

// Text

void CCEditBox::setDelegate(CCEditBoxDelegate *delegate) {
    tellEditor(&CCEditBoxImpl::setDelegate, delegate);
}

void CCEditBox::setText(const char *text) {
    if (text)
        tellEditor(&CCEditBoxImpl::setText, text);
}

const char *CCEditBox::getText() {
    return m_editBoxImpl ? m_editBoxImpl->getText() : "";
}

void CCEditBox::setPlaceHolder(const char *text) {
    if (text)
        tellEditor(&CCEditBoxImpl::setPlaceHolder, text);
}

void CCEditBox::setFontName(const char *name) {
    m_fontName = name;
    applyFont();
}

void CCEditBox::setFontSize(int size) {
    m_fontSize = size;
    applyFont();
}

void CCEditBox::applyFont() {
    // Name and size may come in either order: a name alone changes nothing yet, and a later size
    // of 20 sends both. -1 marks a size not yet given.
    if (m_fontSize != -1 && !m_fontName.empty())
        tellEditor(&CCEditBoxImpl::setFont, m_fontName.c_str(), m_fontSize);
}

void CCEditBox::setFontColor(const ccColor3B &color) {
    tellEditor(&CCEditBoxImpl::setFontColor, color);
}

void CCEditBox::setPlaceholderFontColor(const ccColor3B &color) {
    tellEditor(&CCEditBoxImpl::setPlaceholderFontColor, color);
}

void CCEditBox::setMaxLength(int length) {
    tellEditor(&CCEditBoxImpl::setMaxLength, length);
}

void CCEditBox::setReturnType(int type) {
    tellEditor(&CCEditBoxImpl::setReturnType, type);
}

// The node

void CCEditBox::setPosition(const CCPoint &position) {
    CCControlButton::setPosition(position);
    tellEditor(&CCEditBoxImpl::setPosition, position);
}

void CCEditBox::setAnchorPoint(const CCPoint &anchor) {
    CCControlButton::setAnchorPoint(anchor);
    tellEditor(&CCEditBoxImpl::setAnchorPoint, anchor);
}

void CCEditBox::setContentSize(const CCSize &size) {
    CCControlButton::setContentSize(size);
    // The iOS editor lays out its text from the box's own content size, so the button must have
    // taken the new size already.
    tellEditor(&CCEditBoxImpl::setContentSize, size);
}

void CCEditBox::setVisible(bool visible) {
    CCControlButton::setVisible(visible);
    tellEditor(&CCEditBoxImpl::setVisible, visible);
}

void CCEditBox::visit() {
    tellEditor(&CCEditBoxImpl::visit); // first, so that what was typed shows at once
    CCControlButton::visit();
}

void CCEditBox::onEnter() {
    CCControlButton::onEnter();
    tellEditor(&CCEditBoxImpl::onEnter);
}

void CCEditBox::onExit() {
    CCControlButton::onExit();
    tellEditor(&CCEditBoxImpl::closeKeyboard);
}

// The keyboard

void CCEditBox::keyboardWillShow(CCIMEKeyboardNotificationInfo &info) {
    if (!m_editBoxImpl)
        return;
    CCRect box =
        CCRectApplyAffineTransform(CCRect(0, 0, m_contentSize.width, m_contentSize.height), nodeToWorldTransform());
    // Lowering the bottom edge builds the gap into the distance: with the keyboard's top at 200
    // and the box's bottom at 150, the edge counts as 146, the view moves by 54 and the box ends
    // at 204.
    box.origin.y -= kGapAboveKeyboard;
    if (!box.intersectsRect(info.end))
        return;
    m_adjustHeight = info.end.getMaxY() - box.getMinY();
    m_editBoxImpl->doAnimationWhenKeyboardMove(info.duration, m_adjustHeight);
}

void CCEditBox::keyboardWillHide(CCIMEKeyboardNotificationInfo &info) {
    // The negative distance undoes the move that keyboardWillShow asked for.
    tellEditor(&CCEditBoxImpl::doAnimationWhenKeyboardMove, info.duration, -m_adjustHeight);
}

} // namespace orvel2d::extension
