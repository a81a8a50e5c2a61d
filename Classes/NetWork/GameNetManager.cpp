#include "Classes/NetWork/GameNetManager.h"

#include "Classes/Common/GameLog.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/NetWork/findHandler.h"

#include <algorithm>
#include <iterator>
#include <string>

using Dunmarrow::Net::_SNetPacket;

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
        m_isAwaitingAnswer = true;
        m_unit->PushSendPacket(packet);
        return true;
    }
    m_unit->ReleaseSendPacket(packet);
    g_nConnectPhase = LineMissed;
    generateDisconnectMsg();
    return false;
}

bool GameNetManager::IsConnected() const {
    return m_unit->IsConnected();
}

void GameNetManager::Dispatch(_SNetPacket *packet) {
    const PacketHandler handler = packet->MsgType < m_handlers.size() ? m_handlers[packet->MsgType] : nullptr;
    if (!handler)
        return;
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
        m_isAwaitingAnswer = false;
        Dispatch(packet);
        m_unit->ReleaseRecvPacket(packet);
        resetHeartbeatTimer();
    }
    checkHeartbeat(frameTime);
}

namespace {

// A module of the server and the ids of its messages. Most drop an id out of their range; some complain about it, and
// begin with id 1.
struct Module {
    int ids = 0;
    const char *registration = nullptr;
    const char *dispatcher = nullptr;
    const char *complaint = nullptr;

    int firstId() const { return complaint ? 1 : 0; }
};

constexpr Module kModules[] = {
    {},
    {101, "RegisterNet_LS_Login InId<NLL_Max"},
    {41, "RegisterNet_GS_Login InId<NGL_Max"},
    {8, "RegisterNet_GS_GM InId<NET_GS_GM_MAX"},
    {12, "RegisterNet_GS_Hero InId<NGH_HERO_MAX"},
    {},
    {28, "RegisterNet_GS_Battle InId<NET_GS_BATTLE_MAX"},
    {13, "RegisterNet_GS_Shop"},
    {3, "RegisterNet_GS_Gift InId<NET_GS_PRESNET_MAX", "Recv_NMT_GS_PRESENT", "Recv_NMT_GS_GIFT"},
    {10, "RegisterNet_GS_FRIEND", "Recv_NMT_GS_FRIEND", "Recv_NMT_GS_FRIEND"},
    {7, "RegisterNet_GS_CHAT", "Recv_NMT_GS_CHAT", "Recv_NMT_GS_CHAT"},
    {20, "RegisterNet_GS_AWARD", "Recv_NMT_GS_AWARD", "Recv_NMT_GS_AWARD"},
    {4, "RegisterNet_GS_Item"},
    {9, "RegisterNet_GS_Rank InId<NET_GS_RANK_MAX", "Recv_NMT_GS_RANK", "Recv_NMT_GS_RANK"},
    {9, "RegisterNet_GS_Activity InId<NET_GS_ACTIVITY_MAX", "Recv_NMT_GS_ACTIVITY", "Recv_NMT_GS_ACTIVITY"},
    {9, "RegisterNet_GS_Equip InId<NGE_EQUIP_MAX"},
    {24, "RegisterNet_GS_Partner InId<NET_GS_ALLIANCE_MAX"},
    {}, // the client only sends to it
};

decltype(MessageHandler::handler) s_handlers[std::size(kModules)][101];

void dispatchById(_SNetPacket *packet) {
    const Module &module = kModules[packet->MsgType];
    const int id = packet->MsgId;
    if (id >= module.ids) {
        if (module.complaint)
            gameLog::assertInfo(module.complaint, module.dispatcher, __LINE__);
    } else if (id >= module.firstId() && s_handlers[packet->MsgType][id]) {
        _SNetPacket::Iterator reader(packet);
        s_handlers[packet->MsgType][id](reader);
    }
}

void registerMessage(const MessageHandler &row) {
    const auto [type, id] = row.message;
    if (type < std::size(kModules) && id < kModules[type].ids)
        s_handlers[type][id] = row.handler;
    else if (type < std::size(kModules) && kModules[type].registration)
        logAssertInfo(kModules[type].registration);
}

} // namespace

decltype(MessageHandler::handler) findHandler(MessageName message) {
    const auto [type, id] = message;
    return type < std::size(kModules) && id < kModules[type].ids ? s_handlers[type][id] : nullptr;
}

void RegisterNetHandlers() {
    if (!g_pGameNetManager)
        return;
    for (std::uint8_t type = 0; type < std::size(kModules); ++type)
        g_pGameNetManager->RegisterHandler(type, kModules[type].ids > 0 ? dispatchById : nullptr);
    for (auto &module : s_handlers)
        std::ranges::fill(module, nullptr);
    for (const MessageTable *table = MessageTable::s_first; table; table = table->m_next)
        std::ranges::for_each(table->m_handlers, registerMessage);
}
