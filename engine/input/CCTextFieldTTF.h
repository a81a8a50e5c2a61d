#pragma once

#include "engine/base/ccTypes.h"
#include "engine/input/CCIMEDelegate.h"
#include "engine/labels/CCLabelTTF.h"

#include <string>

namespace orvel2d {

class CCTextFieldTTF;

// May take over each step of a text field's editing: true means that it has dealt with it and the field does nothing.
class CCTextFieldDelegate {
public:
    virtual bool onTextFieldAttachWithIME(CCTextFieldTTF *sender) { return false; }
    virtual bool onTextFieldDetachWithIME(CCTextFieldTTF *sender) { return false; }
    virtual bool onTextFieldInsertText(CCTextFieldTTF *sender, const char *text, int length) { return false; }
    virtual bool onTextFieldDeleteBackward(CCTextFieldTTF *sender, const char *deleted, int length) { return false; }
    virtual bool onDraw(CCTextFieldTTF *sender) { return false; }

protected:
    ~CCTextFieldDelegate() = default;
};

// A label whose text the player can type. Empty, it shows a placeholder; a secret text shows as bullets.
class CCTextFieldTTF : public CCLabelTTF, public CCIMEDelegate {
public:
    bool attachWithIME() override; // opens the keyboard
    bool detachWithIME() override; // closes it

    virtual CCTextFieldDelegate *getDelegate() { return m_delegate; }
    virtual void setDelegate(CCTextFieldDelegate *delegate) { m_delegate = delegate; }
    virtual int getCharCount() { return m_charCount; }
    virtual const ccColor3B &getColorSpaceHolder() { return m_placeHolderColor; }
    virtual void setColorSpaceHolder(const ccColor3B &color) { m_placeHolderColor = color; }
    virtual void setPlaceHolder(const char *text);
    virtual const char *getPlaceHolder() { return m_placeHolder.c_str(); }
    virtual void setSecureTextEntry(bool secure);
    virtual bool isSecureTextEntry() { return m_secureTextEntry; }

    bool canAttachWithIME() override;
    bool canDetachWithIME() override;
    void insertText(const char *text, int length) override;
    void deleteBackward() override;
    const char *getContentText() override { return m_inputText.c_str(); }

    void setString(const char *text) override;
    const char *getString() const override { return m_inputText.c_str(); }
    void draw() override;

protected:
    CCTextFieldDelegate *m_delegate = nullptr;
    int m_charCount = 0;
    std::string m_inputText;
    std::string m_placeHolder;
    ccColor3B m_placeHolderColor{127, 127, 127};
    bool m_secureTextEntry = false;
};

} // namespace orvel2d
