#include "Classes/NetWork/BattleEvents.h"

#include "Classes/NetWork/EventChannels.h"

#include <array>
#include <new>
#include <utility>

using Dunmarrow::strBaseEvent;

namespace {

// Whatever kind of event it is: its memory came from `new`, and there is nothing in it to destroy.
struct FreeMemory {
    void operator()(strBaseEvent *event) const { ::operator delete(event); }
};
EventChannels<strBaseEvent, FreeMemory> s_events;
std::array<BattleEventHandler, 36> s_handlers{}; // by type

bool isEventType(int type) {
    return type >= 1 && type < int(s_handlers.size());
}

} // namespace

void PushBaseEvent(strBaseEvent *event) {
    s_events.push(event);
}

void DispatchBaseEvents() {
    s_events.dispatch([](strBaseEvent *event) {
        if (isEventType(event->getEventType()) && s_handlers[event->getEventType()])
            s_handlers[event->getEventType()](event);
    });
}

void ClearBaseEvents() {
    s_events.clear();
}

BattleEventHandler RegisterBaseEventHandler(int type, BattleEventHandler handler) {
    return isEventType(type) ? std::exchange(s_handlers[type], handler) : nullptr;
}
