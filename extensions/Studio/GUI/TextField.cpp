/*
 * Text typed by the player passes through two layers. UICCTextField cuts and masks it, and as its
 * own delegate raises a flag for each kind of event. TextField looks at these flags once per
 * update, calls its listener for those that are up, lowers them and fits the widget to changed
 * text. Setters that affect the limit or the mask go back through setText, so that the present
 * text obeys them at once.
 */
#include "extensions/Studio/GUI/TextField.h"

#include "engine/files/textEncoding.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("TextField", &TextField::createInstance);

} // namespace

// The text

UICCTextField *UICCTextField::create(const char *placeHolder, const char *fontName, float fontSize) {
    using Init = bool (UICCTextField::*)(const char *, const char *, float);
    // The alias selects the initWithString that takes text, font name and size. The text starts
    // empty, and a null placeholder is simply not set.
    auto *field = createWith<UICCTextField, Init>(&UICCTextField::initWithString, "", fontName, fontSize);
    if (field && placeHolder)
        field->setPlaceHolder(placeHolder);
    return field;
}

void UICCTextField::onEnter() {
    CCTextFieldTTF::onEnter();
    setDelegate(this);
}

void UICCTextField::insertText(const char *text, int length) {
    std::string_view typed(text, std::size_t(length));
    // A lone line break skips the cut, so the return key still gets through when the text is full.
    // Other input is cut to the room that is left: with a maximum of 5 and 3 characters present,
    // "abcd" becomes "ab".
    if (typed != "\n") {
        if (m_maxLengthEnabled)
            typed = utf8Substring(typed, 0, m_maxLength - getCharCount());
        if (typed.empty())
            return;
    }
    CCTextFieldTTF::insertText(typed.data(), int(typed.size()));
    // The base class works with the plain text, so the mask is put on again after each change. An
    // empty text is left alone, as masking it would blank the label, placeholder included.
    if (m_passwordEnabled && getCharCount() > 0)
        setPasswordText(getString());
}

void UICCTextField::deleteBackward() {
    CCTextFieldTTF::deleteBackward();
    if (m_passwordEnabled && getCharCount() > 0)
        setPasswordText(getString());
}

// False lets the keyboard attach; the delegate method only takes note. Detaching and deleting work
// the same way.
bool UICCTextField::onTextFieldAttachWithIME(CCTextFieldTTF *) {
    m_attached = true;
    return false;
}

bool UICCTextField::onTextFieldDetachWithIME(CCTextFieldTTF *) {
    m_detached = true;
    return false;
}

bool UICCTextField::onTextFieldInsertText(CCTextFieldTTF *, const char *text, int length) {
    if (std::string_view(text, std::size_t(length)) == "\n")
        return false;
    // Raised before the limit is checked, so it goes up even if the true below refuses the text.
    // In password mode setText arrives here too, through insertText.
    m_inserted = true;
    return m_maxLengthEnabled && getCharCount() >= m_maxLength;
}

bool UICCTextField::onTextFieldDeleteBackward(CCTextFieldTTF *, const char *, int) {
    m_deleted = true;
    return false;
}

void UICCTextField::setPasswordStyleText(const char *text) {
    // The text must not be null. Checking for a single byte keeps the stored style at one
    // character, which setPasswordText relies on when it reads the first.
    if (std::strlen(text) == 1 && *text >= '!' && *text <= '~')
        m_passwordStyleText = text;
}

void UICCTextField::setPasswordText(const char *text) {
    // Counts characters, not bytes: "né" has three bytes but is shown as two mask characters.
    int count = countUtf8Chars(text);
    if (m_maxLengthEnabled)
        count = std::min(count, m_maxLength);
    const std::string shown(std::size_t(std::max(0, count)), m_passwordStyleText[0]);
    CCLabelTTF::setString(shown.c_str()); // the typed text stays
}

// The widget

TextField *TextField::create() {
    return createObject<TextField>();
}

bool TextField::init() {
    if (!Widget::init())
        return false;
    setTouchEnabled(true);
    return true;
}

void TextField::setText(const std::string &text) {
    std::string shown = text;
    // A maximum of 0 does not cut here, though it does stop typing. With a maximum of 3, "abcde"
    // becomes "abc".
    if (isMaxLengthEnabled() && getMaxLength() > 0)
        shown = utf8Substring(text, 0, getMaxLength());
    if (isPasswordEnabled()) {
        // Cleared first because insertText appends. Going through insertText also puts on the
        // mask.
        m_label->setString("");
        m_label->insertText(shown.c_str(), int(shown.size()));
    } else {
        m_label->setString(shown.c_str());
    }
    fit();
}

void TextField::setPlaceHolder(const std::string &text) {
    m_label->setPlaceHolder(text.c_str());
    fit();
}

void TextField::setFontSize(int size) {
    m_label->setFontSize(float(size));
    fit();
}

void TextField::setFontName(const std::string &name) {
    m_label->setFontName(name.c_str());
    fit();
}

void TextField::setMaxLength(int length) {
    m_label->setMaxLength(length);
    // Cuts the present text to the new limit; what is cut is gone, and a larger limit later won't
    // bring it back. The argument becomes a std::string, a copy that survives when setText clears
    // the label it came from.
    setText(getStringValue());
}

void TextField::setPasswordEnabled(bool enabled) {
    m_label->setPasswordEnabled(enabled);
    setText(getStringValue());
}

void TextField::setPasswordStyleText(const char *text) {
    m_label->setPasswordStyleText(text);
    // Kept as given, even if the label has ignored it, and handed on by copySpecialProperties to a
    // label that makes the same check.
    m_passwordStyleText = text;
    setText(getStringValue());
}

void TextField::setTextAreaSize(const CCSize &size) {
    m_label->setDimensions(size);
}

void TextField::setTextHorizontalAlignment(CCTextAlignment alignment) {
    m_label->setHorizontalAlignment(alignment);
}

void TextField::setTextVerticalAlignment(CCVerticalTextAlignment alignment) {
    m_label->setVerticalAlignment(alignment);
}

// Typing

void TextField::onEnter() {
    Widget::onEnter();
    // Starts the calls of update, without which raised flags would never reach the listener.
    scheduleUpdate();
}

void TextField::onExit() {
    // Closes the keyboard while the widget is still in the scene.
    didNotSelectSelf();
    Widget::onExit();
}

bool TextField::onTouchBegan(CCTouch *touch, CCEvent *event) {
    const bool isClaimed = Widget::onTouchBegan(touch, event);
    if (m_hit && isRunning()) // still: the listener may have closed the screen
        m_label->attachWithIME();
    return isClaimed;
}

void TextField::didNotSelectSelf() {
    m_label->detachWithIME();
}

void TextField::update(float) {
    static constexpr struct {
        bool (UICCTextField::*isRaised)() const;
        void (UICCTextField::*raise)(bool);
        TextFieldEventType event;
        bool changesText;
    } kFlags[] = {
        {&UICCTextField::getAttachWithIME, &UICCTextField::setAttachWithIME, TextFieldEventType::attachWithIME, false},
        {&UICCTextField::getDetachWithIME, &UICCTextField::setDetachWithIME, TextFieldEventType::detachWithIME, false},
        {&UICCTextField::getInsertText, &UICCTextField::setInsertText, TextFieldEventType::insertText, true},
        {&UICCTextField::getDeleteBackward, &UICCTextField::setDeleteBackward, TextFieldEventType::deleteBackward,
         true},
    };
    // Within a frame, events are told in the order of the table, not in the order they happened,
    // and several of one kind become a single call.
    for (const auto &[isRaised, raise, event, changesText] : kFlags) {
        if (!(m_label->*isRaised)())
            continue;
        m_listener.call(this, event);
        (m_label->*raise)(false); // after the call, which may have set the text anew
        // Fitted after the listener's call, so that a text it has set is measured too.
        if (changesText)
            fit();
    }
}

// Copies

void TextField::copySpecialProperties(Widget *model) {
    const auto *field = dynamic_cast<TextField *>(model);
    if (!field)
        return;
    const UICCTextField &text = *field->m_label;
    setText(text.getString());
    setPlaceHolder(field->m_label->getPlaceHolder());
    setFontSize(int(text.getFontSize()));
    setFontName(text.getFontName());
    // Goes before the maximum, whose setter cuts the text only if the limit is already on.
    setMaxLengthEnabled(text.isMaxLengthEnabled());
    setMaxLength(text.getMaxLength());
    setPasswordEnabled(text.isPasswordEnabled());
    setPasswordStyleText(field->m_passwordStyleText.c_str());
    // The flags are copied last, because the setters above may raise the insert flag through
    // setText. The copy then tells of the same pending events as its model.
    setAttachWithIME(text.getAttachWithIME());
    setDetachWithIME(text.getDetachWithIME());
    setInsertText(text.getInsertText());
    setDeleteBackward(text.getDeleteBackward());
}

} // namespace orvel2d::ui
