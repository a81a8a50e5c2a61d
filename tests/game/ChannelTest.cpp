/*
 * Tests how the game works with the platform's channel, from initialisation and sign-in to role
 * reports, payments and logout. StandInChannel plays the platform: a test calls the game or the
 * service and runs a frame, in which the answer arrives. failNext() gives the next answer an error
 * code. The game's side is read from globals and the connection state, the platform's side from
 * the role and order that the service received.
 */
#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Channel/PlatformSdkBridge.h"
#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/NetWork/LoginInfo.h"
#include "platform/Clock.h"
#include "platform/Folders.h"
#include "platform/Settings.h"
#include "platform/StandInChannel.h"
#include "tests/data/signIn.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

class Channel : public GameStage {
protected:
    // Settings go to a temporary folder, so the folder is set before the first one is written.
    // Server 3 comes back in the role reports and at the end of order ids.
    Channel() {
        platform::Folders::setWritable(m_folder.path());
        platform::Settings::setText("ChannelUser", "anna");
        g_nPlatformId = 14;
        g_nGameServerId = 3;
        g_isNewRole = false;
        g_szPlatformRecord[0] = '\0';
    }
    ~Channel() override {
        Data::CPlayer::getInstance().ReleaseAllData();
        // With platform 0 a change of level is no longer reported, so later tests do not reach the
        // channel that way.
        g_nPlatformId = 0;
    }

    // Fills in the values that the role reports and order ids below are compared with. The leading
    // colons are needed because this method hides the function of the same name.
    static void signIn() {
        ::signIn([](auto &record) {
            record.roleId = 77;
            record.level = 5;
            record.vipLevel = 2;
            record.createTime = 1'600'000'000;
            std::strcpy(record.name, "Rook");
        });
    }

    // Later than in the tests before it: an order is named by its second, or by the next that is free.
    static void holdClock() {
        // Static, so each call moves the clock on by 100 seconds across tests. The clock takes
        // microseconds: the first call holds it at second 1700000100.
        static std::int64_t s_second = 1'700'000'000;
        platform::Clock::hold((s_second += 100) * 1'000'000);
    }
    // An id is the role, the second and the server, as in 77_1700000100_3. The argument allows for
    // orders that had to take a later second.
    static std::string orderId(int secondsLater) {
        return "77_" + std::to_string(platform::Clock::seconds() + secondsLater) + "_3";
    }

    static constexpr int kClosed = 3;
    platform::StandInChannel &service = platform::StandInChannel::instance();

private:
    TemporaryFolder m_folder;
};

} // namespace

TEST_F(Channel, initialisationIsToldOnceEvenWhenNobodyListensYet) {
    struct Notifier final : InitNotifier {
        void onSuccess() override { heard += "success "; }
        void onFailed() override { heard += "failed "; }
        std::string heard;
    } notifier;
    PlatformSdkBridge &bridge = PlatformSdkBridge::shareInstance();
    bridge.setInitNotifier(nullptr);
    // The result comes while no notifier is set, so the bridge must keep it. The first notifier
    // set afterwards gets it, and setting it again does not repeat it.
    service.initialise({}, {});
    stage.frame();
    bridge.setInitNotifier(&notifier);
    bridge.setInitNotifier(&notifier);
    EXPECT_EQ(notifier.heard, "success ");
    service.failNext(2);
    service.initialise({}, {});
    stage.frame();
    EXPECT_EQ(notifier.heard, "success failed ");
    // The notifier is local to this test, but the bridge is shared and would keep pointing to it.
    bridge.setInitNotifier(nullptr);
}

TEST_F(Channel, signInConnectsUnderAnAccountKeyThatNoLogShows) {
    LogLines log;
    testing::internal::CaptureStdout();
    // A failed sign-in must leave no account key and no connection; the second attempt shows that
    // it can simply be repeated.
    service.failNext(1);
    PlatformLogin();
    stage.frame();
    EXPECT_STREQ(g_szPlatformRecord, "");
    EXPECT_EQ(getNetConnectState(), kClosed);

    PlatformLogin();
    stage.frame();
    EXPECT_STREQ(g_szPlatformRecord, "anna_0");
    EXPECT_NE(getNetConnectState(), kClosed);
    EXPECT_THAT(testing::internal::GetCapturedStdout(), Not(HasSubstr("anna")));
    EXPECT_THAT(log.take(), testing::Each(Not(HasSubstr("anna"))));

    // An overlong name is cut so that the suffix still fits: 253 characters and "_0" make 255.
    platform::Settings::setText("ChannelUser", std::string(2000, 'u'));
    PlatformLogin();
    stage.frame();
    EXPECT_EQ(g_szPlatformRecord, std::string(253, 'u') + "_0");
}

TEST_F(Channel, logoutLeavesNothingOfThePlayer) {
    signIn();
    // These values differ from those expected after a logout, so each reset can be seen.
    g_nServerStage = AtGameServer;
    g_bInGame = true;
    g_playMode = 0;
    g_isNewRole = true;
    unit.Connect();
    // A logout that fails must leave the player loaded; the next one succeeds and clears the
    // state.
    service.failNext(1);
    service.logout();
    stage.frame();
    EXPECT_TRUE(Data::CPlayer::getInstance().IsLoaded());

    service.logout();
    stage.frame();
    EXPECT_FALSE(Data::CPlayer::getInstance().IsLoaded());
    EXPECT_EQ(getNetConnectState(), kClosed);
    EXPECT_EQ(g_nServerStage, SignedOut);
    EXPECT_FALSE(g_bInGame);
    EXPECT_EQ(g_playMode, 2);
    EXPECT_FALSE(g_isNewRole);
    EXPECT_EQ(HasLastLoginInfo, BackAtLogin);
}

TEST_F(Channel, hearsOfTheRoleAndOfEachLevel) {
    signIn();
    g_isNewRole = true;
    UpdatePlatformRoleInfo();
    // A reference, so it shows each later report without being fetched again.
    const platform::PlatformRoleInfo &role = service.role();
    EXPECT_TRUE(service.isNewRole());
    EXPECT_THAT((std::vector{role.serverId, role.serverName, role.name, role.id, role.balance, role.vipLevel,
                             role.level, role.party, role.createTime}),
                ElementsAre("3", "server_3", "Rook", "77", "0", "2", "5", "-", "1600000000"));

    // Setting the level is enough to send a report. It no longer counts as a new role, since the
    // flag holds for one report.
    Data::CPlayer::getInstance().SetLevel(6);
    EXPECT_EQ(role.level, "6");
    EXPECT_FALSE(service.isNewRole()); // only the first time
    g_nPlatformId = 0;
    Data::CPlayer::getInstance().SetLevel(7);
    EXPECT_EQ(role.level, "6");
}

TEST_F(Channel, everyOrderHasAnIdOfItsOwn) {
    signIn();
    holdClock();
    service.failNext(1); // so that no server is told
    // The arguments are the price, the number of diamonds and the index of the goods. Goods are
    // numbered from 1, so index 0 becomes "No.1".
    RequestPlatformPay(30, 330, 0);
    const platform::PlatformOrderInfo &order = service.order();
    EXPECT_THAT((std::vector{order.goodsId, order.productName, order.gameOrderId, order.callbackAddress,
                             order.extraParams, std::to_string(order.count), std::to_string(int(order.amount))}),
                ElementsAre("No.1", "Diamond", orderId(0), "", "", "330", "30"));
    EXPECT_EQ(service.role().name, "Rook");
    service.failNext(1);
    // The clock stands still, so the second of the first order is taken and this one gets the
    // next.
    RequestPlatformPay(6, 60, 1);
    EXPECT_EQ(order.gameOrderId, orderId(1)); // in the same second
    EXPECT_EQ(order.goodsId, "No.2");
    // On this platform the channel gets no order: index 2 would have given "No.3", but the last
    // order is still "No.2".
    g_nPlatformId = 1;
    RequestPlatformPay(6, 60, 2);
    EXPECT_EQ(order.goodsId, "No.2");
    stage.frame();
}

TEST_F(Channel, logsHowEachPaymentEnded) {
    signIn();
    holdClock();
    testing::internal::CaptureStdout();
    // Code 0 means success. The two ids differ so that the log line shows which is which.
    platform::Notices::post({platform::ChannelService::kPayment, 0, {{"orderId", "theirs"}, {"cpOrderId", "ours"}}});
    // One order is cancelled and one fails with another code. They are made in the same held
    // second, so the second id is one higher.
    for (const int error : {platform::ChannelService::kPaymentCancelled, 5}) {
        service.failNext(error);
        RequestPlatformPay(30, 330, 0);
        stage.frame();
    }
    EXPECT_THAT(testing::internal::GetCapturedStdout(),
                testing::AllOf(HasSubstr("pay success{sdkOrderID:theirs, cpOrderID:ours}"),
                               HasSubstr("pay cancel{sdkOrderID:stand-in " + orderId(0)),
                               HasSubstr("pay failed{sdkOrderID:stand-in " + orderId(1))));
}

TEST_F(Channel, typedAccountsFitTheirFields) {
    const auto typed = [](const char *account, const char *text) {
        SetLoginAccount(account, text);
        return std::string(LoginAccountRecord) + "/" + LoginAccountText;
    };
    EXPECT_EQ(typed("rook", "one"), "rook/one");
    // An empty or null text keeps what the field held before, each field by itself.
    EXPECT_EQ(typed("", "two"), "rook/two");
    EXPECT_EQ(typed("pawn", nullptr), "pawn/two");
    // Text that is too long is cut, to 71 characters for the account and 23 for the other field.
    EXPECT_EQ(typed(std::string(90, 'a').c_str(), std::string(30, 'b').c_str()),
              std::string(71, 'a') + "/" + std::string(23, 'b'));
}
