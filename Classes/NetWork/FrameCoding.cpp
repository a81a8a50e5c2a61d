/*
 * Reckons a frame's checksum with a table built at compile time, and XORs a buffer in place with a
 * repeated key; neither function keeps state between calls.
 */
#include "Classes/NetWork/FrameCoding.h"

#include "Classes/Common/GameLog.h"

#include <array>
#include <cstring>

// Of the usual reflected CRC-32.
static constexpr std::array<std::uint32_t, 256> kChecksums = [] {
    std::array<std::uint32_t, 256> table{};
    for (std::uint32_t i = 0; i < table.size(); ++i) {
        table[i] = i;
        for (int bit = 0; bit < 8; ++bit)
            table[i] = table[i] >> 1 ^ (table[i] & 1 ? 0xEDB88320 : 0);
    }
    return table;
}();

void initializeNetwork() {
    logTips("initialize Network Successful!");
}

std::uint32_t Crc32(const void *bytes, std::size_t length) {
    const auto *next = static_cast<const std::uint8_t *>(bytes);
    std::uint32_t sum = 0;
    // The byte that leaves at the top picks the entry. It is 0 for the first four steps and entry
    // 0 is 0, so 01 02 03 04 gives 0x01020304; no bytes give 0.
    for (const auto *end = next + length; next != end; ++next)
        sum = (sum << 8 | *next) ^ kChecksums[sum >> 24];
    return sum;
}

void XorScramble(void *bytes, std::size_t count, const void *key) {
    auto *next = static_cast<std::uint8_t *>(bytes);
    std::array<std::uint32_t, 4> words;
    std::memcpy(words.data(), key, sizeof words);
    // memcpy allows a buffer at any address. Of 22 bytes, five words take key words 0, 1, 2, 3, 0,
    // and the last two bytes take key bytes 0 and 1.
    for (std::size_t i = 0; i < count / 4; ++i, next += 4) {
        std::uint32_t word;
        std::memcpy(&word, next, 4);
        word ^= words[i % 4];
        std::memcpy(next, &word, 4);
    }
    // The rest begins with the key anew.
    for (std::size_t i = 0; i < count % 4; ++i)
        next[i] ^= static_cast<const std::uint8_t *>(key)[i];
}
