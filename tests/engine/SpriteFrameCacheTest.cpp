/*
 * Writes small property-list sheets to a temporary folder, loads them into the shared sprite frame
 * cache and looks the frames up by name. sheet() wraps the entries of one frame into a whole
 * document; load() writes it and gives the cache its path together with a texture, so no picture
 * file is needed. The sheets share the frame name "a.png", so much turns on which of them owns
 * that name. The cache is shared between tests, which is why the fixture purges it after each.
 */
#include "engine/nodes/CCSpriteFrameCache.h"

#include "engine/base/CCAutoreleasePool.h"
#include "engine/nodes/CCSpriteFrame.h"
#include "engine/rendering/CCTexture2D.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

class SpriteFrameCacheTest : public testing::Test {
protected:
    // This body runs before the members are destroyed, so the cache drops its frames while the
    // texture and the pool still exist.
    ~SpriteFrameCacheTest() override { CCSpriteFrameCache::purgeSharedSpriteFrameCache(); }

    // A sheet of one frame, "a.png".
    std::string sheet(int format, const std::string &frame) {
        return "<plist><dict><key>metadata</key><dict><key>format</key><integer>" + std::to_string(format) +
               "</integer></dict><key>frames</key><dict><key>a.png</key><dict>" + frame +
               "</dict></dict></dict></plist>";
    }
    void load(const std::string &name, const std::string &content) {
        cache->addSpriteFramesWithFile(folder.write(name, content).c_str(), texture.get());
    }

    // Declared first, so it is there before the other members are made and goes after them.
    CCThreadAutoreleasePool pool;
    TemporaryFolder folder;
    StrongRef<CCTexture2D> texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D());
    CCSpriteFrameCache *cache = CCSpriteFrameCache::sharedSpriteFrameCache();
};

std::string text(const std::string &key, const std::string &value) {
    return "<key>" + key + "</key><string>" + value + "</string>";
}

TEST_F(SpriteFrameCacheTest, readsEveryFormat) {
    // The negative originalWidth has to come out as 60, like in the other formats.
    const std::string numbers = text("x", "1") + text("y", "2.5") + text("width", "30") + text("height", "40") +
                                text("offsetX", "4") + text("offsetY", "-5") + text("originalWidth", "-60") +
                                text("originalHeight", "70");
    // Serves formats 1 and 2 alike: the rotated entry counts in 2 and is passed over in 1.
    const std::string braces = text("frame", "{{1,2.5},{30,40}}") + text("offset", "{4,-5}") +
                               text("sourceSize", "{60,70}") + "<key>rotated</key><true/>";
    // The 99 x 99 in textureRect must lose to spriteSize, which gives the 30 x 40.
    const std::string aliased = text("textureRect", "{{1,2.5},{99,99}}") + text("spriteSize", "{30,40}") +
                                text("spriteOffset", "{4,-5}") + text("spriteSourceSize", "{60,70}") +
                                "<key>textureRotated</key><true/>"
                                "<key>aliases</key><array><string>b</string><string>c</string></array>";
    struct Case {
        int format;
        const std::string &frame;
        bool rotated;
    };
    for (const Case &test : {Case{0, numbers, false}, {1, braces, false}, {2, braces, true}, {3, aliased, true}}) {
        SCOPED_TRACE(test.format);
        const std::string name = std::to_string(test.format) + ".plist";
        load(name, sheet(test.format, test.frame));
        const CCSpriteFrame *frame = cache->spriteFrameByName("a.png");
        ASSERT_NE(frame, nullptr);
        EXPECT_TRUE(frame->getRect().equals(CCRect(1, 2.5f, 30, 40)));
        EXPECT_TRUE(frame->getOffset().equals(CCPoint(4, -5)));
        EXPECT_TRUE(frame->getUntrimmedSize().equals(CCSize(60, 70)));
        EXPECT_EQ(frame->isRotated(), test.rotated);
        EXPECT_EQ(frame->getTexture(), texture);
        EXPECT_EQ(cache->spriteFrameByName("c"), test.format == 3 ? frame : nullptr);
        // Has to take the aliases along with the frame. Without it the next round would still find
        // this round's "a.png", as a name keeps its first frame.
        cache->removeSpriteFramesFromFile((folder.path() + name).c_str());
        EXPECT_EQ(cache->spriteFrameByName("a.png"), nullptr);
        EXPECT_EQ(cache->spriteFrameByName("c"), nullptr);
    }
}

TEST_F(SpriteFrameCacheTest, keepsTheFirstFrameOfANameAndLoadsASheetOnce) {
    load("one.plist", sheet(1, text("frame", "{{1,1},{1,1}}")));
    load("two.plist", sheet(1, text("frame", "{{2,2},{2,2}}")));
    EXPECT_EQ(cache->spriteFrameByName("a.png")->getRect().origin.x, 1);
    // Also makes the cache forget that it has loaded one.plist, so the file can be read again
    // below and give x = 3.
    cache->removeSpriteFramesFromFile((folder.path() + "one.plist").c_str());
    load("two.plist", sheet(1, text("frame", "{{2,2},{2,2}}")));
    EXPECT_EQ(cache->spriteFrameByName("a.png"), nullptr); // two.plist counts as loaded
    load("one.plist", sheet(1, text("frame", "{{3,3},{3,3}}")));
    EXPECT_EQ(cache->spriteFrameByName("a.png")->getRect().origin.x, 3);
}

TEST_F(SpriteFrameCacheTest, damagedSheetsAddNothing) {
    const std::string whole = sheet(1, text("frame", "{{1,1},{8,8}}"));
    // Cuts off at least 9 characters: "</plist>" has 8, so the "</dict>" before it is damaged too.
    // The length is part of the file name, so that no cut is skipped as already loaded.
    for (std::size_t length = 0; length + 8 < whole.size(); length += 3)
        load(std::to_string(length) + ".plist", whole.substr(0, length));
    load("format.plist", sheet(4, text("frame", "{{1,1},{8,8}}")));
    // Well-formed, but with a string and an array where dictionaries belong.
    load("kinds.plist", "<plist><dict><key>metadata</key><string>1</string><key>frames</key><array/></dict></plist>");
    load("frame.plist", "<plist><dict><key>frames</key><dict><key>a.png</key><string/></dict></dict></plist>");
    cache->addSpriteFramesWithFile("no-such-sheet.plist", texture);
    cache->addSpriteFramesWithFile("no-such-sheet");
    // This sheet is whole, but it comes without a texture and its metadata names no picture.
    cache->addSpriteFramesWithFile(folder.write("without-extension", whole).c_str());
    // One look is enough for all of them, since a sheet that got through would have added this
    // very name.
    EXPECT_EQ(cache->spriteFrameByName("a.png"), nullptr);
}

} // namespace
