/*
 * Checks which style a text label really takes on, when it makes a new texture, and how it copes
 * with text that cannot be drawn. The label makes its texture as soon as it is created or changed,
 * so most checks need a stage but no frame. The last test draws a page of samples to a picture,
 * which is judged by eye and not by assertions.
 */
#include "engine/labels/CCLabelTTF.h"

#include "engine/nodes/CCLayerColor.h"
#include "engine/rendering/CCTexture2D.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

constexpr ccColor3B kInk{0x14, 0x24, 0x2E};

// Shows a plain rectangle. Call it before showing what should appear on top of it.
void showGround(Stage &stage, const ccColor4B &color, const CCRect &rect) {
    CCLayerColor *ground = CCLayerColor::create();
    ground->initWithColor(color, rect.size.width, rect.size.height);
    ground->setPosition(rect.origin);
    stage.show(ground);
}

} // namespace

TEST(LabelTTF, beginsInTheGamesOwnStyle) {
    const Stage stage;
    const CCLabelTTF *label = CCLabelTTF::create("abc", "Arial", 30);
    EXPECT_STREQ(label->getString(), "abc");
    // The font and size given to create have no effect: the label starts in this font at size 20,
    // not in Arial at 30.
    EXPECT_STREQ(label->getFontName(), "Marker Felt");
    EXPECT_EQ(label->getFontSize(), 20);
    EXPECT_EQ(label->getHorizontalAlignment(), kCCTextAlignmentCenter);
    EXPECT_EQ(label->getVerticalAlignment(), kCCVerticalTextAlignmentTop);
    EXPECT_TRUE(label->getDimensions().equals(CCSizeZero));

    const CCLabelTTF *boxed = CCLabelTTF::create("abc", "Arial", 30, CCSize(300, 200), kCCTextAlignmentRight);
    // The box and the alignment given to create have no effect either.
    EXPECT_TRUE(boxed->getContentSize().equals(label->getContentSize()));
    EXPECT_STREQ(CCLabelTTF::create(nullptr, nullptr, 0)->getString(), "");
}

TEST(LabelTTF, drawsAnewOnlyWhatChanged) {
    const Stage stage;
    CCLabelTTF *label = CCLabelTTF::create("abc", "Arial", 30);
    // Holding the old texture keeps its address from being reused, so a new texture can never
    // compare equal to it.
    StrongRef<CCTexture2D> before = label->getTexture();
    // Tells whether the texture changed since the last call, and makes the current one the new
    // reference.
    const auto redrawn = [&] { return std::exchange(before, label->getTexture()) != label->getTexture(); };

    // The first four calls set what the label already has. Neither they nor this stroke may cost a
    // new texture.
    label->setString("abc");
    label->setFontSize(20);
    label->setDimensions(CCSizeZero);
    label->setHorizontalAlignment(kCCTextAlignmentCenter);
    label->enableStroke(ccWHITE, 1.5f);
    EXPECT_FALSE(redrawn());

    label->setFontName("Arial");
    EXPECT_STREQ(label->getFontName(), "FZZhunYuan-M02S");
    EXPECT_TRUE(redrawn());
    // Both names lead to the same font, so there is nothing to redraw.
    label->setFontName("Thonburi");
    EXPECT_FALSE(redrawn());

    label->setFontSize(36);
    EXPECT_TRUE(redrawn());
    label->setDimensions(CCSize(500, 250));
    EXPECT_TRUE(redrawn());
    // The content is 2 units larger than the box in each direction.
    EXPECT_TRUE(label->getContentSize().equals(CCSize(502, 252)));
    label->enableShadow(CCSize(3, -3), 1, 2);
    EXPECT_TRUE(redrawn());

    label->setString("");
    EXPECT_TRUE(redrawn());
    // An empty label has no text to redraw in another size.
    label->setFontSize(20);
    EXPECT_FALSE(redrawn());
}

TEST(LabelTTF, drawsNothingWhereTheTextIsTooLong) {
    Stage stage;
    // Far too wide for a texture. The label must stay usable: it has no size, a frame with it
    // draws nothing, and shorter text brings it back.
    CCLabelTTF *label = CCLabelTTF::create(std::string(30000, 'm').c_str(), "", 20);
    EXPECT_TRUE(label->getContentSize().equals(CCSizeZero));
    label->setPosition(CCPoint(100, 100));
    stage.show(label);
    stage.frame();
    EXPECT_EQ(stage.pixel(100, 100), ccBLACK);
    label->setString("short again");
    EXPECT_GT(label->getContentSize().width, 80);
}

// A page as a person sees it: build/shots/labels.png.
TEST(LabelTTF, looksRight) {
    Stage stage;
    showGround(stage, ccc4(0xFF, 0xFB, 0xF1, 255), CCRect(0, 0, 768, 1280));
    // Places a label by its top left corner (x, y), with the box behind it in a darker shade.
    // Without a box the ground has no area and the text sets its own size.
    const auto show = [&](const char *text, float size, float x, float y, const CCSize &box = {},
                          CCTextAlignment horizontal = kCCTextAlignmentLeft,
                          CCVerticalTextAlignment vertical = kCCVerticalTextAlignmentTop) {
        showGround(stage, ccc4(0xF3, 0xE8, 0xD0, 255), CCRect(x, y - box.height, box.width, box.height));
        CCLabelTTF *label = CCLabelTTF::create();
        label->setFontName("");
        label->setFontSize(size);
        label->setDimensions(box);
        label->setHorizontalAlignment(horizontal);
        label->setVerticalAlignment(vertical);
        label->setString(text);
        label->setAnchorPoint(CCPoint(0, 1));
        label->setPosition(CCPoint(x, y));
        label->setColor(kInk);
        stage.show(label);
        return label;
    };
    float y = 1260;
    for (const float size : {36.f, 30.f, 26.f, 22.f, 20.f}) {
        show("Sir Calder +1  黄金骑士团长  Lv 46  18320", size, 20, y);
        // Lines sit one and a half font sizes apart: 1260, then 1260 - 54 = 1206.
        y -= size * 1.5f;
    }
    const CCSize box(230, 130);
    const char *text = "The chests of this wave stay in the hill. 宝箱留在山里。";
    // Columns run through the horizontal alignments and rows through the vertical ones, by enum
    // value 0 to 2. The middle row has text long enough to wrap. Steps of 245 and 145 leave 15
    // between boxes.
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            show(row == 1 ? text : "Ailsa\n黄金骑士", 22, 20 + 245.f * static_cast<float>(column),
                 1030 - 145.f * static_cast<float>(row), box, static_cast<CCTextAlignment>(column),
                 static_cast<CCVerticalTextAlignment>(row));
    CCLabelTTF *outlined = show("Outlined 描边 and shaded", 44, 20, 570);
    outlined->setColor(ccWHITE);
    outlined->enableStroke(kInk, 3);
    outlined->enableShadow(CCSize(4, -4), 1, 4);
    // Ends after two bytes of a three-byte UTF-8 character.
    show("cut in the middle: 黄\xe9\x87", 26, 20, 490);
    // Tall accents and low tails, where a line box that is too tight would cut.
    show("jgÅÉ|_ABCXYZ0123456789", 30, 20, 440);
    stage.frame();
    stage.savePicture("labels");
}
