/*
 * Checks CMD5 against known digests, with input given whole, in pieces and from files. digestOf()
 * hashes a text in a single update and serves as the reference for the other two ways. A CMD5
 * object goes on collecting input after it has been asked for a digest, until reset() starts it
 * afresh.
 */
#include "Classes/Common/MD5.h"

#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

static std::string digestOf(std::string_view text) {
    CMD5 md5;
    md5.update(text.data(), text.size());
    return md5.hexdigest();
}

static constexpr const char *kEmpty = "d41d8cd98f00b204e9800998ecf8427e";

// The test suite of RFC 1321, and lengths around a block's end.
TEST(MD5, givesTheKnownDigests) {
    EXPECT_EQ(digestOf(""), kEmpty);
    EXPECT_EQ(digestOf("a"), "0cc175b9c0f1b6a831c399e269772661");
    EXPECT_EQ(digestOf("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(digestOf("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(digestOf("abcdefghijklmnopqrstuvwxyz"), "c3fcd3d76192e4007dfb496cca67e13b");
    EXPECT_EQ(digestOf("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789"),
              "d174ab98d277d9f5a5611c2c9f419d9f");
    EXPECT_EQ(digestOf("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
              "57edf4a22be3c955ac49da2e2107b67a");
    // Padding takes one byte and the length eight, so 55 bytes still fit into one block of 64,
    // while 56 need a second one.
    EXPECT_EQ(digestOf(std::string(55, 'x')), "04364420e25c512fd958a70738aa8f72");
    EXPECT_EQ(digestOf(std::string(56, 'x')), "668a72d5ba17f08e62dabcafad6db14b");
    EXPECT_EQ(digestOf(std::string(63, 'x')), "7dc2ca208106a2f703567bdff99d8981");
    EXPECT_EQ(digestOf(std::string(64, 'x')), "c1bb4f81d892b2d57947682aeb252456");
    EXPECT_EQ(digestOf(std::string(65, 'x')), "1bc932052302d074bdec39795fe00cf6");
}

TEST(MD5, takesTheInputInAnyPieces) {
    const std::string text(3000, 'q');
    // The sizes lie below, at and above a block. With 64, the 3000 bytes make 46 full blocks and a
    // rest of 56.
    for (const std::size_t piece : {1, 63, 64, 65, 1000}) {
        CMD5 md5;
        for (std::size_t i = 0; i < text.size(); i += piece) {
            md5.update(text.data() + i, std::min(piece, text.size() - i));
            if (i == 0)
                md5.digest(); // asking in between changes nothing
        }
        EXPECT_EQ(md5.hexdigest(), digestOf(text)) << piece;
        // The second request must give the same digest, as finishing may not alter the collected
        // state.
        EXPECT_EQ(md5.hexdigest(), digestOf(text)) << piece;
    }
}

TEST(MD5, readsFiles) {
    const TemporaryFolder folder;
    const std::string text(5000, 'z');
    CMD5 md5;
    md5.updateFromFile(folder.write("patch", text));
    EXPECT_EQ(md5.hexdigest(), digestOf(text));
    // A path that does not exist and a folder both add no input, which leaves the digest of the
    // empty text.
    for (const std::string &path : {folder.path() + "missing", folder.path()}) {
        md5.reset();
        md5.updateFromFile(path);
        EXPECT_EQ(md5.hexdigest(), kEmpty);
    }
}
