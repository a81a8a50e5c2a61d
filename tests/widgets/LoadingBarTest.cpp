/*
 * Shows a loading bar in the middle of the stage and reads single pixels to find which part of its
 * picture is visible. The picture's two colours tell a bar that is cut off from one that is
 * squeezed: cutting loses blue first, squeezing keeps both. The tests change the percentage,
 * direction, size and nine-slicing, and each pixel read draws a new frame first.
 */
#include "extensions/Studio/GUI/LoadingBar.h"

#include "engine/nodes/CCScene.h"
#include "extensions/controls/CCScale9Sprite.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

constexpr ccColor3B kRed{255, 0, 0}, kBlue{0, 0, 255};

// A picture of 100 x 20, its left half red, its right half blue, in the middle of the stage.
class LoadingBarTest : public testing::Test {
protected:
    LoadingBarTest() {
        const std::string picture = paintPicture(folder, "bar.png", 100, 20, [](int x, int) {
            return x < 50 ? ccc4(255, 0, 0, 255) : ccc4(0, 0, 255, 255);
        });
        bar->setPosition(CCPoint(400, 600));
        bar->loadTexture(picture.c_str());
        stage.show(bar);
    }
    // Takes x from the middle of the bar, so the unscaled picture spans -50 to 50.
    ccColor3B at(float x) {
        stage.frame();
        return stage.pixel(400 + x, 600);
    }

    TemporaryFolder folder;
    Stage stage;
    StrongRef<LoadingBar> bar = LoadingBar::create();
};

TEST_F(LoadingBarTest, showsAShareOfItsPictureFromEitherEnd) {
    EXPECT_EQ(at(45), kBlue);
    // 60 of 100 points stay, from -50 to 10. Percentages outside 0 to 100 are refused and leave
    // the 60.
    bar->setPercent(60);
    EXPECT_EQ(at(-45), kRed);
    EXPECT_EQ(at(5), kBlue);
    EXPECT_EQ(at(15), ccBLACK);
    bar->setPercent(101);
    bar->setPercent(-1);
    EXPECT_EQ(bar->getPercent(), 60);

    // The bar now spans -10 to 50 and the picture is mirrored, so red is still at the end where it
    // starts.
    bar->setDirection(LoadingBarType::right);
    EXPECT_EQ(at(-15), ccBLACK);
    EXPECT_EQ(at(-5), kBlue);
    EXPECT_EQ(at(45), kRed);
    bar->setDirection(LoadingBarType::left);
    bar->ignoreContentAdaptWithSize(false);
    bar->setSize(CCSize(200, 20));
    EXPECT_EQ(at(-95), kRed);
    EXPECT_EQ(at(15), kBlue);
    EXPECT_EQ(at(25), ccBLACK);
}

TEST_F(LoadingBarTest, nineSlicedItHasACustomSize) {
    bar->setPercent(40);
    bar->setSize(CCSize(300, 50));
    bar->setScale9Enabled(true);
    // 40 percent of 300 is 120, so the bar ends at -150 + 120 = -30. Without slicing it returns to
    // the picture's 100 x 20 and ends at -10.
    EXPECT_TRUE(static_cast<extension::CCScale9Sprite *>(bar->getVirtualRenderer())
                    ->getPreferredSize()
                    .equals(CCSize(120, 50)));
    EXPECT_EQ(at(-145), kRed);
    EXPECT_EQ(at(-25), ccBLACK);

    auto *copy = static_cast<LoadingBar *>(bar->clone());
    EXPECT_TRUE(copy->isScale9Enabled());
    EXPECT_EQ(copy->getPercent(), 40);
    EXPECT_TRUE(copy->getSize().equals(CCSize(300, 50)));

    bar->setScale9Enabled(false);
    EXPECT_TRUE(bar->getSize().equals(CCSize(100, 20)));
    EXPECT_EQ(at(-15), kRed);
    EXPECT_EQ(at(-5), ccBLACK);
}

TEST_F(LoadingBarTest, nineSlicedItIsNeverInsideOut) {
    bar->setScale9Enabled(true);
    bar->setSize(CCSize(500, 20));
    bar->setCapInsets(CCRect(20, 5, 60, 10));
    bar->setPercent(0);
    for (const float x : {-260.f, -249.f, -240.f})
        EXPECT_EQ(at(x), ccBLACK) << x;
    // 2 percent of 500 is 10, less than the two caps of 20 together. Both must shrink into -250 to
    // -240, red before blue, and not overlap or stick out.
    bar->setPercent(2);
    const std::pair<float, ccColor3B> kTenPoints[] = {{-253, ccBLACK}, {-249, kRed}, {-242, kBlue}, {-238, ccBLACK}};
    for (const auto &[x, colour] : kTenPoints)
        EXPECT_EQ(at(x), colour) << x;
    bar->setPercent(100);
    EXPECT_EQ(at(245), kBlue);
}

TEST_F(LoadingBarTest, withoutAPictureItKeepsItsPercentage) {
    LoadingBar *empty = LoadingBar::create();
    empty->setPercent(50);
    // Without a picture the new percentage isn't taken, and it remains at 100.
    EXPECT_EQ(empty->getPercent(), 100);
    empty->loadTexture("");
    empty->loadTexture(nullptr);
    empty->loadTexture("nowhere.png");
    stage.show(empty);
    stage.frame();
}

} // namespace
