#pragma once

#include "Classes/NetWork/MessageName.h"
#include "Classes/NetWork/NetPacket.h"
#include "Classes/NetWork/OpenRequests.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <span>
#include <vector>

class NetTcpUnit;

using PacketHandler = void (*)(Dunmarrow::Net::_SNetPacket *packet);

// Hands out requests, queues them for sending, and once a frame gives the messages that have arrived to the handlers of
// their type and id. A message type stands for one module of the server.
class GameNetManager {
public:
    void RegisterHandler(std::uint8_t type, PacketHandler handler);
    void ClearHandlers() { m_handlers = {}; }
    void SetNetUnit(NetTcpUnit *unit) { m_unit = unit; }

    // Null when too many requests wait for sending: then nothing is sent.
    Dunmarrow::Net::_SNetPacket *CreatePacket(MessageName message, std::uint16_t size);
    // False without a connection: the request is lost, and the game is told that the line is gone.
    bool SendPacket(Dunmarrow::Net::_SNetPacket *packet);
    // Likewise, as one of the open requests; one that is awaited already doesn't leave again. 0 when nothing has left.
    OpenRequests::Number SendPacket(Dunmarrow::Net::_SNetPacket *packet, OpenRequests::Kind kind);
    OpenRequests &openRequests() { return m_openRequests; }

    void Update(float frameTime);
    void Dispatch(Dunmarrow::Net::_SNetPacket *packet);
    bool IsConnected() const;
    bool IsAwaitingAnswer() const { return m_isAwaitingAnswer && IsConnected(); } // since a request nothing has arrived

private:
    std::array<PacketHandler, 18> m_handlers{};
    NetTcpUnit *m_unit = nullptr;
    OpenRequests m_openRequests;
    std::atomic<bool> m_isAwaitingAnswer = false; // a connection's first request leaves from the network thread
};

extern GameNetManager *g_pGameNetManager;

// A request made of these values, which lie in it one after the other in their own sizes; a vector stands for its
// elements, without their number. Null when too many requests wait for sending.
template <class... Fields>
Dunmarrow::Net::_SNetPacket *writeRequest(MessageName message, const Fields &...fields) {
    using Dunmarrow::Net::_SNetPacket;
    const auto size = static_cast<std::uint16_t>((0 + ... + _SNetPacket::SizeOf(fields)));
    _SNetPacket *packet = g_pGameNetManager ? g_pGameNetManager->CreatePacket(message, size) : nullptr;
    if (packet)
        (packet->PushField(fields), ...);
    return packet;
}

// Tells the server something that costs and brings nothing:
//     SendRequest(kPlotShown, std::int32_t{plotId});
//     SendRequest(kHeroBattleValues, values);
// Whoever waits for the answer calls SendRequestAndWait (Game/NetDelayLayer.h), whoever applies the result at once
// SendRequestAndApply. False without a connection, or when too many requests wait for sending: then nothing is sent.
template <class... Fields>
bool SendRequest(MessageName message, const Fields &...fields) {
    Dunmarrow::Net::_SNetPacket *packet = writeRequest(message, fields...);
    return packet && g_pGameNetManager->SendPacket(packet);
}

// For what the server does without a word. The caller applies the result at once, `if (SendRequestAndApply(...))`; if
// the server refuses it after all, all that the player owns comes anew. What has a price goes by the call of the same
// name in UI/Shared/Affording.h.
template <class... Fields>
bool SendRequestAndApply(MessageName message, const Fields &...fields) {
    Dunmarrow::Net::_SNetPacket *packet = writeRequest(message, fields...);
    return packet && g_pGameNetManager->SendPacket(packet, OpenRequests::Applied) != 0;
}

// What a module does with one of its messages, which it reads from the start.
struct MessageHandler {
    MessageName message;
    void (*handler)(Dunmarrow::Net::_SNetPacket::Iterator &reader);
};

// The handlers of one source file. A static one beside them is all it takes:
//     static constexpr MessageHandler kHandlers[] = {{kAccountSignIn, Recv_NLL_Login_Merge}};
//     static const MessageTable s_table(kHandlers);
class MessageTable {
public:
    explicit MessageTable(std::span<const MessageHandler> handlers) : m_handlers(handlers), m_next(s_first) {
        s_first = this;
    }

    static std::vector<MessageHandler> allRows(); // of all tables

private:
    static inline const MessageTable *s_first = nullptr;
    std::span<const MessageHandler> m_handlers;
    const MessageTable *m_next;
};

// Called once at start: every module's messages find their handlers from here on.
void RegisterNetHandlers();
