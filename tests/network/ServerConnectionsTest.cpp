/*
 * Signs in to login and game servers over a real line and compares the requests byte by byte with
 * a fixed layout, then lets time pass through Update to see when a heartbeat goes out and how long
 * a request stays in doubt. Much of the input lies in globals, such as versions, account texts and
 * the server list. The fixture sets the versions and the account before a test and empties them
 * after it.
 */
#include "Classes/NetWork/ServerConnections.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/MessageNames.h"
#include "tests/network/GameLine.h"

#include <gmock/gmock.h>

using Dunmarrow::GameNet::_SGameServerInfo;
using standin::Message;
using testing::StartsWith;

namespace {

class ServerConnections : public GameLine {
protected:
    ServerConnections() {
        BinaryVersion = {1, 2, 3};
        ResourceVersion = {4, 5, 6};
        copyStringN(LoginAccountRecord, "mara");
    }
    ~ServerConnections() override {
        ClientVersions = {};
        g_nPlatformId = 0;
        LoginAccountRecord[0] = LoginAccountText[0] = g_szPlatformRecord[0] = g_createRoleName[0] = '\0';
    }

    // The field of the list's address may be full to the last byte.
    void listServer(const std::string &address, const std::string &host, std::uint16_t id) {
        // The copies below write no end mark; these zeros end a text that doesn't fill its field.
        _SGameServerInfo info{};
        address.copy(info.address, sizeof info.address);
        host.copy(info.host, sizeof info.host);
        info.id = id;
        info.port = server.port();
        g_gsServerList.push_back(info);
    }
};

// Takes one byte more than the text. Compared as a C string, the result matches only if that byte
// is the zero that ends the text.
std::string field(const Message &message, int place, const std::string &text) {
    return message.payload.substr(place, text.size() + 1);
}

constexpr char kVersions[] = "\1\0\1\0\2\0\3\0\4\0\5\0\6\0"; // a 1 first

} // namespace

TEST_F(ServerConnections, signInWithAnAccountOrWithAPlatformsRecord) {
    copyStringN(LoginAccountText, "second");
    connectLoginServer();
    Message request = firstRequest(server);
    ASSERT_EQ(request.payload.size(), 1040u);
    EXPECT_EQ(request.type * 100 + request.id, 106);
    EXPECT_THAT(request.payload, StartsWith(std::string("\0\0", 2) + std::string(kVersions, 14)));
    for (const auto &[place, text] : {std::pair(16, "mara"), {88, "second"}, {112, "0f-18-19-23-34-32"}})
        EXPECT_STREQ(field(request, place, text).c_str(), text);
    EXPECT_EQ(request.payload.substr(132), std::string(908, '\0'));
    EXPECT_EQ(g_nConnectPhase, SignInSent);

    g_nPlatformId = 14;
    // The array gets no zero at its end, so the request has to cut the record to 1023 letters and
    // add one: 16 + 1024 bytes make 1040 again.
    std::ranges::fill(g_szPlatformRecord, 'r');
    testing::internal::CaptureStdout();
    connectLoginServer();
    request = firstRequest(server);
    std::fflush(stdout);
    EXPECT_EQ(request.payload.substr(16), std::string(1023, 'r') + '\0');
    EXPECT_EQ(testing::internal::GetCapturedStdout().find("rrr"), std::string::npos); // it is a key
}

TEST_F(ServerConnections, loginServersTakeTurns) {
    connectLoginServer();
    firstRequest(server);
    connectLoginServer(); // there is no second one yet
    firstRequest(server);

    RawServer second;
    setLoginServer(1, second.port());
    g_nLoginServerIndex = 0;
    for (RawServer *next : {&server, &second, &server}) {
        connectLoginServer();
        firstRequest(*next);
    }
}

TEST_F(ServerConnections, loadThePlayerAndLoadHimAgain) {
    listServer("127.0.0.1", "elsewhere.invalid", 3);
    listServer("127.0.0.1", "127.0.0.1", 4);
    // These are 8 + 31 + 1 = 40 characters, and the digit that matters is the last: reading one
    // too few would give 127.0.0.0.
    listServer("127.0.0." + std::string(31, '0') + "1", "", 5);
    g_nAccountId = 0x0102030405060708;
    g_nPlatformId = 14;
    for (int index = 0; index < 3; ++index) {
        connectGameServer(std::uint16_t(index));
        const Message request = firstRequest(server);
        EXPECT_EQ(request.type * 100 + request.id, 229);
        // The account takes 72 bytes, its id 8, the platform 4, the server's id 4 and the versions
        // 14, numbers low byte first.
        EXPECT_EQ(request.payload, "mara" + std::string(68, '\0') + std::string("\x8\7\6\5\4\3\2\1\xe\0\0\0", 12) +
                                       char(3 + index) + std::string(3, '\0') + std::string(kVersions, 14));
        EXPECT_EQ(g_nGameServerId, 3 + index);
    }
    EXPECT_EQ(g_nConnectPhase, PlayerAskedFor);

    reconnectGameServer();
    EXPECT_EQ(firstRequest(server).id, 31);
    EXPECT_EQ(g_bReconnected, 1);
    connectGameServer(1);
    EXPECT_EQ(firstRequest(server).id, 29);

    // The list ends at index 2, so the call changes nothing: the id stays 4 from index 1, and the
    // line stays up.
    connectGameServer(3); // not in the list
    EXPECT_EQ(g_nGameServerId, 4);
    EXPECT_TRUE(manager.IsConnected());
}

// A reconnect asks for the player with id 31. The one begun here never gets through, and the
// sign-in after it must ask with 29 again.
TEST_F(ServerConnections, aNewSignInForgetsAReconnectThatFailed) {
    listServer("no.such.name.invalid", "", 1);
    reconnectGameServer();
    unit.Step();
    EXPECT_EQ(g_nLastNetError, 10);
    connect();
    g_gsServerList.clear();
    listServer("127.0.0.1", "", 1);
    connectGameServer(0);
    EXPECT_EQ(firstRequest(server).id, 29);
}

TEST_F(ServerConnections, roleAndReport) {
    connect();
    copyStringN(g_createRoleName, "twenty-four letters long", 24);
    g_selectRoleIndex = 1;
    sendCreateCharacter();
    sendReportText("none");
    sendReportText(std::string(3000, 'x').c_str());
    server.send(server.wire.encode({}));
    unit.Step();
    const auto requests = server.requests();
    ASSERT_EQ(requests.size(), 3u);
    // The name has 24 bytes, the last of them for the zero, so 23 letters remain; the role index 1
    // follows.
    EXPECT_EQ(requests[0].payload, std::string("twenty-four letters lon\0\1", 25));
    EXPECT_EQ(requests[1].payload, std::string("\4\0none\0\0", 8));
    // 0x07fd is 2045, the length after the cut; with its own 2 bytes and the zero the payload
    // comes to 2048.
    EXPECT_EQ(requests[2].payload, "\xfd\x07" + std::string(2045, 'x') + '\0');
}

TEST_F(ServerConnections, aSilentServerIsAskedForASignOfLife) {
    connect();
    // Counts frames of a sixtieth of a second until a packet lies in the send pool. Step isn't
    // called meanwhile, so a heartbeat stays there to be seen. 0 means none within 1999 frames.
    const auto framesUntilHeartbeat = [&] {
        for (int frame = 1; frame < 2000; ++frame) {
            manager.Update(1 / 60.0f);
            if (unit.sendPool().usedCount() > 0)
                return frame;
        }
        return 0;
    };
    // No heartbeat comes before stage and phase are set below; after that it takes about 901
    // frames, some 15 seconds.
    EXPECT_EQ(framesUntilHeartbeat(), 0);
    g_nServerStage = AtGameServer;
    g_nConnectPhase = PlayerAskedFor;
    resetHeartbeatTimer();
    EXPECT_NEAR(framesUntilHeartbeat(), 901, 1);
    server.send(server.wire.encode({}));
    unit.Step();
    EXPECT_THAT(server.received(), testing::ElementsAre("2/7:0"));

    // Whatever arrives begins the count anew.
    for (int frame = 0; frame < 600; ++frame)
        manager.Update(1 / 60.0f);
    server.send(server.wire.encode({}));
    unit.Step();
    // Had the 600 frames before the answer still counted, about 300 would be enough.
    EXPECT_NEAR(framesUntilHeartbeat(), 902, 1);
}

// It would have been refused by now. Others may talk all the time, and no heartbeat tells.
TEST_F(ServerConnections, whatIsShownAlreadyIsInDoubtForAWhileOnly) {
    connect();
    g_nServerStage = AtGameServer;
    g_nConnectPhase = PlayerAskedFor;
    const auto isInDoubtAfter = [&](int seconds) {
        for (; seconds > 0; --seconds) {
            manager.Update(1);
            server.send(server.wire.encode({}));
            unit.Step();
        }
        return manager.openRequests().isAnyApplied();
    };
    isInDoubtAfter(10);
    ASSERT_TRUE(SendRequestAndApply(kEnhanceHero));
    // The 10 seconds before the request don't count: 14 seconds after it the doubt remains, and at
    // 17 it is gone.
    EXPECT_TRUE(isInDoubtAfter(14));
    EXPECT_FALSE(isInDoubtAfter(3));
}

TEST(ServerConnectionsBeforeTheStart, haveAStateOfTheirOwn) {
    // The pointer is put back at the end for the tests that follow. EXPECT goes on after a
    // failure, so that line is reached either way.
    NetTcpUnit *unit = std::exchange(g_pNetTcpUnit, nullptr);
    EXPECT_EQ(getNetConnectState(), LineNotMade);
    g_pNetTcpUnit = unit;
}
