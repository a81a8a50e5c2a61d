/*
 * Checks that the 768 by 1280 layout is scaled evenly until it fits the screen, with the space
 * left over split between two opposite sides.
 */
#include "Classes/Game/ScreenResolution.h"
#include "engine/director/CCDirector.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

TEST(ScreenResolution, keepsTheLayoutWholeInTheMiddleOfAnyScreen) {
    // At 1536 by 2048 the scale is 2048 / 1280 = 1.6, the width becomes 960 and (960 - 768) / 2
    // gives 96.
    constexpr struct {
        int width, height;
        float offsetX, offsetY;
    } kScreens[] = {{768, 1280, 0, 0}, {1536, 2560, 0, 0}, {1242, 2688, 0, 191.0725f}, {1536, 2048, 96, 0}};
    for (const auto &[width, height, offsetX, offsetY] : kScreens) {
        SCOPED_TRACE(width);
        Stage stage(width, height);
        initializeResolution();
        EXPECT_NEAR(AddScreenOffsetX(100), 100 + offsetX, 0.01f);
        EXPECT_NEAR(AddScreenOffsetY(100), 100 + offsetY, 0.01f);
        EXPECT_NEAR(stage.director()->getWinSize().width, 768 + 2 * offsetX, 1);
        EXPECT_NEAR(stage.director()->getWinSize().height, 1280 + 2 * offsetY, 1);
    }
}
