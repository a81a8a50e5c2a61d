#pragma once

#include "Classes/Common/Exceptions.h"

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <vector>

namespace Dunmarrow::Net {

#pragma pack(push, 1)
// A number at any byte position of a payload; it reads and writes like the number itself.
template <class T>
struct Unaligned {
    T value;

    operator T() const { return value; }
    Unaligned &operator=(T other) {
        value = other;
        return *this;
    }
};
#pragma pack(pop)

// How a T lies in a payload. Wire records are packed and lie as they are.
template <class T>
    requires(std::is_arithmetic_v<T> || alignof(T) == 1)
using OnWire = std::conditional_t<alignof(T) == 1, T, Unaligned<T>>;

// A message came to its end before its handler had read all it needs. The message switch catches it and goes on with
// the next message; what the handler has done until then stays.
class PacketEndException : public ExceptionKind<PacketEndException, RuntimeException> {
public:
    static constexpr const char *kName = "Packet end";
    using ExceptionKind::ExceptionKind;
};

#pragma pack(push, 4)
// One message, outgoing or incoming, in a slot of its pool; the payload follows in the same slot. Requests are filled
// with the push operations, handlers read through an Iterator.
struct _SNetPacket {
    class Iterator;

    std::uint8_t MsgId;
    std::uint8_t MsgType;
    std::uint16_t Size; // of the payload
    std::uint16_t Type; // of the pool; 0 when the connection that it belonged to is gone
    std::int16_t UsedRef;
    std::int32_t SlotSize;
    std::int32_t Pos; // where the next push writes
    std::uint8_t *Data;

    // The next bytes of the payload, for the caller to fill. Pushing past the end is a mistake of ours and ends the
    // program.
    template <class T>
    OnWire<T> &PushRef() {
        return *PushPtr<T>();
    }
    template <class T>
    OnWire<T> *PushPtr() {
        return reinterpret_cast<OnWire<T> *>(reserve(sizeof(T), "Pos + sizeof(T) <= Size"));
    }
    void Push(const char *source, std::uint16_t length);

    // A field of a request is a number, a wire record or a vector of such.
    template <class T>
    void PushField(const T &field) {
        PushRef<T>() = field;
    }
    template <class T>
    void PushField(const std::vector<T> &list) {
        for (const T &element : list)
            PushField(element);
    }
    template <class T>
    static std::size_t SizeOf(const T &) {
        return sizeof(T);
    }
    template <class T>
    static std::size_t SizeOf(const std::vector<T> &list) {
        return list.size() * sizeof(T);
    }

private:
    std::uint8_t *reserve(int length, const char *condition);
};
#pragma pack(pop)
static_assert(sizeof(_SNetPacket) == 24 && alignof(_SNetPacket) == 4); // slots start at any multiple of 4

// Reads a received message from its start. A read past its end throws PacketEndException.
class _SNetPacket::Iterator {
public:
    explicit Iterator(const _SNetPacket *packet) : m_data(packet->Data), m_size(packet->Size) {}

    template <class T>
    const OnWire<T> &PopRef() {
        return *reinterpret_cast<const OnWire<T> *>(take(sizeof(T), "PopRef"));
    }
    template <class T>
    const OnWire<T> *PopPtr() {
        return reinterpret_cast<const OnWire<T> *>(take(sizeof(T), "PopPtr"));
    }
    // A list: how many there are, then one after the other.
    template <class Count, class T, class Use>
    void PopList(Use use) {
        for (Count left = PopRef<Count>(); left > 0; --left)
            use(PopRef<T>());
    }
    int GetBytesLeft() const { return m_size - m_position; }

private:
    const std::uint8_t *take(int length, const char *operation);

    const std::uint8_t *m_data;
    std::uint16_t m_position = 0;
    std::uint16_t m_size;
};

} // namespace Dunmarrow::Net
