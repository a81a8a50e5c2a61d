#pragma once

#include "Classes/Common/Locks.h"
#include "Classes/NetWork/NetPacket.h"

#include <cstdint>
#include <memory>

constexpr int NM_MaxPackDataLen = 4096; // the largest payload

// The memory of all messages of one direction: a ring that hands out slots one behind the other. It relies on messages
// coming back soon and in about their order; behind one that is kept, the ring stands still. Any thread may use it.
class NetPacketPool {
public:
    void Initialize(std::uint32_t type, std::int32_t poolSize);

    // A message with a payload of zeros, or null when the pool is short of space.
    Dunmarrow::Net::_SNetPacket *ExtractFreePacket(std::uint16_t packetSize);
    void ReleasUsedPacket(Dunmarrow::Net::_SNetPacket *packet);

    // The connection is gone, and with it the messages handed out. Those still in somebody's hands count no more, but
    // keep their bytes until they are released.
    void Reset();
    bool isForgotten(const Dunmarrow::Net::_SNetPacket *packet);

    int usedSize();
    int usedCount();

private:
    Dunmarrow::Net::_SNetPacket *slotAt(std::int32_t place) const;
    std::int32_t placeBehind(std::int32_t place) const;
    bool findRoom(std::int32_t size);
    void reclaim();

    CLightLock m_lock;
    std::uint32_t m_type = 0;
    std::int32_t m_poolSize = 0;
    std::int32_t m_usedSize = 0;
    std::int32_t m_usedCount = 0;
    std::unique_ptr<std::uint8_t[]> m_base;

    // The ring, as places in the block: its slots lie from the oldest to the cursor.
    std::int32_t m_slots = 0;
    std::int32_t m_oldest = 0;
    std::int32_t m_cursor = 0;
    static constexpr std::int32_t kNoTurn = -1;
    std::int32_t m_turn = kNoTurn; // where the cursor went back to the start, until the oldest slot does so too
};
