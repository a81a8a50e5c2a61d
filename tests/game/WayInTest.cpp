// The whole way from the account into the game, against the stand-in servers.

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/MessageNames.h"
#include "standin/ServerThread.h"
#include "tests/game/MessageStage.h"

#include <optional>

namespace {

// Indexes for connectGameServer(). In the first row the account has no role yet and lands on role
// selection; in the third it has one and goes straight to the home page.
constexpr int kDuskRow = 0, kTrapdoor = 2; // places in the list of servers

// Signs in as one account to servers that keep their files in the fixture's folder. Requests only
// go out; their effect is seen by waiting with until(), which keeps the network unit and the
// messages moving.
class WayIn : public MessageStage {
protected:
    WayIn() {
        startServers();
        copyStringN(LoginAccountRecord, "mara");
        FreshmanStatus = 0; // the guide has its own journeys
    }
    ~WayIn() override {
        // These are globals and would otherwise carry over into the next test.
        g_createRoleName[0] = LoginAccountRecord[0] = '\0';
        FreshmanStatus = 1;
    }

    // Tries the condition for up to a minute, with a step of the network between two tries. The
    // condition comes before the clock, so one that holds already costs no step, and what the last
    // step brought is still looked at.
    template <class Condition>
    bool until(Condition condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        bool isTrue;
        while (!(isTrue = condition()) && std::chrono::steady_clock::now() < end) {
            unit.Step();
            manager.Update(0);
        }
        return isTrue;
    }
    // Others than before, who know the players from their files.
    void startServers() {
        // The old servers end before the new ones begin, so that two of them never work on the
        // same folder.
        servers.reset();
        servers.emplace(standin::Server::Options{.folder = folder.path(), .heldAt = 1'800'000'000});
        LoginServerAddress = {};
        copyStringN(LoginServerAddress[0].Ip, "127.0.0.1");
        // The port is asked of the running servers, so the address is written anew after each
        // start.
        LoginServerAddress[0].Port = servers->loginPort();
    }

    bool isOpen(int index) {
        return until([&] { return scene->GetCurInterfaceLayer() == index; });
    }

    // Closes the home page and empties the list first, so that later waits can't be met by what an
    // earlier sign-in left behind. False means that no list came; whether the game server lets the
    // player in shows only afterwards, in the screen or tip that the caller waits for.
    bool chooseServer(int index) {
        g_gsServerList.clear();
        CloseInterface(HomePageInterface);
        connectLoginServer();
        if (!until([] { return !g_gsServerList.empty(); }))
            return false;
        connectGameServer(std::uint16_t(index));
        return true;
    }
    void createRole(const char *name) {
        copyStringN(g_createRoleName, name);
        sendCreateCharacter();
    }

    // Declared before the servers and therefore destroyed after them: their files must last as
    // long as they do.
    TemporaryFolder folder;
    std::optional<standin::ServerThread> servers;
};

} // namespace

TEST_F(WayIn, aNewRoleIsFoundAgain) {
    ASSERT_TRUE(chooseServer(kDuskRow) && isOpen(SelectRoleInterface));
    createRole("Bran"); // another player's
    std::string refusal;
    // Each try stores the tip, so the text that ended the wait can be compared afterwards. The
    // refusal leaves the line open, and the next name goes out on it.
    EXPECT_TRUE(until([&] { return !(refusal = tip()).empty(); }));
    EXPECT_EQ(refusal, GetErrorTips(14));
    createRole("Mara");
    ASSERT_TRUE(isOpen(HomePageInterface));

    // New servers know only what is in the files, so this proves that the role was saved and not
    // just held in memory.
    startServers();
    ASSERT_TRUE(chooseServer(kDuskRow) && isOpen(HomePageInterface));
    EXPECT_STREQ(player.GetPlayerName(), "Mara");
    EXPECT_EQ(player.GetLevel(), 1);
    EXPECT_EQ(player.GetHeroNum(), 1);
    EXPECT_EQ(g_MissionProgress.missionId, 10101);
}

TEST_F(WayIn, whatWasDoneIsFoundAgain) {
    ASSERT_TRUE(chooseServer(kTrapdoor) && isOpen(HomePageInterface));
    EXPECT_EQ(player.GetLevel(), 9);
    EXPECT_EQ(player.GetHeroNum(), 6);
    EXPECT_EQ(player.GetDeckHeroNum(), 5);
    EXPECT_EQ(player.GetHeroById(10101)->GetEquipByPos(1)->GetLevel(), 6);
    EXPECT_EQ(player.GetItemInBagById(301)->GetPileNum(), 24);
    EXPECT_EQ(player.GetFriendNum(), 2);
    EXPECT_TRUE(player.HasFriendRedPoint());
    EXPECT_EQ(Dunmarrow::CGiftData::getInstance().getGiftCount(), 3);
    EXPECT_EQ(g_ChatHistory[WorldChat].size(), 4);
    EXPECT_EQ(g_MissionProgress.missionId, 20101);

    // The ids are noted before the request, because the exchange is checked only after the restart
    // below, by place.
    const int second = player.GetDeckHeroByPos(1)->GetID(), third = player.GetDeckHeroByPos(2)->GetID();
    SendRequest(kPlaceHero, std::uint8_t{1}, player.GetDeckHeroByPos(2)->GetUniqueCode()); // they change places

    const int stamina = player.GetCurTili(), diamonds = player.GetCurDiamond();
    // The price is read from the table, so the test follows it when the table changes.
    const int price = Dunmarrow::CGameDataManager::getInstance().getRestTimeBaseData(1)->costs[0];
    SendRequest(kBuyAgain, std::uint8_t{1});
    EXPECT_TRUE(until([&] { return player.GetCurTili() == stamina + 100; }));
    EXPECT_EQ(player.GetCurDiamond(), diamonds - price);
    std::string refusal;
    SendRequest(kBuyAgain, std::uint8_t{1}); // once a day
    EXPECT_TRUE(until([&] { return !(refusal = tip()).empty(); }));
    EXPECT_EQ(refusal, GetErrorTips(59));

    reconnectGameServer();
    // The number of heroes must still be six after this, neither lost nor doubled.
    EXPECT_TRUE(until([] { return g_bReconnected && !g_bReconnect; }));
    EXPECT_EQ(player.GetHeroNum(), 6);

    startServers();
    ASSERT_TRUE(chooseServer(kTrapdoor) && isOpen(HomePageInterface));
    EXPECT_EQ(player.GetCurDiamond(), diamonds - price);
    EXPECT_EQ(player.GetCurTili(), stamina + 100);
    EXPECT_EQ(player.GetTiLiBuyTimes(), 1);
    EXPECT_EQ(player.GetFriendNum(), 2);
    EXPECT_EQ(player.GetDeckHeroByPos(1)->GetID(), third);
    EXPECT_EQ(player.GetDeckHeroByPos(2)->GetID(), second);
}

TEST_F(WayIn, signInsAreTurnedDown) {
    // Result 3 from the login server becomes a tip with text 267.
    servers->tell([](auto &server) { server.login.faults.result = 3; });
    connectLoginServer();
    std::string refusal;
    EXPECT_TRUE(until([&] { return !(refusal = tip()).empty(); }));
    EXPECT_EQ(refusal, GetString(267));

    servers->tell([](auto &server) { server.login.faults = {}; });
    // Now the login succeeds and the game server refuses. chooseServer() still returns true, and
    // the refusal opens the disconnect layer instead of a tip.
    servers->tell([](auto &server) { server.game.faults.result = 10; });
    ASSERT_TRUE(chooseServer(0));
    EXPECT_TRUE(until([] { return Dunmarrow::CNetDisconnectTipsLayer::isOpen(); }));
}

// While the player only looks, the server gives signs of life, and now and then something is said.
TEST_F(WayIn, theServerIsNeverQuiet) {
    ASSERT_TRUE(chooseServer(kDuskRow) && isOpen(SelectRoleInterface));
    createRole("Mara");
    ASSERT_TRUE(isOpen(HomePageInterface));
    // The player writes nothing himself, so all five lines come from the server.
    SendRequest(kHeartbeat);
    SendRequest(kHeartbeat);
    EXPECT_TRUE(until([] { return g_ChatHistory[WorldChat].size() == 5; }));
}
