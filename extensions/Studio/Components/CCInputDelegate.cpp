/*
 * Registers an object with the director's dispatchers for touches, accelerometer and keys. A flag
 * for each kind remembers whether it is on, and setters return early when nothing changes, so the
 * same object is not registered twice. Touch mode and priority are handed over at registration, so
 * changing either while touches are on means registering again.
 */
#include "extensions/Studio/Components/CCInputDelegate.h"

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/nodes/CCLayer.h"

namespace orvel2d::extension {

namespace {

CCDirector *director() {
    return CCDirector::sharedDirector();
}

} // namespace

// Just the accelerometer is left to undo here: touches and keys hold the object, so it cannot be
// destroyed while they are on.
CCInputDelegate::~CCInputDelegate() {
    if (m_accelerometerEnabled)
        director()->getAccelerometer()->removeDelegate(this);
}

void CCInputDelegate::setTouchEnabled(bool enabled) {
    if (enabled == m_touchEnabled)
        return;
    m_touchEnabled = enabled;
    CCTouchDispatcher *dispatcher = director()->getTouchDispatcher();
    if (!enabled)
        dispatcher->removeDelegate(this);
    else if (m_touchMode == kCCTouchesAllAtOnce)
        dispatcher->addStandardDelegate(this, 0);
    else
        dispatcher->addTargetedDelegate(this, m_touchPriority, true);
}

void CCInputDelegate::setTouchMode(int mode) {
    if (mode == m_touchMode)
        return;
    m_touchMode = mode;
    registerTouchesAnew();
}

void CCInputDelegate::setTouchPriority(int priority) {
    if (priority == m_touchPriority)
        return;
    m_touchPriority = priority;
    registerTouchesAnew();
}

// With touches off there is nothing to redo: the new mode or priority is stored and used when they
// are next switched on.
void CCInputDelegate::registerTouchesAnew() {
    if (!m_touchEnabled)
        return;
    const StrongRef<CCObject> kept = dynamic_cast<CCObject *>(this); // perhaps only the dispatcher still holds it
    // Must really go off first, as `setTouchEnabled(true)` returns at once while the flag is still
    // set.
    setTouchEnabled(false);
    setTouchEnabled(true);
}

void CCInputDelegate::setAccelerometerEnabled(bool enabled) {
    if (enabled == m_accelerometerEnabled)
        return;
    m_accelerometerEnabled = enabled;
    director()->getAccelerometer()->setDelegate(enabled ? this : nullptr);
}

void CCInputDelegate::setKeypadEnabled(bool enabled) {
    if (enabled == m_keypadEnabled)
        return;
    m_keypadEnabled = enabled;
    CCKeypadDispatcher *dispatcher = director()->getKeypadDispatcher();
    if (enabled)
        dispatcher->addDelegate(this);
    else
        dispatcher->removeDelegate(this);
}

} // namespace orvel2d::extension
