#pragma once

#include "Classes/NetWork/NetPacket.h"

#include <cstdint>
#include <cstring>
#include <memory>
#include <string_view>

// A message as it comes from the server, in memory of its own size: the sanitizer sees every read past its end.
class ReceivedPacket {
public:
    ReceivedPacket(std::uint8_t type, std::uint8_t id, std::string_view payload)
        : m_memory(new std::uint8_t[sizeof(Packet) + payload.size()]) {
        m_packet = new (m_memory.get()) Packet{};
        m_packet->MsgType = type;
        m_packet->MsgId = id;
        m_packet->Size = std::uint16_t(payload.size());
        m_packet->Data = m_memory.get() + sizeof(Packet);
        std::memcpy(m_packet->Data, payload.data(), payload.size());
    }

    operator Dunmarrow::Net::_SNetPacket *() { return m_packet; }

private:
    using Packet = Dunmarrow::Net::_SNetPacket;

    std::unique_ptr<std::uint8_t[]> m_memory;
    Packet *m_packet;
};

// Gives a handler every beginning of a payload, and the whole: it must not read past any of them. `dispatch` takes the
// message as the game's switch does.
template <class Dispatch>
void feedEveryLength(std::uint8_t type, std::uint8_t id, std::string_view payload, Dispatch dispatch) {
    for (std::size_t length = 0; length <= payload.size(); ++length)
        dispatch(ReceivedPacket(type, id, payload.substr(0, length)));
}
