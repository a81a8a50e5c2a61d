/*
 * Pins down the bytes that go over the line, from the checksum and the two ciphers to whole frames
 * and the bodies read back from them. The ciphers and the checksum are called directly, the frames
 * go through a NetTcpUnit. Each test of frames has a new unit, because encoding depends on how
 * many frames the unit has encoded before.
 */
#include "Classes/NetWork/FrameCoding.h"

#include "Classes/NetWork/Des.h"
#include "Classes/NetWork/NetTcpUnit.h"

#include <gmock/gmock.h>

using Dunmarrow::Net::_SNetPacket;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

class Frames : public testing::Test {
protected:
    _SNetPacket *packet(std::uint8_t type, std::uint8_t id, std::uint16_t size) {
        _SNetPacket *made = unit.ExtractSendPacket(size);
        made->MsgType = type;
        made->MsgId = id;
        return made;
    }

    // room is only what EncodePacket is told; the buffer is large enough in any case. A negative
    // length, which stands for a refusal, gives an empty result.
    std::vector<int> encode(const _SNetPacket *packet, int room = 65536) {
        std::vector<std::uint8_t> frame(65536);
        const int length = unit.EncodePacket(packet, frame.data(), room);
        return {frame.begin(), frame.begin() + std::max(length, 0)};
    }

    NetTcpUnit unit;
};

} // namespace

TEST(FrameCoding, checksum) {
    // Up to four bytes come out as they went in, 61 62 63 for "abc": the sum starts at 0, unlike
    // the common CRC-32, and nothing is shifted out yet.
    EXPECT_EQ(Crc32("abc", 3), 0x00616263u);
    EXPECT_EQ(Crc32("123456789", 9), 0x4D3A139Eu);
    EXPECT_EQ(Crc32("", 0), 0u);
}

TEST(FrameCoding, lastBytesAreScrambledWithTheStartOfTheKey) {
    const char key[] = "0123456789abcdef";
    std::string text(23, '\0');
    XorScramble(text.data(), text.size(), key);
    // Bytes 16 to 19 go round to the key's start and meet 0123. The three left over behind the
    // last full four begin with the key again, which gives 012 and not 456.
    EXPECT_EQ(text, "0123456789abcdef0123012");
    XorScramble(text.data(), text.size(), key);
    EXPECT_EQ(text, std::string(23, '\0'));
}

// The standard's own example, and the parity bits that don't count.
TEST(FrameCoding, des) {
    const std::uint8_t key[] = {0x13, 0x34, 0x57, 0x79, 0x9B, 0xBC, 0xDF, 0xF1};
    std::uint8_t block[] = {0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF};
    const auto *text = reinterpret_cast<const char *>(key);
    // A length of 5 still encrypts the whole block of 8, so a buffer must have room up to the next
    // multiple of 8.
    EXPECT_TRUE(DesCryptBuffer(text, block, 5, 0));
    EXPECT_THAT(block, ElementsAre(0x85, 0xE8, 0x13, 0x54, 0x0F, 0x0A, 0xB4, 0x05));
    // Each byte differs from the first key in its lowest bit alone, as 0x12 from 0x13.
    const std::uint8_t sameKey[] = {0x12, 0x35, 0x56, 0x78, 0x9A, 0xBD, 0xDE, 0xF0};
    // With DesAnswerFalse the answer is false although the block has been decrypted, so here it
    // doesn't mean a failure.
    EXPECT_FALSE(DesCryptBuffer(reinterpret_cast<const char *>(sameKey), block, 8, DesDecrypt | DesAnswerFalse));
    EXPECT_THAT(block, ElementsAre(0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF));
}

TEST_F(Frames, firstTwoOfAConnection) {
    // The frame has 14 bytes: 0x0C counts the 12 behind the length itself, then comes a number
    // that is 0 in the first frame and 1 in the second, then id, type and payload size. The last
    // four bytes change with that number even though the packet is the same.
    const _SNetPacket *heartbeat = packet(2, 7, 0);
    EXPECT_THAT(encode(heartbeat),
                ElementsAreArray({0x0C, 0x00, 0x00, 0x00, 0x00, 0x00, 0x07, 0x02, 0x00, 0x00, 0xBD, 0x25, 0x42, 0xC3}));
    EXPECT_THAT(encode(heartbeat),
                ElementsAreArray({0x0C, 0x00, 0x01, 0x00, 0x00, 0x00, 0x07, 0x02, 0x00, 0x00, 0x8B, 0xD3, 0xCF, 0x5B}));
}

TEST_F(Frames, largestPayload) {
    // A frame adds 14 bytes to its payload: 4095 make 4109, and 100 need a room of 114.
    EXPECT_EQ(encode(packet(2, 10, 4095)).size(), 4109u);
    // One byte stands behind a claimed room of 65536, so a refusal has to come before anything is
    // written.
    std::uint8_t untouched = 'u';
    EXPECT_EQ(unit.EncodePacket(packet(2, 10, 4096), &untouched, 65536), -1);
    EXPECT_EQ(unit.EncodePacket(packet(2, 10, 100), &untouched, 113), -2);
    EXPECT_EQ(untouched, 'u');
    EXPECT_EQ(encode(packet(2, 10, 100), 114).size(), 114u);
}

TEST_F(Frames, bodiesThatHoldLessThanTheySayMakeNoMessage) {
    // A body is id, type and a size of two bytes, the low one first, and then the payload: 01 10
    // is 4097. Bytes beyond the stated size are left out, as with "abcd" and 2. Too few of them,
    // or a size above 4096, make no message.
    struct {
        std::string body;
        int payload; // -1: none
    } const cases[] = {
        {std::string("\x08\x02\x00\x00", 4), 0},
        {std::string("\x08\x02\x00", 3), -1},
        {std::string("\x08\x02\x02\x00"
                     "ab",
                     6),
         2},
        {std::string("\x08\x02\x02\x00"
                     "abcd",
                     8),
         2},
        {std::string("\x08\x02\x03\x00"
                     "ab",
                     6),
         -1},
        {std::string("\x08\x02\x01\x10", 4) + std::string(4097, 'x'), -1},
        {std::string("\x08\x02\x00\x10", 4) + std::string(4096, 'x'), 4096},
    };
    for (const auto &[body, payload] : cases) {
        const auto *bytes = reinterpret_cast<const std::uint8_t *>(body.data());
        const _SNetPacket *packet = unit.ParseRecv(bytes, int(body.size()));
        ASSERT_EQ(packet != nullptr, payload >= 0) << body.size();
        if (packet) {
            EXPECT_EQ(packet->Size, payload);
            EXPECT_EQ(packet->MsgId, 8);
            EXPECT_EQ(packet->MsgType, 2);
            EXPECT_EQ(std::memcmp(packet->Data, bytes + 4, payload), 0);
        }
    }
    EXPECT_EQ(unit.ParseRecv(nullptr, 10), nullptr);
}
