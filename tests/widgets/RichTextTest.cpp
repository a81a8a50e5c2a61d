/*
 * Fills a rich text with runs, pictures and nodes and checks how they are broken into lines and
 * placed. Without a custom size everything stays on one line and the text grows around it; wrapAt
 * sets a size and so makes the width a limit. The tests read the result from the renderers, the
 * nodes that the layout creates in an inner container, whose tags tell the line and the place in
 * it. Most ask for the layout directly, the last one leaves it to the frames.
 */
#include "extensions/Studio/GUI/RichText.h"

#include "engine/base/CCArray.h"
#include "engine/labels/CCLabelTTF.h"
#include "tests/widgets/PackageStage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;

namespace {

constexpr char kCoins[] = "json/texture/pic/pic_ditu_012.png"; // 46 x 46

class RichTextTest : public testing::Test {
protected:
    // The width only breaks lines once the text no longer adapts to its content.
    void wrapAt(float width, float height = 190) {
        text->ignoreContentAdaptWithSize(false);
        text->setSize(CCSize(width, height));
    }
    void addNode(float width, float height) {
        CCNode *node = CCNode::create();
        node->setContentSize(CCSize(width, height));
        text->pushBackElement(RichElementCustomNode::create(0, ccWHITE, 255, node));
    }
    void addRun(const std::string &run, bool endsLine = false) {
        text->pushBackElement(
            RichElementText::create(0, endsLine, ccc3(255, 0, 0), 200, run.c_str(), "Arial", kFontSize));
    }
    // By their tags, which count lines in tens.
    std::map<int, CCNode *> renderers() {
        // Lays out at once, so no frame is needed before looking at the renderers.
        text->formatText();
        std::map<int, CCNode *> found;
        // The qualified call goes past any override of getChildren to the plain node's own
        // children, the first of which is the container.
        const auto *container = static_cast<CCNode *>(text->CCNode::getChildren()->objectAtIndex(0));
        if (container->getChildren())
            for (CCNode *renderer : container->getChildren()->as<CCNode>())
                found[renderer->getTag()] = renderer;
        return found;
    }
    // The map is sorted by tag, so pieces join in reading order, for example tags 0 and 1 to the
    // first line and 10 to the second. Whatever is no label counts as '#', and a line without a
    // renderer would show up as an empty string.
    std::vector<std::string> lines() {
        std::vector<std::string> lines;
        for (const auto &[tag, renderer] : renderers()) {
            lines.resize(std::max<std::size_t>(lines.size(), tag / 10 + 1));
            if (const auto *label = dynamic_cast<CCLabelTTF *>(renderer))
                lines[tag / 10] += label->getString();
            else
                lines[tag / 10] += '#';
        }
        return lines;
    }

    static constexpr float kFontSize = 24;
    PackageStage stage;
    StrongRef<RichText> text = RichText::create();
};

} // namespace

TEST_F(RichTextTest, stacksLinesFromTheTop) {
    wrapAt(100);
    // The widths 60 and 40 fill the first line exactly, 100 the second, and the last three share
    // the third. A line is as high as its tallest node: from 190 the lines go down to 150, 100 and
    // 60. Smaller nodes stand on the bottom of their line, as the one with tag 1 does at 150.
    for (const auto &[width, height] : {std::pair(60, 40), {40, 20}, {100, 50}, {30, 40}, {30, 10}, {30, 10}})
        addNode(float(width), float(height));
    const auto shown = renderers();
    ASSERT_EQ(shown.size(), 6u);
    const std::tuple<int, float, float> places[] = {{0, 0, 150}, {1, 60, 150}, {10, 0, 100}, {20, 0, 60}, {22, 60, 60}};
    for (const auto &[tag, x, y] : places)
        EXPECT_TRUE(shown.at(tag)->getPosition().equals({x, y})) << tag;
    EXPECT_TRUE(text->getContentSize().equals(CCSize(100, 190)));

    text->removeAllElements();
    EXPECT_EQ(renderers().size(), 0u);
}

TEST_F(RichTextTest, makesOneLineAsLargeAsItselfWithoutACustomSize) {
    addNode(100, 30);
    text->pushBackElement(RichElementImage::create(0, ccc3(1, 2, 3), 40, kCoins));
    // A picture that cannot be found gets no renderer and uses up no tag, so the run after it has
    // tag 2.
    text->pushBackElement(RichElementImage::create(0, ccWHITE, 255, "nothing.png"));
    addRun("Ailsa", true);
    const auto shown = renderers();
    ASSERT_EQ(shown.size(), 3u);
    EXPECT_EQ(dynamic_cast<CCRGBAProtocol &>(*shown.at(1)).getColor(), ccc3(1, 2, 3));
    EXPECT_EQ(dynamic_cast<CCRGBAProtocol &>(*shown.at(2)).getOpacity(), 200);
    EXPECT_EQ(static_cast<CCLabelTTF *>(shown.at(2))->getFontSize(), kFontSize);
    const float width = shown.at(2)->getContentSize().width;
    // The widths add up, 100 + 46 + the run, while the height is that of the tallest piece, the
    // picture's 46. The line end after the last run adds nothing.
    EXPECT_TRUE(text->getSize().equals(CCSize(146 + width, 46)));
}

TEST_F(RichTextTest, breaksRunsBetweenCharacters) {
    addRun("0123456789");
    text->formatText();
    const float width = text->getSize().width;
    // The run is wider than the limit by a third of its width, and 6.67 characters are cut down to
    // 6.
    wrapAt(width / 1.5f); // 10 x (1 - 1/3) characters fit
    EXPECT_THAT(lines(), ElementsAre("012345", "6789"));

    text->removeAllElements();
    addRun("守住山丘的每一个人");
    wrapAt(120, 190);
    std::string all;
    for (const std::string &line : lines()) {
        // Each of these characters takes three bytes in UTF-8, so any other remainder would mean
        // that one was cut apart.
        EXPECT_EQ(line.size() % 3, 0u);
        all += line;
    }
    EXPECT_EQ(all, "守住山丘的每一个人");

    text->removeAllElements();
    addRun("Ailsa ");
    addRun("shares it with everybody who held the hill");
    wrapAt(180, 200);
    // Words stay whole, the space stays at the end of its line, and the second run goes on in the
    // line of the first.
    EXPECT_THAT(lines(), ElementsAre("Ailsa shares it ", "with everybody ", "who held the ", "hill"));
}

TEST_F(RichTextTest, endsALineWhereARunSaysSo) {
    wrapAt(400);
    addRun("one");
    addRun("two", true);
    addRun("three");
    // An empty run can still end a line. It closes the one with "three" and leaves no empty line
    // behind.
    addRun("", true);
    addRun("four");
    EXPECT_THAT(lines(), ElementsAre("onetwo", "three", "four"));
}

// Each line has to take at least one character or node even if that is too wide, or the layout
// would never get to the end. Empty runs take no line at all.
TEST_F(RichTextTest, goesOnWhereNothingFits) {
    for (const float width : {0.f, 5.f}) {
        text->removeAllElements();
        wrapAt(width);
        addRun("abc");
        addNode(300, 10);
        addRun("");
        addRun("d");
        EXPECT_THAT(lines(), ElementsAre("a", "b", "c", "#", "d")) << width;
    }
}

TEST_F(RichTextTest, losesNothingOfALongOrDamagedText) {
    std::string whole;
    for (int i = 0; i < 1500; ++i)
        whole += char('a' + i % 26);
    wrapAt(700);
    addRun(whole);
    std::string all;
    for (const std::string &line : lines())
        all += line;
    EXPECT_EQ(all, whole);
    EXPECT_GT(lines().size(), 15u);

    text->removeAllElements();
    // Not valid UTF-8: 0xFF and 0xFE never occur in it, and 0xE5 0xAE lacks its third byte.
    // Breaking lines must neither drop such bytes nor stumble over them. The letter z and the
    // space also end the escapes before them, which would swallow further hex digits.
    const std::string damaged = "ab\xFF\xFE\x80\xE5\xAEzz\xF5 end";
    addRun(damaged);
    wrapAt(40);
    all.clear();
    for (const std::string &line : lines())
        all += line;
    EXPECT_EQ(all, damaged);
}

TEST_F(RichTextTest, isLaidOutOnceBeforeItIsDrawn) {
    addNode(100, 30);
    stage.show(text);
    stage.frame();
    EXPECT_EQ(text->getSize().width, 100);
    addNode(100, 30);
    // While the text is disabled the new node waits, and the old width stays until the first frame
    // after it is enabled again.
    text->setEnabled(false);
    stage.frame();
    EXPECT_EQ(text->getSize().width, 100) << "nobody sees it";
    text->setEnabled(true);
    stage.frame();
    EXPECT_EQ(text->getSize().width, 200);
    // With a custom size the layout must leave the size alone instead of shrinking it to the
    // content's 200 x 30.
    text->setSize(CCSize(300, 200));
    text->ignoreContentAdaptWithSize(false);
    stage.frame();
    EXPECT_TRUE(text->getSize().equals(CCSize(300, 200)));
}
