/*
 * Makes the records that tie a touch delegate to its priority, one factory for each way of
 * receiving touches; both hand the shared initWithDelegate to createWith.
 */
#include "engine/input/CCTouchHandler.h"

#include "engine/base/CCSet.h"
#include "engine/input/CCTouchDelegate.h"

namespace orvel2d {

bool CCTouchHandler::initWithDelegate(CCTouchDelegate *delegate, int priority) {
    m_delegate = delegate;
    // The cast looks at the object's real type: a delegate that is no CCObject gives null, and
    // then only the raw pointer is kept.
    m_delegateObject = dynamic_cast<CCObject *>(delegate);
    m_priority = priority;
    return true;
}

CCStandardTouchHandler *CCStandardTouchHandler::handlerWithDelegate(CCTouchDelegate *delegate, int priority) {
    return createWith<CCStandardTouchHandler>(&CCStandardTouchHandler::initWithDelegate, delegate, priority);
}

CCTargetedTouchHandler::CCTargetedTouchHandler() : m_claimedTouches(StrongRef<CCSet>::adopt(new CCSet)) {}

CCTargetedTouchHandler::~CCTargetedTouchHandler() = default;

CCTargetedTouchHandler *CCTargetedTouchHandler::handlerWithDelegate(CCTouchDelegate *delegate, int priority,
                                                                    bool swallowsTouches) {
    auto *handler = createWith<CCTargetedTouchHandler>(&CCTargetedTouchHandler::initWithDelegate, delegate, priority);
    // Set after creation, since the shared init takes no such argument.
    handler->m_swallowsTouches = swallowsTouches;
    return handler;
}

} // namespace orvel2d
