#pragma once

#include "engine/base/CCGeometry.h"

namespace orvel2d {

// The keyboard's rectangles before and after it moves, in design points from the view's lower left corner.
struct CCIMEKeyboardNotificationInfo {
    CCRect begin;
    CCRect end;
    float duration = 0; // seconds
};

// Receives typed text while it is attached, and the keyboard's comings and goings always.
class CCIMEDelegate {
public:
    virtual ~CCIMEDelegate();

    virtual bool attachWithIME();
    virtual bool detachWithIME();
    virtual bool canAttachWithIME() { return false; }
    virtual void didAttachWithIME() {}
    virtual bool canDetachWithIME() { return false; }
    virtual void didDetachWithIME() {}

    virtual void insertText(const char *text, int length) {}
    virtual void deleteBackward() {}
    virtual const char *getContentText() { return nullptr; }

    virtual void keyboardWillShow(CCIMEKeyboardNotificationInfo &info) {}
    virtual void keyboardDidShow(CCIMEKeyboardNotificationInfo &info) {}
    virtual void keyboardWillHide(CCIMEKeyboardNotificationInfo &info) {}
    virtual void keyboardDidHide(CCIMEKeyboardNotificationInfo &info) {}

protected:
    CCIMEDelegate();
};

} // namespace orvel2d
