/*
 * Paints a picture of nine coloured fields, shows it as a stretchable sprite and reads single
 * pixels back from the stage. The colours tell which field a pixel came from, so a border that is
 * stretched, swapped or turned shows at once. Each test first gives the sprite its picture, then
 * calls show to place it, and only then looks at points of it.
 */
#include "extensions/controls/CCScale9Sprite.h"

#include "engine/nodes/CCScene.h"
#include "engine/nodes/CCSpriteFrame.h"
#include "engine/rendering/CCTextureCache.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// A picture of 40 x 20 in nine fields of their own colours: red tells the column, green the row.
constexpr int kColumnEnds[] = {10, 30, 40}, kRowEnds[] = {5, 15, 20};

// Red and green take the values 80, 160 and 240, and blue stays 0. The top left field is (80, 80,
// 0), the one in the middle (160, 160, 0).
ccColor4B field(int column, int row) {
    return ccc4(std::uint8_t(80 * (column + 1)), std::uint8_t(80 * (row + 1)), 0, 255);
}
ccColor4B colorAt(int x, int y) {
    // An end belongs to the next field: x = 9 is in the first column, 10 to 29 in the second, 30
    // in the third.
    const auto index = [](const int(&ends)[3], int at) { return at < ends[0] ? 0 : at < ends[1] ? 1 : 2; };
    return field(index(kColumnEnds, x), index(kRowEnds, y));
}

class Scale9SpriteTest : public testing::Test {
protected:
    // What the sprite, whose lower left corner lies on (100, 100), shows at a point of it.
    ccColor3B at(float x, float y) {
        // A change only reaches the pixels with the next frame, so one is run before every look.
        stage.frame();
        return stage.pixel(100 + x, 100 + y);
    }
    void expectFields(const CCSize &size, const std::string &what) {
        sprite->setContentSize(size);
        // Picture rows count from the top but stage points from the bottom, so row 0 is looked for
        // near the full height. The outer points lie 5 and 2 inside a border that is 10 wide and 5
        // high.
        const float x[] = {5, size.width / 2, size.width - 5}, y[] = {size.height - 2, size.height / 2, 2};
        for (int column = 0; column < 3; ++column) {
            for (int row = 0; row < 3; ++row) {
                const ccColor4B color = field(column, row);
                EXPECT_EQ(at(x[column], y[row]), ccc3(color.r, color.g, color.b)) << what << column << row;
            }
        }
        // The border keeps its width; where it meets the stretched middle, the colours run into each other.
        EXPECT_EQ(at(8, size.height / 2).r, 80) << what;
        EXPECT_EQ(at(size.width - 8, size.height / 2).r, 240) << what;
        // At 300 wide the middle is stretched 14 times, and half a picture point of blending
        // becomes 7 points; 20 is 10 past the border and clear of that. At 24 wide the point at 20
        // would already lie in the right border.
        if (size.width > 40) {
            EXPECT_EQ(at(20, size.height / 2).r, 160) << what;
            EXPECT_EQ(at(size.width - 20, size.height / 2).r, 160) << what;
        }
    }
    // The anchor has to be the lower left corner, since pixels are looked up from (100, 100).
    void show() {
        sprite->setAnchorPoint(CCPointZero);
        sprite->setPosition(CCPoint(100, 100));
        stage.show(sprite);
    }

    TemporaryFolder folder;
    Stage stage;
    StrongRef<CCScale9Sprite> sprite = CCScale9Sprite::create();
    const CCRect insets{10, 5, 20, 10};
};

TEST_F(Scale9SpriteTest, keepsItsBorderAtEverySize) {
    const std::string picture = paintPicture(folder, "frame.png", 40, 20, colorAt);
    ASSERT_TRUE(sprite->initWithFile(insets, picture.c_str()));
    show();
    expectFields(CCSize(40, 20), "exact ");
    expectFields(CCSize(300, 150), "large ");
    // Smaller than the picture: the border takes 20 x 10 of it, which leaves 4 x 4 for the middle.
    expectFields(CCSize(24, 14), "small ");

    // Insets that leave no middle: nothing to stretch, and the corners stay.
    sprite->setCapInsets(CCRect(20, 10, 0, 0));
    sprite->setContentSize(CCSize(100, 100));
    // The corners are now 20 x 10 each, so the centre of the 100 x 100 sprite stays uncovered and
    // shows the background.
    EXPECT_EQ(at(2, 98), ccc3(80, 80, 0));
    EXPECT_EQ(at(98, 2), ccc3(240, 240, 0));
    EXPECT_EQ(at(50, 50), ccBLACK);
}

TEST_F(Scale9SpriteTest, aTurnedFrameLooksTheSame) {
    // In its sheet the picture lies at (30, 10), turned clockwise: 20 wide and 40 high.
    const std::string sheet = paintPicture(folder, "sheet.png", 64, 64, [](int x, int y) {
        // The picture's top left corner lands at the top right of its place in the sheet: turnedX
        // = 19 and turnedY = 0 give colorAt(0, 0). Around it the sheet is blue, a colour no field
        // has, so reading past the edge shows.
        const int turnedX = x - 30, turnedY = y - 10;
        const bool inside = turnedX >= 0 && turnedX < 20 && turnedY >= 0 && turnedY < 40;
        return inside ? colorAt(turnedY, 19 - turnedX) : ccc4(0, 0, 255, 255);
    });
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(sheet.c_str());
    // The rectangle has the place in the sheet but the size of the upright picture, 40 x 20; the
    // flag says that it lies turned. The insets are those of the upright picture too.
    CCSpriteFrame *frame =
        CCSpriteFrame::createWithTexture(texture, CCRect(30, 10, 40, 20), true, CCPointZero, CCSize(40, 20));
    ASSERT_TRUE(sprite->initWithSpriteFrame(frame, insets));
    show();
    expectFields(CCSize(40, 20), "exact ");
    expectFields(CCSize(300, 150), "large ");
}

TEST_F(Scale9SpriteTest, sizesAndInsetsFollowThePicture) {
    sprite->setOpacity(10);
    EXPECT_EQ(sprite->getOpacity(), 255) << "there is nothing yet";
    const std::string picture = paintPicture(folder, "frame.png", 40, 20, colorAt);
    sprite->initWithFile(picture.c_str());
    EXPECT_TRUE(sprite->getContentSize().equals(CCSize(40, 20)));
    sprite->setPreferredSize(CCSize(200, 50));
    // Together the four edges give the rectangle of the fixture: 40 - 10 - 10 = 20 wide and 20 - 5
    // - 5 = 10 high.
    sprite->setInsetLeft(10);
    sprite->setInsetTop(5);
    sprite->setInsetRight(10);
    sprite->setInsetBottom(5);
    EXPECT_TRUE(sprite->getCapInsets().equals(insets));
    EXPECT_TRUE(sprite->getContentSize().equals(CCSize(200, 50)));
    // A missing file still reports success and changes nothing, whereas a missing frame name below
    // reports failure.
    EXPECT_TRUE(sprite->initWithFile("nowhere.png")) << "and keeps what it shows";
    EXPECT_TRUE(sprite->getContentSize().equals(CCSize(200, 50)));
    EXPECT_FALSE(sprite->initWithSpriteFrameName("nowhere"));

    show();
    sprite->setOpacity(0);
    EXPECT_EQ(at(100, 25), ccBLACK);
    // New insets build the pieces anew, and these must take over the opacity of 0 instead of
    // appearing.
    sprite->setCapInsets(CCRectZero);
    EXPECT_EQ(at(100, 25), ccBLACK) << "new pieces are dressed like the old ones";
    sprite->updateDisplayedOpacity(255);
    EXPECT_EQ(at(100, 25), ccc3(160, 160, 0));
}

} // namespace
