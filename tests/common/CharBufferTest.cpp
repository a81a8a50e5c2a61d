/*
 * Checks how CCharBuffer packs texts into blocks of 1 MiB, what it refuses, and when it opens
 * another block.
 */
#include "Classes/Common/CharBuffer.h"

#include <gmock/gmock.h>

using Dunmarrow::CCharBuffer;

static constexpr int kBlock = 1 << 20;

TEST(CharBuffer, storesTextsSideBySide) {
    CCharBuffer buffer;
    buffer.initialize();
    buffer.initialize();
    EXPECT_EQ(buffer.poolCount(), 1);

    const char *first = buffer.cacheString("first");
    char *second = buffer.allocString(3);
    // A text takes two bytes more than its length: 5 + 2 = 7, and 7 + 3 + 2 = 12 in total.
    EXPECT_EQ(second, first + 7);
    std::memcpy(second, "abc", 3);
    EXPECT_STREQ(second, "abc");
    EXPECT_STREQ(first, "first");
    EXPECT_EQ(buffer.total(), 12);
}

TEST(CharBuffer, refusesWhatHasNoLengthOrTooMuch) {
    CCharBuffer buffer;
    EXPECT_EQ(buffer.cacheString(""), nullptr);
    EXPECT_EQ(buffer.allocString(-1), nullptr);
    EXPECT_EQ(buffer.allocString(0x7FFFFFFF), nullptr);
    EXPECT_EQ(buffer.total(), 0);
    EXPECT_EQ(buffer.poolCount(), 0);
}

TEST(CharBuffer, fillsTheFirstBlockWithRoom) {
    CCharBuffer buffer;
    const char *start = buffer.allocString(kBlock - 100);
    buffer.allocString(200);
    EXPECT_EQ(buffer.poolCount(), 2);
    // The first block has 98 bytes left, too few for 200 but just enough for 96 + 2.
    const char *last = buffer.allocString(100 - 2 - 2); // to the last byte
    EXPECT_EQ(last, start + kBlock - 100 + 2);
    EXPECT_EQ(buffer.poolCount(), 2);

    // With its two extra bytes this text is larger than a block.
    EXPECT_EQ(std::string(buffer.cacheString(std::string(kBlock - 1, 'x').c_str())), std::string(kBlock - 1, 'x'));
    EXPECT_EQ(buffer.poolCount(), 3);
}
