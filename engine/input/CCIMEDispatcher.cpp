/*
 * Routes typed text to the one attached delegate and keyboard notices to all listed ones. A
 * delegate has to be listed before it can attach, and attaching asks both sides for consent before
 * anything changes. The list and the attached pointer are bare pointers that own nothing, so a
 * delegate must be removed before it dies.
 */
#include "engine/input/CCIMEDispatcher.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace orvel2d {

CCIMEDispatcher *CCIMEDispatcher::sharedDispatcher() {
    static CCIMEDispatcher dispatcher;
    return &dispatcher;
}

bool CCIMEDispatcher::isListed(const CCIMEDelegate *delegate) const {
    return std::ranges::find(m_delegates, delegate) != m_delegates.end();
}

void CCIMEDispatcher::addDelegate(CCIMEDelegate *delegate) {
    if (delegate && !isListed(delegate))
        m_delegates.push_back(delegate);
}

void CCIMEDispatcher::removeDelegate(CCIMEDelegate *delegate) {
    // Cleared along with the list entry, or typed text would go to an object that may be gone.
    if (m_attached == delegate)
        m_attached = nullptr;
    std::erase(m_delegates, delegate);
}

bool CCIMEDispatcher::attachDelegateWithIME(CCIMEDelegate *delegate) {
    if (!delegate || !isListed(delegate))
        return false;
    // Both questions come before the first change, so a refusal leaves the old delegate attached.
    // One that attaches again while attached is asked too, and is told of a detach and then an
    // attach.
    if (m_attached && !m_attached->canDetachWithIME())
        return false;
    if (!delegate->canAttachWithIME())
        return false;
    // Nobody is attached while the previous delegate hears of its detaching.
    if (CCIMEDelegate *previous = std::exchange(m_attached, nullptr))
        previous->didDetachWithIME();
    m_attached = delegate;
    delegate->didAttachWithIME();
    return true;
}

bool CCIMEDispatcher::detachDelegateWithIME(CCIMEDelegate *delegate) {
    if (!delegate || delegate != m_attached || !delegate->canDetachWithIME())
        return false;
    m_attached = nullptr;
    delegate->didDetachWithIME();
    return true;
}

void CCIMEDispatcher::dispatchInsertText(const char *text, int length) {
    if (m_attached && text && length > 0)
        m_attached->insertText(text, length);
}

void CCIMEDispatcher::dispatchDeleteBackward() {
    if (m_attached)
        m_attached->deleteBackward();
}

// Receivers come and go while they are told.
void CCIMEDispatcher::tellAll(Notice notice, CCIMEKeyboardNotificationInfo &info) {
    // Walks a copy, because a receiver that adds or removes delegates would invalidate iterators
    // into m_delegates. The check against the real list skips those removed meanwhile; those added
    // meanwhile aren't told this time.
    const std::vector<CCIMEDelegate *> delegates = m_delegates;
    for (CCIMEDelegate *delegate : delegates | std::views::reverse)
        if (isListed(delegate))
            (delegate->*notice)(info);
}

void CCIMEDispatcher::dispatchKeyboardWillShow(CCIMEKeyboardNotificationInfo &info) {
    tellAll(&CCIMEDelegate::keyboardWillShow, info);
}

void CCIMEDispatcher::dispatchKeyboardDidShow(CCIMEKeyboardNotificationInfo &info) {
    tellAll(&CCIMEDelegate::keyboardDidShow, info);
}

void CCIMEDispatcher::dispatchKeyboardWillHide(CCIMEKeyboardNotificationInfo &info) {
    tellAll(&CCIMEDelegate::keyboardWillHide, info);
}

void CCIMEDispatcher::dispatchKeyboardDidHide(CCIMEKeyboardNotificationInfo &info) {
    tellAll(&CCIMEDelegate::keyboardDidHide, info);
}

} // namespace orvel2d
