#pragma once

#include <cstdint>
#include <type_traits>

// The battle's rules and its screen talk through these. They are handed out once a frame like the game's events, and
// freed as plain memory, so they own nothing. Main thread only.

namespace Dunmarrow {

struct strBaseEvent {
    void setEventType(std::int32_t type) { m_type = type; }
    std::int32_t getEventType() const { return m_type; } // 1 to 35

private:
    std::int32_t m_type = 0;
};

} // namespace Dunmarrow

using BattleEventHandler = void (*)(Dunmarrow::strBaseEvent *event);

void PushBaseEvent(Dunmarrow::strBaseEvent *event); // made with new; the queue owns it from here on
template <class Event>
void PushBaseEvent(Event *event) {
    static_assert(std::is_trivially_destructible_v<Event>, "nobody would destroy what it owns");
    PushBaseEvent(static_cast<Dunmarrow::strBaseEvent *>(event));
}

void DispatchBaseEvents();
void ClearBaseEvents();
BattleEventHandler RegisterBaseEventHandler(int type, BattleEventHandler handler); // gives the one it replaces
