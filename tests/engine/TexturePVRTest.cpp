/*
 * Builds PVR files of both versions in memory, writes them to a temporary folder and reads them
 * back, plain, zlib-packed or gzip-packed. Formats are checked by drawing the texture and
 * comparing the colour, mipmaps by the number of levels found. The rest is damage: files cut at
 * each length, bytes inverted and header words replaced. A file that holds less data than its
 * header claims must be refused.
 */
#include "engine/rendering/CCTexturePVR.h"

#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureCache.h"
#include "tests/support/Stage.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/drawnColor.h"
#include <gtest/gtest.h>

#include <zlib.h>

using namespace orvel2d;

namespace {

std::string words(std::initializer_list<std::uint32_t> values) {
    std::string bytes;
    for (std::uint32_t value : values)
        bytes.append(reinterpret_cast<const char *>(&value), sizeof value);
    return bytes;
}

std::string version2(std::uint32_t format, std::uint32_t width, std::uint32_t height, const std::string &data) {
    // Thirteen words make the header 52 bytes long, which is also its first word. Height comes
    // before width.
    return words({52, height, width, 0, format, std::uint32_t(data.size()), 0, 0, 0, 0, 1, 0x21525650, 1}) + data;
}

std::string version3(const char (&letters)[5], const char (&bits)[5], std::uint32_t width, std::uint32_t height,
                     std::uint32_t levels, const std::string &data, std::uint32_t flags = 0) {
    const std::string metadata = "metadata";
    // Arrays of five hold four characters and the closing null; taking exactly four keeps nulls
    // that belong to the format, as in "rgb\0". The header is again 52 bytes, 8 + 8 + 36, but
    // metadata follows it, which a reader has to skip to find the pixels.
    return words({0x03525650, flags}) + std::string(letters, 4) + std::string(bits, 4) +
           words({0, 0, height, width, 1, 1, 1, levels, std::uint32_t(metadata.size())}) + metadata + data;
}

std::string repeated(const std::string &pixel, std::size_t count) {
    std::string pixels;
    for (std::size_t i = 0; i < count; ++i)
        pixels += pixel;
    return pixels;
}

class TexturePVR : public testing::Test {
protected:
    StrongRef<CCTexturePVR> read(const std::string &content, const std::string &name = "picture.pvr") {
        const std::string path = folder.write(name, content);
        auto pvr = StrongRef<CCTexturePVR>::adopt(new CCTexturePVR);
        // A failed read gives null, and the adopted object is released on the way out.
        return pvr->initWithContentsOfFile(path.c_str()) ? pvr : nullptr;
    }

    const Stage stage;
    const TemporaryFolder folder;
};

} // namespace

TEST_F(TexturePVR, readsBothVersionsInEveryFormat) {
    struct Case {
        std::string file;
        CCTexture2DPixelFormat format;
        ccColor4B expected;
    };
    const auto v2 = [](std::uint32_t format, const std::string &pixel) {
        // Four equal pixels, so the colour is the same wherever the texture is sampled.
        return version2(format, 2, 2, repeated(pixel, 4));
    };
    const auto v3 = [](const char(&letters)[5], const char(&bits)[5], const std::string &pixel) {
        return version3(letters, bits, 2, 2, 1, repeated(pixel, 4));
    };
    // Pixels of 16 bits have their low byte first: 34 12 is 0x1234, and its digits 1, 2, 3, 4
    // become 0x11 to 0x44 in eight bits. Likewise 01 f8 is 0xf801, full red with the alpha bit
    // set. Where the file has blue before red, the expected colour has the two exchanged while the
    // format stays RGBA. Intensity formats repeat their one value in red, green and blue.
    const Case cases[] = {
        {v2(0x12, "\x10\x20\x30\x40"), kCCTexture2DPixelFormat_RGBA8888, ccc4(0x10, 0x20, 0x30, 0x40)},
        {v2(0x1a, "\x10\x20\x30\x40"), kCCTexture2DPixelFormat_RGBA8888, ccc4(0x30, 0x20, 0x10, 0x40)},
        {v2(0x10, "\x34\x12"), kCCTexture2DPixelFormat_RGBA4444, ccc4(0x11, 0x22, 0x33, 0x44)},
        {v2(0x11, "\x01\xf8"), kCCTexture2DPixelFormat_RGB5A1, ccc4(255, 0, 0, 255)},
        {v2(0x13, "\x1f\xf8"), kCCTexture2DPixelFormat_RGB565, ccc4(255, 0, 255, 255)},
        {v2(0x15, "\x10\x20\x30"), kCCTexture2DPixelFormat_RGB888, ccc4(0x10, 0x20, 0x30, 255)},
        {version2(0x12, 64, 64, std::string(16384 + 4096 + 1024, 'x')), // three of seven mipmap levels
         kCCTexture2DPixelFormat_RGBA8888, ccc4('x', 'x', 'x', 'x')},
        {v2(0x1b, "\x10"), kCCTexture2DPixelFormat_A8, ccc4(0, 0, 0, 0x10)},
        {v2(0x16, "\x10"), kCCTexture2DPixelFormat_I8, ccc4(0x10, 0x10, 0x10, 255)},
        {v2(0x17, "\x10\x20"), kCCTexture2DPixelFormat_AI88, ccc4(0x10, 0x10, 0x10, 0x20)},
        {v3("bgra", "\x8\x8\x8\x8", "\x10\x20\x30\x40"), kCCTexture2DPixelFormat_RGBA8888,
         ccc4(0x30, 0x20, 0x10, 0x40)},
        {v3("rgb\0", "\x5\x6\x5\0", "\x1f\xf8"), kCCTexture2DPixelFormat_RGB565, ccc4(255, 0, 255, 255)},
        {v3("la\0\0", "\x8\x8\0\0", "\x10\x20"), kCCTexture2DPixelFormat_AI88, ccc4(0x10, 0x10, 0x10, 0x20)},
    };
    CCGLProgram *program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTexture);
    for (const Case &it : cases) {
        // Gives the index of the case, the size less the distance to the end, so that a failure
        // names it.
        SCOPED_TRACE(std::size(cases) - (std::end(cases) - &it));
        // The same name is used for each case, so the texture is read directly and not through the
        // cache, which would return the first one again.
        const std::string path = folder.write("picture.pvr", it.file);
        CCTexture2D *texture = createWith<CCTexture2D>(&CCTexture2D::initWithPVRFile, path.c_str());
        ASSERT_TRUE(texture);
        EXPECT_EQ(texture->getPixelFormat(), it.format);
        EXPECT_EQ(texture->getMaxS(), 1);
        EXPECT_EQ(drawnColor(program, texture, {}, {0.5f, 0.5f}), it.expected);
    }
    EXPECT_FALSE(read(v2(0x19, "1234"))); // compressed: no driver here takes it
    EXPECT_FALSE(read(v2(0x42, "1234")));
}

TEST_F(TexturePVR, findsMipmapLevels) {
    const auto pvr = read(version2(0x12, 64, 64, std::string(16384 + 4096 + 1024, 'x')));
    ASSERT_TRUE(pvr);
    EXPECT_EQ(pvr->getNumberOfMipmaps(), 3u);
    // 64 by 64 needs seven levels down to 1 by 1. Three are found, but a chain that is not
    // complete does not count as mipmaps.
    EXPECT_FALSE(pvr->hasMipmaps());

    // Levels of 4 x 1, 2 x 1 and 1 x 1 pixels.
    for (const std::string &file : {version2(0x12, 4, 1, std::string(28, 'x')),
                                    version3("rgba", "\x8\x8\x8\x8", 4, 1, 3, std::string(28, 'x'))}) {
        // At four bytes a pixel the levels take 16 + 8 + 4 = 28 bytes. The height stays at 1 while
        // the width is halved, and the chain is complete when both are 1.
        const auto flat = read(file);
        ASSERT_TRUE(flat);
        EXPECT_EQ(flat->getNumberOfMipmaps(), 3u);
        EXPECT_TRUE(flat->hasMipmaps());
    }
    // A single pixel of one byte makes each further byte another level, so this file has one more
    // than the limit.
    EXPECT_FALSE(read(version2(0x1b, 1, 1, std::string(CCTexturePVR::kMaxMipmaps + 1, 'x'))));
}

TEST_F(TexturePVR, readsPackedFiles) {
    // The flag of 2 is what marks the alpha as premultiplied; it is checked after unpacking.
    const std::string file = version3("rgba", "\x8\x8\x8\x8", 8, 4, 1, std::string(128, 'x'), 2);
    // Room for the worst case; compress() then sets the size to what it really used, and the rest
    // is cut off below.
    std::string packed(compressBound(file.size()), '\0');
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef *>(packed.data()), &size, reinterpret_cast<const Bytef *>(file.data()),
             file.size());
    // The header is 16 bytes and ends with the unpacked size, highest byte first. That size is 52
    // + 8 + 128 = 188, so the last byte alone can hold it. The length of 15 is needed because the
    // text contains nulls.
    const std::string ccz = std::string("CCZ!\0\0\0\2\0\0\0\0\0\0\0", 15) + char(file.size()) + packed.substr(0, size);
    const auto pvr = read(ccz, "maps/x.PVR.ccz");
    ASSERT_TRUE(pvr);
    EXPECT_EQ(pvr->getWidth(), 8u);
    EXPECT_EQ(pvr->getHeight(), 4u);
    EXPECT_TRUE(pvr->hasPremultipliedAlpha());

    const std::string path = folder.path() + "x.pvr.gz";
    const gzFile gz = gzopen(path.c_str(), "wb");
    gzwrite(gz, file.data(), file.size());
    // Closing writes out what zlib still holds, so it must come before the file is read.
    gzclose(gz);
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(path.c_str());
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getPixelsWide(), 8u);
    EXPECT_FALSE(texture->hasPremultipliedAlpha()); // the setting for all PVR files decides
    EXPECT_EQ(CCTextureCache::sharedTextureCache()->addImage(path.c_str()), texture);

    const std::string gzipped = folder.read("x.pvr.gz");
    for (const auto &[name, whole] : {std::pair("cut.pvr.ccz", ccz), std::pair("cut.pvr.gz", gzipped)}) {
        for (std::size_t length = 0; length < whole.size(); ++length) {
            EXPECT_FALSE(read(whole.substr(0, length), name)) << name << length;
            std::string damaged = whole;
            // Nothing is expected of the result, since a changed byte may fall where it does no
            // harm; the reading just has to end properly.
            damaged[length] = char(~damaged[length]);
            read(damaged, name);
        }
    }
}

// Cut anywhere, and with each word of the header made absurd: no result or a sound one, and never a read outside.
TEST_F(TexturePVR, survivesDamage) {
    // 64 + 16 + 4 = 84 bytes are three full levels of 4 by 4 pixels.
    const std::string files[] = {version2(0x12, 4, 4, std::string(84, 'x')),
                                 version3("rgba", "\x8\x8\x8\x8", 4, 4, 3, std::string(84, 'x'))};
    for (const std::string &file : files) {
        // The undamaged file must be readable, or the refusals below would prove nothing.
        ASSERT_TRUE(read(file));
        for (std::size_t length = 0; length < file.size(); ++length)
            EXPECT_FALSE(read(file.substr(0, length))) << length;
        // 52 bytes are the whole header in both versions, so this reaches each of its thirteen
        // words.
        for (std::size_t word = 0; word < 52; word += 4) {
            for (std::uint32_t value : {0u, 1u, 17u, 0x7fffffffu, 0x80000000u, 0xffffffffu}) {
                std::string damaged = file;
                damaged.replace(word, 4, words({value}));
                read(damaged);
            }
        }
    }
    EXPECT_FALSE(read(version2(0x12, 4, 4, "")));
    EXPECT_FALSE(read(version3("rgba", "\x8\x8\x8\x8", 4, 4, 0, "")));
    EXPECT_FALSE(read(version2(0x12, 0, 4, std::string(64, 'x'))));
    // The level would take 0x40000000 * 4 * 4 bytes, which is 2 to the power of 34. In 32 bits
    // that comes out as 0 and would seem to fit into the 64 bytes given.
    EXPECT_FALSE(read(version2(0x12, 0x40000000, 4, std::string(64, 'x'))));
}
