/*
 * Checks the conversion from UTF-8 to wider units and the helpers that trim the result.
 * Well-formed text must convert exactly, malformed text must give no result at all, and the
 * lower-level converter must also report where the fault lies. The helpers work on a vector of
 * UTF-16 units made from a null-terminated string.
 */
#include "engine/files/textEncoding.h"
#include <gtest/gtest.h>

using namespace orvel2d;

TEST(TextEncoding, convertsWellFormedText) {
    const struct {
        const char *text;
        std::u16string units;
    } cases[] = {
        {"", u""},
        {"A", u"A"},
        {"h\u00e9ros \u82f1\u96c4 \U0001F600", u"h\u00e9ros \u82f1\u96c4 \U0001F600"},
        {"\uFFFF\U00010000\U0010FFFF\uD7FF\uE000", u"\uFFFF\U00010000\U0010FFFF\uD7FF\uE000"},
    };
    for (const auto &[text, units] : cases) {
        // Starts at a value that no conversion gives, so a length that was not written is noticed.
        // It counts UTF-16 units: U+1F600 counts as two.
        int length = -1;
        const auto converted = utf8ToUtf16(text, &length);
        ASSERT_TRUE(converted) << text;
        EXPECT_EQ(std::u16string(converted.get()), units);
        EXPECT_EQ(length, static_cast<int>(units.size()));
    }
}

TEST(TextEncoding, refusesMalformedText) {
    // Among these are overlong forms (C0 80 for U+0000), a surrogate (ED A0 80), values above
    // U+10FFFF (F4 90 80 80), a continuation byte with no lead and sequences that break off or run
    // into '('.
    for (const char *text :
         {"\xC0\x80", "\xED\xA0\x80", "ab\xE8\x8B", "\xE0\x9F\xBF", "\xF0\x8F\xBF\xBF", "\xF4\x90\x80\x80",
          "\xF5\x80\x80\x80", "\x80", "\xFF", "\xC3(", "\xE8\x8B(", "\xF0\x9F"}) {
        EXPECT_FALSE(utf8ToUtf16(text)) << text;
    }
    EXPECT_FALSE(utf8ToUtf16(nullptr));
}

TEST(TextEncoding, convertsToEachWidthAndPointsAtTheFault) {
    const std::string text = "a\U0001F600";
    for (unsigned width : {1, 2, 4}) {
        // No byte of UTF-8 becomes more than one unit, so the byte count times the width is always
        // enough.
        std::vector<char> room(text.size() * width);
        char *target = room.data();
        const unsigned char *error = nullptr;
        EXPECT_TRUE(ConvertUTF8toWide(width, text, target, error));
        // The target moves past what was written: 5 bytes as they are, 3 units of 2 bytes, or 2
        // units of 4.
        EXPECT_EQ(target - room.data(), width == 1 ? 5 : width == 2 ? 6 : 8);

        const std::string bad = text + "\xE8\x8B!";
        room.resize(bad.size() * width);
        target = room.data();
        EXPECT_FALSE(ConvertUTF8toWide(width, bad, target, error));
        // The fault is where the broken sequence begins, at offset 5, not at the '!' that
        // interrupts it. The target stays at the start although good text came first.
        EXPECT_EQ(error, reinterpret_cast<const unsigned char *>(bad.data() + 5));
        EXPECT_EQ(target, room.data());
    }
}

TEST(TextEncoding, trimsWhiteSpaceAtTheEnd) {
    const struct {
        std::u16string text, trimmed;
    } cases[] = {{u"ab \u3000", u"ab"}, {u" ", u""}, {u"a b", u"a b"}, {u"", u""}, {u"a\u200b", u"a\u200b"}};
    for (const auto &[text, trimmed] : cases) {
        std::vector<char16_t> units = utf16ToVector(text.c_str());
        trimTrailingSpaces(units);
        EXPECT_EQ(std::u16string(units.begin(), units.end()), trimmed);
    }
    for (char16_t space : {u'\u0085', u'\u00A0', u'\u1680', u'\u2028', u'\u202F'})
        EXPECT_TRUE(isUnicodeSpace(space)) << static_cast<int>(space);
    EXPECT_FALSE(isUnicodeSpace(u'\uFEFF'));

    // The result is an index: the last character other than a space is 'b' at 1. With nothing but
    // spaces it is -1.
    EXPECT_EQ(findLastNotChar(utf16ToVector(u"ab  "), ' '), 1);
    EXPECT_EQ(findLastNotChar(utf16ToVector(u"  "), ' '), -1);
}
