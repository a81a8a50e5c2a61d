// The game's connection with its real network thread, against the stand-in servers.

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "standin/Replies.h"
#include "standin/ServerThread.h"
#include "tests/support/TemporaryFolder.h"

#include <chrono>
#include <gmock/gmock.h>
#include <thread>

using Dunmarrow::Net::_SNetPacket;
using namespace Dunmarrow::GameNet;
using testing::ElementsAre;

namespace {

std::vector<int> s_messages; // ids of what the game server has sent

// Takes the place of the game's own handler: reads a head and behind it as many server records as
// the head counts. That the list is no longer empty is the sign signIn waits for.
void takeServerList(_SNetPacket *packet) {
    _SNetPacket::Iterator reader(packet);
    const auto *head = reader.PopPtr<_SLoginSucInfo>();
    g_nAccountId = head->accountId;
    std::memcpy(LoginAccountRecord, head->account, sizeof LoginAccountRecord);
    g_gsServerList.clear();
    for (int i = 0; i < head->serverCount; ++i)
        g_gsServerList.push_back(*reader.PopPtr<_SGameServerInfo>());
}

void noteMessage(_SNetPacket *packet) {
    s_messages.push_back(packet->MsgId);
}

// The network thread is started once and lives as long as the program, as in the game.
class Connection : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // The unit outlives the single test, so a start is needed only if there is none yet.
        if (!g_pNetTcpUnit)
            ASSERT_TRUE(initializeGameNetwork());
    }

    Connection() {
        // The game's own handlers go in first, so that the two below replace them for types 1 and
        // 2.
        RegisterNetHandlers();
        g_pGameNetManager->RegisterHandler(1, takeServerList);
        g_pGameNetManager->RegisterHandler(2, noteMessage);
        LoginServerAddress = {};
        copyStringN(LoginServerAddress[0].Ip, "127.0.0.1");
        LoginServerAddress[0].Port = servers.loginPort();
        copyStringN(LoginAccountRecord, "mara");
    }
    ~Connection() override {
        // The network thread outlives the test, so the line is closed and seen to be closed before
        // the globals are reset; a late failure could otherwise spill into the next test. The
        // server is still there meanwhile, since members are destroyed after this body.
        disconnectGameNetwork();
        EXPECT_TRUE(frames([] { return getNetConnectState() == LineClosed && !g_pGameNetManager->IsConnected(); }));
        g_gsServerList.clear();
        g_nServerStage = SignedOut;
        g_nLastNetError = g_bReconnected = 0;
        g_nConnectPhase = NothingSent;
        ClearEvents();
        s_messages.clear();
    }

    // Frames of the game until the condition holds; a minute is long enough for anything.
    template <class Condition>
    static bool frames(Condition condition) {
        // Measured in real time, because the network thread and the servers run on their own and
        // not by the game's frames.
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end)
                return false;
            DispatchEvents(0);
            g_pGameNetManager->Update(0.016f);
            std::this_thread::yield();
        }
        return true;
    }

    // The server goes on talking behind the message that lets the player in.
    static bool hasHeard(int id) { return std::ranges::find(s_messages, id) != s_messages.end(); }

    static bool waitForFailure() {
        // Takes the error and clears it in one step, so that an old failure can't be mistaken for
        // the next one.
        return frames([] { return g_nLastNetError.exchange(0) != 0; });
    }

    static bool signIn() {
        // Emptied before connecting, so that only a new reply can end the wait.
        g_gsServerList.clear();
        connectLoginServer();
        return frames([] { return !g_gsServerList.empty(); });
    }

    static bool enterGame() {
        s_messages.clear();
        connectGameServer(0);
        // Message 6 comes for an account without a role, 11 for one that has a role.
        return frames([] { return hasHeard(6) || hasHeard(11); });
    }

    // Declared before the servers, which work in it: it is there when they start and is removed
    // only after they are gone.
    TemporaryFolder folder;
    standin::ServerThread servers{folder.path()};
};

} // namespace

TEST_F(Connection, fromTheAccountToTheGame) {
    ASSERT_TRUE(signIn());
    EXPECT_EQ(g_nConnectPhase, SignInSent);
    ASSERT_EQ(g_gsServerList.size(), 3u);
    EXPECT_EQ(std::string(g_gsServerList[0].name), "Dusk Row");

    ASSERT_TRUE(enterGame());
    EXPECT_THAT(s_messages, ElementsAre(6)); // no role yet
    EXPECT_EQ(g_nConnectPhase, PlayerAskedFor);
    copyStringN(g_createRoleName, "Mara the Late", 24);
    sendCreateCharacter();
    sendReportText("none");
    // Clearing after the two requests loses no reply, because the handlers run from Update, and
    // that is called in frames.
    s_messages.clear();
    ASSERT_TRUE(frames([] { return hasHeard(11); }));
    EXPECT_EQ(s_messages.front(), 8);

    // Back after a lost line: the player alone is loaded, and the next sign-in is an ordinary one.
    s_messages.clear();
    reconnectGameServer();
    // After a reconnect the wait is for message 31, as the mere return brings no message 8.
    ASSERT_TRUE(frames([] { return hasHeard(31); }));
    EXPECT_FALSE(hasHeard(8));
    EXPECT_EQ(g_bReconnected, 1);
    ASSERT_TRUE(enterGame());
    EXPECT_TRUE(hasHeard(11));
}

TEST_F(Connection, byteByByte) {
    // With pieces of one byte neither the keys nor a message arrives whole, so the game has to
    // gather them across many reads.
    servers.tell([](auto &server) { server.login.faults.pieces = server.game.faults.pieces = 1; });
    EXPECT_TRUE(signIn());
    EXPECT_TRUE(enterGame());
}

// Cut before, in and right behind the keys, and in the middle of the reply.
TEST_F(Connection, cutAtEveryPhaseAndRestored) {
    // The keys are the first 32 bytes: 7 cuts inside them, 32 right behind, 33 one byte into the
    // reply. After each cut the fault is lifted and the same connect has to succeed, so nothing
    // half-read may be left over from the broken line.
    for (const int bytes : {0, 7, 32, 33, 200}) {
        servers.tell([&](auto &server) { server.login.faults.close = bytes; });
        connectLoginServer();
        ASSERT_TRUE(waitForFailure()) << bytes;
        servers.tell([](auto &server) { server.login.faults = {}; });
        ASSERT_TRUE(signIn()) << bytes;
    }
    for (const int bytes : {0, 7, 32, 33}) {
        servers.tell([&](auto &server) { server.game.faults.close = bytes; });
        connectGameServer(0);
        ASSERT_TRUE(waitForFailure()) << bytes;
        servers.tell([](auto &server) { server.game.faults = {}; });
        ASSERT_TRUE(enterGame()) << bytes;
    }
}

TEST_F(Connection, refusedAndThenLetIn) {
    servers.tell([](auto &server) { server.login.faults.refuse = true; });
    connectLoginServer();
    EXPECT_TRUE(waitForFailure());
    // The transport keeps a note of its own, which is still there after waitForFailure has taken
    // the global one.
    EXPECT_EQ(g_pNetTcpUnit->takeFailure(), true);
    servers.tell([](auto &server) { server.login.faults = {}; });
    EXPECT_TRUE(signIn());
}

// The player presses the button again and again, with the old line in any state.
TEST_F(Connection, theLastOfManyConnectsHolds) {
    ASSERT_TRUE(signIn());
    for (int i = 0; i < 200; ++i) {
        // Login server, game server and hanging up take turns. The last round, 199, leaves a
        // connect to server 1 under way, so enterGame has to replace it with one to server 0.
        if (i % 3 == 0)
            connectLoginServer();
        else if (i % 3 == 1)
            connectGameServer(std::uint16_t(i % 2));
        else
            disconnectGameNetwork();
        // Every tenth round waits a little longer, from 0 to 19 milliseconds, so that the next
        // call meets the old line at different stages of connecting.
        if (i % 10 == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(i / 10));
    }
    EXPECT_TRUE(enterGame());
    // Lines given up on purpose must not be told as failures.
    EXPECT_EQ(g_nLastNetError, 0);
}

namespace {

// Sends the number of a request back in a message of the same type and id, so the order of the
// answers shows that of the requests.
void echo(standin::Session &session, standin::Fields request) {
    session.send({5, 1}, standin::Payload().u64(request.u64()));
}
const standin::Replies s_replies{{{5, 1}, echo}};

// A transport whose thread never rests, and the game's side of it.
class BusyLine {
public:
    explicit BusyLine(std::uint16_t port) {
        manager.SetNetUnit(&unit);
        unit.SetServerAddress("127.0.0.1", port);
        // A failure ends the connection, and with it the loops below, which run only as long as
        // the line is connected.
        unit.SetExceptionCallback([this](int, const char *) { unit.disconnectFailed(); });
        unit.Connect();
        while (!unit.IsConnected())
            std::this_thread::yield();
    }
    ~BusyLine() {
        m_isOver = true;
        unit.Disconnect();
    }

    NetTcpUnit unit;
    GameNetManager manager;

private:
    // Declared before the thread, which reads it from its first round on. The thread comes last,
    // so it starts when the unit is complete and is joined before the unit is destroyed.
    std::atomic<bool> m_isOver = false;
    std::jthread m_thread{[this] {
        while (!m_isOver)
            unit.Step();
    }};
};

std::uint64_t s_next = 0;
bool s_isInOrder = true;

void takeNumber(_SNetPacket *packet) {
    // Counts on even after a wrong number, so that the loops still end, and one mismatch keeps
    // s_isInOrder false for the rest.
    s_isInOrder &= _SNetPacket::Iterator(packet).PopRef<std::uint64_t>() == s_next++;
}

} // namespace

TEST_F(Connection, aHundredThousandMessagesBothWays) {
    // When both ends send and neither reads, a line stands still. The game never has this many requests under way.
    constexpr std::uint64_t kCount = 100000, kUnderWay = 500;
    BusyLine line(servers.gamePort());
    line.manager.RegisterHandler(5, takeNumber);
    s_next = 0;
    for (std::uint64_t sent = 0; s_next < kCount && line.unit.IsConnected();) {
        // Fills up to 500 requests ahead of the answers: with none back yet it stops at 500, and
        // each answer makes room for one more. When no packet is to be had the inner loop ends as
        // well, and Update runs before the next try.
        while (_SNetPacket *packet =
                   sent < std::min(kCount, s_next + kUnderWay) ? line.manager.CreatePacket({5, 1}, 8) : nullptr) {
            packet->PushRef<std::uint64_t>() = sent++;
            line.manager.SendPacket(packet);
        }
        line.manager.Update(0);
    }
    EXPECT_EQ(s_next, kCount);
    EXPECT_TRUE(s_isInOrder);
    // Every packet taken for sending has to be back in its pool once all answers are in.
    EXPECT_EQ(line.unit.sendPool().usedCount(), 0);
}

TEST_F(Connection, aServerFasterThanTheGame) {
    constexpr std::uint64_t kCount = 3000;
    BusyLine line(servers.gamePort());
    line.manager.RegisterHandler(5, takeNumber);
    s_next = 0;
    // 3000 messages of 4000 bytes, some 12 million in all, are sent in one go, while the game
    // takes them in only about once a millisecond. What it hasn't got to yet must neither be lost
    // nor overtaken.
    servers.tell([](standin::Server &server) {
        for (std::uint64_t i = 0; i < kCount; ++i)
            server.sessions().back().send({5, 1}, standin::Payload(4000).u64(i));
    });
    while (s_next < kCount && line.unit.IsConnected()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // a frame's other work
        line.manager.Update(0);
    }
    EXPECT_EQ(s_next, kCount);
    EXPECT_TRUE(s_isInOrder);
}
