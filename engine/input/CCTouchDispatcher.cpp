/*
 * Sends each phase of a touch event through the targeted handlers and then the standard ones. A
 * targeted handler that claims a touch when it begins is recorded as its owner, and the later
 * phases reach it through that record. While an event is on its way the handler lists stay fixed,
 * since the loops iterate over them; additions and removals are queued and applied when the
 * outermost event ends. Handlers taken out are released only after the lists are in order.
 */
#include "engine/input/CCTouchDispatcher.h"

#include "engine/base/CCSet.h"
#include "engine/input/CCTouch.h"

namespace orvel2d {

namespace {

using TouchCall = void (CCTouchDelegate::*)(CCTouch *, CCEvent *);
using TouchesCall = void (CCTouchDelegate::*)(CCSet *, CCEvent *);

// By phase; the first of the single calls is the one that claims.
constexpr TouchCall kTouchCalls[] = {nullptr, &CCTouchDelegate::ccTouchMoved, &CCTouchDelegate::ccTouchEnded,
                                     &CCTouchDelegate::ccTouchCancelled};
constexpr TouchesCall kTouchesCalls[] = {&CCTouchDelegate::ccTouchesBegan, &CCTouchDelegate::ccTouchesMoved,
                                         &CCTouchDelegate::ccTouchesEnded, &CCTouchDelegate::ccTouchesCancelled};

} // namespace

bool CCTouchDispatcher::init() {
    m_targetedHandlers.reserve(8);
    m_standardHandlers.reserve(4);
    // Until this is set, touches are ignored.
    m_dispatchEvents = true;
    return true;
}

void CCTouchDispatcher::touchesBegan(CCSet *touches, CCEvent *event) {
    this->touches(touches, event, kBegan);
}

void CCTouchDispatcher::touchesMoved(CCSet *touches, CCEvent *event) {
    this->touches(touches, event, kMoved);
}

void CCTouchDispatcher::touchesEnded(CCSet *touches, CCEvent *event) {
    this->touches(touches, event, kEnded);
}

void CCTouchDispatcher::touchesCancelled(CCSet *touches, CCEvent *event) {
    this->touches(touches, event, kCancelled);
}

void CCTouchDispatcher::touches(CCSet *touches, CCEvent *event, Phase phase) {
    if (!m_dispatchEvents)
        return;
    // A delegate may drop the last other reference to the dispatcher during the event.
    StrongRef<CCTouchDispatcher> self(this);
    // An event inside another finds the lock already set, leaves it set and leaves the queued
    // changes to the outer one.
    const bool wasLocked = std::exchange(m_locked, true); // a handler may cause another event

    StrongRef<CCSet> unswallowed = touches;
    // A copy is needed only if both kinds of handlers exist. Without targeted ones nothing is
    // swallowed, and without standard ones nobody gets the rest.
    if (!m_targetedHandlers.empty() && !m_standardHandlers.empty())
        unswallowed = StrongRef<CCSet>::adopt(touches->mutableCopy());

    for (CCTouch *touch : touches->as<CCTouch>()) {
        for (CCTouchHandler *each : m_targetedHandlers) {
            auto *handler = static_cast<CCTargetedTouchHandler *>(each);
            // A handler that doesn't own the touch, or owns it without swallowing, lets it go on
            // to the next. Swallowing takes effect in each phase, so the standard handlers don't
            // see the later phases either.
            if (!offer(*handler, touch, event, phase) || !handler->isSwallowsTouches())
                continue;
            // Taken from the copy, never from the set that the outer loop is walking through.
            if (unswallowed != touches)
                unswallowed->removeObject(touch);
            break;
        }
    }
    // If every touch was swallowed, the standard handlers aren't called at all.
    if (unswallowed->count() > 0)
        for (CCTouchHandler *handler : m_standardHandlers)
            (handler->getDelegate()->*kTouchesCalls[phase])(unswallowed, event);

    m_locked = wasLocked;
    if (!m_locked)
        applyChanges();
}

// Whether the touch is the handler's own.
bool CCTouchDispatcher::offer(CCTargetedTouchHandler &handler, CCTouch *touch, CCEvent *event, Phase phase) {
    CCTouchDelegate *delegate = handler.getDelegate();
    CCSet *claimed = handler.getClaimedTouches();
    // A touch is recorded only after the delegate has claimed it; the other phases look it up
    // there.
    if (phase == kBegan) {
        if (!delegate->ccTouchBegan(touch, event))
            return false;
        claimed->addObject(touch);
        return true;
    }
    if (!claimed->containsObject(touch))
        return false;
    (delegate->*kTouchCalls[phase])(touch, event);
    // Ended and cancelled are last phases, so the claim ends with them.
    if (phase != kMoved)
        claimed->removeObject(touch);
    return true;
}

void CCTouchDispatcher::applyChanges() {
    // Released at the end, when all lists are in order: a delegate that goes may remove others.
    Handlers removed;
    // Removals come before additions. A targeted delegate that was removed and added again as a
    // standard one waits in both queues; the other way round, its new handler would be removed as
    // well.
    for (const CCTouchDelegate *delegate : std::exchange(m_delegatesToRemove, {}))
        forceRemoveDelegate(delegate, removed);
    for (CCTouchHandler *handler : std::exchange(m_handlersToAdd, {}))
        forceAddHandler(handler);
    // Comes last, so that it also takes the handlers just added.
    if (std::exchange(m_toQuit, false))
        removeAllDelegates();
}

void CCTouchDispatcher::addStandardDelegate(CCTouchDelegate *delegate, int priority) {
    addHandler(CCStandardTouchHandler::handlerWithDelegate(delegate, priority));
}

void CCTouchDispatcher::addTargetedDelegate(CCTouchDelegate *delegate, int priority, bool swallowsTouches) {
    addHandler(CCTargetedTouchHandler::handlerWithDelegate(delegate, priority, swallowsTouches));
}

void CCTouchDispatcher::addHandler(CCTouchHandler *handler) {
    if (!m_locked) {
        forceAddHandler(handler);
        return;
    }
    // Only the list for the new handler's kind is searched, so a change of kind isn't mistaken for
    // putting the same handler back.
    Handlers &handlers = listFor(handler);
    const bool isThere = findHandler(handlers, handler->getDelegate()) != handlers.end();
    if (isThere && std::erase(m_delegatesToRemove, handler->getDelegate()) > 0)
        return; // taken out and put back within one event: it stays as it was
    // If the delegate is still in the list when the event ends, forceAddHandler drops this one.
    m_handlersToAdd.emplace_back(handler);
}

void CCTouchDispatcher::removeDelegate(CCTouchDelegate *delegate) {
    // Holds the handler until the method returns, so that a delegate dying with it finds the lists
    // already changed.
    Handlers removed;
    if (!m_locked) {
        forceRemoveDelegate(delegate, removed);
        return;
    }
    // A handler that is still waiting to be added can go at once, as no loop walks that queue
    // during an event.
    if (const auto waiting = findHandler(m_handlersToAdd, delegate); waiting != m_handlersToAdd.end()) {
        removed.push_back(*waiting);
        m_handlersToAdd.erase(waiting);
    }
    // A delegate in neither list isn't noted, because no handler would keep the bare pointer valid
    // until applyChanges.
    const bool isThere = findHandler(m_targetedHandlers, delegate) != m_targetedHandlers.end() ||
                         findHandler(m_standardHandlers, delegate) != m_standardHandlers.end();
    if (isThere)
        m_delegatesToRemove.push_back(delegate);
}

void CCTouchDispatcher::removeAllDelegates() {
    if (m_locked) {
        m_toQuit = true;
        return;
    }
    // Both lists are emptied before a handler is released; a delegate that dies here and calls
    // back finds them empty.
    const Handlers targeted = std::exchange(m_targetedHandlers, {});
    const Handlers standard = std::exchange(m_standardHandlers, {});
}

CCTouchDispatcher::Handlers &CCTouchDispatcher::listFor(const CCTouchHandler *handler) {
    return dynamic_cast<const CCTargetedTouchHandler *>(handler) ? m_targetedHandlers : m_standardHandlers;
}

CCTouchDispatcher::Handlers::iterator CCTouchDispatcher::findHandler(Handlers &handlers,
                                                                     const CCTouchDelegate *delegate) {
    return std::ranges::find(handlers, delegate, &CCTouchHandler::getDelegate);
}

void CCTouchDispatcher::forceAddHandler(CCTouchHandler *handler) {
    Handlers &handlers = listFor(handler);
    if (findHandler(handlers, handler->getDelegate()) != handlers.end())
        return;
    // Finds the first handler whose priority isn't lower. With -1, 0, 0 and 5 in the list, a new 0
    // goes to index 1, ahead of the older zeros.
    const auto place = std::ranges::lower_bound(handlers, handler->getPriority(), {}, &CCTouchHandler::getPriority);
    handlers.emplace(place, handler);
}

void CCTouchDispatcher::forceRemoveDelegate(const CCTouchDelegate *delegate, Handlers &removed) {
    // One delegate may be in both lists, once in each, and is taken out of both.
    for (Handlers *handlers : {&m_standardHandlers, &m_targetedHandlers}) {
        const auto found = findHandler(*handlers, delegate);
        if (found == handlers->end())
            continue;
        // The reference is passed on before the erasure, which would otherwise release the handler
        // while its list is being changed.
        removed.push_back(*found);
        handlers->erase(found);
    }
}

} // namespace orvel2d
