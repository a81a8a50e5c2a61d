/*
 * Draws sprites on a test stage, free or in a batch, and checks the pixels shown, the quads they
 * fill and the order they are drawn in. Most pictures come from one texture whose figure has a
 * different colour in each quarter, so a flip, a turn or a wrong rectangle shows in a few sampled
 * pixels. The batch tests read the texture atlas instead: after a frame, the batch's list of
 * descendants, their atlas indices and the quads have to agree. Scene changes are followed by
 * stage.frame() before pixels or the atlas are read.
 */
#include "engine/nodes/CCSprite.h"

#include "engine/base/CCArray.h"
#include "engine/files/CCImage.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/nodes/CCSpriteFrame.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "tests/support/Allocations.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;

namespace {

constexpr ccColor3B kRed = ccc3(230, 60, 50), kGreen = ccc3(60, 180, 80), kBlue = ccc3(60, 100, 230),
                    kYellow = ccc3(240, 200, 40);

// A picture of 32 x 48 that looks different from each side: four colours and a white F.
ccColor4B figure(int x, int y) {
    const bool letter = y >= 8 && y < 40 && x >= 8 && x < 24 && (x < 13 || y < 13 || (y >= 20 && y < 25 && x < 20));
    const ccColor3B color = letter ? ccWHITE : y < 24 ? (x < 16 ? kRed : kGreen) : (x < 16 ? kBlue : kYellow);
    return ccc4(color.r, color.g, color.b, 255);
}

// The size of kTurned is that of the upright figure. In the texture it covers 48 x 32 pixels:
// columns 40 to 87 and rows 4 to 35.
constexpr CCRect kUpright(0, 0, 32, 48), kTurned(40, 4, 32, 48);

// Holds the figure upright, and once more turned as sheets hold it: its top along the texture's right.
StrongRef<CCTexture2D> figureTexture() {
    constexpr int kWide = 128, kHigh = 64;
    std::vector<ccColor4B> pixels(kWide * kHigh);
    for (int y = 0; y < 48; ++y) {
        for (int x = 0; x < 32; ++x) {
            pixels[y * kWide + x] = figure(x, y);
            // A quarter turn clockwise: the figure's top left (0, 0) goes to column 87, row 4, and
            // its bottom left (0, 47) to column 40, row 4.
            pixels[(4 + x) * kWide + 40 + 47 - y] = figure(x, y);
        }
    }
    auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D());
    texture->initWithData(pixels.data(), kCCTexture2DPixelFormat_RGBA8888, kWide, kHigh, CCSize(kWide, kHigh));
    // Takes the nearest texel instead of mixing neighbours, so that pixels can be compared with
    // the colours exactly.
    texture->setAliasTexParameters();
    return texture;
}

// The type of the member pointer is spelled out to pick the overload of initWithTexture with these
// three parameters.
CCSprite *spriteOf(CCTexture2D *texture, const CCRect &rect, bool rotated = false) {
    return createWith<CCSprite, bool (CCSprite::*)(CCTexture2D *, const CCRect &, bool)>(&CCSprite::initWithTexture,
                                                                                         texture, rect, rotated);
}

// Free sprites above, the same ones in a batch below: both rows show the same.
TEST(Sprite, picture) {
    Stage stage;
    const auto texture = figureTexture();
    // The frame stands for a 60 x 64 picture of which only the 32 x 48 figure was kept, its middle
    // lying (10, -5) from the middle of the whole.
    const auto trimmed = [&](CCSprite &sprite) {
        sprite.setDisplayFrame(
            CCSpriteFrame::createWithTexture(texture, kUpright, false, CCPoint(10, -5), CCSize(60, 64)));
    };
    struct Look {
        const char *name;
        std::function<void(CCSprite &)> make;
        CCPoint centre; // of the figure, from the middle of the cell
        ccColor3B topLeft, topRight, bottomLeft, bottomRight;
    };
    // A flip must mirror the trimmed frame's offset as well, so (10, -5) turns into (-10, 5).
    // Turning by 180 degrees swaps the corners just as both flips together do.
    const Look looks[] = {
        {"plain", [](CCSprite &) {}, {}, kRed, kGreen, kBlue, kYellow},
        {"flipped across", [](CCSprite &s) { s.setFlipX(true); }, {}, kGreen, kRed, kYellow, kBlue},
        {"flipped down", [](CCSprite &s) { s.setFlipY(true); }, {}, kBlue, kYellow, kRed, kGreen},
        {"turned in the sheet",
         [](CCSprite &s) { s.setTextureRect(kTurned, true, kTurned.size); },
         {},
         kRed,
         kGreen,
         kBlue,
         kYellow},
        {"turned and flipped across",
         [](CCSprite &s) { s.setTextureRect(kTurned, true, kTurned.size), s.setFlipX(true); },
         {},
         kGreen,
         kRed,
         kYellow,
         kBlue},
        {"turned and flipped down",
         [](CCSprite &s) { s.setTextureRect(kTurned, true, kTurned.size), s.setFlipY(true); },
         {},
         kBlue,
         kYellow,
         kRed,
         kGreen},
        {"trimmed", trimmed, {10, -5}, kRed, kGreen, kBlue, kYellow},
        {"trimmed and flipped",
         [&](CCSprite &s) { trimmed(s), s.setFlipX(true), s.setFlipY(true); },
         {-10, 5},
         kYellow,
         kBlue,
         kGreen,
         kRed},
        {"upside down", [](CCSprite &s) { s.setRotation(180); }, {}, kYellow, kBlue, kGreen, kRed},
    };
    // Room for 4 quads is too little for the 12 sprites that follow, so the batch also has to grow
    // here.
    CCSpriteBatchNode *batch = CCSpriteBatchNode::createWithTexture(texture, 4);
    stage.show(batch);
    // The columns are 70 apart for a figure 32 wide, which leaves black between neighbours even
    // where an offset moves the figure by 10.
    const auto cell = [](std::size_t column, int row) { return CCPoint(40 + column * 70, 300 - row * 100); };
    for (int row = 0; row < 2; ++row) {
        for (std::size_t column = 0; column < std::size(looks); ++column) {
            CCSprite *sprite = spriteOf(texture, kUpright);
            looks[column].make(*sprite);
            sprite->setPosition(cell(column, row));
            if (row == 0)
                stage.show(sprite);
            else
                batch->addChild(sprite);
        }
    }
    // A family in each way: a child above, one below, and a tint that is half transparent.
    for (int row = 0; row < 2; ++row) {
        CCSprite *parent = spriteOf(texture, kUpright);
        // Scaled by 2 about its middle, the parent covers x from 68 to 132 in the first row, or
        // 368 to 432 in the second, and y from 32 to 128.
        parent->setPosition(100 + row * 300, 80);
        parent->setScale(2);
        for (const int z : {-1, 1}) {
            CCSprite *child = spriteOf(texture, kUpright);
            // (16, 24) is the middle of the parent, so the children stand 20 to its left and
            // right, which is 40 on the stage after the parent's scale.
            child->setPosition(16 + z * 20, 24);
            child->setRotation(z * 20);
            child->setScale(0.8f);
            child->setColor(ccc3(255, 160, 160));
            child->setOpacity(200);
            parent->addChild(child, z);
        }
        if (row == 0)
            stage.show(parent);
        else
            batch->addChild(parent);
    }
    stage.frame();
    stage.savePicture("sprites");

    for (int row = 0; row < 2; ++row) {
        for (std::size_t column = 0; column < std::size(looks); ++column) {
            const Look &look = looks[column];
            SCOPED_TRACE(std::string(look.name) + (row ? " in a batch" : ""));
            const CCPoint at = cell(column, row) + look.centre;
            // The stage's y runs upwards, so the figure's top is at +21. The points lie 3 pixels
            // inside the edges, at 13 of 16 and 21 of 24 from the middle.
            EXPECT_EQ(stage.pixel(at.x - 13, at.y + 21), look.topLeft);
            EXPECT_EQ(stage.pixel(at.x + 13, at.y + 21), look.topRight);
            EXPECT_EQ(stage.pixel(at.x - 13, at.y - 21), look.bottomLeft);
            EXPECT_EQ(stage.pixel(at.x + 13, at.y - 21), look.bottomRight);
            // Two pixels beyond the left edge, and on the next line two above the top, nothing may
            // be drawn.
            EXPECT_EQ(stage.pixel(at.x - 18, at.y), ccBLACK);
            EXPECT_EQ(stage.pixel(at.x, at.y + 26), ccBLACK);
        }
    }
    for (const float x : {100, 400}) {
        EXPECT_EQ(stage.pixel(x - 28, 80 + 40), kRed);    // above the child below
        EXPECT_NE(stage.pixel(x + 28, 80 - 20), kYellow); // seen through the child above
        // Both families have to look the same: for x = 400 this compares the batch with the free
        // sprites, while for x = 100 it compares a pixel with itself.
        EXPECT_EQ(stage.pixel(x + 28, 80 - 20), stage.pixel(128, 60));
    }
}

TEST(Sprite, withoutPictureIsWhite) {
    Stage stage;
    CCSprite *one = CCSprite::create(), *other = CCSprite::create();
    // Sprites without a picture share one texture instead of making one each.
    EXPECT_EQ(one->getTexture(), other->getTexture());
    EXPECT_TRUE(one->getContentSize().equals(CCSizeZero));
    // Without a rectangle the sprite has no size and would show nothing. 2 x 2 scaled by 20 covers
    // 40 x 40 around (50, 50).
    one->setTextureRect(CCRect(0, 0, 2, 2));
    one->setScale(20);
    one->setPosition(50, 50);
    stage.show(one);
    stage.frame();
    EXPECT_EQ(stage.pixel(50, 50), ccWHITE);

    EXPECT_EQ(CCSprite::create("no-such-picture.png"), nullptr);
    EXPECT_EQ(CCSprite::createWithSpriteFrameName("no such frame"), nullptr);
    EXPECT_EQ(CCSprite::createWithSpriteFrame(nullptr), nullptr);
    EXPECT_EQ(CCSpriteBatchNode::create("no-such-picture.png", 3), nullptr);
    // Nothing is expected of this call but that it returns.
    one->setDisplayFrameWithAnimationName("no such animation", 0);
}

TEST(Sprite, opacityDarkensPremultipliedColours) {
    Stage stage;
    CCSprite *sprite = CCSprite::create();
    sprite->setOpacityModifyRGB(true);
    sprite->setColor(ccc3(255, 128, 0));
    sprite->setOpacity(128);
    // Green is 128 x 128/255 = 64. The quad is read without a frame in between, so the setters
    // have to update it themselves.
    EXPECT_EQ(sprite->getQuad().tr.colors, ccc4(128, 64, 0, 128));
    sprite->setOpacityModifyRGB(false);
    // The full colour comes back, so the sprite must remember it apart from the darkened one.
    EXPECT_EQ(sprite->getQuad().bl.colors, ccc4(255, 128, 0, 128));
}

// A picture without transparency covers what is below it, unless another way of blending is asked for, or its program
// makes it transparent.
TEST(Sprite, blendsAsItIsTold) {
    Stage stage;
    CCLayerColor *ground = CCLayerColor::create();
    ground->initWithColor(ccc4(100, 0, 0, 255));
    stage.show(ground);
    const auto image = StrongRef<CCImage>::adopt(new CCImage);
    const ccColor4B grey = ccc4(60, 60, 60, 255);
    ASSERT_TRUE(image->initWithImageData(&grey, sizeof grey, kCCImageFormatRawData, 1, 1));
    const auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithImage(image);

    CCGLProgram *fading = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTexture_uColor);
    fading->use();
    // The value stays with the program, so setting it once lasts for the later draw.
    fading->setUniformLocationWith4f(fading->getUniformLocation("u_color"), 1, 1, 1, 0.5f);

    struct Case {
        ccBlendFunc blend;
        std::uint8_t opacity;
        ccColor3B expected;
        CCGLProgram *program = nullptr;
    };
    // The ground is (100, 0, 0). At half opacity red is 60/2 + 100/2 = 80 and green 60/2 = 30. The
    // fading program must give the same although picture and sprite are opaque. Adding gives 100 +
    // 60 = 160.
    const Case cases[] = {{kBlendNonPremultiplied, 255, ccc3(60, 60, 60)},
                          {kBlendNonPremultiplied, 128, ccc3(80, 30, 30)},
                          {kBlendNonPremultiplied, 255, ccc3(80, 30, 30), fading},
                          {kBlendAdditive, 255, ccc3(160, 60, 60)}};
    for (const Case &it : cases) {
        CCSprite *sprite = spriteOf(texture, CCRect(0, 0, 1, 1));
        sprite->setScale(50);
        sprite->setPosition(100, 100);
        sprite->setBlendFunc(it.blend);
        sprite->setOpacity(it.opacity);
        if (it.program)
            sprite->setShaderProgram(it.program);
        stage.show(sprite);
        stage.frame();
        const ccColor3B shown = stage.pixel(100, 100);
        EXPECT_NEAR(shown.r, it.expected.r, 1);
        EXPECT_NEAR(shown.g, it.expected.g, 1);
        // Otherwise the next case would blend with this sprite instead of the ground.
        sprite->removeFromParent();
    }
}

TEST(Sprite, tellsItsFrame) {
    Stage stage;
    const auto texture = figureTexture();
    CCSpriteFrame *frame = CCSpriteFrame::createWithTexture(texture, kTurned, true, CCPoint(4, -2), CCSize(50, 60));
    CCSprite *sprite = CCSprite::createWithSpriteFrame(frame);
    // The margin on one side plus the offset: (50 - 32) / 2 + 4 = 13 and (60 - 48) / 2 - 2 = 4.
    // The upright size counts, although the frame is turned in the sheet.
    EXPECT_TRUE(sprite->getOffsetPosition().equals(CCPoint(13, 4)));
    EXPECT_TRUE(sprite->isFrameDisplayed(frame));
    // displayFrame() describes the sprite's present state, so what it returns must be recognised
    // as shown.
    EXPECT_TRUE(sprite->isFrameDisplayed(sprite->displayFrame()));
    EXPECT_TRUE(sprite->displayFrame()->isRotated());
    sprite->setTextureRect(kUpright);
    EXPECT_FALSE(sprite->isFrameDisplayed(frame));
}

// A screen on which everything moves, fades and changes its order.
TEST(Sprite, framesAllocateNothing) {
    Stage stage;
    const auto texture = figureTexture();
    CCSpriteBatchNode *batch = CCSpriteBatchNode::createWithTexture(texture, 4);
    CCNodeRGBA *faded = createObject<CCNodeRGBA>();
    faded->setCascadeOpacityEnabled(true);
    stage.show(batch);
    stage.show(faded);
    for (int i = 0; i < 40; ++i) {
        CCSprite *sprite = spriteOf(texture, kUpright);
        // The child's z is -1 for even i and 0 for odd i, so both sides of the parent are covered.
        sprite->addChild(spriteOf(texture, kUpright), i % 2 - 1);
        (i % 2 ? static_cast<CCNode *>(batch) : faded)->addChild(sprite, 0, i);
    }
    // Odd sprites are in the batch and even ones under the fading node. Their z changes with each
    // frame, so the children have to be sorted anew each time.
    const auto play = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            for (int i = 0; i < 40; ++i) {
                CCNode *sprite = (i % 2 ? static_cast<CCNode *>(batch) : faded)->getChildByTag(i);
                sprite->setPosition(i * 10 + frame, 200);
                sprite->setRotation(frame);
                sprite->setZOrder((i + frame) % 5);
            }
            // Reaches 19 x 8 = 152 at most, which still fits an opacity.
            faded->setOpacity(frame * 8);
            stage.frame();
        }
    };
    play(20); // the GL makes some of its own on first use
    const std::size_t before = allocationCount();
    // Repeats the very same frames, so whatever grew during the first run, such as the atlas from
    // 4 quads to 40, is already large enough.
    play(20);
    EXPECT_EQ(allocationCount(), before);
}

// Gives each test a batch on the stage and reads the drawing order back from its atlas. The
// members depend on their order: making the batch uses the stage and the texture, and on the way
// out the batch and the texture go before the stage.
class BatchTest : public testing::Test {
protected:
    CCSprite *sprite(int tag) {
        CCSprite *result = spriteOf(texture, kUpright);
        result->setTag(tag);
        // The tag is also the x, so that quads of different sprites lie at different places and a
        // mix-up shows.
        result->setPosition(tag, 0);
        return result;
    }
    // The tags of the sprites in the order in which they are drawn, from the atlas itself: each quad lies where its
    // sprite stands.
    std::vector<int> drawn() {
        // Brings the atlas up to date with the changes made since the last frame.
        stage.frame();
        const CCTextureAtlas *atlas = batch->getTextureAtlas();
        EXPECT_EQ(atlas->getTotalQuads(), batch->getDescendants()->count());
        std::vector<int> tags;
        for (CCSprite *descendant : batch->getDescendants()->as<CCSprite>()) {
            // tags.size() is the number of sprites passed so far, and so the index that this one
            // must have.
            EXPECT_EQ(descendant->getAtlasIndex(), tags.size());
            const ccV3F_C4B_T2F_Quad &quad = batch->getTextureAtlas()->getQuads()[tags.size()];
            // Adding 24, half the height, finds the middle only while sprites are neither turned
            // nor scaled. The result can be compared with a world position because the batch was
            // not moved.
            const CCPoint centre((quad.bl.vertices.x + quad.tr.vertices.x) / 2, quad.bl.vertices.y + 24);
            EXPECT_TRUE(centre.equals(descendant->convertToWorldSpace(CCPoint(16, 24)))) << descendant->getTag();
            tags.push_back(descendant->getTag());
        }
        return tags;
    }

    Stage stage;
    StrongRef<CCTexture2D> texture = figureTexture();
    StrongRef<CCSpriteBatchNode> batch = [this] {
        // Asks for no room at all, so each test relies on the batch making its own.
        CCSpriteBatchNode *node = CCSpriteBatchNode::createWithTexture(texture, 0);
        stage.show(node);
        return node;
    }();
};

TEST_F(BatchTest, drawsInOrder) {
    batch->addChild(sprite(1), 1);
    batch->addChild(sprite(2), -1);
    batch->addChild(sprite(3), 0);
    EXPECT_THAT(drawn(), ElementsAre(2, 3, 1));
    batch->getChildByTag(1)->setZOrder(-1);
    // Sprite 1 now shares z -1 with sprite 2 and comes after it, because 2 was there first.
    EXPECT_THAT(drawn(), ElementsAre(2, 1, 3));
    batch->getChildByTag(2)->setZOrder(0);
    // What counts is the arrival at a z, not at the batch: 2 was added before 3, yet follows it
    // after moving to z 0.
    EXPECT_THAT(drawn(), ElementsAre(1, 3, 2));
}

TEST_F(BatchTest, drawsFamiliesInOrder) {
    CCSprite *parent = sprite(10);
    parent->addChild(sprite(1), -1); // before the family joins
    batch->addChild(sprite(20));
    batch->addChild(parent);
    parent->addChild(sprite(2), 5); // and after
    parent->addChild(sprite(3), 0);
    batch->addChild(sprite(30));
    // A family stays together in its parent's place. Children with a negative z come before the
    // parent, the others after it, so 1 precedes 10 while 3 and 2 follow by z.
    EXPECT_THAT(drawn(), ElementsAre(20, 1, 10, 3, 2, 30));

    parent->getChildByTag(2)->setZOrder(-7);
    EXPECT_THAT(drawn(), ElementsAre(20, 2, 1, 10, 3, 30));
    parent->setPosition(50, 5); // takes the children along
    // The order is the same as before; the point is that drawn() compares each quad with its
    // sprite's new place.
    EXPECT_THAT(drawn(), ElementsAre(20, 2, 1, 10, 3, 30));

    parent->removeChildByTag(1);
    EXPECT_THAT(drawn(), ElementsAre(20, 2, 10, 3, 30));
    // Keeps the sprite alive once the batch lets go of it.
    const StrongRef<CCSprite> kept = parent;
    batch->removeChild(parent);
    // The children 2 and 3 leave with their parent, and 30 has to move up to the index after 20.
    EXPECT_THAT(drawn(), ElementsAre(20, 30));
    EXPECT_EQ(kept->getAtlasIndex(), CCSprite::kNotPlaced);
    EXPECT_EQ(kept->getQuad().bl.vertices.x, 0); // it draws itself again
    stage.show(kept);
    stage.frame();
}

TEST_F(BatchTest, hidesWithTheChildren) {
    CCSprite *parent = sprite(1);
    parent->addChild(sprite(2));
    batch->addChild(parent);
    stage.frame();
    parent->setVisible(false);
    stage.frame();
    for (unsigned i = 0; i < 2; ++i) {
        const ccV3F_C4B_T2F_Quad &quad = batch->getTextureAtlas()->getQuads()[i];
        // Hidden sprites keep their places in the atlas, but their quads shrink to no width. This
        // holds for the child too, although only its parent was hidden.
        EXPECT_EQ(quad.bl.vertices.x, quad.tr.vertices.x);
    }
    parent->setVisible(true);
    // The tags are not needed here: the checks inside drawn() show that the quads are back where
    // the sprites stand.
    drawn();
}

TEST_F(BatchTest, growsAndTakesOnlyItsOwn) {
    for (int tag = 0; tag < 29; ++tag)
        batch->addChild(sprite(tag));
    // The fixture asked for 0, yet 29 sprites fit without growing further.
    EXPECT_EQ(batch->getTextureAtlas()->getCapacity(), 29u);
    batch->addChild(sprite(29));
    // The thirtieth sprite makes room for 40, a third more than needed, so that not each addition
    // has to grow the atlas.
    EXPECT_EQ(batch->getTextureAtlas()->getCapacity(), 40u);

    // These additions must be refused without harm: a batch draws from one atlas with one texture,
    // so neither plain nodes nor sprites of other textures fit, not even as a child of a sprite
    // that is already in it.
    batch->addChild(CCNode::create());
    batch->addChild(CCSprite::create()); // of another texture
    static_cast<CCSprite *>(batch->getChildByTag(0))->addChild(CCNode::create());
    batch->removeChild(sprite(99)); // never in it
    EXPECT_EQ(drawn().size(), 30u);
    EXPECT_EQ(batch->getChildrenCount(), 30u);
    batch->removeAllChildren();
    EXPECT_EQ(drawn().size(), 0u);
}

TEST_F(BatchTest, spritesOutliveTheirBatch) {
    const StrongRef<CCSprite> kept = sprite(1);
    batch->addChild(kept);
    stage.frame();
    batch->removeFromParent();
    // The stage has already dropped the batch, so with this the test holds it no longer, while
    // kept still stands.
    batch = nullptr;
    stage.frame();
    EXPECT_EQ(kept->getBatchNode(), nullptr);
    // Changing the colour must now touch the sprite's own quad only, as the atlas it was placed in
    // went with the batch.
    kept->setOpacity(10);
    stage.show(kept);
    stage.frame();
}

} // namespace
