/*
 * Checks how three kinds of label get their size and keep their text. Each test changes one label
 * step by step, so a later check depends on the font, the text and the mode that earlier lines
 * have set. Text may be set before there is a font or a picture to draw it with, and must still be
 * there afterwards.
 */
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/LabelBMFont.h"
#include "tests/widgets/PackageStage.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

constexpr char kDigits[] = "json/texture/pic/sz/pic_shuzizuhe_001.png"; // cells of 37 x 52
constexpr char kFont[] = "fonts/equipehance.fnt";

} // namespace

TEST(Label, isAsLargeAsItsTextOrWrapsIt) {
    const PackageStage stage;
    auto *label = Label::create();
    label->setFontSize(30);
    label->setText("The hill is");
    const CCSize line = label->getSize();
    label->setText("The hill is yours for now");
    EXPECT_GT(label->getSize().width, line.width);
    EXPECT_EQ(label->getSize().height, line.height);
    label->setTextAreaSize(CCSize(100, 100));
    EXPECT_EQ(label->getSize().height, line.height) << "one line for as long as it follows its text";

    label->ignoreContentAdaptWithSize(false);
    // From here the size is given and the text has to fit it. The width has room for the short
    // line but not for the longer text, which therefore wraps, and a scale of 1 shows that it is
    // not stretched instead.
    label->setSize(CCSize(line.width + 10, 200));
    EXPECT_TRUE(label->getTextAreaSize().equals(label->getSize()));
    EXPECT_FLOAT_EQ(label->getVirtualRenderer()->getScaleX(), 1);

    auto *copy = dynamic_cast<Label *>(label->clone());
    EXPECT_STREQ(copy->getStringValue(), label->getStringValue());
    EXPECT_TRUE(copy->getVirtualRenderer()->getContentSize().equals(label->getVirtualRenderer()->getContentSize()));
}

TEST(Label, growsUnderTheFingerWhenItMay) {
    const PackageStage stage;
    auto *label = Label::create();
    label->setText("press");
    label->setFocused(true);
    EXPECT_EQ(label->getVirtualRenderer()->getScaleX(), 1);
    // Let go first, so that the next setFocused(true) is a change of state under the new setting.
    label->setFocused(false);
    label->setTouchScaleChangeEnabled(true);
    label->setFocused(true);
    EXPECT_EQ(label->getVirtualRenderer()->getScaleX(), 1.5f);
    label->setFocused(false);
    EXPECT_EQ(label->getVirtualRenderer()->getScaleX(), 1);
}

TEST(LabelAtlas, waitsForItsCharacters) {
    PackageStage stage;
    auto *label = LabelAtlas::create();
    label->setStringValue("12");
    EXPECT_TRUE(label->getSize().equals(CCSizeZero));
    label->setPosition(CCPoint(300, 300));
    stage.show(label);
    stage.frame();
    label->setProperty("123", kDigits, 37, 52, "0");
    // Three characters of 37 make a width of 111.
    EXPECT_TRUE(label->getSize().equals(CCSize(111, 52)));
    label->setStringValue("5");
    EXPECT_TRUE(label->getSize().equals(CCSize(37, 52)));
    stage.frame();
    const std::vector<std::uint8_t> five = stage.picture().pixels;

    // "/" comes just before "0" in ASCII, so "4" is now five cells from the start, as "5" was when
    // the cells began at "0". The pictures must therefore be equal.
    label->setProperty("4", kDigits, 37, 52, "/0"); // the cells begin one character earlier
    stage.frame();
    EXPECT_EQ(stage.picture().pixels, five);
    label->setOpacity(0);
    stage.frame();
    EXPECT_EQ(stage.pixel(300, 300), ccBLACK);
    EXPECT_EQ(dynamic_cast<LabelAtlas *>(label->clone())->getSize().width, 37);

    // Cells without a width or a height, negative ones and a missing picture leave nothing to cut
    // characters from, yet the text must still change and a frame must run.
    for (const auto &[file, width, height] :
         {std::tuple(kDigits, 0, 52), {kDigits, 37, 0}, {kDigits, -1, -1}, {"nothing.png", 37, 52}}) {
        label->setProperty("12", file, width, height, "0");
        label->setStringValue("345");
        stage.frame();
        EXPECT_STREQ(label->getStringValue(), "345");
    }
}

TEST(LabelBMFont, showsItsTextOnceItHasAFont) {
    PackageStage stage;
    auto *label = LabelBMFont::create();
    label->setText("128");
    // Set before there is a font, so the label has to remember the colour and hand it to the
    // renderer that setFntFile() brings.
    label->setColor(ccc3(255, 0, 0));
    EXPECT_TRUE(label->getSize().equals(CCSizeZero));
    label->setFntFile("nothing.fnt");
    label->setText("12");
    EXPECT_TRUE(label->getSize().equals(CCSizeZero));

    label->setFntFile(kFont);
    const CCSize size = label->getSize();
    EXPECT_GT(size.width, 20);
    EXPECT_EQ(dynamic_cast<CCRGBAProtocol &>(*label->getVirtualRenderer()).getColor(), ccc3(255, 0, 0));
    label->setText("1212");
    EXPECT_GT(label->getSize().width, size.width * 1.8f);
    // Loading the same font again, an empty file name and a null text must each leave the text as
    // it is.
    label->setFntFile(kFont);
    label->setFntFile("");
    label->setText(nullptr);
    EXPECT_STREQ(label->getStringValue(), "1212");

    label->ignoreContentAdaptWithSize(false);
    label->setSize(CCSize(label->getVirtualRenderer()->getContentSize().width * 2, size.height));
    EXPECT_FLOAT_EQ(label->getVirtualRenderer()->getScaleX(), 2);
    EXPECT_STREQ(dynamic_cast<LabelBMFont *>(label->clone())->getStringValue(), "1212");
}
