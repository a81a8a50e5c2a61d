/*
 * Puts a red layer of 100 by 200 on a stage, at two window sizes, and reads pixels two units
 * inside and outside its corners; the same coordinates serve both sizes, so pixel() counts in
 * design units, not window pixels.
 */
#include "tests/support/Stage.h"
#include "engine/director/CCDirector.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCScene.h"

#include <gtest/gtest.h>

using namespace orvel2d;

TEST(Stage, showsWhatIsOnIt) {
    for (const auto &[width, height] : {std::pair(768, 1280), std::pair(384, 640)}) {
        Stage stage(width, height);
        EXPECT_EQ(stage.pixel(5, 5), ccBLACK);
        CCLayerColor *layer = CCLayerColor::create();
        layer->initWithColor(ccc4(255, 0, 0, 255), 100, 200);
        layer->setPosition({300, 1000});
        stage.show(layer);
        stage.frame();
        EXPECT_EQ(stage.pixel(302, 1002), ccc3(255, 0, 0));
        EXPECT_EQ(stage.pixel(398, 1198), ccc3(255, 0, 0));
        EXPECT_EQ(stage.pixel(402, 1202), ccBLACK);
        stage.savePicture("stage");
    }
}
