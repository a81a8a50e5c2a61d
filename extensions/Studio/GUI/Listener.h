#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

namespace orvel2d::ui {

// A handler may close its own screen, and another widget of that screen may be the next to call it.
inline void keepUntilFrameEnds(CCObject *object) {
    object->retain();
    object->autorelease();
}

// Whom a widget tells of something: a member function of an object. The object is kept only for the frame in which it
// is called, so it must outlive the widget or take itself off.
template <class... Arguments>
class Listener {
public:
    using Selector = void (CCObject::*)(Arguments...);

    void set(CCObject *target, Selector selector) {
        m_target = target;
        m_selector = selector;
    }
    CCObject *target() const { return m_target; }

    void call(Arguments... arguments) const {
        if (!m_target || !m_selector)
            return;
        keepUntilFrameEnds(m_target);
        (m_target->*m_selector)(arguments...);
    }

private:
    CCObject *m_target = nullptr;
    Selector m_selector = nullptr;
};

} // namespace orvel2d::ui
