/*
 * Keeps a list of handlers, each holding one keypad delegate and a strong reference to the same
 * object as a CCObject.
 */
#include "engine/input/CCKeypadDispatcher.h"

namespace orvel2d {

CCKeypadHandler *CCKeypadHandler::handlerWithDelegate(CCKeypadDelegate *delegate) {
    return createWith<CCKeypadHandler>(&CCKeypadHandler::initWithDelegate, delegate);
}

bool CCKeypadHandler::initWithDelegate(CCKeypadDelegate *delegate) {
    m_delegate = delegate;
    // A cast across to the other base class; for a delegate that is no CCObject it gives null, and
    // nothing keeps it alive.
    m_delegateObject = dynamic_cast<CCObject *>(delegate);
    return true;
}

void CCKeypadDispatcher::addDelegate(CCKeypadDelegate *delegate) {
    if (delegate)
        m_handlers.emplace_back(CCKeypadHandler::handlerWithDelegate(delegate));
}

void CCKeypadDispatcher::removeDelegate(CCKeypadDelegate *delegate) {
    // Finds the first place only, so a delegate added twice needs two removals.
    const auto found =
        std::ranges::find(m_handlers, delegate, [](const auto &handler) { return handler->getDelegate(); });
    if (found == m_handlers.end())
        return;
    const StrongRef<CCKeypadHandler> handler = *found; // its delegate may die with it, and come back here
    m_handlers.erase(found);
}

} // namespace orvel2d
