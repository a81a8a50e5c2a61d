/*
 * Checks how a message finds its handler and how requests leave, partly with packets made by hand
 * and put straight into Dispatch, partly over a real line, where Step moves the bytes and Update
 * hands out the messages. The handlers defined here write into one shared vector, s_read, so its
 * contents show which of them ran and how far they read. The fixture empties it before each test.
 */
#include "Classes/NetWork/GameNetManager.h"

#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/NetWork/findHandler.h"
#include "tests/network/GameLine.h"
#include "tests/support/ReceivedPacket.h"

#include <gmock/gmock.h>

using Dunmarrow::Net::_SNetPacket;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<int> s_read;

// Reads numbers until there are none left, and one more.
void readTooFar(_SNetPacket::Iterator &reader) {
    // The loop has no exit of its own: PopRef throws once fewer than two bytes are left, and it
    // does so before push_back runs, so s_read gets whole numbers only.
    while (true)
        s_read.push_back(reader.PopRef<std::uint16_t>());
}

void readNothing(_SNetPacket::Iterator &) {
    s_read.push_back(-1);
}

// Ids that no handler of the game uses.
constexpr MessageHandler kHandlers[] = {
    {{2, 0}, readNothing}, {{2, 3}, readTooFar}, {{9, 0}, readNothing}, {{12, 200}, readNothing}};
const MessageTable s_table(kHandlers);

class Switch : public GameLine {
protected:
    Switch() {
        RegisterNetHandlers();
        s_read.clear();
    }

    // What is said about a message.
    std::string dispatch(std::uint8_t type, std::uint8_t id, std::string_view payload = "") {
        testing::internal::CaptureStdout();
        manager.Dispatch(ReceivedPacket(type, id, payload));
        std::fflush(stdout);
        return testing::internal::GetCapturedStdout();
    }
};

} // namespace

TEST_F(Switch, typesAndIdsFindTheirHandlers) {
    struct {
        int type, id;
        const char *complaint; // null: dropped in silence
    } const dropped[] = {
        {0, 0, nullptr},
        {1, 101, nullptr},
        {1, 7, nullptr},
        {2, 41, nullptr},
        {5, 1, nullptr},
        {17, 1, nullptr},
        {18, 1, nullptr},
        {255, 255, nullptr},
        {9, 0, nullptr},
        {8, 0, nullptr},
        {8, 3, "Info{Recv_NMT_GS_GIFT} [func=Recv_NMT_GS_PRESENT"},
        {9, 10, "FRIEND"},
        {10, 7, "CHAT"},
        {11, 20, "AWARD"},
        {13, 9, "RANK"},
        {14, 9, "ACTIVITY"},
    };
    // {9, 0} has a row in the table above and yet is dropped in silence; the empty s_read after
    // the loop shows that its handler didn't run.
    for (const auto &[type, id, complaint] : dropped) {
        const std::string said = dispatch(std::uint8_t(type), std::uint8_t(id));
        if (complaint)
            EXPECT_THAT(said, HasSubstr(complaint));
        else
            EXPECT_EQ(said, "") << type << "/" << id;
    }
    EXPECT_THAT(s_read, IsEmpty());
    dispatch(2, 0);
    EXPECT_THAT(s_read, ElementsAre(-1));
    dispatch(12, 200); // its module is as large as its rows want it
    EXPECT_THAT(s_read, ElementsAre(-1, -1));
}

TEST_F(Switch, everyRowOfTheGameIsReached) {
    // The rows of readNothing are left out, as {9, 0} among them isn't found.
    for (const auto &[message, handler] : MessageTable::allRows())
        if (handler != readNothing)
            EXPECT_EQ(findHandler(message), handler) << int(message.type) << "/" << int(message.id);
}

TEST_F(Switch, aShortMessageEndsItsHandlerOnly) {
    // The first four bytes make the numbers 1 and 2; a third read would need six bytes of the
    // five. The length is given because the payload holds zeros.
    EXPECT_THAT(dispatch(2, 3, std::string_view("\1\0\2\0\3", 5)),
                HasSubstr("PopRef: Pos + sizeof(T) <= Size; NMT_type=2, msgId=3 has 5 bytes"));
    EXPECT_THAT(s_read, ElementsAre(1, 2));
}

TEST_F(Switch, elevenMessagesAFrame) {
    connect();
    std::string frames;
    for (int i = 0; i < 12; ++i)
        frames += server.wire.encode({.type = 2, .id = i == 4 ? 3 : 0, .payload = ""});
    server.send(frames);
    unit.Step();
    manager.Update(0);
    // The fifth message goes to readTooFar without a payload and throws before it adds a number.
    // So eleven messages in the first Update leave ten entries, and the twelfth comes with the
    // next.
    EXPECT_EQ(s_read.size(), 10u); // and the one that was too short
    manager.Update(0);
    EXPECT_EQ(s_read.size(), 11u);
}

TEST_F(Switch, withoutALineRequestsAreLostAndTheGameHearsOfIt) {
    RegisterEventHandler(2, [](auto *event) { s_read.push_back(event->subType); });
    _SNetPacket *request = manager.CreatePacket(kHeartbeat, 10);
    EXPECT_EQ(unit.sendPool().usedCount(), 1);
    // SendPacket takes the packet over and returns it to the pool even without a line.
    manager.SendPacket(request);
    EXPECT_EQ(unit.sendPool().usedCount(), 0);
    EXPECT_EQ(g_nConnectPhase, LineMissed);
    DispatchEvents(0);
    EXPECT_THAT(s_read, ElementsAre(1));
    RegisterEventHandler(2, nullptr);
}

TEST_F(Switch, aRequestIsMadeOfItsValues) {
    connect();
    // The values lie low byte first and without gaps, and the vector brings no count: 0x05040302
    // becomes 2 3 4 5, and 0x0706 becomes 6 7.
    EXPECT_TRUE(
        SendRequest(kBuyAgain, std::uint8_t{1}, std::int32_t{0x05040302}, std::vector<std::uint16_t>{0x0706, 0x0908}));
    EXPECT_TRUE(SendRequest(kBossStart));
    unit.Step();
    const auto requests = server.requests();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].payload, "\1\2\3\4\5\6\7\10\11");
    EXPECT_EQ(requests[1].payload, "");
}
