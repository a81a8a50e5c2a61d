#pragma once

#include "engine/input/CCTextFieldTTF.h"
#include "extensions/Studio/GUI/TextWidget.h"

namespace orvel2d::ui {

// The text of a text field widget. It is its own delegate, so that it sees each step of the typing: it cuts what is too
// long, shows a password as a row of one character, and raises a flag for the widget to tell of.
class UICCTextField : public CCTextFieldTTF, public CCTextFieldDelegate {
public:
    static UICCTextField *create(const char *placeHolder = "input words here", const char *fontName = "Thonburi",
                                 float fontSize = 20);

    void onEnter() override;
    void insertText(const char *text, int length) override;
    void deleteBackward() override;
    bool onTextFieldAttachWithIME(CCTextFieldTTF *sender) override;
    bool onTextFieldDetachWithIME(CCTextFieldTTF *sender) override;
    bool onTextFieldInsertText(CCTextFieldTTF *sender, const char *text, int length) override;
    bool onTextFieldDeleteBackward(CCTextFieldTTF *sender, const char *deleted, int length) override;

    // In characters. With a maximum of 0 nothing can be typed.
    void setMaxLengthEnabled(bool enabled) { m_maxLengthEnabled = enabled; }
    bool isMaxLengthEnabled() const { return m_maxLengthEnabled; }
    void setMaxLength(int length) { m_maxLength = length; }
    int getMaxLength() const { return m_maxLength; }

    void setPasswordEnabled(bool enabled) { m_passwordEnabled = enabled; }
    bool isPasswordEnabled() const { return m_passwordEnabled; }
    void setPasswordStyleText(const char *text); // one character from "!" to "~"; others are ignored
    void setPasswordText(const char *text);      // shows it masked

    // What has happened since the widget last told of it.
    void setAttachWithIME(bool attached) { m_attached = attached; }
    bool getAttachWithIME() const { return m_attached; }
    void setDetachWithIME(bool detached) { m_detached = detached; }
    bool getDetachWithIME() const { return m_detached; }
    void setInsertText(bool inserted) { m_inserted = inserted; }
    bool getInsertText() const { return m_inserted; }
    void setDeleteBackward(bool deleted) { m_deleted = deleted; }
    bool getDeleteBackward() const { return m_deleted; }

private:
    bool m_maxLengthEnabled = false;
    int m_maxLength = 0;
    bool m_passwordEnabled = false;
    std::string m_passwordStyleText = "*";
    bool m_attached = false;
    bool m_detached = false;
    bool m_inserted = false;
    bool m_deleted = false;
};

enum class TextFieldEventType : int { attachWithIME, detachWithIME, insertText, deleteBackward };

using SEL_TextFieldEvent = void (CCObject::*)(CCObject *, TextFieldEventType);
#define textfieldevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_TextFieldEvent>(&FUNCTION)

// A text that the player types. A touch opens the keyboard, the return key closes it. Its events come once a frame.
class TextField : public TextWidget<UICCTextField> {
public:
    static TextField *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    void setText(const std::string &text);
    const char *getStringValue() const { return m_label->getString(); }
    void setPlaceHolder(const std::string &text);
    void setFontSize(int size);
    void setFontName(const std::string &name);
    void setMaxLengthEnabled(bool enabled) { m_label->setMaxLengthEnabled(enabled); }
    bool isMaxLengthEnabled() const { return m_label->isMaxLengthEnabled(); }
    void setMaxLength(int length);
    int getMaxLength() const { return m_label->getMaxLength(); }
    void setPasswordEnabled(bool enabled);
    bool isPasswordEnabled() const { return m_label->isPasswordEnabled(); }
    void setPasswordStyleText(const char *text);
    void setTouchSize(const CCSize &size) { m_touchSize = size; } // only remembered
    CCSize getTouchSize() const { return m_touchSize; }
    void setTextAreaSize(const CCSize &size);
    void setTextHorizontalAlignment(CCTextAlignment alignment);
    void setTextVerticalAlignment(CCVerticalTextAlignment alignment);

    void setAttachWithIME(bool attached) { m_label->setAttachWithIME(attached); }
    bool getAttachWithIME() const { return m_label->getAttachWithIME(); }
    void setDetachWithIME(bool detached) { m_label->setDetachWithIME(detached); }
    bool getDetachWithIME() const { return m_label->getDetachWithIME(); }
    void setInsertText(bool inserted) { m_label->setInsertText(inserted); }
    bool getInsertText() const { return m_label->getInsertText(); }
    void setDeleteBackward(bool deleted) { m_label->setDeleteBackward(deleted); }
    bool getDeleteBackward() const { return m_label->getDeleteBackward(); }
    void addEventListenerTextField(CCObject *target, SEL_TextFieldEvent selector) { m_listener.set(target, selector); }

    const char *getDescription() const override { return "TextField"; }
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    bool onTouchBegan(CCTouch *touch, CCEvent *event) override;
    virtual void didNotSelectSelf(); // ends the typing

protected:
    void copySpecialProperties(Widget *model) override;

private:
    void fit() override { fitText(m_label); }

    CCSize m_touchSize;
    std::string m_passwordStyleText;
    Listener<CCObject *, TextFieldEventType> m_listener;
};

} // namespace orvel2d::ui
