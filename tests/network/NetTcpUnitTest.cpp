// The transport, step by step on the test's own thread, against a bare socket that speaks the server's side.

#include "Classes/NetWork/NetTcpUnit.h"

#include "Classes/NetWork/Des.h"
#include "tests/network/RawServer.h"

#include <gmock/gmock.h>

using Dunmarrow::Net::_SNetPacket;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Each test plays both ends in turn: Step does one round of the transport's work, and between the
// Steps the test moves the server. So the order of the calls is the order of events.
class Transport : public testing::Test {
protected:
    Transport() {
        unit.SetServerAddress("127.0.0.1", server.port());
        // Notes a failure as code and text; disconnectFailed then lets the line close, unless a
        // new Connect has come in between.
        unit.SetExceptionCallback([this](int code, const char *text) {
            failures.push_back(std::to_string(code) + " " + text);
            unit.disconnectFailed();
        });
    }

    // The first Step begins the connection, so that there is a client to accept; accept sends the
    // keys, and the second Step reads them.
    void connect() {
        unit.Connect();
        unit.Step();
        server.accept();
        unit.Step();
        ASSERT_TRUE(unit.IsConnected());
    }

    void queue(int id, std::uint16_t size) {
        _SNetPacket *packet = unit.ExtractSendPacket(size);
        ASSERT_TRUE(packet);
        packet->MsgType = 2;
        packet->MsgId = std::uint8_t(id);
        unit.PushSendPacket(packet);
    }

    // The payloads that the game finds.
    std::vector<std::string> messages() {
        std::vector<std::string> all;
        while (_SNetPacket *packet = unit.PopRecvPacket()) {
            // The payload is copied first, since its bytes belong to the pool again after the
            // release.
            all.emplace_back(reinterpret_cast<const char *>(packet->Data), packet->Size);
            unit.ReleaseRecvPacket(packet);
        }
        return all;
    }

    RawServer server;
    NetTcpUnit unit;
    std::vector<std::string> failures;
};

} // namespace

TEST_F(Transport, framesSplitAtEveryByte) {
    connect();
    std::string stream;
    for (const char *payload : {"", "hello", "x"})
        stream += server.wire.encode({.type = 2, .id = 8, .payload = payload});
    // The cut moves from behind the first byte to the end of the stream, so it also falls within
    // lengths and bodies. The last round sends everything at once and needs no second Step.
    for (std::size_t split = 1; split <= stream.size(); ++split) {
        server.send(stream.substr(0, split));
        unit.Step();
        if (split < stream.size()) {
            server.send(stream.substr(split));
            unit.Step();
        }
        ASSERT_THAT(messages(), ElementsAre("", "hello", "x")) << split;
    }
}

TEST_F(Transport, twentyFramesAStep) {
    connect();
    for (int id = 0; id < 21; ++id)
        queue(id, 3);
    unit.Step();
    EXPECT_EQ(server.received().size(), 20u);
    server.send(server.wire.encode({}));
    unit.Step();
    EXPECT_THAT(server.received(), ElementsAre("2/20:3"));
    EXPECT_EQ(unit.sendPool().usedCount(), 0);
}

// In the first Step 1 to 15 go out and 16 no longer fits. It is queued again after 20 instead of
// staying at the head, so messages can overtake one another.
TEST_F(Transport, aFrameThatDoesNotFitGoesBehindTheOthers) {
    connect();
    for (int id = 1; id <= 20; ++id)
        queue(id, 4095);
    unit.Step();
    EXPECT_EQ(server.received().size(), 15u);
    server.send(server.wire.encode({}));
    unit.Step();
    EXPECT_THAT(server.received(), ElementsAre("2/17:4095", "2/18:4095", "2/19:4095", "2/20:4095", "2/16:4095"));
}

TEST_F(Transport, aPayloadThatNoFrameCarriesClosesTheLine) {
    connect();
    // One byte more than the 4095 that still go out above: the pool hands it over, and the
    // transport refuses it when sending.
    queue(1, 4096);
    unit.Step();
    EXPECT_THAT(failures, ElementsAre("12 Net Exception: [BSDSocket]. package data error!"));
    EXPECT_EQ(unit.GetConnectState(), LineClosed);
    unit.Step();
    EXPECT_TRUE(unit.IsDisconnected());
    // The failure is reported once and cleared by the asking.
    EXPECT_TRUE(unit.takeFailure());
    EXPECT_FALSE(unit.takeFailure());
}

TEST_F(Transport, aDamagedBodyCostsOnlyItself) {
    connect();
    const auto frame = [&](const char *payload) {
        return server.wire.encode({.type = 2, .id = 1, .payload = payload});
    };
    // The last 3 bytes go, and the length in front is lowered by 3 to match, so the frame behind
    // it is still found at the right place.
    std::string tooShort = frame("abcdef");
    tooShort.resize(tooShort.size() - 3);
    tooShort[0] -= 3;
    server.send(frame("one") + std::string("\3\0xyz", 5) + tooShort + frame("two"));
    unit.Step();
    EXPECT_THAT(messages(), ElementsAre("one", "two"));
    EXPECT_THAT(failures, IsEmpty());
}

TEST_F(Transport, aLengthOutOfRangeClosesTheLine) {
    connect();
    // The low byte comes first, so this is 0x1005. No body follows: the length alone is enough to
    // close the line.
    server.send("\x05\x10"); // 4101
    unit.Step();
    EXPECT_THAT(failures, ElementsAre("4 Net Exception: Parse NetWork Packet out of range. decoded"));
    EXPECT_EQ(unit.GetConnectState(), LineClosed);
}

TEST_F(Transport, failuresSayWhatHappened) {
    connect();
    server.hangUp();
    unit.Step();
    EXPECT_THAT(failures, ElementsAre("7 Net Exception: Failed to read socket. unknown error"));

    unit.Connect();
    unit.Step();
    // Five bytes instead of the keys and then the end of the line give code 11, not the 7 of a
    // line lost later.
    server.accept(false);
    server.send("short");
    server.hangUp();
    unit.Step();
    EXPECT_EQ(failures.back(), "11 Net Exception: ReadKey-error");

    unit.SetServerAddress("no.such.name.invalid", server.port());
    unit.Connect();
    unit.Step();
    EXPECT_EQ(failures.back(), "10 Net Exception: Connect Socket handle failed!");
    unit.Step();
    EXPECT_EQ(unit.GetConnectState(), LineClosed);
}

// It keeps the keys of the connection before, and at first these are zeros.
TEST_F(Transport, aServerThatSendsNoKeysIsWaitedForAndThenSpokenTo) {
    unit.Connect();
    unit.Step();
    server.accept(false);
    unit.Step();
    ASSERT_TRUE(unit.IsConnected());
    queue(7, 0);
    server.send(std::string("\4\0\1\2\0\0", 6));
    unit.Step();
    // The leading 12 counts the bytes after the length itself, 14 - 2. The id 7 goes before the
    // type 2.
    EXPECT_EQ(server.arrived(), std::string("\x0C\0\0\0\0\0\7\2\0\0\xBD\x25\x42\xC3", 14));
    EXPECT_THAT(messages(), ElementsAre(""));
}

TEST_F(Transport, theKeyRecordIsOpenedWithAllEightBytesOfTheKey) {
    constexpr char kKey[] = "ABCDEFGH";
    unit.SetKeyText(kKey);
    unit.Connect();
    unit.Step();
    server.accept(false);
    std::string record = server.wire.keyRecord();
    // The record comes sealed under the wire's own key text. It is opened with that and sealed
    // anew, in place, under kKey, which the unit was given before Connect.
    DesCryptBuffer("7K4M9P5", record.data(), int(record.size()), DesDecrypt);
    DesCryptBuffer(kKey, record.data(), int(record.size()), 0);
    server.send(record);
    unit.Step();
    server.send(server.wire.encode({.type = 2, .id = 8, .payload = "hello"}));
    unit.Step();
    EXPECT_THAT(messages(), ElementsAre("hello"));
}

// The login server hangs up at the moment at which the player enters a game server.
TEST_F(Transport, theEndOfTheOldLineDoesNotStopANewConnect) {
    // Replaces the fixture's callback. As Connect comes first here, disconnectFailed must answer
    // false and leave the new attempt alone.
    unit.SetExceptionCallback([&](int, const char *) {
        unit.Connect(); // as the main thread might, just now
        EXPECT_FALSE(unit.disconnectFailed());
    });
    connect();
    RawServer next;
    unit.SetServerAddress("127.0.0.1", next.port());
    server.hangUp();
    // This Step meets the end of the old line and runs the callback; the next one begins the new
    // connection.
    unit.Step();
    unit.Step();
    next.accept();
    unit.Step();
    EXPECT_TRUE(unit.IsConnected());
}

// Three things must not reach the new line: message 2, still queued at the Connect; held, taken
// before it but pushed after; and the received "old". Their memory must come back all the same,
// hence the count of zero at the end.
TEST_F(Transport, aNewConnectDropsWhatWasMeantForTheOldLine) {
    connect();
    _SNetPacket *held = unit.ExtractSendPacket(8);
    held->MsgType = 2;
    queue(1, 8);
    server.send(server.wire.encode({.type = 2, .id = 1, .payload = "old"}));
    unit.Step();
    queue(2, 8);
    unit.Connect();
    EXPECT_THAT(messages(), IsEmpty()) << "though the network thread hasn't begun";
    connect();
    unit.PushSendPacket(held);
    queue(3, 8);
    server.send(server.wire.encode({.type = 2, .id = 1, .payload = "new"}));
    unit.Step();
    EXPECT_THAT(server.received(), ElementsAre("2/3:8"));
    EXPECT_THAT(messages(), ElementsAre("new"));
    EXPECT_EQ(unit.sendPool().usedCount(), 0);
}

TEST(BSDSocket, takesTheFirstIPv6OrTheLastIPv4) {
    std::array<addrinfo, 4> found{};
    const auto choose = [&](std::initializer_list<int> kinds) {
        int count = 0;
        for (const int kind : kinds) {
            found[count].ai_family = kind;
            // The entries are used again by the next call, so a link left from a longer list has
            // to be cut.
            found[count].ai_next = nullptr;
            if (count > 0)
                found[count - 1].ai_next = &found[count];
            ++count;
        }
        const addrinfo *chosen = BSDSocket::chooseAddress(found.data());
        return chosen ? int(chosen - found.data()) : -1;
    };
    // The IPv6 address at place 1 wins over the IPv4 ones around it. Without one the last IPv4
    // counts, and other kinds are passed over.
    EXPECT_EQ(choose({AF_INET, AF_INET6, AF_INET, AF_INET6}), 1);
    EXPECT_EQ(choose({AF_INET, AF_INET, AF_UNIX}), 1);
    EXPECT_EQ(choose({AF_UNIX}), -1);
    EXPECT_EQ(BSDSocket::chooseAddress(nullptr), nullptr);
}
