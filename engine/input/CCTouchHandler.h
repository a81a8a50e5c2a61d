#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

namespace orvel2d {

class CCSet;
class CCTouchDelegate;

// A delegate's place among the receivers of touches; it keeps the delegate alive.
class CCTouchHandler : public CCObject {
public:
    virtual bool initWithDelegate(CCTouchDelegate *delegate, int priority);

    CCTouchDelegate *getDelegate() const { return m_delegate; }
    int getPriority() const { return m_priority; } // lower is served first

private:
    CCTouchDelegate *m_delegate = nullptr;
    StrongRef<CCObject> m_delegateObject; // the same object, for keeping it
    int m_priority = 0;
};

// Gets the whole set of touches that nobody swallowed.
class CCStandardTouchHandler : public CCTouchHandler {
public:
    static CCStandardTouchHandler *handlerWithDelegate(CCTouchDelegate *delegate, int priority);
};

// Gets one touch at a time, may claim it, and may keep a claimed one from everybody after it.
class CCTargetedTouchHandler : public CCTouchHandler {
public:
    static CCTargetedTouchHandler *handlerWithDelegate(CCTouchDelegate *delegate, int priority, bool swallowsTouches);

    CCTargetedTouchHandler();
    ~CCTargetedTouchHandler() override;

    bool isSwallowsTouches() const { return m_swallowsTouches; }
    CCSet *getClaimedTouches() const { return m_claimedTouches; }

private:
    bool m_swallowsTouches = false;
    StrongRef<CCSet> m_claimedTouches;
};

} // namespace orvel2d
