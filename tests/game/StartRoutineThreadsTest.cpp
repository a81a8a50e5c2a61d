/*
 * Runs the start of the program with its real loading threads, from the logo through the patch
 * step to the login screen, then resets the game and quits. Blank layers take the place of the
 * logo and login screens, and the test draws frames until the routine has opened the one it waits
 * for. The steps share global state, so their order matters.
 */
#include "Classes/Game/StartRoutine.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/Patch/AssetsKits.h"
#include "engine/director/CCDirector.h"
#include "platform/SoundDevice.h"
#include "platform/WholeFile.h"
#include "tests/support/Stage.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

using namespace orvel2d;
using Dunmarrow::Game::CRootScene;

namespace {

class Shown : public CCLayer {
public:
    static Shown *create() { return createObject<Shown>(); }
};

// Frames in real time, for the threads to get on.
bool waitFor(Stage &stage, int interface) {
    // 6000 frames with 10 ms of sleep after each give the threads at least a minute before the
    // wait fails.
    for (int frame = 0; frame < 6000; ++frame) {
        stage.frame();
        if (CRootScene::getInstance()->GetCurInterfaceLayer() == interface)
            return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return false;
}

} // namespace

// The whole way once, since a program starts only once.
TEST(StartRoutine, leadsFromTheLogoToTheLoginScreenAndOutAgain) {
    // The load state must start at TablesPending, or the checks on its progress would mean
    // nothing.
    if (g_nTableLoadState != TablesPending)
        GTEST_SKIP() << "another test has loaded the tables";
    platform::SoundDevice::hold();
    const InterfaceScreen<Shown> logo(LogoInterface), login(LoginInterface);
    RegisterInterface(UpdateInterface, nullptr);
    {
        // The stage lives in a block of its own, so it is gone before the sound device is released
        // and the two screens go.
        Stage stage;
        SetAppLaunchNumber(3);
        initializeRoutine();
        ASSERT_TRUE(waitFor(stage, LogoInterface));
        EXPECT_EQ(g_nTableLoadState, TablesPending);

        const std::string spoilt = patcher::AssetsKits::getInstance().getPatchAssetsPath() + "spoilt";
        ASSERT_TRUE(platform::replaceFile(spoilt, "whatever keeps the update screen from opening"));
        PushGameMsgPreloaded(); // as the logo does; without an update screen it goes on, and without the patch
        // Set on purpose, to see that reaching the login screen clears it.
        g_bInGame = true;
        ASSERT_TRUE(waitFor(stage, LoginInterface));
        EXPECT_FALSE(std::filesystem::exists(spoilt));
        EXPECT_EQ(g_nTableLoadState, SoundsLoaded);
        EXPECT_EQ(PlatformName, "dunmarrow");
        EXPECT_FALSE(g_bInGame);

        appDidEnterBackground();
        appWillEnterForeground();

        g_nServerStage = AtGameServer;
        g_playMode = 0;
        resetGameState();
        EXPECT_EQ(g_nServerStage, SignedOut);
        EXPECT_EQ(g_playMode, 2);
        EXPECT_EQ(CRootScene::getInstance()->GetCurInterfaceLayer(), 0);

        // Nothing waits for the thread here, so quitting has to cope with a load that is still
        // under way.
        startLoadDataThread(); // the player leaves while the tables are being loaded
        quitGame();
    }
    platform::SoundDevice::release();
}
