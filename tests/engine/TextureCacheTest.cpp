/*
 * Checks which file the texture cache reads for a name, under which key it keeps the result and
 * when it lets go of it. Pictures of different widths are written to a temporary folder on the
 * search path, so the width of the returned texture tells which file was used. A wrapped copy,
 * with a header before the picture and a trailer after it, wins over the plain file. Textures can
 * also be made from images in memory, with or without a key.
 */
#include "engine/rendering/CCTextureCache.h"

#include "engine/files/CCFileUtils.h"
#include "engine/files/CCImage.h"
#include "tests/support/Stage.h"
#include "tests/support/whitePng.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

class TextureCache : public testing::Test {
protected:
    TextureCache() { CCFileUtils::sharedFileUtils()->addSearchPath(folder.path()); }

    static std::string wrapped(const std::string &picture, int trailer) {
        // The header is 16 bytes, and the last of them gives the length of the trailer; the
        // picture lies between the two.
        return std::string(15, 'h') + char(trailer) + picture + std::string(trailer, 't');
    }
    // The width of the picture that comes back; 0 for none.
    unsigned widthOf(const char *name) {
        const CCTexture2D *texture = cache()->addImage(name);
        return texture ? texture->getPixelsWide() : 0;
    }
    static CCTextureCache *cache() { return CCTextureCache::sharedTextureCache(); }

    const Stage stage;
    const TemporaryFolder folder;
};

} // namespace

TEST_F(TextureCache, readsEachFileOnce) {
    folder.write("ui/a.png", whitePng(3));
    CCTexture2D *texture = cache()->addImage("ui/a.png");
    ASSERT_TRUE(texture);
    // With the file gone, the next call can succeed only from the cache.
    std::filesystem::remove(folder.path() + "ui/a.png");
    EXPECT_EQ(cache()->addImage("ui/a.png"), texture);
    EXPECT_EQ(cache()->textureForKey("ui/a.png"), texture);
    cache()->removeTextureForKey("ui/a.png");
    EXPECT_EQ(cache()->textureForKey("ui/a.png"), nullptr);
    // Once the key is removed the cache goes back to the disk, finds no file and returns null.
    EXPECT_EQ(cache()->addImage("ui/a.png"), nullptr);
    EXPECT_EQ(cache()->addImage(nullptr), nullptr);
}

TEST_F(TextureCache, tellsFormatsByTheNameWhereverItSaysSo) {
    folder.write("Hero.PNG", whitePng(1));
    folder.write("a.png.bak", whitePng(2));
    // A name that gives no format at all still works when the content is a picture.
    folder.write("plain", whitePng(3));
    // Here the name promises a picture and the content does not keep to it: the result is null, a
    // width of 0.
    folder.write("broken.png", "no picture");
    EXPECT_EQ(widthOf("Hero.PNG"), 1u);
    EXPECT_EQ(widthOf("a.png.bak"), 2u);
    EXPECT_EQ(widthOf("plain"), 3u);
    EXPECT_EQ(widthOf("broken.png"), 0u);
}

TEST_F(TextureCache, prefersAWrappedCopy) {
    folder.write("bg.png", whitePng(1));
    folder.write("bg.png.zrt", wrapped(whitePng(2), 12));
    // A trailer of length zero is valid, and the plain file need not exist for the wrapped one to
    // be found.
    folder.write("whole.png.zrt", wrapped(whitePng(3), 0));
    EXPECT_EQ(widthOf("bg.png"), 2u);
    // The texture is kept under the name of the wrapped file, and asking for the plain name finds
    // it there. The plain name itself gets no entry.
    EXPECT_EQ(cache()->addImage("bg.png"), cache()->textureForKey("bg.png.zrt"));
    EXPECT_EQ(cache()->textureForKey("bg.png"), nullptr);
    EXPECT_EQ(widthOf("whole.png"), 3u);
}

TEST_F(TextureCache, refusesDamagedWrappers) {
    const std::string file = wrapped(whitePng(2), 12);
    // Cuts the file at each place up to the last byte of the picture, through the header as well.
    // It stops before the length at which the whole picture would be there.
    for (std::size_t length = 0; length < file.size() - 12; ++length) {
        folder.write("cut.png.zrt", file.substr(0, length));
        EXPECT_EQ(widthOf("cut.png"), 0u) << length;
    }
    std::string endless = file;
    // A trailer length of 128 is refused even though the added bytes make the file long enough for
    // it. As a signed char the value would be negative.
    endless[15] = char(128);
    folder.write("endless.png.zrt", endless + std::string(200, 't'));
    EXPECT_EQ(widthOf("endless.png"), 0u);
}

TEST_F(TextureCache, dropsWhatNobodyElseHolds) {
    folder.write("held.png", whitePng(1));
    folder.write("free.png", whitePng(2));
    // Adds a reference beside the cache's own, which is what saves this texture below.
    const StrongRef<CCTexture2D> held = cache()->addImage("held.png");
    cache()->addImage("free.png");
    cache()->removeUnusedTextures();
    EXPECT_EQ(cache()->textureForKey("held.png"), held.get());
    EXPECT_EQ(cache()->textureForKey("free.png"), nullptr);
}

TEST_F(TextureCache, keepsImagesByKey) {
    const auto image = StrongRef<CCImage>::adopt(new CCImage);
    const ccColor4B pixel = ccc4(255, 255, 255, 255);
    image->initWithImageData(&pixel, sizeof pixel, kCCImageFormatRawData, 1, 1);
    CCTexture2D *texture = cache()->addUIImage(image, "white");
    // The key is known by now, so the same texture comes back and none is made.
    EXPECT_EQ(cache()->addUIImage(image, "white"), texture);
    EXPECT_EQ(cache()->textureForKey("white"), texture);
    // Without a key the cache keeps nothing and the caller owns the texture. The count of 1 shows
    // that there is no second holder.
    const auto own = StrongRef<CCTexture2D>::adopt(cache()->addUIImage(image, nullptr));
    EXPECT_EQ(own->retainCount(), 1u);
}
