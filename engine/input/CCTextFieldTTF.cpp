/*
 * Edits the text of a label from keyboard input. The dispatcher calls in with typed text and
 * deletions, the delegate may take over each step, and what remains goes through setString, which
 * keeps the real text and its character count here and gives the label what is to be seen. Methods
 * that may call the delegate and then go on using the field hold a reference to it first.
 */
#include "engine/input/CCTextFieldTTF.h"
#include "engine/director/CCDirector.h"
#include "engine/files/textEncoding.h"
#include "engine/platform/ios/CCEGLView.h"

namespace orvel2d {

static void setKeyboard(bool open) {
    if (CCEGLView *view = CCDirector::sharedDirector()->getOpenGLView())
        view->setIMEKeyboardState(open);
}

// The delegate may close the screen at each of these steps, and the field with it.

bool CCTextFieldTTF::attachWithIME() {
    const StrongRef<CCTextFieldTTF> kept(this);
    const bool attached = CCIMEDelegate::attachWithIME();
    // The keyboard follows only a change that the dispatcher accepted. A field that loses its
    // place to another one doesn't pass through detachWithIME, so the keyboard stays open between
    // them.
    if (attached)
        setKeyboard(true);
    return attached;
}

bool CCTextFieldTTF::detachWithIME() {
    const StrongRef<CCTextFieldTTF> kept(this);
    const bool detached = CCIMEDelegate::detachWithIME();
    if (detached)
        setKeyboard(false);
    return detached;
}

// The delegate's true means that it took over, so the answer is turned round: true from it refuses
// the attachment.
bool CCTextFieldTTF::canAttachWithIME() {
    return !m_delegate || !m_delegate->onTextFieldAttachWithIME(this);
}

bool CCTextFieldTTF::canDetachWithIME() {
    return !m_delegate || !m_delegate->onTextFieldDetachWithIME(this);
}

void CCTextFieldTTF::insertText(const char *text, int length) {
    const StrongRef<CCTextFieldTTF> kept(this);
    const std::string_view typed(text, std::size_t(length));
    // Takes the text up to the first line break, or all of it if there is none. "ab\ncd" inserts
    // "ab", and "cd" is dropped.
    const std::string inserted(typed.substr(0, typed.find('\n')));
    if (!inserted.empty()) {
        if (m_delegate && m_delegate->onTextFieldInsertText(this, inserted.c_str(), int(inserted.size())))
            return;
        setString((m_inputText + inserted).c_str());
    }
    // Equal sizes mean that there was no line break. Otherwise Return was typed, which closes the
    // keyboard unless the delegate takes it.
    if (inserted.size() == typed.size())
        return;
    if (!m_delegate || !m_delegate->onTextFieldInsertText(this, "\n", 1))
        detachWithIME();
}

void CCTextFieldTTF::deleteBackward() {
    const StrongRef<CCTextFieldTTF> kept(this);
    if (m_inputText.empty())
        return;
    // Steps back over continuation bytes to the start of the last character. In "aé", 3 bytes
    // long, it goes from index 2 to 1, and both bytes of "é" are deleted.
    std::size_t start = m_inputText.size() - 1;
    while (start > 0 && !beginsCharacter(m_inputText[start]))
        --start;
    // Both parts are copied before the delegate is asked, so its argument stays valid even if it
    // changes the field's text.
    const std::string deleted = m_inputText.substr(start), left = m_inputText.substr(0, start);
    if (m_delegate && m_delegate->onTextFieldDeleteBackward(this, deleted.c_str(), int(deleted.size())))
        return;
    setString(left.c_str());
}

void CCTextFieldTTF::setString(const char *text) {
    // The text may point into m_inputText itself, as setSecureTextEntry passes it, so a new string
    // is complete before the old one is replaced.
    m_inputText = std::string(text ? text : "");
    m_charCount = countUtf8Chars(m_inputText);
    if (m_inputText.empty())
        return CCLabelTTF::setString(m_placeHolder.c_str());
    if (!m_secureTextEntry)
        return CCLabelTTF::setString(m_inputText.c_str());
    std::string bullets;
    for (std::size_t i = 0; i < m_inputText.size(); ++i)
        bullets += "•";
    CCLabelTTF::setString(bullets.c_str());
}

void CCTextFieldTTF::setPlaceHolder(const char *text) {
    m_placeHolder = text ? text : "";
    if (m_inputText.empty())
        CCLabelTTF::setString(m_placeHolder.c_str());
}

void CCTextFieldTTF::setSecureTextEntry(bool secure) {
    // The label is built anew only when the setting really changes.
    if (std::exchange(m_secureTextEntry, secure) != secure)
        setString(m_inputText.c_str());
}

void CCTextFieldTTF::draw() {
    if (m_delegate && m_delegate->onDraw(this))
        return;
    if (!m_inputText.empty())
        return CCLabelTTF::draw();
    // The placeholder's colour is lent to the label for this one drawing; getColor still reports
    // the field's own colour afterwards.
    const ccColor3B color = getColor();
    setColor(m_placeHolderColor);
    CCLabelTTF::draw();
    setColor(color);
}

} // namespace orvel2d
