/*
 * Turns any number of bytes into a 16-byte digest. update cuts the input into 64-byte blocks for
 * transform, which folds each into m_state, and keeps an unfinished block in m_buffer; m_length
 * tells how much of that buffer is in use. digest pads a copy and keeps the result until more
 * bytes arrive, and reset begins a new message.
 */
#include "Classes/Common/MD5.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <fstream>

void CMD5::reset() {
    m_state = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    m_length = 0;
    m_finished = false;
}

void CMD5::update(const void *bytes, std::size_t length) {
    const auto *input = static_cast<const std::uint8_t *>(bytes);
    // Taken before m_length grows, since it tells where the waiting bytes end. After 100 bytes it
    // is 36; 50 more then fill the block with 28 and leave 22 for the buffer.
    const std::size_t used = m_length % m_buffer.size();
    m_length += length;
    m_finished = false;
    if (used > 0) {
        const std::size_t count = std::min(length, m_buffer.size() - used);
        std::copy_n(input, count, m_buffer.begin() + used);
        input += count;
        length -= count;
        if (used + count < m_buffer.size())
            return;
        transform(m_buffer.data());
    }
    for (; length >= m_buffer.size(); input += m_buffer.size(), length -= m_buffer.size())
        transform(input);
    std::copy_n(input, length, m_buffer.begin());
}

void CMD5::updateFromStream(std::istream &stream) {
    std::array<char, 1024> piece;
    while (stream) {
        stream.read(piece.data(), piece.size());
        // The last read may fall short and fail the stream, yet gcount still counts its bytes:
        // 2500 bytes come as 1024, 1024 and 452.
        update(piece.data(), stream.gcount());
    }
}

void CMD5::updateFromFile(const std::string &path) {
    std::ifstream file(path, std::ios::binary);
    updateFromStream(file);
}

const std::array<std::uint8_t, 16> &CMD5::digest() {
    if (!m_finished)
        finalize();
    return m_digest;
}

std::string CMD5::hexdigest() {
    return bytesToHexString(digest().data(), m_digest.size());
}

std::string CMD5::bytesToHexString(const std::uint8_t *bytes, std::size_t count) {
    constexpr char kDigits[] = "0123456789abcdef";
    std::string text;
    for (std::size_t i = 0; i < count; ++i) {
        text += kDigits[bytes[i] >> 4];
        text += kDigits[bytes[i] & 15];
    }
    return text;
}

// A copy takes the padding, so that more bytes may follow.
void CMD5::finalize() {
    // The state and the bit count are copied as they lie in memory, and the digest wants the low
    // byte first.
    static_assert(std::endian::native == std::endian::little);
    constexpr std::array<std::uint8_t, 64> kPadding{0x80};
    CMD5 padded = *this;
    const std::uint64_t bits = m_length * 8;
    // Fills up to 56 bytes past a block's start, leaving 8 for the bit count. A rest of 55 takes 1
    // byte; a rest of 56 takes 64 and so runs into another block.
    padded.update(kPadding.data(), 1 + (119 - m_length % 64) % 64);
    padded.update(&bits, sizeof bits);
    std::memcpy(m_digest.data(), padded.m_state.data(), m_digest.size());
    m_finished = true;
}

void CMD5::transform(const std::uint8_t *block) {
    // floor(2^32 * |sin(i + 1)|)
    static const std::array<std::uint32_t, 64> kSines = [] {
        std::array<std::uint32_t, 64> sines;
        for (int i = 0; i < 64; ++i)
            sines[i] = static_cast<std::uint32_t>(std::floor(std::fabs(std::sin(i + 1.0)) * 4294967296.0));
        return sines;
    }();
    constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

    std::array<std::uint32_t, 16> words;
    std::memcpy(words.data(), block, sizeof words);
    // Copies, so that the sums at the end still find the old state.
    auto [a, b, c, d] = m_state;
    for (int i = 0; i < 64; ++i) {
        std::uint32_t mixed;
        int word;
        switch (i / 16) {
        case 0:
            mixed = (b & c) | (~b & d);
            word = i;
            break;
        case 1:
            mixed = (b & d) | (c & ~d);
            word = 5 * i + 1;
            break;
        case 2:
            mixed = b ^ c ^ d;
            word = 3 * i + 5;
            break;
        default:
            mixed = c ^ (b | ~d);
            word = 7 * i;
            break;
        }
        // Must come before the four values move on, as it needs the old a. The word index wraps at
        // 16: step 17 reads word 86 % 16 = 6.
        const std::uint32_t sum = a + mixed + kSines[i] + words[word % 16];
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, kShifts[i / 16][i % 4]);
    }
    m_state[0] += a;
    m_state[1] += b;
    m_state[2] += c;
    m_state[3] += d;
}
