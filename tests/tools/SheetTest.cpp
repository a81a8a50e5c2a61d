/*
 * Packs pictures onto one sheet, parses the property list written for it and rebuilds each picture
 * from the two, so packer and list are checked against each other. A second test asks for a
 * picture too long to be packed. The last one builds a bitmap font and reads the numbers out of
 * its text description.
 */
#include "tools/pack/Sheet.h"

#include "platform/PropertyList.h"
#include "tools/pack/BitmapFont.h"

#include <gmock/gmock.h>

namespace {

using namespace pack;

// Pixels that tell every place from every other, with an empty border.
Bitmap numbered(int width, int height, int border) {
    Bitmap picture(width, height);
    // The count runs on from one call to the next, so no two pictures share a number: if a 30 x 20
    // picture with border 3 takes 1 to 336, the next starts at 337.
    static uint32_t next = 1;
    for (int y = border; y < height - border; ++y)
        for (int x = border; x < width - border; ++x)
            picture.at(x, y) = next++;
    return picture;
}

// The key must occur in the line; reading stops at the first character that is no digit.
int numberAfter(const std::string &line, const std::string &key) {
    return std::atoi(line.c_str() + line.find(key) + key.size());
}

TEST(Sheet, GivesEveryPictureBackAsTheGameReadsIt) {
    const std::vector<Bitmap> pictures{numbered(30, 20, 3), numbered(9, 80, 2),  numbered(1, 1, 0),
                                       Bitmap(12, 8),       numbered(64, 64, 0), numbered(5, 11, 0)};
    const std::vector<std::string> names{"a", "tall", "dot", "empty", "wide", "b"};
    Sheet sheet = makeSheet(pictures, true);
    auto list = platform::parsePropertyList(listSheet(sheet, pictures, names, "sheet.png"));
    ASSERT_TRUE(list);
    ASSERT_THAT(list->children[0].keys, names);

    bool hasTurned = false;
    for (size_t i = 0; i < pictures.size(); ++i) {
        const std::vector<platform::PropertyValue> &frame = list->children[0].children[i].children;
        int x = 0, y = 0, width = 0, height = 0, sourceWidth = 0, sourceHeight = 0;
        double offsetX = 0, offsetY = 0;
        ASSERT_EQ(std::sscanf(frame[0].text.c_str(), "{{%d,%d},{%d,%d}}", &x, &y, &width, &height), 4);
        ASSERT_EQ(std::sscanf(frame[1].text.c_str(), "{%lf,%lf}", &offsetX, &offsetY), 2);
        ASSERT_EQ(std::sscanf(frame[3].text.c_str(), "{%d,%d}", &sourceWidth, &sourceHeight), 2);
        bool isTurned = frame[2].text == "1";
        hasTurned = hasTurned || isTurned;

        Bitmap shown(sourceWidth, sourceHeight);
        // The offset leads from the middle of the source to the middle of the part kept, with y
        // upwards, hence the minus below. If a source 5 wide loses its left column, 4 remain with
        // offset 0.5, and left is 0.5 + 0.5 = 1.
        double left = (sourceWidth - width) / 2.0 + offsetX;
        double top = (sourceHeight - height) / 2.0 - offsetY;
        for (int row = 0; row < height; ++row) {
            for (int column = 0; column < width; ++column) {
                // A turned picture lies clockwise on the sheet: its top row is the rightmost
                // column there, read downwards. Width and height are those before the turn.
                shown.at(int(left) + column, int(top) + row) = isTurned
                                                                   ? sheet.picture.at(x + height - 1 - row, y + column)
                                                                   : sheet.picture.at(x + column, y + row);
            }
        }
        EXPECT_EQ(shown.width, pictures[i].width) << names[i];
        EXPECT_EQ(shown.pixels, pictures[i].pixels) << names[i];
    }
    // Without a turned picture the first branch above would go untested.
    EXPECT_TRUE(hasTurned);
}

TEST(Sheet, RefusesMoreThanAGraphicsChipTakes) {
    EXPECT_THROW(makeSheet({numbered(5000, 1, 0)}, true), std::runtime_error);
}

TEST(BitmapFont, DescribesEveryLetterOnItsPage) {
    Look look("resources/look");
    BitmapFont font = makeBitmapFont(look, 40, "命A", look.colour("cut"), "page.png");
    std::istringstream lines(font.description);
    std::map<int, std::string> letters;
    int lineHeight = 0;
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("char id"))
            letters[numberAfter(line, " id=")] = line;
        else if (line.starts_with("common lineHeight"))
            lineHeight = numberAfter(line, "lineHeight=");
    // The 95 printable ASCII characters and 命, as A is one of them already. This must come before
    // the lookups below, since [] would add a missing letter.
    EXPECT_EQ(letters.size(), 96u);
    EXPECT_EQ(numberAfter(letters[' '], " width="), 0);
    EXPECT_GT(numberAfter(letters[' '], "xadvance="), 5);
    // Both stand on one baseline, though one is higher.
    auto bottom = [&](int letter) {
        return numberAfter(letters[letter], "yoffset=") + numberAfter(letters[letter], "height=");
    };
    EXPECT_EQ(bottom('x'), bottom('H'));
    EXPECT_GT(bottom('g'), bottom('H'));
    EXPECT_LE(bottom(0x547D), lineHeight);
    EXPECT_GT(numberAfter(letters[0x547D], "xadvance="), 38);
}

} // namespace
