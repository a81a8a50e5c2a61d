/*
 * Puts a Button, and in the last test an ImageView, on a stage that draws real frames, and checks
 * sizes, scales, colours and pixels. The fixture shows one button of 220 x 86 around (300, 300),
 * which each test then changes. The tests ask for the virtual renderer again after a change of
 * state, because it is the node for the current look and may be another one than before. Pixels
 * are read after a stage.frame(), which draws the change.
 */
#include "extensions/Studio/GUI/Button.h"

#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "tests/widgets/PackageStage.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

// All 220 x 86
constexpr char kNormal[] = "json/texture/btn/btn_teal_001.png";
constexpr char kPressed[] = "json/texture/btn/btn_teal_002.png";
constexpr char kDisabled[] = "json/texture/btn/btn_idle_001.png";
constexpr char kSheet[] = "json/texture/pic/sz/pic_shuzizuhe_006.plist";
constexpr char kTrimmedFrame[] = "pic_shuzi8_002.png"; // 37 x 52 with its empty edges
constexpr CCSize kSize(220, 86);

// The renderer may be a sprite or a nine-slice picture, so the colour is reached through the
// protocol. The cast to a reference throws std::bad_cast for a node that has no colour.
ccColor3B colorOf(CCNode *renderer) {
    return dynamic_cast<CCRGBAProtocol &>(*renderer).getColor();
}

} // namespace

class ButtonTest : public testing::Test {
protected:
    ButtonTest() {
        button->loadTextureNormal(kNormal);
        button->setPosition(CCPoint(300, 300));
        stage.show(button);
    }

    // Declared before the button, so that the stage exists by the time Button::create() runs.
    PackageStage stage;
    Button *button = Button::create();
};

TEST_F(ButtonTest, isAsLargeAsItsNormalPictureOrStretchesIt) {
    EXPECT_TRUE(button->getSize().equals(kSize));
    EXPECT_TRUE(button->isTouchEnabled());
    // Any picture of the same size will do as the pressed one; it gives the loop below a second
    // renderer to check.
    button->loadTexturePressed(kDisabled);
    button->ignoreContentAdaptWithSize(false);
    // 440 / 220 gives a scale of 2 across, 43 / 86 gives 0.5 upwards. The pressed picture has to
    // be stretched just like the normal one.
    button->setSize(CCSize(440, 43));
    for (const bool pressed : {false, true}) {
        button->setFocused(pressed);
        EXPECT_FLOAT_EQ(button->getVirtualRenderer()->getScaleX(), 2);
        EXPECT_FLOAT_EQ(button->getVirtualRenderer()->getScaleY(), 0.5f);
    }
    button->ignoreContentAdaptWithSize(true);
    EXPECT_TRUE(button->getSize().equals(kSize));
    EXPECT_EQ(button->getVirtualRenderer()->getScaleX(), 1);
}

TEST_F(ButtonTest, growsWhilePressedWithoutAPictureForIt) {
    CCNode *normal = button->getVirtualRenderer();
    // With no pressed picture the normal one stays in view and is enlarged at once, without a
    // frame in between.
    button->setFocused(true);
    EXPECT_TRUE(normal->isVisible());
    EXPECT_FLOAT_EQ(normal->getScaleX(), 1.1f);
    EXPECT_FLOAT_EQ(normal->getScaleY(), 1.1f);
    button->setFocused(false);
    EXPECT_EQ(normal->getScaleX(), 1);

    button->setScale9Enabled(true); // a nine-slice picture darkens instead
    button->setColor(ccc3(1, 2, 3));
    // Fetched again, because nine-slicing may show the button through another node.
    normal = button->getVirtualRenderer();
    button->setFocused(true);
    EXPECT_EQ(colorOf(normal), ccc3(166, 166, 166));
    button->setFocused(false);
    // The release brings back the colour that was set, not white.
    EXPECT_EQ(colorOf(normal), ccc3(1, 2, 3));

    button->setFocused(true);
    // The picture arrives while the button is held. It has to show at once, and the release must
    // still undo the darkening that began without it.
    button->loadTexturePressed(kPressed);
    EXPECT_TRUE(button->getVirtualRenderer()->isVisible()) << "it comes under the finger";
    button->setFocused(false);
    EXPECT_EQ(colorOf(button->getVirtualRenderer()), ccc3(1, 2, 3));
}

TEST_F(ButtonTest, zoomsItsPressedPicture) {
    button->loadTexturePressed(kPressed);
    button->setPressedActionEnabled(true);
    CCNode *normal = button->getVirtualRenderer();
    button->setFocused(true);
    CCNode *pressed = button->getVirtualRenderer();
    EXPECT_FALSE(normal->isVisible());
    EXPECT_TRUE(pressed->isVisible());
    // The zoom is animated: the pressed picture starts at 1 and has reached 1.1 after four frames.
    EXPECT_EQ(pressed->getScaleX(), 1);
    stage.frames(4, 0.02);
    EXPECT_FLOAT_EQ(pressed->getScaleX(), 1.1f);
    button->setFocused(false);
    // The normal picture takes over at the enlarged scale, so nothing jumps on release, and then
    // shrinks back to 1.
    EXPECT_FLOAT_EQ(normal->getScaleX(), 1.1f);
    stage.frames(4, 0.02);
    EXPECT_FLOAT_EQ(normal->getScaleX(), 1);

    // Holds the button through its removal from the stage, which could otherwise destroy it before
    // the next calls.
    const StrongRef<Button> kept = button;
    button->removeFromParent();
    button->setFocused(true);
    EXPECT_FLOAT_EQ(pressed->getScaleX(), 1.1f) << "at once where nobody sees it";
}

TEST_F(ButtonTest, showsOnlyItsDisabledPictureWhenItIsOff) {
    // 80 points left of the middle, which is inside the button, as it reaches 110 to each side.
    const CCPoint place(220, 300);
    stage.frame();
    const ccColor3B normal = stage.pixel(place.x, place.y);
    button->setEnabledAndVisible(false, true);
    EXPECT_FALSE(button->isTouchEnabled());
    EXPECT_FALSE(button->isBright());
    // This makes the button visible again but doesn't make it bright, so the disabled look is what
    // gets drawn.
    button->setEnabled(true); // to be seen
    stage.frame();
    EXPECT_EQ(stage.pixel(place.x, place.y), ccBLACK) << "it has none";
    button->loadTextureDisabled(kDisabled);
    stage.frame();
    EXPECT_EQ(stage.pixel(place.x, place.y), ccc3(0xCF, 0xC4, 0xAC));
    button->setBright(true);
    stage.frame();
    EXPECT_EQ(stage.pixel(place.x, place.y), normal);
}

TEST_F(ButtonTest, hasACustomSizeWhileItIsNineSliced) {
    button->setScale9Enabled(true);
    button->setSize(CCSize(300, 100));
    EXPECT_TRUE(button->getSize().equals(CCSize(300, 100)));
    // While nine-slicing is on, following the picture has no effect on the size; 300 x 100 stays.
    button->ignoreContentAdaptWithSize(true);
    EXPECT_TRUE(button->getSize().equals(CCSize(300, 100)));
    button->setScale9Enabled(false);
    EXPECT_TRUE(button->getSize().equals(kSize)) << "it followed its picture before";
}

TEST_F(ButtonTest, keepsItsPictureWhereThereIsNoOther) {
    const CCTexture2D *texture = static_cast<CCSprite *>(button->getVirtualRenderer())->getTexture();
    button->loadTextureNormal(nullptr);
    button->loadTextureNormal("");
    button->loadTextureNormal("nothing.png");
    button->loadTextureNormal("nothing.png", TextureResType::spriteFrame);
    // This file exists and loads elsewhere, so here it is the type, a bare 2, that makes the call
    // do nothing.
    button->loadTextureNormal(kPressed, TextureResType(2));
    EXPECT_EQ(static_cast<CCSprite *>(button->getVirtualRenderer())->getTexture(), texture);
    EXPECT_TRUE(button->getSize().equals(kSize));
}

TEST_F(ButtonTest, keepsItsTitleInTheMiddle) {
    button->setTitleText("Fight");
    button->setTitleFontSize(30);
    button->setTitleColor(ccc3(255, 0, 0));
    // Draws a frame and averages the x of the red pixels in every second row from 200 to 498.
    // Without any red the result is 0 / 0, which is not a number and fails each comparison.
    // Letters aren't symmetrical, hence the tolerance of 5 points below.
    const auto middleOfTitle = [&] {
        stage.frame();
        float sum = 0, count = 0;
        for (int x = 0; x < 768; ++x) {
            for (int y = 200; y < 500; y += 2) {
                const ccColor3B color = stage.pixel(float(x), float(y));
                if (color.r > 200 && color.g < 50) {
                    sum += float(x);
                    ++count;
                }
            }
        }
        return sum / count;
    };
    EXPECT_NEAR(middleOfTitle(), 300, 5);
    button->setAnchorPoint(CCPointZero);
    // With its lower left corner at x = 300 the button reaches to 520, so its middle is 300 + 110
    // = 410.
    EXPECT_NEAR(middleOfTitle(), 410, 5);
    button->ignoreContentAdaptWithSize(false);
    button->setSize(CCSize(400, 86));
    // 400 wide from the same corner: 300 + 200 = 500.
    EXPECT_NEAR(middleOfTitle(), 500, 5);
}

TEST_F(ButtonTest, isCopiedWithAllItsLooks) {
    button->loadTextures(kNormal, kPressed, kDisabled);
    button->setScale9Enabled(true);
    // Leaves 20 points at the left, 220 - 170 = 50 at the right, and 20 and 86 - 60 = 26 at the
    // other two edges.
    button->setCapInsets(CCRect(20, 20, 150, 40));
    button->setSize(CCSize(300, 100));
    button->setTitleText("Fight");
    button->setTitleFontSize(30);
    button->setTitleColor(ccc3(255, 0, 0));
    button->setColor(ccc3(200, 255, 255));
    auto *copy = dynamic_cast<Button *>(button->clone());
    ASSERT_TRUE(copy);
    EXPECT_STREQ(copy->getTitleText(), "Fight");
    EXPECT_EQ(copy->getTitleFontSize(), 30);
    EXPECT_EQ(copy->getTitleColor(), ccc3(255, 0, 0));

    stage.show(copy);
    // 0 is the normal look, 1 the pressed one, 2 the disabled one.
    for (const int look : {0, 1, 2}) {
        std::vector<std::vector<std::uint8_t>> pictures;
        for (Button *shown : {button, copy}) {
            // Both stand in the same place, so only one may be visible for the whole pictures to
            // be comparable.
            button->setVisible(shown == button);
            copy->setVisible(shown == copy);
            shown->setBright(look != 2);
            shown->setFocused(look == 1);
            stage.frame();
            pictures.push_back(stage.picture().pixels);
            // Lets go again, so that the pressed state doesn't reach into the next look.
            shown->setFocused(false);
        }
        EXPECT_EQ(pictures[0], pictures[1]) << look;
    }
    // The copy must also have taken over that the button followed its picture before it was
    // nine-sliced.
    copy->setScale9Enabled(false);
    EXPECT_TRUE(copy->getSize().equals(kSize));
}

TEST(ImageView, showsAFileOrAFrameOfASheet) {
    const PackageStage stage;
    // The sheet has to be in the cache before one of its frames can be found by name.
    CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(kSheet);
    auto *view = ImageView::create();
    EXPECT_FALSE(view->isTouchEnabled());
    view->loadTexture(kTrimmedFrame, TextureResType::spriteFrame);
    EXPECT_TRUE(view->getSize().equals(CCSize(37, 52)));
    view->loadTexture(kNormal);
    EXPECT_TRUE(view->getSize().equals(kSize));
    EXPECT_TRUE(static_cast<CCSprite *>(view->getVirtualRenderer())->getOffsetPosition().equals(CCPointZero))
        << "the frame's empty edges are its own";

    view->ignoreContentAdaptWithSize(false);
    view->setSize(CCSize(110, 86));
    EXPECT_FLOAT_EQ(view->getVirtualRenderer()->getScaleX(), 0.5f);
    view->setScale9Enabled(true);
    // A nine-slice picture takes on the size itself, where a plain one is scaled to it.
    EXPECT_TRUE(view->getVirtualRenderer()->getContentSize().equals(CCSize(110, 86)));
    view->setScale9Enabled(false);
    EXPECT_FLOAT_EQ(view->getVirtualRenderer()->getScaleX(), 0.5f) << "its size was a custom one before";
}
