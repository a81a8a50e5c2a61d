#include "extensions/controls/CCEditBox.h"

#include "extensions/controls/CCScale9Sprite.h"

namespace orvel2d::extension {

static constexpr float kGapAboveKeyboard = 4;

CCEditBox::CCEditBox() = default;

CCEditBox::~CCEditBox() {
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
    m_editBoxImpl->openKeyboard();
}

// Text

void CCEditBox::setDelegate(CCEditBoxDelegate *delegate) {
    m_editBoxImpl->setDelegate(delegate);
}

void CCEditBox::setText(const char *text) {
    if (text)
        m_editBoxImpl->setText(text);
}

const char *CCEditBox::getText() {
    return m_editBoxImpl->getText();
}

void CCEditBox::setPlaceHolder(const char *text) {
    if (text)
        m_editBoxImpl->setPlaceHolder(text);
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
    if (m_fontSize != -1 && !m_fontName.empty())
        m_editBoxImpl->setFont(m_fontName.c_str(), m_fontSize);
}

void CCEditBox::setFontColor(const ccColor3B &color) {
    m_editBoxImpl->setFontColor(color);
}

void CCEditBox::setPlaceholderFontColor(const ccColor3B &color) {
    m_editBoxImpl->setPlaceholderFontColor(color);
}

void CCEditBox::setMaxLength(int length) {
    m_editBoxImpl->setMaxLength(length);
}

void CCEditBox::setReturnType(int type) {
    m_editBoxImpl->setReturnType(type);
}

// The node. Some of these already run while it is being made.

void CCEditBox::setPosition(const CCPoint &position) {
    CCControlButton::setPosition(position);
    if (m_editBoxImpl)
        m_editBoxImpl->setPosition(position);
}

void CCEditBox::setAnchorPoint(const CCPoint &anchor) {
    CCControlButton::setAnchorPoint(anchor);
    if (m_editBoxImpl)
        m_editBoxImpl->setAnchorPoint(anchor);
}

void CCEditBox::setContentSize(const CCSize &size) {
    CCControlButton::setContentSize(size);
    if (m_editBoxImpl)
        m_editBoxImpl->setContentSize(size);
}

void CCEditBox::setVisible(bool visible) {
    CCControlButton::setVisible(visible);
    if (m_editBoxImpl)
        m_editBoxImpl->setVisible(visible);
}

void CCEditBox::visit() {
    m_editBoxImpl->visit(); // first, so that what was typed shows at once
    CCControlButton::visit();
}

void CCEditBox::onEnter() {
    CCControlButton::onEnter();
    m_editBoxImpl->onEnter();
}

void CCEditBox::onExit() {
    CCControlButton::onExit();
    m_editBoxImpl->closeKeyboard();
}

// The keyboard

void CCEditBox::keyboardWillShow(CCIMEKeyboardNotificationInfo &info) {
    if (!m_editBoxImpl)
        return;
    CCRect box =
        CCRectApplyAffineTransform(CCRect(0, 0, m_contentSize.width, m_contentSize.height), nodeToWorldTransform());
    box.origin.y -= kGapAboveKeyboard;
    if (!box.intersectsRect(info.end))
        return;
    m_adjustHeight = info.end.getMaxY() - box.getMinY();
    m_editBoxImpl->doAnimationWhenKeyboardMove(info.duration, m_adjustHeight);
}

void CCEditBox::keyboardWillHide(CCIMEKeyboardNotificationInfo &info) {
    if (m_editBoxImpl)
        m_editBoxImpl->doAnimationWhenKeyboardMove(info.duration, -m_adjustHeight);
}

} // namespace orvel2d::extension
