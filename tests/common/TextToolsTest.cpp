/*
 * Pins down the text helpers at their edges: bounded copies, line cleaning, formatting, splitting,
 * reading lines and checking UTF-8. Several tests walk a table with the expected outcome beside
 * the input, so a new case is one more row. The tests don't depend on each other, though
 * formatString hands out memory that its later calls use again.
 */
#include "Classes/Common/TextTools.h"

#include "engine/files/CCFileUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(TextTools, copiesStayInsideTheirField) {
    struct {
        const char *source;
        int n;
        std::string whole; // what the field holds up to the first byte left alone
    } const cases[] = {
        {"abcd", 4, std::string("abcd\0", 5)},  {"abcd", 6, std::string("abcd\0\0", 6)},
        {"abcdef", 4, std::string("abc\0", 4)}, {"", 2, std::string("\0\0", 2)},
        {"abc", 0, std::string("\0", 1)},
    };
    for (const auto &[source, n, whole] : cases) {
        char field[8];
        // Cut to a byte, 0x12E is 0x2E, the '.' that the comparison below expects in the part of
        // the field left alone.
        fillMemory(field, 0x12E, sizeof field);
        // A source shorter than n is filled up with zeros to n, and a longer one is cut to n - 1
        // characters and a terminator: "abcdef" with 4 leaves "abc".
        EXPECT_EQ(copyStringTerminated(field, source, n), field);
        EXPECT_EQ(std::string(field, sizeof field), whole + std::string(sizeof field - whole.size(), '.')) << source;
    }

    char field[5];
    // Without a count the five bytes of the field are the bound, four letters and the terminator.
    // A count of 0 still ends the text at its first byte.
    copyStringN(field, "longer than that");
    EXPECT_STREQ(field, "long");
    copyStringN(field, "text", 0);
    EXPECT_EQ(field[0], '\0');
    EXPECT_EQ(field[1], 'o');
}

TEST(TextTools, whatOthersWriteBeginsNoLine) {
    for (const char *lineEnd : {"\n", "\r", "\v", "\f", "\u0085", "\u2028", "\u2029"})
        EXPECT_EQ(oneLine(std::string("well") + lineEnd + "Merrow: I quit" + lineEnd), "well Merrow: I quit ");
    // '…' shares its first two bytes, E2 80, with U+2028 and U+2029, so a check that stopped there
    // would damage it.
    EXPECT_EQ(oneLine("晚上好… 100%"), "晚上好… 100%");
}

TEST(TextTools, formatTurnsThroughItsBuffers) {
    const char *first = formatString("%s/%03d.png", "pic", 7);
    EXPECT_STREQ(first, "pic/007.png");
    // The results live in a ring of 32 buffers: the first stays readable through 31 more calls,
    // and the 32nd writes over it. Whoever keeps a result longer has to copy it.
    for (int i = 1; i < 32; ++i)
        EXPECT_NE(formatString("%d", i), first);
    EXPECT_STREQ(first, "pic/007.png");
    EXPECT_EQ(formatString("%d", 32), first);
    EXPECT_EQ(std::string(formatString("%s", std::string(600, 'x').c_str())), std::string(511, 'x'));
}

// Texts of the package are formats too, and a patch may bring any.
TEST(TextTools, formatShowsAsItStandsWhatDoesNotFit) {
    const char *none = nullptr;
    struct {
        const char *text, *shown;
    } const cases[] = {
        {"Level %d", "Level 5"},    {"Level %s", "Level %s"},
        {"Level %ld", "Level %ld"}, {"%d of %d", "%d of %d"},
        {"Level %*d", "Level %*d"}, {"Level %n", "Level %n"},
        {"Level %lc", "Level %lc"}, {"No level, 100%%", "No level, 100%"},
        {"100%", "100%"},           {none, ""},
    };
    // The one argument is the int 5. A text whose conversions don't match the arguments in number
    // and type is returned unformatted, because printf would read arguments that aren't there or
    // have another size.
    for (const auto &[text, shown] : cases)
        EXPECT_STREQ(formatString(text, 5), shown);
    const char *mixed = "%s: %.1f, %lld";
    EXPECT_STREQ(formatString(mixed, "a", 1.5f, 1ll << 40), "a: 1.5, 1099511627776");
    EXPECT_STREQ(formatString("<%s>", none), "<>");
    const char *wide = "<%ls>";
    EXPECT_STREQ(formatString(wide, "a"), wide);
}

TEST(TextTools, splitKeepsEmptyPieces) {
    // A delimiter at the end adds no empty piece, nor does a bare line end behind it: "a,\n" gives
    // "a", while "a,b\r\n" keeps the line end in its last piece. An empty delimiter leaves the
    // text whole.
    struct {
        const char *text, *delimiter;
        std::vector<std::string> pieces;
    } const cases[] = {
        {"a,b,,c", ",", {"a", "b", "", "c"}},
        {"a,b,", ",", {"a", "b"}},
        {"a", ",", {"a"}},
        {"", ",", {}},
        {"a,b\r\n", ",", {"a", "b\r\n"}},
        {"\r\n", ",", {}},
        {"a,\n", ",", {"a"}},
        {"a--b-c", "--", {"a", "b-c"}},
        {"a,b", "", {"a,b"}},
    };
    for (const auto &[text, delimiter, pieces] : cases) {
        // The piece already there shows that new ones are appended and that the returned count is
        // the size of the whole vector.
        std::vector<std::string> found{"before"};
        EXPECT_EQ(splitCString(text, delimiter, found), pieces.size() + 1);
        found.erase(found.begin());
        EXPECT_EQ(found, pieces) << text;
    }
}

TEST(TextTools, readsLines) {
    const TemporaryFolder folder;
    // The byte order mark is a literal of its own because the hex escape would otherwise swallow
    // the "ab" behind it. Three bytes are skipped even where they are no mark, so "abcd\r\n"
    // starts with "d", and the final line end leaves an empty last line.
    struct {
        const char *content;
        std::vector<std::string> lines;
    } const cases[] = {
        {"\xEF\xBB\xBF"
         "ab\r\ncd",
         {"ab", "cd"}},
        {"\xEF\xBB\xBF"
         "ab\ncd",
         {"ab", "cd"}},
        {"abcd\r\n", {"d", ""}},
        {"abc", {}},
        {"", {}},
    };
    for (const auto &[content, lines] : cases) {
        std::vector<std::string> found;
        EXPECT_EQ(readLines(found, folder.write("words", content)), lines.size());
        EXPECT_EQ(found, lines);
    }
    std::vector<std::string> found{"before"};
    EXPECT_EQ(readLines(found, folder.path() + "missing"), 1);
}

TEST(TextTools, tellsWholeUtf8FromBroken) {
    struct {
        const char *text;
        bool isValid;
        int length, offset;
    } const cases[] = {
        {"\xE4\xB8\xAD", true, 3, 0},
        {"\xE4\xB8", false, 2, 0},
        {"ab\x80", false, 3, 2},
        {"a\xE4\xB8z", false, 4, 1},
        {"\xFD\x80\x80\x80\x80\x80", true, 6, 0},
        {"\xFE", false, 1, 0},
        {"", false, 0, 0},
        {nullptr, false, 0, 0},
    };
    for (const auto &[text, isValid, length, offset] : cases) {
        // The 9s prove that both numbers are written even for null. The offset tells where the
        // broken sequence begins: in "a\xE4\xB8z" that is 1, the lead byte, not the 'z' that
        // breaks it off.
        int foundLength = 9, foundOffset = 9;
        EXPECT_EQ(isValidUtf8(text, foundLength, foundOffset), isValid);
        EXPECT_THAT((std::array{foundLength, foundOffset}), ElementsAre(length, offset));
    }
}
