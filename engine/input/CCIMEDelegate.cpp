/*
 * Keeps an object listed with the shared dispatcher from its construction to its destruction, and
 * leaves it to the dispatcher whether the object may attach or detach.
 */
#include "engine/input/CCIMEDelegate.h"
#include "engine/input/CCIMEDispatcher.h"

namespace orvel2d {

CCIMEDelegate::CCIMEDelegate() {
    CCIMEDispatcher::sharedDispatcher()->addDelegate(this);
}

CCIMEDelegate::~CCIMEDelegate() {
    CCIMEDispatcher::sharedDispatcher()->removeDelegate(this);
}

bool CCIMEDelegate::attachWithIME() {
    return CCIMEDispatcher::sharedDispatcher()->attachDelegateWithIME(this);
}

bool CCIMEDelegate::detachWithIME() {
    return CCIMEDispatcher::sharedDispatcher()->detachDelegateWithIME(this);
}

} // namespace orvel2d
