/*
 * Checks the box that tells of a lost connection: which buttons it offers, how soon it may come up
 * again and how it gets along with the wait for the server. The tests call the functions that show
 * the two layers, let frames pass and then ask which layer is open.
 */
#include "Classes/Game/NetDisconnectLayer.h"

#include "Classes/Game/NetDelayLayer.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;

namespace {

class Disconnected : public GameStage {
protected:
    // The buttons that can be pressed.
    std::vector<std::string> buttons() {
        // The box has to be open, since its instance is used without a check.
        std::vector<std::string> names;
        for (const char *name : {"BtnRestart", "BtnBack", "BtnExit"})
            if (CNetDisconnectTipsLayer::instance()->GetLayout()->getChildByName(name)->isEnabled())
                names.emplace_back(name);
        return names;
    }
};

} // namespace

TEST_F(Disconnected, offersToConnectAgainAndAsksOnlyEveryThirdSecond) {
    AddNetDisconnectTipsLayer();
    ASSERT_TRUE(CNetDisconnectTipsLayer::isOpen());
    stage.frame();
    stage.savePicture("disconnected");

    // Set to a number other than 0, so that the press is seen to reset it.
    g_nDisconnectMsgCount = 3;
    AddNetDelayLayer(true); // it lies below
    EXPECT_THAT(buttons(), ElementsAre("BtnRestart"));
    stage.frames(31); // until it has been seen
    stage.tap(CNetDisconnectTipsLayer::instance()->GetLayout()->getChildByName("BtnRestart")->getWorldPosition());
    EXPECT_FALSE(CNetDisconnectTipsLayer::isOpen());
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    EXPECT_EQ(g_nDisconnectMsgCount, 0);

    stage.frames(100);
    AddNetDisconnectTipsLayer();
    // At 60 frames a second, 100 frames are about 1.7 seconds and the call is ignored. After 200,
    // about 3.3 seconds, the box comes up again.
    EXPECT_FALSE(CNetDisconnectTipsLayer::isOpen());
    stage.frames(100);
    AddNetDisconnectTipsLayer("");
    EXPECT_TRUE(CNetDisconnectTipsLayer::isOpen());
}

TEST_F(Disconnected, aServerThatEndsTheGameIsAlwaysHeard) {
    AddNetDisconnectTipsLayer();
    // The box is already open and has just been asked for, but a message from the server still
    // gets through and leaves only the way out.
    AddNetDisconnectTipsLayer("Your account has signed in somewhere else.\n你的账号在别处登录了。");
    stage.frame();
    stage.savePicture("disconnected-by-the-server");
    EXPECT_THAT(buttons(), ElementsAre("BtnExit"));
}

TEST_F(Disconnected, theBoxOfAFailedUpdateIsNotCoveredByTheWait) {
    AddNetDelayLayer(true);
    // Making the box is enough to end the wait; it isn't put on the scene here.
    ASSERT_TRUE(NetExceptionTipsLayer::create());
    EXPECT_FALSE(CNetDelayLayer::isOpen());
}
