/*
 * Writes a font page and its description into a temporary folder, builds labels from them and
 * reads the result back from the sprites or quads. The fixture makes the files anew for each test,
 * and its helpers turn a label's visible sprites into the text they show or give the place of one
 * of them. On these rest the checks of layout, wrapping, alignment, colour and damaged fonts. The
 * atlas label uses the same page, but as a plain grid without the description.
 */
#include "engine/labels/CCLabelBMFont.h"

#include "engine/base/CCArray.h"
#include "engine/files/CCFileUtils.h"
#include "engine/labels/CCLabelAtlas.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "platform/TextPainter.h"
#include "tests/support/Stage.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;

namespace {

constexpr int kCellWidth = 20;
constexpr int kCellHeight = 30;
// Two less than the width of a cell, so neighbours overlap and the width of a line is not simply a
// multiple of either number.
constexpr int kAdvance = 18;
constexpr int kColumns = 12;
constexpr char kFirst = ' ';

// A page with every character from ' ' to 'z' in cells of 20 x 30, and a font description over it.
class BitmapLabel : public testing::Test {
protected:
    // The 91 characters from ' ' to 'z' need eight rows of twelve, which makes the page 240 x 240.
    // The description names the page without a folder, so both files go into the same one.
    BitmapLabel() {
        platform::Picture page{.premultiplied = true};
        page.resize(kCellWidth * kColumns, kCellHeight * 8);
        std::string font = "info face=\"Test\" size=24 padding=0,0,0,0\n"
                           "common lineHeight=30 base=24 scaleW=240 scaleH=240 pages=1\n"
                           "page id=0 file=\"page.png\"\nchars count=91\n";
        for (char character = kFirst; character <= 'z'; ++character) {
            // For 'a', 65 places after ' ', this is column 5 and row 5, so the cell begins at 100,
            // 150.
            const int x = (character - kFirst) % kColumns * kCellWidth;
            const int y = (character - kFirst) / kColumns * kCellHeight;
            draw(page, character, x, y);
            char line[200];
            std::snprintf(line, sizeof line,
                          "char id=%d x=%d y=%d width=%d height=%d xoffset=0 yoffset=0 xadvance=%d page=0\n", character,
                          x, y, kCellWidth, kCellHeight, kAdvance);
            font += line;
        }
        // One pair only, 'A' before 'V', so that the reverse order can show that kerning has a
        // direction.
        font += "kernings count=1\nkerning first=65 second=86 amount=-2\n";
        platform::writePng(folder.path() + "page.png", page);
        fontFile = folder.write("test.fnt", font);
    }

    // Copies row by row, because the page is wider than the glyph's picture; four bytes make a
    // pixel. The copy relies on the painted picture filling the box asked for. If the painter
    // returns nothing, the cell stays clear.
    static void draw(platform::Picture &page, char character, int x, int y) {
        platform::TextPainter::Style style;
        style.font.size = 24;
        style.fill = {1, 1, 1};
        style.box = {kCellWidth, kCellHeight};
        style.horizontal = platform::TextPainter::Horizontal::Center;
        const auto glyph = platform::TextPainter::paint({&character, 1}, style);
        for (int row = 0; glyph && row < kCellHeight; ++row)
            std::copy_n(glyph->pixels.begin() + row * glyph->width * 4, kCellWidth * 4,
                        page.pixels.begin() + ((y + row) * page.width + x) * 4);
    }

    // What the label shows, told by its sprites alone.
    static std::string shown(const CCLabelBMFont *label) {
        // Tags are indices into the text, so the map puts the sprites in reading order, whatever
        // order the children have. Hidden sprites show nothing and are left out.
        std::map<int, const CCSprite *> byIndex;
        for (const CCSprite *sprite : label->getChildren()->as<CCSprite>())
            if (sprite->isVisible())
                byIndex[sprite->getTag()] = sprite;
        std::string text;
        float y = byIndex.empty() ? 0 : byIndex.begin()->second->getPositionY();
        for (const auto &[index, sprite] : byIndex) {
            // Each step of 30 downwards is one line, so an empty line between two others gives two
            // breaks. Breaks after the last sprite leave no trace here.
            for (; y > sprite->getPositionY(); y -= kCellHeight)
                text += '\n';
            const CCPoint cell = sprite->getTextureRect().origin;
            // Undoes the placing on the page: a cell at 100, 150 gives 32 + 5 + 5 * 12 = 97, which
            // is 'a'.
            text += static_cast<char>(kFirst + cell.x / kCellWidth + cell.y / kCellHeight * kColumns);
        }
        return text;
    }

    // The index must belong to a character that has a sprite; a line break has none.
    static float x(const CCLabelBMFont *label, int index) { return label->getChildByTag(index)->getPositionX(); }

    Stage stage;
    TemporaryFolder folder;
    std::string fontFile;
};

} // namespace

TEST_F(BitmapLabel, laysOutCharacters) {
    CCLabelBMFont *label = CCLabelBMFont::create("ab\ncd", fontFile.c_str());
    ASSERT_TRUE(label);
    EXPECT_EQ(shown(label), "ab\ncd");
    // The line break takes up index 2 but gets no sprite, so 'c' and 'd' are 3 and 4.
    EXPECT_FALSE(label->getChildByTag(2));
    EXPECT_FLOAT_EQ(x(label, 4) - x(label, 3), kAdvance);
    // The last glyph is wider than its step.
    EXPECT_TRUE(label->getContentSize().equals(CCSize(kAdvance + kCellWidth, 2 * kCellHeight)));

    // Only the first pair is in the kerning list: the steps are 16 and 18.
    label->setString("AVA");
    EXPECT_FLOAT_EQ(x(label, 1) - x(label, 0), kAdvance - 2);
    EXPECT_FLOAT_EQ(x(label, 2) - x(label, 1), kAdvance);
    label->setString("a\xe4\xb8\x80z"); // the font has no Chinese
    EXPECT_EQ(shown(label), "az");
    // A character cut off in the middle makes the whole text invalid, so not even "cut" is shown.
    label->setString("cut \xe4\xb8");
    EXPECT_EQ(shown(label), "");
    label->setString(nullptr);
    EXPECT_TRUE(label->getContentSize().equals(CCSizeZero));
}

// A width of zero or less turns wrapping off. The cases with Chinese letters show that characters
// missing from the font take no room: counted, the first two words would need five places where
// four fit.
TEST_F(BitmapLabel, wraps) {
    const struct {
        const char *text;
        float characters; // that fit
        bool anywhere;
        const char *expected;
    } cases[] = {
        {"one two three", -1, false, "one two three"},   {"one two three", 0, false, "one two three"},
        {"one two three", 8, false, "one two\nthree"},   {"one two three", 4, false, "one\ntwo\nthree"},
        {"one two three", 5, true, "one t\nwo th\nree"}, {"abc", 0.5, true, "a\nb\nc"},
        {"a\n\nbc de", 3, false, "a\n\nbc\nde"},         {"a\xe4\xb8\x80 b\xe4\xb8\x80 cde", 4, false, "a b\ncde"},
    };
    for (const auto &[text, characters, anywhere, expected] : cases) {
        CCLabelBMFont *label = CCLabelBMFont::create(text, fontFile.c_str());
        label->setLineBreakWithoutSpace(anywhere);
        // The last glyph needs its full 20, the others 18 each: eight characters take 8 * 18 + 2 =
        // 146. Half a character gives 11, less than any glyph, and still one must go on each line.
        label->setWidth(characters * kAdvance + (characters > 0 ? kCellWidth - kAdvance : 0));
        EXPECT_EQ(shown(label), expected) << text << " in " << characters;
        // Wrapping must not write its line breaks into the text the caller gave.
        EXPECT_STREQ(label->getString(), text);
    }
}

TEST_F(BitmapLabel, alignsLines) {
    const auto starts = [&](CCTextAlignment alignment) {
        // Line breaks count as indices, so the lines begin at 0, 5 and 9.
        const CCLabelBMFont *label = CCLabelBMFont::create("abcd\nef\n\ng", fontFile.c_str(), -1, alignment);
        return std::array{x(label, 0), x(label, 5), x(label, 9)};
    };
    // Sprites are placed by their middle, half a cell from the line's left edge.
    constexpr float kMiddle = kCellWidth / 2;
    EXPECT_THAT(starts(kCCTextAlignmentLeft), ElementsAre(kMiddle, kMiddle, kMiddle));
    // The lines are 74, 38 and 20 wide. Centred, the second starts (74 - 38) / 2 = 18 further in
    // and the last (74 - 20) / 2 = 27; aligned right, it is twice as much.
    EXPECT_THAT(starts(kCCTextAlignmentCenter), ElementsAre(kMiddle, kMiddle + kAdvance, kMiddle + 1.5f * kAdvance));
    EXPECT_THAT(starts(kCCTextAlignmentRight), ElementsAre(kMiddle, kMiddle + 2 * kAdvance, kMiddle + 3 * kAdvance));
}

TEST_F(BitmapLabel, coloursItsGlyphs) {
    CCLabelBMFont *label = CCLabelBMFont::create("a", fontFile.c_str());
    label->setColor(ccc3(200, 100, 0));
    label->setOpacity(128);
    // Set after the colour, so that 'b', which has no sprite until now, has to take on colour and
    // opacity as well.
    label->setString("ab");
    for (const CCSprite *sprite : label->getChildren()->as<CCSprite>()) {
        EXPECT_EQ(sprite->getDisplayedColor(), ccc3(200, 100, 0));
        EXPECT_EQ(sprite->getDisplayedOpacity(), 128);
    }
    // The label passes its colour to the glyphs by itself, and the flag stays off even when asked
    // for.
    label->setCascadeColorEnabled(true);
    EXPECT_FALSE(label->isCascadeColorEnabled());
}

TEST_F(BitmapLabel, isSafeWithoutItsFont) {
    EXPECT_FALSE(CCLabelBMFont::create("a", "none.fnt"));
    const std::string noPage = folder.write("nopage.fnt", "page id=0 file=\"none.png\"\nchar id=65 x=0\n");
    EXPECT_FALSE(CCLabelBMFont::create("A", noPage.c_str()));

    CCLabelBMFont *label = CCLabelBMFont::create();
    ASSERT_TRUE(label);
    // With no font loaded, text must make no sprites, and the label can still be initialised
    // afterwards.
    label->setString("abc");
    EXPECT_EQ(label->getChildrenCount(), 0u);
    EXPECT_TRUE(label->initWithString("abc", fontFile.c_str()));
    EXPECT_EQ(shown(label), "abc");

    // Lines without a value they need are passed over.
    const std::string damaged = folder.write("damaged.fnt", "common lineHeight=\npage id=0 file=\"page.png\"\n"
                                                            "char id=65 x=1 y=1 width=9\nchar\nkerning first=\n"
                                                            "char id=66 x=0 y=0 width=9 height=9 xoffset=0 "
                                                            "yoffset=0 xadvance=9");
    const CCLabelBMFont *partial = CCLabelBMFont::create("AB", damaged.c_str());
    ASSERT_TRUE(partial);
    // The line for 'A' has no height, so it gets no sprite, yet it keeps its index and 'B' stays
    // at 1.
    EXPECT_FALSE(partial->getChildByTag(0));
    EXPECT_TRUE(partial->getChildByTag(1));

    // So are values beyond all reason.
    const std::string absurd = folder.write("absurd.fnt", "common lineHeight=2147483647\npage id=0 file=\"page.png\"\n"
                                                          "char id=65 x=inf y=nan width=-9 height=1e38 xoffset=-32768 "
                                                          "yoffset=32767 xadvance=32767\n"
                                                          "kerning first=65 second=65 amount=2147483647");
    const CCLabelBMFont *strange = CCLabelBMFont::create("AAAA\nAAAA\nA", absurd.c_str(), 100);
    ASSERT_TRUE(strange);
    // Three lines of 2147483647 would overflow an int; the line height is dropped instead and
    // leaves a height of 0.
    EXPECT_EQ(strange->getContentSize().height, 0);
}

TEST_F(BitmapLabel, atlasPicksCellsByCode) {
    const auto label = StrongRef<CCLabelAtlas>::adopt(new CCLabelAtlas());
    const std::string page = folder.path() + "page.png";
    ASSERT_TRUE(label->initWithString("0a ", page.c_str(), kCellWidth, kCellHeight, kFirst));
    EXPECT_TRUE(label->getContentSize().equals(CCSize(3 * kCellWidth, kCellHeight)));
    // Turns the top left corner of a quad back into a cell number. For 'a', u = 5 / 12 and v = 5 /
    // 8 give 5 + 5 * 12 = 65. Rounding is needed because these fractions aren't exact as floats.
    const auto cell = [&](unsigned index) {
        const ccV3F_C4B_T2F_Quad &quad = label->getTextureAtlas()->getQuads()[index];
        return std::lround(quad.tl.texCoords.u * kColumns) + std::lround(quad.tl.texCoords.v * 8) * kColumns;
    };
    EXPECT_EQ(cell(0), '0' - kFirst);
    EXPECT_EQ(cell(1), 'a' - kFirst);
    EXPECT_EQ(cell(2), 0);
    // Longer than the first text, so the atlas has to make room for two more quads.
    label->setString("12345");
    EXPECT_EQ(cell(4), '5' - kFirst);
    label->setString("9");
    EXPECT_EQ(label->getQuadsToDraw(), 1u);
    // The difference to ' ' is -1, which as a byte is 255: column 3 of row 21, as 21 * 12 + 3 =
    // 255.
    label->setString("\x1f"); // before the first cell: the last of 256
    EXPECT_EQ(cell(0), 255);

    // Cells that the picture has no room for, no size, no picture.
    for (const auto &[file, width] : {std::pair(page, 1000u), std::pair(page, 0u), std::pair(folder.path(), 20u)}) {
        const auto none = StrongRef<CCLabelAtlas>::adopt(new CCLabelAtlas());
        EXPECT_FALSE(none->initWithString("0", file.c_str(), width, kCellHeight, kFirst));
        // Setting a text after a failed init must be harmless and leave nothing to draw.
        none->setString("12");
        EXPECT_EQ(none->getQuadsToDraw(), 0u);
    }
}

// build/shots/bitmap-labels.png
TEST_F(BitmapLabel, looksRight) {
    float y = 1200;
    for (const CCTextAlignment alignment : {kCCTextAlignmentLeft, kCCTextAlignmentCenter, kCCTextAlignmentRight}) {
        CCLabelBMFont *label = CCLabelBMFont::create("The chests of this wave stay in the hill.\n+1200 -35%",
                                                     fontFile.c_str(), 400, alignment);
        // Anchored at the top left, so y is the upper edge and the next label can start 40 below
        // this one's height.
        label->setAnchorPoint(CCPoint(0, 1));
        label->setPosition(CCPoint(40, y));
        label->setColor(ccc3(0xFF, 0xB5, 0x26));
        stage.show(label);
        y -= label->getContentSize().height + 40;
    }
    const auto atlas = StrongRef<CCLabelAtlas>::adopt(new CCLabelAtlas());
    atlas->initWithString("60.0 0.016", (folder.path() + "page.png").c_str(), kCellWidth, kCellHeight, kFirst);
    atlas->setPosition(CCPoint(40, y));
    atlas->setColor(ccc3(0x58, 0xAE, 0x6C));
    stage.show(atlas);
    stage.frame();
    // Nothing is compared here; the picture is there to be looked at.
    stage.savePicture("bitmap-labels");
}
