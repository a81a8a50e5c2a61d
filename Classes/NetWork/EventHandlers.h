#pragma once

namespace Dunmarrow::EventSystem {
struct strEventMsg;
}

// Who answers the game's events. Registered once at start, in this order.
void RegisterEventTypeHandlers();
void RegisterUIMsgHandlers();
void RegisterGameMsgHandlers();
void RegisterNetMsgHandlers();

void DispatchGameMsg(Dunmarrow::EventSystem::strEventMsg *event);
void DispatchNetMsg(Dunmarrow::EventSystem::strEventMsg *event);
void DispatchUIMsg(Dunmarrow::EventSystem::strEventMsg *event);
