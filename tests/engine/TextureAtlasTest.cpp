/*
 * Checks the quad atlas in two ways: by the order of the quads in its memory, and by the pixels
 * that appear after drawing. Quads are told apart by their x position, and a white texture leaves
 * their red as it is. The atlas has a count and a capacity; inserting and updating raise the
 * count, but no call may pass the capacity. For drawing, the tests set up shader, blending and
 * background themselves, as the atlas is used here without a node.
 */
#include "engine/rendering/CCTextureAtlas.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCShaderCache.h"
#include "tests/support/Stage.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// A square of 10 points with its lower left corner there.
ccV3F_C4B_T2F_Quad square(float x, float y, const ccColor4B &color = ccc4(255, 0, 0, 255)) {
    // Corners go top left, bottom left, top right, bottom right; the texture's second coordinate
    // runs downwards, from 0 at the top.
    return {{{x, y + 10, 0}, color, {0, 0}},
            {{x, y, 0}, color, {0, 1}},
            {{x + 10, y + 10, 0}, color, {1, 0}},
            {{x + 10, y, 0}, color, {1, 1}}};
}

StrongRef<CCTexture2D> white() {
    auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    const ccColor4B pixel = ccc4(255, 255, 255, 255);
    texture->initWithData(&pixel, kCCTexture2DPixelFormat_RGBA8888, 1, 1, CCSize(1, 1));
    return texture;
}

std::string order(CCTextureAtlas *atlas) {
    std::string places;
    for (unsigned i = 0; i < atlas->getTotalQuads(); ++i)
        places += std::to_string(int(atlas->getQuads()[i].bl.vertices.x)) + ' ';
    return places;
}

class TextureAtlas : public testing::Test {
protected:
    void clear() {
        CCGLProgram *program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor);
        program->use();
        program->setUniformsForBuiltins();
        // Replaces what is there instead of mixing with it, so shows() can compare exact colours.
        ccGLBlendFunc(GL_ONE, GL_ZERO);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    bool shows(float x, float y) { return stage.pixel(x, y) == ccc3(255, 0, 0); }

    Stage stage;
};

} // namespace

TEST_F(TextureAtlas, keepsItsQuadsInOrder) {
    CCTextureAtlas *atlas = CCTextureAtlas::createWithTexture(white(), 4);
    const auto insert = [&](float x, unsigned index) {
        const ccV3F_C4B_T2F_Quad quad = square(x, 0);
        atlas->insertQuad(&quad, index);
    };
    insert(1, 0);
    insert(2, 1);
    // An insertion moves the quads from that index on up by one: 1 2 becomes 3 1 2.
    insert(3, 0);
    EXPECT_EQ(order(atlas), "3 1 2 ");
    insert(9, 4); // past the end
    // An index equal to the count is allowed and appends; the one before, 4 with three quads, was
    // past the end and ignored.
    insert(4, 3);
    insert(9, 0); // full
    EXPECT_EQ(order(atlas), "3 1 2 4 ");
    atlas->removeQuadAtIndex(1);
    atlas->removeQuadAtIndex(3); // nothing there
    EXPECT_EQ(order(atlas), "3 2 4 ");

    EXPECT_TRUE(atlas->resizeCapacity(2));
    // A smaller capacity drops quads from the end.
    EXPECT_EQ(order(atlas), "3 2 ");
    EXPECT_TRUE(atlas->resizeCapacity(7));
    const ccV3F_C4B_T2F_Quad quad = square(5, 0);
    atlas->updateQuad(&quad, 5);
    atlas->updateQuad(&quad, 7); // past the capacity
    // Updating index 5 raised the count to 6, and the places between are zero quads.
    EXPECT_EQ(order(atlas), "3 2 0 0 0 5 ");
    atlas->increaseTotalQuadsWith(1);
    // The count is already at the capacity of 7 and stays there.
    atlas->increaseTotalQuadsWith(1); // likewise
    EXPECT_EQ(atlas->getTotalQuads(), 7u);
}

TEST_F(TextureAtlas, drawsWhatItHoldsNow) {
    CCTextureAtlas *atlas = CCTextureAtlas::createWithTexture(white(), 3);
    for (unsigned i = 0; i < 3; ++i) {
        const ccV3F_C4B_T2F_Quad quad = square(i * 20, 100);
        atlas->updateQuad(&quad, i);
    }
    clear();
    g_drawCalls = 0;
    // The count comes first, then the start: one quad from index 1, the middle one.
    atlas->drawNumberOfQuads(1, 1);
    EXPECT_FALSE(shows(5, 105));
    EXPECT_TRUE(shows(25, 105));
    EXPECT_FALSE(shows(45, 105));
    // Three quads from index 1 would end at 4, and there are 3. Such a call draws nothing at all,
    // not even the part that exists, and neither it nor an empty one adds to the counter.
    atlas->drawNumberOfQuads(3, 1); // one too many
    atlas->drawNumberOfQuads(0, 0);
    EXPECT_EQ(g_drawCalls, 1u);

    const ccV3F_C4B_T2F_Quad moved = square(20, 200);
    // The quads have been drawn once by now, so the change must reach the data that the GL already
    // has.
    atlas->updateQuad(&moved, 1);
    clear();
    atlas->drawQuads();
    EXPECT_TRUE(shows(5, 105));
    EXPECT_FALSE(shows(25, 105));
    EXPECT_TRUE(shows(25, 205));
    EXPECT_TRUE(shows(45, 105));

    // Writes straight into the memory with no call that could announce the change; the next
    // drawing must show it all the same.
    atlas->getQuads()[0] = square(60, 100);
    clear();
    atlas->drawQuads();
    EXPECT_TRUE(shows(65, 105));
    atlas->removeAllQuads();
    clear();
    atlas->drawQuads();
    EXPECT_FALSE(shows(65, 105));
}

// More quads than 16-bit indices reach.
TEST_F(TextureAtlas, drawsAnyNumberOfQuads) {
    constexpr unsigned kCount = 40000;
    CCTextureAtlas *atlas = CCTextureAtlas::createWithTexture(white(), kCount);
    atlas->getQuads()[0] = square(0, 0);
    // A quad has four vertices, so 16-bit indices end with quad 65536 / 4 - 1 = 16383. This one
    // and the next stand on both sides of that border.
    atlas->getQuads()[16383] = square(20, 0);
    atlas->getQuads()[16384] = square(40, 0);
    atlas->getQuads()[kCount - 1] = square(60, 0);
    // The quads were written beyond the count, within the capacity; they are drawn once the count
    // includes them.
    atlas->increaseTotalQuadsWith(kCount);
    // The second round draws again with buffers that the first has filled.
    for (int time = 0; time < 2; ++time) {
        clear();
        atlas->drawQuads();
        for (float x : {0, 20, 40, 60})
            EXPECT_TRUE(shows(x + 5, 5)) << x;
    }
    clear();
    // Starts on the last quad within reach and ends on the first one beyond, so a single call has
    // to cross the border.
    atlas->drawNumberOfQuads(2, 16383);
    EXPECT_FALSE(shows(5, 5));
    EXPECT_TRUE(shows(25, 5));
    EXPECT_TRUE(shows(45, 5));
    EXPECT_FALSE(shows(65, 5));
}
