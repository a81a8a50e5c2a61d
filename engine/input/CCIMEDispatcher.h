#pragma once

#include "engine/input/CCIMEDelegate.h"

#include <vector>

namespace orvel2d {

// Knows every receiver of text, of which at most one is attached and gets what is typed.
class CCIMEDispatcher {
public:
    static CCIMEDispatcher *sharedDispatcher();

    void addDelegate(CCIMEDelegate *delegate);
    void removeDelegate(CCIMEDelegate *delegate); // an attached one hears nothing of it

    // False when either side refuses.
    bool attachDelegateWithIME(CCIMEDelegate *delegate);
    bool detachDelegateWithIME(CCIMEDelegate *delegate);
    CCIMEDelegate *getAttachedDelegate() const { return m_attached; }

    void dispatchInsertText(const char *text, int length);
    void dispatchDeleteBackward();

    // To every receiver, the newest first.
    void dispatchKeyboardWillShow(CCIMEKeyboardNotificationInfo &info);
    void dispatchKeyboardDidShow(CCIMEKeyboardNotificationInfo &info);
    void dispatchKeyboardWillHide(CCIMEKeyboardNotificationInfo &info);
    void dispatchKeyboardDidHide(CCIMEKeyboardNotificationInfo &info);

private:
    using Notice = void (CCIMEDelegate::*)(CCIMEKeyboardNotificationInfo &);

    bool isListed(const CCIMEDelegate *delegate) const;
    void tellAll(Notice notice, CCIMEKeyboardNotificationInfo &info);

    std::vector<CCIMEDelegate *> m_delegates; // the oldest first
    CCIMEDelegate *m_attached = nullptr;
};

} // namespace orvel2d
