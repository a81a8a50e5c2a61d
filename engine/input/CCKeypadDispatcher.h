#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <vector>

namespace orvel2d {

// Wants the back and menu keys. It must be a CCObject too.
class CCKeypadDelegate {
public:
    virtual void keyBackClicked() {}
    virtual void keyMenuClicked() {}

protected:
    ~CCKeypadDelegate() = default;
};

// A delegate's place in the dispatcher; it keeps the delegate alive.
class CCKeypadHandler : public CCObject {
public:
    static CCKeypadHandler *handlerWithDelegate(CCKeypadDelegate *delegate);

    virtual bool initWithDelegate(CCKeypadDelegate *delegate);
    CCKeypadDelegate *getDelegate() const { return m_delegate; }

private:
    CCKeypadDelegate *m_delegate = nullptr;
    StrongRef<CCObject> m_delegateObject; // the same object, for keeping it
};

// Keeps those who want the back and menu keys. The system has no such keys, so nothing is ever sent to them.
class CCKeypadDispatcher : public CCObject {
public:
    void addDelegate(CCKeypadDelegate *delegate); // twice gives two places
    void removeDelegate(CCKeypadDelegate *delegate);

private:
    std::vector<StrongRef<CCKeypadHandler>> m_handlers;
};

} // namespace orvel2d
