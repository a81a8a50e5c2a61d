/*
 * Puts messages into frames and takes them out again, with a mask and a key drawn for each
 * connection. keyRecord() tells the client both. The two directions differ: a frame to the client
 * has a plain length and no checksum, while one from the client has a masked length, a sequence
 * number and a checksum. decode() counts the frames, so one Wire must see all of a connection's
 * input, in order.
 */
#include "standin/Wire.h"

#include <cstring>
#include <random>
#include <stdexcept>

#define OPENSSL_SUPPRESS_DEPRECATED // the wire asks for DES, whatever one thinks of it today
#include <openssl/des.h>

namespace standin {

static DES_cblock s_desKey = {'7', 'K', '4', 'M', '9', 'P', '5'};
// Two bytes of length, four of sequence number, the id, the type, and two bytes of payload size.
static constexpr std::size_t kHeader = 10; // of a client frame; then the payload and its checksum

static std::uint32_t number(const char *bytes, int size) {
    std::uint32_t value = 0;
    std::memcpy(&value, bytes, size);
    return value;
}

// Mirrors the lowest bits: 1 in eight bits becomes 128.
static std::uint32_t reversed(std::uint32_t value, int bits) {
    std::uint32_t result = 0;
    for (int i = 0; i < bits; ++i)
        result |= (value >> i & 1) << (bits - 1 - i);
    return result;
}

// The table is the usual one of the mirrored CRC-32, but the sum starts at 0 and moves left, so a
// library's CRC-32 gives other values. The first four bytes merely shift in: 01 02 03 04 sums to
// 0x01020304.
static std::uint32_t checksum(std::string_view bytes) {
    static const auto s_table = [] {
        std::array<std::uint32_t, 256> table;
        for (std::uint32_t i = 0; i < table.size(); ++i) {
            std::uint32_t t = reversed(i, 8) << 24;
            for (int bit = 0; bit < 8; ++bit)
                t = t << 1 ^ (t >> 31 ? 0x04C11DB7 : 0);
            table[i] = reversed(t, 32);
        }
        return table;
    }();
    std::uint32_t sum = 0;
    for (const char byte : bytes)
        sum = (sum << 8 | std::uint8_t(byte)) ^ s_table[sum >> 24];
    return sum;
}

Wire::Wire() {
    std::random_device random;
    m_mask = random();
    // Zero is left out, since XOR with it would leave a byte as it was.
    for (char &byte : m_key)
        byte = char(std::uniform_int_distribution(1, 255)(random));
}

// Bytes 4 to 7 are the mask and 8 to 23 the key; the rest is zero. Each block of eight bytes is
// encrypted by itself.
std::string Wire::keyRecord() const {
    std::string record(32, '\0');
    std::memcpy(record.data() + 4, &m_mask, 4);
    std::memcpy(record.data() + 8, m_key.data(), m_key.size());
    DES_key_schedule schedule;
    DES_set_key_unchecked(&s_desKey, &schedule);
    for (std::size_t i = 0; i < record.size(); i += 8) {
        auto *block = reinterpret_cast<DES_cblock *>(record.data() + i);
        DES_ecb_encrypt(block, block, &schedule, DES_ENCRYPT);
    }
    return record;
}

// Whole words run through the key; the one to three bytes behind them begin with it anew.
void Wire::scramble(char *bytes, std::size_t count) const {
    // Of 23 bytes, the first 20 run through the key and the last three take its bytes 0 to 2. As
    // it is an XOR, the same call scrambles and restores.
    const std::size_t words = count / 4 * 4;
    for (std::size_t i = 0; i < count; ++i)
        bytes[i] ^= m_key[(i < words ? i : i - words) % m_key.size()];
}

std::string Wire::encode(const Message &message) const {
    // The length leaves out its own two bytes: a payload of 10 gives a size of 10, a length of 14
    // and a frame of 16 bytes.
    const std::uint16_t size = std::uint16_t(message.payload.size()), length = size + 4;
    std::string frame(6, '\0');
    std::memcpy(frame.data(), &length, 2);
    frame[2] = char(message.id);
    frame[3] = char(message.type);
    std::memcpy(frame.data() + 4, &size, 2);
    frame += message.payload;
    scramble(frame.data() + 2, frame.size() - 2);
    return frame;
}

std::optional<Message> Wire::decode(std::string &arrived) {
    if (arrived.size() < 2)
        return {};
    const std::size_t length = 2 + (number(arrived.data(), 2) ^ (m_mask & 0xFFFF));
    // Checked before waiting for the rest, or a nonsensical length would keep the connection
    // waiting for bytes that don't come.
    if (length < kHeader + 4 || length > kHeader + 4095 + 4)
        throw std::runtime_error("a frame of " + std::to_string(length) + " bytes");
    if (arrived.size() < length)
        return {};
    std::string frame = arrived.substr(0, length);
    arrived.erase(0, length);
    scramble(frame.data() + 2, length - 2);

    // The sum covers the restored bytes, but the length as it arrived, still masked.
    const std::string_view summed(frame.data(), length - 4);
    if (number(frame.data() + length - 4, 4) != checksum(summed))
        throw std::runtime_error("a frame with a wrong checksum");
    // The first frame has number 0. A frame that is repeated or left out breaks the count and
    // throws.
    if ((number(frame.data() + 2, 4) ^ m_mask) != m_sequence++)
        throw std::runtime_error("a frame out of order");
    const std::size_t size = number(frame.data() + 8, 2);
    if (size != length - kHeader - 4)
        throw std::runtime_error("a frame whose payload has another size than it says");
    return Message{
        .type = std::uint8_t(frame[7]), .id = std::uint8_t(frame[6]), .payload = frame.substr(kHeader, size)};
}

} // namespace standin
