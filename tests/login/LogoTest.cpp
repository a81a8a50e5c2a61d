/*
 * Opens the logo interface with a made-up loading progress and reads the bar's pixels before and
 * after the number of loaded tables moves on.
 */
#include "Classes/Data/Tables/CProperty.h"
#include "tests/login/LoginStage.h"

using Logo = LoginStage;

TEST_F(Logo, theLogoShowsHowFarTheLoadingIs) {
    stage.director()->SetLoopFunction(nullptr);  // what it goes on to
    const auto isFilledTo = [this](float part) { // the bar is 576 wide
        constexpr float kLeft = 96, kWidth = 576, kMiddle = 1280 - 1133;
        const auto red = [&](float at) { return int(stage.pixel(kLeft + kWidth * at, kMiddle).r); };
        // Red before the part and dark behind it, so a full or an empty bar fails too: for 0.33
        // the bar is read at 0.28 and 0.38.
        return red(part - 0.05f) > 200 && red(part + 0.05f) < 50;
    };
    // These globals outlive the test, so their values are kept and put back.
    const int stageBefore = g_iLoadingStage, loadedBefore = g_iLoadedTableNum;
    g_iLoadingStage = LoadingTables;
    g_iLoadedTableNum = g_iTableTotalNum / 3;
    OpenInterface(LogoInterface);
    stage.frames(5, 0.1);
    EXPECT_FALSE(isFilledTo(0.33f)); // the first half second is the logo's
    stage.frames(2, 0.1);
    EXPECT_TRUE(isFilledTo(0.33f));
    stage.savePicture("login-logo");
    g_iLoadedTableNum = g_iTableTotalNum * 2 / 3;
    stage.frame();
    EXPECT_TRUE(isFilledTo(0.66f));
    g_iLoadingStage = stageBefore;
    g_iLoadedTableNum = loadedBefore;
}
