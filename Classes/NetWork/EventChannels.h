#pragma once

#include <deque>
#include <memory>

// Two lists of events that change places once a frame: what is pushed while one is handed out waits in the other for
// the next frame. The lists own their events.
template <class Event, class Deleter>
class EventChannels {
public:
    void push(Event *event) { m_waiting.emplace_back(event); }

    template <class Handle>
    void dispatch(Handle handle) {
        std::swap(m_waiting, m_current);
        while (!m_current.empty()) {
            const Owner event = std::move(m_current.front());
            m_current.pop_front();
            handle(event.get());
        }
    }

    void clear() {
        m_waiting.clear();
        m_current.clear();
    }

private:
    using Owner = std::unique_ptr<Event, Deleter>;

    std::deque<Owner> m_waiting;
    std::deque<Owner> m_current;
};
