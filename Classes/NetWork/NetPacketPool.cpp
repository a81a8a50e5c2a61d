/*
 * Hands out message slots from one block used as a ring and takes them back in any order. A new
 * slot goes to the cursor; a released one is merely marked by its count, and its room returns once
 * all older slots are free too. Where the end of the block is too short, the cursor turns back to
 * the start and m_turn keeps the place. The public methods take the lock, the private helpers
 * expect it held.
 */
#include "Classes/NetWork/NetPacketPool.h"

#include "Classes/Common/GameLog.h"
#include "engine/base/CCLog.h"

#include <cstring>
#include <new>

using Dunmarrow::Net::_SNetPacket;

static constexpr int kReserve = 8192;          // with no more than this left, nothing is handed out
static constexpr std::uint16_t kForgotten = 0; // type of a message whose connection is gone

void NetPacketPool::Initialize(std::uint32_t type, std::int32_t poolSize) {
    if (poolSize <= NM_MaxPackDataLen)
        logAssertInfo("PoolSize > NM_MaxPackDataLen");
    const CAutoLock guard(&m_lock);
    m_type = type;
    m_poolSize = poolSize;
    m_base = std::make_unique<std::uint8_t[]>(poolSize);
    m_usedSize = m_usedCount = 0;
    m_slots = m_oldest = m_cursor = 0;
    m_turn = kNoTurn;
}

_SNetPacket *NetPacketPool::slotAt(std::int32_t place) const {
    return reinterpret_cast<_SNetPacket *>(m_base.get() + place);
}

std::int32_t NetPacketPool::placeBehind(std::int32_t place) const {
    const std::int32_t next = place + slotAt(place)->SlotSize;
    return next == m_turn ? 0 : next;
}

// Whether a slot fits behind the newest one; if need be the cursor goes back to the start of the block for it.
bool NetPacketPool::findRoom(std::int32_t size) {
    // After a turn the free room is the gap between the cursor and the oldest slot. The two meet
    // when it is filled exactly; m_slots tells that full ring from an empty one.
    if (m_turn != kNoTurn)
        return m_cursor + size <= m_oldest;
    if (m_cursor + size <= m_poolSize)
        return true;
    // At the start, only the room before the oldest slot is free. With 100 bytes left at the end
    // and the oldest slot at 400, a size of 200 turns back and one of 500 is refused.
    if (size > (m_slots > 0 ? m_oldest : m_poolSize))
        return false;
    if (m_slots > 0)
        m_turn = m_cursor;
    else
        m_oldest = 0;
    m_cursor = 0;
    return true;
}

_SNetPacket *NetPacketPool::ExtractFreePacket(std::uint16_t packetSize) {
    if (packetSize >= NM_MaxPackDataLen)
        logAssertInfo("PacketSize<NM_MaxPackDataLen");
    const CAutoLock guard(&m_lock);
    // Rounded up to a multiple of 4 to keep the next header aligned: a payload of 5 takes (24 + 5
    // + 3) / 4 * 4 = 32 bytes.
    const std::int32_t size = (int(sizeof(_SNetPacket)) + packetSize + 3) / 4 * 4;
    if (m_poolSize - m_usedSize <= kReserve || !findRoom(size))
        return nullptr;
    m_usedSize += size;
    ++m_usedCount;
    ++m_slots;
    auto *packet = new (slotAt(m_cursor))
        _SNetPacket{.Size = packetSize, .Type = std::uint16_t(m_type), .UsedRef = 1, .SlotSize = size};
    packet->Data = reinterpret_cast<std::uint8_t *>(packet + 1);
    std::memset(packet->Data, 0, packetSize); // what nobody fills is sent as it is
    m_cursor += size;
    return packet;
}

void NetPacketPool::ReleasUsedPacket(_SNetPacket *packet) {
    const CAutoLock guard(&m_lock);
    if (packet->UsedRef < 1)
        logAssertInfo("Packet->UsedRef > 0");
    if (packet->Type != m_type && packet->Type != kForgotten)
        logAssertInfo("Packet->Type == _NetType");
    if (--packet->UsedRef > 0)
        return;
    if (packet->UsedRef < 0) {
        logAssertInfo("NetPacketPool::ReleasUsedPacket");
        logError("packet not released!");
        return;
    }
    if (packet->Type != kForgotten) {
        m_usedSize -= packet->SlotSize;
        --m_usedCount;
        if (m_usedSize < 0) {
            orvel2d::CCLog("NMT_type=%d, msgId=%d", packet->MsgType, packet->MsgId);
            logAssertInfo("_PoolUsedSize >= 0");
        }
    }
    reclaim();
}

// The oldest slots that nobody uses any more make room for new ones.
void NetPacketPool::reclaim() {
    for (; m_slots > 0 && slotAt(m_oldest)->UsedRef <= 0; --m_slots) {
        const std::int32_t next = placeBehind(m_oldest);
        // A step to a lower place means that the oldest slot has passed the turn; the slots lie in
        // one piece again.
        if (next < m_oldest)
            m_turn = kNoTurn;
        m_oldest = next;
    }
}

void NetPacketPool::Reset() {
    const CAutoLock guard(&m_lock);
    m_usedSize = m_usedCount = 0;
    // The slots keep their place and size, for somebody may still hold them. The totals are zero
    // already, so the new type makes a later release leave them alone.
    for (std::int32_t i = 0, place = m_oldest; i < m_slots; ++i, place = placeBehind(place))
        slotAt(place)->Type = kForgotten;
    if (m_slots == 0)
        m_oldest = m_cursor = 0;
}

bool NetPacketPool::isForgotten(const _SNetPacket *packet) {
    const CAutoLock guard(&m_lock);
    return packet->Type == kForgotten;
}

int NetPacketPool::usedSize() {
    const CAutoLock guard(&m_lock);
    return m_usedSize;
}

int NetPacketPool::usedCount() {
    const CAutoLock guard(&m_lock);
    return m_usedCount;
}
