#pragma once

#include "Classes/NetWork/MessageName.h"
#include "Classes/NetWork/NetPacket.h"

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

    void Update(float frameTime);
    void Dispatch(Dunmarrow::Net::_SNetPacket *packet);
    bool IsConnected() const;
    bool IsAwaitingAnswer() const { return m_isAwaitingAnswer && IsConnected(); } // since a request nothing has arrived

private:
    std::array<PacketHandler, 18> m_handlers{};
    NetTcpUnit *m_unit = nullptr;
    std::atomic<bool> m_isAwaitingAnswer = false; // a connection's first request leaves from the network thread
};

extern GameNetManager *g_pGameNetManager;

// Sends a request made of these values, which lie in it one after the other in their own sizes; a vector stands for its
// elements, without their number:
//     SendRequest(kPlotShown, std::int32_t{plotId});
//     SendRequest(kSellEquips, std::uint8_t(codes.size()), codes);
// False without a connection, or when too many requests wait for sending: then nothing is sent, and nothing should
// be applied.
template <class... Fields>
bool SendRequest(MessageName message, const Fields &...fields) {
    using Dunmarrow::Net::_SNetPacket;
    const auto size = static_cast<std::uint16_t>((0 + ... + _SNetPacket::SizeOf(fields)));
    _SNetPacket *packet = g_pGameNetManager ? g_pGameNetManager->CreatePacket(message, size) : nullptr;
    if (!packet)
        return false;
    (packet->PushField(fields), ...);
    return g_pGameNetManager->SendPacket(packet);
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
