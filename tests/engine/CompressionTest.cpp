/*
 * Packs generated text with zlib and checks that ZipUtils gives it back from memory, gzip files
 * and CCZ files. Input that is cut short, damaged or wrongly labelled must be refused, with
 * nothing left in the output. The helpers make the packed input and the CCZ header, and convert
 * between strings and byte buffers.
 */
#include "engine/files/compression.h"

#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <zlib.h>

using namespace orvel2d;

namespace {

// Window bits as deflateInit2 takes them: 15 is the largest window with a zlib wrapping, and
// adding 16 asks for a gzip wrapping instead.
enum Wrapping { zlib = 15, gzip = 15 + 16 };

std::string packed(const std::string &content, Wrapping wrapping) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, wrapping, 8, Z_DEFAULT_STRATEGY);
    // deflateBound gives the worst case for this stream, so a single deflate call with Z_FINISH
    // has room for everything; the surplus is cut off by total_out afterwards.
    std::string result(deflateBound(&stream, content.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(content.data()));
    stream.avail_in = static_cast<uInt>(content.size());
    stream.next_out = reinterpret_cast<Bytef *>(result.data());
    stream.avail_out = static_cast<uInt>(result.size());
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

// Some of it packs well, some of it not at all.
std::string content(std::size_t size) {
    std::string text(size, 'a');
    std::uint32_t noise = 1;
    // Steps of 1, 2 and 4 repeat, touching places 0, 1, 3, 7, 8, 10, 14 and so on: three bytes in
    // seven are noise and the rest stay 'a'. The fixed seed gives the same text on every run.
    for (std::size_t i = 0; i < size; i += 1 + i % 7)
        text[i] = static_cast<char>((noise = noise * 1664525 + 1013904223) >> 24);
    return text;
}

// This is a view and owns nothing, so the string must outlive it; a temporary lasts until the end
// of the full expression, which is enough for a call.
std::span<const std::uint8_t> bytes(const std::string &text) {
    return {reinterpret_cast<const std::uint8_t *>(text.data()), text.size()};
}

std::string text(const ZipUtils::Bytes &bytes) {
    return {bytes.begin(), bytes.end()};
}

// With a magic of four characters this makes 16 bytes. The length goes last, highest byte first:
// 5000 becomes 0, 0, 0x13, 0x88.
std::string cczHeader(const std::string &magic, int type, int version, std::uint32_t length) {
    std::string header = magic;
    for (int byte : {0, type, 0, version, 0, 0, 0, 0})
        header.push_back(static_cast<char>(byte));
    for (int shift : {24, 16, 8, 0})
        header.push_back(static_cast<char>(length >> shift));
    return header;
}

} // namespace

TEST(Compression, inflatesBothWrappingsWhateverTheHint) {
    for (std::size_t size : {0, 1, 1000, 700'000}) {
        const std::string original = content(size);
        for (Wrapping wrapping : {zlib, gzip}) {
            const std::string input = packed(original, wrapping);
            ZipUtils::Bytes output;
            EXPECT_EQ(ZipUtils::inflateMemory(bytes(input), output), static_cast<int>(size));
            EXPECT_EQ(text(output), original);
            // The hint is neither trusted nor a limit: none, the exact size, one too many and an
            // impossible size must give the same result.
            for (std::size_t hint : {std::size_t{0}, size, size + 1, SIZE_MAX}) {
                EXPECT_EQ(ZipUtils::inflateMemoryWithHint(bytes(input), output, hint), static_cast<int>(size));
                EXPECT_EQ(text(output), original);
            }
        }
    }
}

TEST(Compression, refusesStreamsCutShortOrDamaged) {
    const std::string original = content(3000);
    ZipUtils::Bytes output;
    for (Wrapping wrapping : {zlib, gzip}) {
        const std::string input = packed(original, wrapping);
        // Runs through every proper prefix, from no bytes at all to one byte short of the whole
        // stream.
        for (std::size_t length = 0; length < input.size(); ++length) {
            ASSERT_EQ(ZipUtils::inflateMemoryRaw(bytes(input.substr(0, length)), output, 64), Z_DATA_ERROR);
            ASSERT_EQ(ZipUtils::inflateMemory(bytes(input.substr(0, length)), output), 0);
            ASSERT_TRUE(output.empty());
        }
        for (std::size_t place = 0; place < input.size(); ++place) {
            std::string damaged = input;
            damaged[place] ^= 0x55;
            // A changed byte may be refused or make no difference, but it must never yield other
            // text.
            if (ZipUtils::inflateMemory(bytes(damaged), output) > 0) // a gzip header holds bytes that nobody reads
                ASSERT_EQ(text(output), original);
        }
    }
}

TEST(Compression, readsGZipFilesWholeOrNotAtAll) {
    const TemporaryFolder folder;
    ZipUtils::Bytes output;
    for (std::size_t size : {0, 10, 512 * 1024, 900'000}) {
        const std::string original = content(size), file = packed(original, gzip);
        EXPECT_EQ(ZipUtils::inflateGZipFile(folder.write("whole.gz", file).c_str(), output), static_cast<int>(size));
        EXPECT_EQ(text(output), original);
        // A gzip stream ends in eight bytes of checksum and length. One missing byte cuts into
        // these, and nine reach the packed data before them.
        for (std::size_t missing : {std::size_t{1}, std::size_t{9}, file.size() / 2}) {
            const std::string cut = folder.write("cut.gz", std::string_view(file).substr(0, file.size() - missing));
            EXPECT_EQ(ZipUtils::inflateGZipFile(cut.c_str(), output), -1) << size << " less " << missing;
            EXPECT_TRUE(output.empty());
        }
    }
    // A gzip file may hold several streams in a row; they are read as one text, here 3 + 5 = 8
    // bytes.
    const std::string two = folder.write("two.gz", packed("one", gzip) + packed(" more", gzip));
    EXPECT_EQ(ZipUtils::inflateGZipFile(two.c_str(), output), 8);
    EXPECT_EQ(text(output), "one more");
    // Files without the gzip signature come back unchanged. The last one holds only the first of
    // its two bytes, which is not enough to count as packed.
    for (const std::string plain : {"not packed", "", "\x1f"}) {
        EXPECT_EQ(ZipUtils::inflateGZipFile(folder.write("plain.gz", plain).c_str(), output), int(plain.size()));
        EXPECT_EQ(text(output), plain);
    }
    EXPECT_EQ(ZipUtils::inflateGZipFile((folder.path() + "absent.gz").c_str(), output), -1);
    EXPECT_EQ(ZipUtils::inflateGZipFile(folder.path().c_str(), output), -1);
}

TEST(Compression, readsCCZFilesThatKeepTheirWord) {
    const TemporaryFolder folder;
    const std::string original = content(5000), body = packed(original, zlib);
    // Returns the length for the caller to compare, and itself checks that a failure leaves the
    // output empty and a success gives the whole text.
    const auto read = [&](const std::string &file) {
        ZipUtils::Bytes output;
        const int length = ZipUtils::inflateCCZFile(folder.write("picture.ccz", file).c_str(), output);
        EXPECT_EQ(text(output), length < 0 ? "" : original);
        return length;
    };
    EXPECT_EQ(read(cczHeader("CCZ!", 0, 2, 5000) + body), 5000);

    // Version, type, magic, stated length, body and header are spoiled in turn. The length must
    // match exactly: with a body of 5000 bytes, both 4999 and 5001 are refused.
    for (const std::string &bad : {
             cczHeader("CCZ!", 0, 3, 5000) + body,
             cczHeader("CCZ!", 1, 2, 5000) + body,
             cczHeader("CCZp", 0, 0, 5000) + body,
             cczHeader("PVR!", 0, 0, 5000) + body,
             cczHeader("CCZ!", 0, 2, 4999) + body,
             cczHeader("CCZ!", 0, 2, 5001) + body,
             cczHeader("CCZ!", 0, 2, 0xffffffff) + body,
             cczHeader("CCZ!", 0, 2, 5000) + body.substr(0, 100),
             cczHeader("CCZ!", 0, 2, 5000),
             std::string("CCZ!"),
             std::string(),
         })
        EXPECT_EQ(read(bad), -1);
}
