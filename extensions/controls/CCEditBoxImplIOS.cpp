/*
 * Keeps a box's text in the platform's text field and shows it within the scene. While the box is
 * edited, visit moves the field along with the box and copies its picture into a sprite; otherwise
 * showInactiveText copies the text into a label or shows the placeholder. The labels also hold the
 * font and colours, from which updateFieldStyle derives the field's style. initWithSize must come
 * before the setters of looks, text and size, since they use the nodes it makes. The field reports
 * back through callbacks, which pass the news to the delegate.
 */
#include "extensions/controls/CCEditBoxImplIOS.h"

#include "engine/files/textEncoding.h"
#include "engine/labels/CCLabelTTF.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/platform/ios/EAGLView.h"
#include "engine/rendering/CCTexture2D.h"
#include "extensions/controls/CCEditBox.h"
#include "platform/MainQueue.h"

namespace orvel2d::extension {

namespace {

constexpr int kTextZ = 9999;
constexpr int kMostShown =
    160; // characters of one line: no box is wider, and a longer picture may be too large for the GL
constexpr float kLineHeight = 1.5f; // of the font's size
constexpr float kTextInset = 5;
constexpr float kTextStroke = 1.5f; // as labels have it, so that the text doesn't change when its editing begins
constexpr ccColor3B kPlaceHolderColor{166, 166, 166};

CCLabelTTF *addLabel(CCEditBox &box, const ccColor3B &color) {
    CCLabelTTF *label = CCLabelTTF::create();
    // With the anchor at the middle of the left edge, the position set in setContentSize starts
    // the text at the inset and centres it in height.
    label->setAnchorPoint(CCPoint(0, 0.5f));
    label->setHorizontalAlignment(kCCTextAlignmentLeft);
    label->setColor(color);
    box.addChild(label, kTextZ);
    return label;
}

void showInLines(CCLabelTTF &label, const std::string &text, const CCSize &room) {
    label.setDimensions(room);
    label.setString(text.c_str());
}

void showInOneLine(CCLabelTTF &label, const std::string &text, float room) {
    // Without dimensions the label takes the text's natural width, which the texture rectangle
    // then cuts: a text 300 wide in a room of 190 shows its first 190.
    label.setDimensions(CCSizeZero);
    label.setString(std::string(utf8Substring(text, 0, kMostShown)).c_str());
    if (text.empty())
        return;
    const CCSize size = label.getTexture()->getContentSize();
    label.setTextureRect(CCRect(0, 0, std::min(room, size.width), size.height));
}

platform::TextPainter::Color toColor(const ccColor3B &color) {
    return {float(color.r) / 255, float(color.g) / 255, float(color.b) / 255};
}

// Counts as setMaxLength does: "é" is one unit, while a character beyond U+FFFF is two.
int unitsOf(const std::string &text) {
    int length = 0;
    utf8ToUtf16(text.c_str(), &length);
    return length;
}

} // namespace

std::unique_ptr<CCEditBoxImpl> createSystemEditBox(CCEditBox *editBox) {
    return std::make_unique<CCEditBoxImplIOS>(editBox);
}

bool CCEditBoxImplIOS::initWithSize(const CCSize &size) {
    m_label = addLabel(*m_editBox, ccWHITE);
    m_placeHolderLabel = addLabel(*m_editBox, kPlaceHolderColor);
    m_fieldPicture = CCSprite::create();
    m_fieldPicture->setAnchorPoint(CCPointZero);
    m_fieldPicture->setVisible(false);
    m_editBox->addChild(m_fieldPicture, kTextZ);
    // This needs both labels and the sprite, as it restyles the field and refreshes what shows. A
    // box 60 high starts with a font size of 40.
    setFont("", int(size.height * 2 / 3));
    setContentSize(size);
    return true;
}

// Looks

void CCEditBoxImplIOS::setFont(const char *fontName, int fontSize) {
    for (CCLabelTTF *label : {m_label, m_placeHolderLabel}) {
        label->setFontName(fontName);
        label->setFontSize(float(fontSize));
    }
    // The style is read from the label, so the labels must have the new font first.
    updateFieldStyle();
    showInactiveText();
}

void CCEditBoxImplIOS::setFontColor(const ccColor3B &color) {
    m_label->setColor(color);
    updateFieldStyle();
}

void CCEditBoxImplIOS::setPlaceholderFontColor(const ccColor3B &color) {
    m_placeHolderLabel->setColor(color);
    updateFieldStyle();
}

void CCEditBoxImplIOS::setPlaceHolder(const char *text) {
    m_placeHolderLabel->setString(text);
    updateFieldStyle();
}

void CCEditBoxImplIOS::setInputFlag(int flag) {
    constexpr int kPassword = 0;
    if (flag == kPassword)
        m_textField.setSecure(true);
    showInactiveText();
}

// The field writes as the labels do, in the screen's pixels.
void CCEditBoxImplIOS::updateFieldStyle() {
    // At a scale of 2, a font size of 20 becomes 40 pixels, the stroke 3 and the inset 10.
    const float scale = CCEGLView::sharedOpenGLView()->getScaleX();
    platform::TextPainter::Style style;
    style.font = {m_label->getFontName(), int(m_label->getFontSize() * scale)};
    style.fill = toColor(m_label->getColor());
    style.stroke = {style.fill, kTextStroke * scale};
    m_textField.setStyle(style);
    m_textField.setInset(kTextInset * scale);
    m_textField.setPlaceholder(m_placeHolderLabel->getString(), toColor(m_placeHolderLabel->getColor()));
}

void CCEditBoxImplIOS::showInactiveText() {
    const std::string &text = m_textField.text();
    std::string shown = text;
    if (m_textField.isSecure()) {
        shown.clear();
        for (std::size_t i = 0; i < text.size(); ++i)
            shown += "●";
    }
    const CCSize box = m_editBox->getContentSize();
    // A box of 200 by 100 leaves a room of 190 by 90. With a font size of 20 two lines need 60, so
    // the text wraps; a box 60 high leaves only 50 and gets one line.
    const CCSize room(std::max(box.width - 2 * kTextInset, 0.0f), box.height - 2 * kTextInset);
    if (room.width > 0 && room.height > 2 * kLineHeight * m_label->getFontSize())
        showInLines(*m_label, shown, room);
    else
        showInOneLine(*m_label, shown, room.width);
    // Just one of the three nodes is visible: the picture while editing, else the label or,
    // without text, the placeholder.
    m_label->setVisible(!isEditing() && !text.empty());
    m_placeHolderLabel->setVisible(!isEditing() && text.empty());
    m_fieldPicture->setVisible(isEditing());
}

void CCEditBoxImplIOS::setContentSize(const CCSize &size) {
    for (CCLabelTTF *label : {m_label, m_placeHolderLabel})
        label->setPosition(CCPoint(kTextInset, size.height / 2));
    adjustTextFieldPosition();
    showInactiveText();
}

// The field lies over the box, on a screen whose pixels count from the top left corner.
void CCEditBoxImplIOS::adjustTextFieldPosition() {
    const CCEGLView *view = CCEGLView::sharedOpenGLView();
    const CCSize size = m_editBox->getContentSize();
    const CCRect box =
        CCRectApplyAffineTransform(CCRect(0, 0, size.width, size.height), m_editBox->nodeToWorldTransform());
    // The scene counts y upwards, so the box's top edge is taken from the frame's height: with a
    // frame of 960, a scale of 2, no offset and a top edge at 400, the field starts 160 pixels
    // from the top.
    const CCPoint &corner = view->getViewPortRect().origin;
    m_textField.setFrame({box.getMinX() * view->getScaleX() + corner.x,
                          view->getFrameSize().height - (box.getMaxY() * view->getScaleY() + corner.y),
                          size.width * view->getScaleX(), size.height * view->getScaleY()});
}

void CCEditBoxImplIOS::onEnter() {
    adjustTextFieldPosition();
}

void CCEditBoxImplIOS::visit() {
    if (!isEditing())
        return;
    adjustTextFieldPosition();
    drawField();
}

void CCEditBoxImplIOS::drawField() {
    const std::optional<platform::Picture> picture = m_textField.repaint();
    // Without a new picture the sprite keeps the one it has.
    if (!picture)
        return;
    const CCSize size(float(picture->width), float(picture->height));
    const auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithData(picture->pixels.data(), kCCTexture2DPixelFormat_RGBA8888, unsigned(picture->width),
                          unsigned(picture->height), size);
    m_fieldPicture->setTexture(texture);
    m_fieldPicture->setTextureRect(CCRect(0, 0, size.width, size.height));
    m_fieldPicture->setBlendFunc(kBlendPremultiplied);
    const CCEGLView *view = CCEGLView::sharedOpenGLView();
    // The picture is in screen pixels and the sprite in scene units, so at a scale of 2 a picture
    // 400 wide covers 200.
    m_fieldPicture->setScale(1 / view->getScaleX(), 1 / view->getScaleY());
}

// Editing

void CCEditBoxImplIOS::setText(const char *text) {
    m_textField.setText(text);
    showInactiveText();
}

void CCEditBoxImplIOS::openKeyboard() {
    // Outside editing visit doesn't follow the box, so the frame may be out of date here.
    adjustTextFieldPosition();
    m_textField.beginEditing();
}

void CCEditBoxImplIOS::doAnimationWhenKeyboardMove(float duration, float distance) {
    EAGLView *view = EAGLView::sharedEGLView();
    // Keyboard notices reach other boxes too, so only the edited one may move the view up. The way
    // back is open to a box whose editing is already over.
    if (view && (isEditing() || distance < 0))
        view->doAnimationWhenKeyboardMoveWithDuration(duration, distance);
}

bool CCEditBoxImplIOS::shouldChangeTo(const std::string &text) {
    const int length = unitsOf(text);
    // A shorter text passes even above the limit, so that a text of 8 units under a limit of 5 can
    // still be deleted step by step.
    return m_maxTextLength < 0 || length <= m_maxTextLength || length < unitsOf(m_textField.text());
}

// The delegate may close the box's screen, and the text field that has called goes on after that.
void CCEditBoxImplIOS::keepAlive() {
    // The pair leaves the count as it was but puts off the release until the autorelease pool is
    // drained. A delegate that is no CCObject can't be held this way.
    m_editBox->retain();
    m_editBox->autorelease();
    if (auto *delegate = dynamic_cast<CCObject *>(m_delegate)) {
        delegate->retain();
        delegate->autorelease();
    }
}

void CCEditBoxImplIOS::didBeginEditing() {
    keepAlive();
    showInactiveText();
    // Draws at once, so that the sprite just made visible doesn't have to wait for the next visit.
    drawField();
    const EAGLView *view = EAGLView::sharedEGLView();
    if (view && view->isKeyboardShown()) {
        // Runs after this callback has returned, and looks the view up again because it may be
        // gone by then.
        platform::MainQueue::post([] {
            if (EAGLView *view = EAGLView::sharedEGLView())
                view->doAnimationWhenAnotherEditBeClicked();
        });
    }
    if (m_delegate)
        m_delegate->editBoxEditingDidBegin(m_editBox);
}

void CCEditBoxImplIOS::textChanged() {
    keepAlive();
    if (m_delegate)
        m_delegate->editBoxTextChanged(m_editBox, m_textField.text());
}

void CCEditBoxImplIOS::didEndEditing() {
    keepAlive();
    if (m_delegate)
        m_delegate->editBoxEditingDidEnd(m_editBox);
    // Asked again, because the delegate may have taken itself off during the call before.
    if (m_delegate)
        m_delegate->editBoxReturn(m_editBox);
    // The label was not updated during typing and takes over the final text here.
    showInactiveText();
}

void CCEditBoxImplIOS::didPressReturn() {
    keepAlive();
    if (m_delegate)
        m_delegate->editBoxReturnKey(m_editBox);
}

} // namespace orvel2d::extension
