/*
 * Moves the write and read positions through a payload and checks each step against its end, also
 * for the typed templates of the header: a write too far aborts the program, a read too far
 * throws.
 */
#include "Classes/NetWork/NetPacket.h"

#include "Classes/Common/GameLog.h"

#include <cstdlib>
#include <cstring>
#include <string>

namespace Dunmarrow::Net {

std::uint8_t *_SNetPacket::reserve(int length, const char *condition) {
    if (Pos + length > Size) {
        logErrorFormat(__func__, __LINE__, "%s; NMT_type=%d, msgId=%d has %d bytes", condition, MsgType, MsgId, Size);
        std::fflush(stdout); // the end comes without it
        std::abort();
    }
    std::uint8_t *place = Data + Pos;
    Pos += length;
    return place;
}

void _SNetPacket::Push(const char *source, std::uint16_t length) {
    std::memcpy(reserve(length, "Pos + len <= Size"), source, length);
}

const std::uint8_t *_SNetPacket::Iterator::take(int length, const char *operation) {
    // A failed read moves nothing: at 6 of 8 bytes, a read of 4 throws and the last 2 stay
    // readable.
    if (m_position + length > m_size)
        throw PacketEndException(std::string(operation) + ": Pos + sizeof(T) <= Size");
    const std::uint8_t *place = m_data + m_position;
    m_position += length;
    return place;
}

} // namespace Dunmarrow::Net
