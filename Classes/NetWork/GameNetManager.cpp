/*
 * Moves requests out to the NetTcpUnit and arrived messages in to their handlers. A request starts
 * in CreatePacket, is filled by the caller and ends in one of the SendPacket calls, which take the
 * packet over whatever the outcome. Inwards, Update pops packets and Dispatch picks a handler by
 * type; for the server's modules that is dispatchById, which looks up the id in s_handlers.
 * RegisterNetHandlers fills those tables from all MessageTable rows and needs g_pGameNetManager to
 * be set first.
 */
#include "Classes/NetWork/GameNetManager.h"

#include "Classes/Common/GameLog.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/NetWork/findHandler.h"

#include <algorithm>
#include <iterator>
#include <vector>

using Dunmarrow::Net::_SNetPacket;

// What is left over waits for the next frame, so a burst of messages can't hold one up.
static constexpr int kMessagesInAFrame = 11;

void GameNetManager::RegisterHandler(std::uint8_t type, PacketHandler handler) {
    if (type < m_handlers.size())
        m_handlers[type] = handler;
}

_SNetPacket *GameNetManager::CreatePacket(MessageName message, std::uint16_t size) {
    _SNetPacket *packet = m_unit->ExtractSendPacket(size);
    if (packet) {
        packet->MsgType = message.type;
        packet->MsgId = message.id;
    }
    return packet;
}

bool GameNetManager::SendPacket(_SNetPacket *packet) {
    if (m_unit->IsConnected()) {
        // Set before the push: set after it, the flag could cover up an answer that Update has
        // handled in between, and the waiting would seem to go on.
        m_isAwaitingAnswer = true;
        m_unit->PushSendPacket(packet);
        return true;
    }
    m_unit->ReleaseSendPacket(packet);
    g_nConnectPhase = LineMissed;
    generateDisconnectMsg();
    return false;
}

OpenRequests::Number GameNetManager::SendPacket(_SNetPacket *packet, OpenRequests::Kind kind) {
    const OpenRequests::Number same = kind == OpenRequests::Awaited && IsConnected() ? m_openRequests.find(*packet) : 0;
    // The heartbeat is taken before anything is sent, so that a request never leaves without the
    // one that follows it. None is taken for a request already awaited; then the new packet is
    // dropped and the old number returned. If no packet is left, the result is 0.
    _SNetPacket *heartbeat = same == 0 ? CreatePacket(kHeartbeat, 0) : nullptr;
    if (!heartbeat) {
        m_unit->ReleaseSendPacket(packet);
        m_openRequests.waitAgain(same);
        return same;
    }
    const OpenRequests::Number number = m_openRequests.add(*packet, kind); // the network thread releases it
    if (kind == OpenRequests::Applied)
        resetHeartbeatTimer();
    if (!SendPacket(packet)) {
        // SendPacket has already released the request; only the heartbeat is still ours.
        m_unit->ReleaseSendPacket(heartbeat);
        return 0;
    }
    SendPacket(heartbeat);
    return number;
}

bool GameNetManager::IsConnected() const {
    return m_unit->IsConnected();
}

void GameNetManager::Dispatch(_SNetPacket *packet) {
    // Told of every message, also of one that has no handler or whose handler fails.
    m_openRequests.onAnswer({packet->MsgType, packet->MsgId});
    const PacketHandler handler = packet->MsgType < m_handlers.size() ? m_handlers[packet->MsgType] : nullptr;
    if (!handler)
        return;
    // A message shorter than its handler reads ends here. What the handler did before that stays
    // done, and Update still releases the packet.
    try {
        handler(packet);
    } catch (const Dunmarrow::Net::PacketEndException &end) {
        logErrorFormat("Dispatch", __LINE__, "%s; NMT_type=%d, msgId=%d has %d bytes", end.GetDisplayText().c_str(),
                       packet->MsgType, packet->MsgId, packet->Size);
    }
}

void GameNetManager::Update(float frameTime) {
    for (int i = 0; i < kMessagesInAFrame; ++i) {
        _SNetPacket *packet = m_unit->PopRecvPacket();
        if (!packet)
            break;
        // Whatever arrives ends the waiting, not just the answer to the last request.
        m_isAwaitingAnswer = false;
        Dispatch(packet);
        // A handler must copy what it wants to keep, as the packet is gone after this.
        m_unit->ReleaseRecvPacket(packet);
        if (!m_openRequests.isAnyApplied()) // which the next heartbeat ends, however much the server talks
            resetHeartbeatTimer();
    }
    checkHeartbeat(frameTime);
}

namespace {

// A module of the server, and how many ids it has at least. Most drop an id that nobody handles; some complain about
// one out of their range, and begin with id 1.
struct Module {
    // The least size of the table; registerMessage lets it grow.
    std::size_t ids = 0;
    const char *dispatcher = nullptr;
    const char *complaint = nullptr;

    int firstId() const { return complaint ? 1 : 0; }
};

// The place in the list is the message type, so rows can't be moved. There are as many as
// GameNetManager has handler slots, 18.
constexpr Module kModules[] = {
    {},
    {101}, // login server
    {41},  // the way into the game
    {8},   // game master
    {12},  // heroes
    {},
    {28}, // battles
    {13}, // shops
    {3, "Recv_NMT_GS_PRESENT", "Recv_NMT_GS_GIFT"},
    {10, "Recv_NMT_GS_FRIEND", "Recv_NMT_GS_FRIEND"},
    {7, "Recv_NMT_GS_CHAT", "Recv_NMT_GS_CHAT"},
    {20, "Recv_NMT_GS_AWARD", "Recv_NMT_GS_AWARD"},
    {4}, // items
    {9, "Recv_NMT_GS_RANK", "Recv_NMT_GS_RANK"},
    {9, "Recv_NMT_GS_ACTIVITY", "Recv_NMT_GS_ACTIVITY"},
    {9},  // equipment
    {24}, // alliances
    {},   // the client only sends to it
};

using Handler = decltype(MessageHandler::handler);

// Empty until RegisterNetHandlers has run; findHandler returns null till then.
std::vector<Handler> s_handlers[std::size(kModules)]; // by their ids

void dispatchById(_SNetPacket *packet) {
    const Module &module = kModules[packet->MsgType];
    if (const Handler handler = findHandler({packet->MsgType, packet->MsgId})) {
        _SNetPacket::Iterator reader(packet);
        // An id inside the table without a handler is dropped in silence; the complaint is for ids
        // past its end. With 9 slots, 5 is dropped and 9 is reported.
        handler(reader);
    } else if (module.complaint && packet->MsgId >= s_handlers[packet->MsgType].size()) {
        gameLog::assertInfo(module.complaint, module.dispatcher, __LINE__);
    }
}

void registerMessage(const MessageHandler &row) {
    const auto [type, id] = row.message;
    if (type >= std::size(kModules)) {
        logAssertInfo("the server has no such module");
        return;
    }
    std::vector<Handler> &handlers = s_handlers[type];
    // Only ever grows: id 30 in a table of 28 makes it 31, with null in the new gaps.
    handlers.resize(std::max<std::size_t>(handlers.size(), id + 1));
    handlers[id] = row.handler;
}

} // namespace

// Null for an unknown type, for an id past the table, and for id 0 in a module that complains.
Handler findHandler(MessageName message) {
    const auto [type, id] = message;
    const bool isThere = type < std::size(kModules) && id >= kModules[type].firstId() && id < s_handlers[type].size();
    return isThere ? s_handlers[type][id] : nullptr;
}

std::vector<MessageHandler> MessageTable::allRows() {
    std::vector<MessageHandler> rows;
    // The newest table stands first. Across source files that order isn't fixed, so two tables
    // shouldn't handle the same message: the last row read would win.
    for (const MessageTable *table = s_first; table; table = table->m_next)
        rows.insert(rows.end(), table->m_handlers.begin(), table->m_handlers.end());
    return rows;
}

void RegisterNetHandlers() {
    if (!g_pGameNetManager)
        return;
    for (std::size_t type = 0; type < std::size(kModules); ++type)
        s_handlers[type].assign(kModules[type].ids, nullptr);
    // Has to come before the next loop, which registers dispatchById only where a table has slots
    // by now.
    std::ranges::for_each(MessageTable::allRows(), registerMessage);
    for (std::size_t type = 0; type < std::size(kModules); ++type)
        g_pGameNetManager->RegisterHandler(static_cast<std::uint8_t>(type),
                                           s_handlers[type].empty() ? nullptr : dispatchById);
}
