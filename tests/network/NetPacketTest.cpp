/*
 * Tests the byte layout of packets and the ring that lends them out. A packet is taken from a
 * pool, filled through the push calls and read back through an iterator that keeps its own
 * position; pushing too far ends the program, while reading too far throws. The ring tests share a
 * fixture with a 64 KiB pool and judge it by its used size and by whether the bytes of held
 * messages survive.
 */
#include "Classes/NetWork/NetPacket.h"

#include "Classes/NetWork/NetPacketPool.h"
#include "tests/support/ReceivedPacket.h"

#include <gmock/gmock.h>
#include <unistd.h>

using Dunmarrow::Net::_SNetPacket;
using Dunmarrow::Net::PacketEndException;
using testing::Each;
using testing::ElementsAre;

namespace {

#pragma pack(push, 1)
// Packed to 10 bytes; with the usual alignment, padding before code would make it 16.
struct Hero {
    std::uint16_t id;
    std::uint64_t code;
};
#pragma pack(pop)

std::string payload(const _SNetPacket *packet) {
    return {reinterpret_cast<const char *>(packet->Data), packet->Size};
}

} // namespace

TEST(NetPacket, numbersAndRecordsLieSideBySide) {
    NetPacketPool pool;
    pool.Initialize(2, 65536);
    _SNetPacket *packet = pool.ExtractFreePacket(1 + 4 + 10 + 2 + 3);
    packet->PushRef<std::uint8_t>() = 7;
    packet->PushRef<int>() = -2;
    *packet->PushPtr<Hero>() = {.id = 10101, .code = 5};
    packet->PushRef<std::uint16_t>() = 0x0102;
    packet->Push("abc", 3);
    // 10101 is 0x2775, stored low byte first as 75 27. The letters abc stand in a literal of their
    // own, since the hex escape before them would swallow them.
    EXPECT_EQ(payload(packet), std::string("\x07\xfe\xff\xff\xff\x75\x27\x05\0\0\0\0\0\0\0\x02\x01"
                                           "abc",
                                           20));

    _SNetPacket::Iterator reader(packet);
    EXPECT_EQ(reader.PopRef<std::uint8_t>(), 7);
    EXPECT_EQ(*reader.PopPtr<int>(), -2);
    const auto *hero = reader.PopPtr<Hero>();
    EXPECT_EQ(int(hero->id), 10101);
    EXPECT_EQ(reader.PopRef<std::uint16_t>(), 0x0102);
}

TEST(NetPacketDeathTest, pushingPastTheEndEndsTheProgram) {
    NetPacketPool pool;
    pool.Initialize(2, 65536);
    _SNetPacket *packet = pool.ExtractFreePacket(3);
    packet->PushRef<std::uint16_t>() = 1;
    // A death test matches the stderr of its child process, but the log goes to stdout. The
    // redirect runs inside the tested statement, so it happens in the child alone.
    const auto showLog = [] { ::dup2(STDERR_FILENO, STDOUT_FILENO); };
    EXPECT_DEATH((showLog(), packet->PushRef<std::uint16_t>()), "sizeof.T. <= Size; NMT_type=0, msgId=0 has 3 bytes");
    EXPECT_DEATH((showLog(), packet->Push("ab", 2)), "Pos . len <= Size");
}

TEST(NetPacket, everyReadStopsAtTheEnd) {
    const auto readAll = [](_SNetPacket *packet) {
        _SNetPacket::Iterator reader(packet);
        std::uint64_t sum = reader.PopRef<std::uint8_t>() + *reader.PopPtr<char>();
        EXPECT_EQ(reader.GetBytesLeft(), packet->Size - 2);
        sum += reader.PopRef<std::uint16_t>() + *reader.PopPtr<std::uint16_t>();
        sum += reader.PopRef<int>() + *reader.PopPtr<int>() + *reader.PopPtr<unsigned>();
        return sum + *reader.PopPtr<std::uint64_t>() + reader.PopPtr<Hero>()->code;
    };
    constexpr int kAll = 2 + 4 + 12 + 8 + 10;
    int whole = 0;
    feedEveryLength(2, 8, std::string(kAll, '\1'), [&](_SNetPacket *packet) {
        if (packet->Size == kAll)
            whole += readAll(packet) != 0;
        else
            EXPECT_THROW(readAll(packet), PacketEndException) << packet->Size;
    });
    // Without this count the test would also pass if the full 36 bytes were never handed over.
    EXPECT_EQ(whole, 1);
}

namespace {

class Pool : public testing::Test {
protected:
    static constexpr int kSize = 65536, kHeader = sizeof(_SNetPacket);

    Pool() { pool.Initialize(2, kSize); }

    // Messages until no more than `left` bytes are free.
    std::vector<_SNetPacket *> fill(int left) {
        std::vector<_SNetPacket *> taken;
        // The last message is cut to what is still missing, which brings usedSize up to kSize -
        // left. A rest smaller than a header can't be a message and ends the loop.
        while (const int size = std::min(kSize - left - pool.usedSize(), 4095 + kHeader)) {
            if (size < kHeader)
                break;
            taken.push_back(pool.ExtractFreePacket(std::uint16_t(size - kHeader)));
        }
        return taken;
    }

    NetPacketPool pool;
};

} // namespace

// What counts is the room before a message is taken, not after: 8192 free bytes refuse even an
// empty one, while 8196 still let a payload of 4096 through.
TEST_F(Pool, keepsAReserve) {
    fill(8192);
    EXPECT_EQ(pool.usedSize(), kSize - 8192);
    EXPECT_EQ(pool.ExtractFreePacket(0), nullptr);

    pool.Reset();
    pool.Initialize(2, kSize);
    fill(8196);
    EXPECT_NE(pool.ExtractFreePacket(4096), nullptr);
    EXPECT_EQ(pool.ExtractFreePacket(0), nullptr);
}

TEST_F(Pool, slotsAreCountedInWholeWords) {
    _SNetPacket *packet = pool.ExtractFreePacket(5);
    EXPECT_EQ(pool.usedSize(), kHeader + 8);
    EXPECT_EQ(pool.usedCount(), 1);
    pool.ReleasUsedPacket(packet);
    EXPECT_EQ(pool.usedSize(), 0);

    // Sizes beyond the wire's limit serve handlers that are fed by hand.
    EXPECT_NE(pool.ExtractFreePacket(20000), nullptr);
    EXPECT_EQ(pool.ExtractFreePacket(65000), nullptr);
}

TEST_F(Pool, payloadsStartEmpty) {
    // A hundred slots of 3001 bytes go round the 65536 more than four times, so later ones land on
    // bytes that earlier rounds set to x.
    for (int i = 0; i < 100; ++i) {
        _SNetPacket *packet = pool.ExtractFreePacket(3001);
        ASSERT_THAT(payload(packet), Each('\0'));
        std::memset(packet->Data, 'x', packet->Size);
        pool.ReleasUsedPacket(packet);
    }
}

// Each message is filled with its own number; none may lose it while it is held.
TEST_F(Pool, ringNeverRunsOverMessagesInUse) {
    std::vector<_SNetPacket *> held;
    const auto isWhole = [](const _SNetPacket *packet) {
        return std::ranges::all_of(payload(packet), [&](char c) { return std::uint8_t(c) == packet->MsgId; });
    };
    int refused = 0;
    for (int i = 0; i < 5000; ++i) {
        // Since 37 and 4096 share no factor, 4096 rounds in a row ask for each length from 0 to
        // 4095 once, in jumbled order.
        if (_SNetPacket *packet = pool.ExtractFreePacket(std::uint16_t(i * 37 % 4096))) {
            packet->MsgId = std::uint8_t(i);
            std::memset(packet->Data, packet->MsgId, packet->Size);
            held.push_back(packet);
        } else {
            ++refused;
        }
        // Mostly the oldest goes, at times a newer one.
        if (held.size() > 20 || i % 3 == 0) {
            // The bool adds 0 or 1, so the second oldest goes when i divides by 7 and more than
            // one is held. That opens gaps behind the oldest.
            const auto next = held.begin() + (i % 7 == 0 && held.size() > 1);
            ASSERT_TRUE(isWhole(*next)) << i;
            pool.ReleasUsedPacket(*next);
            held.erase(next);
        }
    }
    // Shows that the ring did run short of room; otherwise the checks above would prove little.
    EXPECT_GT(refused, 0);
    for (_SNetPacket *packet : held)
        pool.ReleasUsedPacket(packet);
    EXPECT_EQ(pool.usedSize(), 0);
    EXPECT_NE(pool.ExtractFreePacket(4096), nullptr);
}

TEST_F(Pool, oneMessageHeldBackStopsTheRing) {
    _SNetPacket *kept = pool.ExtractFreePacket(4);
    std::memset(kept->Data, 'k', 4);
    // Each message is given back at once, so it is the one still kept that makes the ring refuse
    // and ends the loop.
    while (_SNetPacket *packet = pool.ExtractFreePacket(4000)) {
        std::memset(packet->Data, 'x', packet->Size);
        pool.ReleasUsedPacket(packet);
    }
    EXPECT_EQ(payload(kept), "kkkk");
    pool.ReleasUsedPacket(kept);
    EXPECT_NE(pool.ExtractFreePacket(4000), nullptr);
}

TEST_F(Pool, messagesFromBeforeAResetCountNoMoreButKeepTheirBytes) {
    _SNetPacket *kept = pool.ExtractFreePacket(4000);
    std::memset(kept->Data, 'k', 4000);
    pool.Reset();
    EXPECT_TRUE(pool.isForgotten(kept));
    EXPECT_EQ(pool.usedSize(), 0);

    // The new message must get other memory than kept, although the pool counts as empty after the
    // Reset.
    _SNetPacket *fresh = pool.ExtractFreePacket(4000);
    std::memset(fresh->Data, 'f', 4000);
    EXPECT_THAT(payload(kept), Each('k'));
    EXPECT_FALSE(pool.isForgotten(fresh));
    // This must not be charged against fresh, the one message that counts now.
    pool.ReleasUsedPacket(kept);
    EXPECT_EQ(pool.usedCount(), 1);
    EXPECT_EQ(pool.usedSize(), fresh->SlotSize);
}

TEST_F(Pool, releasedTwiceChangesNothing) {
    _SNetPacket *packet = pool.ExtractFreePacket(8);
    // Stays in use so that the used size isn't zero below and a second subtraction would show.
    pool.ExtractFreePacket(8);
    pool.ReleasUsedPacket(packet);
    const int used = pool.usedSize();
    testing::internal::CaptureStdout();
    pool.ReleasUsedPacket(packet);
    std::fflush(stdout);
    EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::HasSubstr("Packet->UsedRef > 0"));
    EXPECT_EQ(pool.usedSize(), used);
}
