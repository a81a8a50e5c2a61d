#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/input/CCTouchDelegate.h"
#include "engine/input/CCTouchHandler.h"

#include <vector>

namespace orvel2d {

// Hands touches to the registered delegates: first to the targeted ones, one touch at a time, then what nobody
// swallowed to the standard ones. Lower priorities come first, among equals the one added last. Delegates may be added
// and removed from inside a call; that takes effect when the event has been dealt with.
class CCTouchDispatcher : public CCObject, public EGLTouchDelegate {
public:
    bool init();

    void setDispatchEvents(bool dispatch) { m_dispatchEvents = dispatch; }

    // A delegate that is there already stays as it is.
    void addStandardDelegate(CCTouchDelegate *delegate, int priority);
    void addTargetedDelegate(CCTouchDelegate *delegate, int priority, bool swallowsTouches);
    void removeDelegate(CCTouchDelegate *delegate);
    void removeAllDelegates();

    void touchesBegan(CCSet *touches, CCEvent *event) override;
    void touchesMoved(CCSet *touches, CCEvent *event) override;
    void touchesEnded(CCSet *touches, CCEvent *event) override;
    void touchesCancelled(CCSet *touches, CCEvent *event) override;

private:
    enum Phase { kBegan, kMoved, kEnded, kCancelled };
    using Handlers = std::vector<StrongRef<CCTouchHandler>>;

    void touches(CCSet *touches, CCEvent *event, Phase phase);
    static bool offer(CCTargetedTouchHandler &handler, CCTouch *touch, CCEvent *event, Phase phase);
    void applyChanges();

    Handlers &listFor(const CCTouchHandler *handler);
    static Handlers::iterator findHandler(Handlers &handlers, const CCTouchDelegate *delegate);
    void addHandler(CCTouchHandler *handler);
    void forceAddHandler(CCTouchHandler *handler);
    void forceRemoveDelegate(const CCTouchDelegate *delegate, Handlers &removed);

    Handlers m_targetedHandlers;
    Handlers m_standardHandlers;
    bool m_dispatchEvents = false;

    // Changes wait here while an event is on its way.
    bool m_locked = false;
    Handlers m_handlersToAdd;
    std::vector<const CCTouchDelegate *> m_delegatesToRemove; // each has a handler, which keeps it
    bool m_toQuit = false;
};

} // namespace orvel2d
