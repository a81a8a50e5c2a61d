#include "engine/rendering/Canvas.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/particles/CCParticleSystemQuad.h"
#include "engine/rendering/CCTexture2D.h"
#include "platform/Display.h"
#include "tests/support/Stage.h"
#include "tests/support/shownPicture.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

constexpr ccColor3B kMagenta = ccc3(255, 0, 255);

StrongRef<CCTexture2D> checkered(const ccColor4B &one, const ccColor4B &other) {
    const ccColor4B pixels[] = {one, other, other, one};
    auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithData(pixels, kCCTexture2DPixelFormat_RGBA8888, 2, 2, CCSize(2, 2));
    return texture;
}

CCSprite *spriteOf(CCTexture2D *texture, const CCPoint &place, float scale) {
    CCSprite *sprite = createWith<CCSprite, bool (CCSprite::*)(CCTexture2D *)>(&CCSprite::initWithTexture, texture);
    sprite->setPosition(place);
    sprite->setScale(scale);
    return sprite;
}

// Shows its children through a window.
class Opening : public CCNode {
public:
    Canvas::Box box{50, 50, 200, 180};

    void visit() override {
        Canvas::setClip(box);
        CCNode::visit();
        Canvas::setClip(std::nullopt);
    }
};

class CanvasTest : public testing::Test {
protected:
    CanvasTest() {
        ground->initWithColor(ccc4(20, 60, 90, 255));
        stage.show(ground);
        for (int i = 0; i < 12; ++i) {
            sprites.push_back(spriteOf(texture, CCPoint(80 + i % 4 * 200, 150 + i / 4 * 400), 50));
            sprites.back()->setRotation(i * 10);
            stage.show(sprites.back());
        }
        stage.show(batch);
        for (int i = 0; i < 30; ++i)
            batch->addChild(spriteOf(texture, CCPoint(i * 25, 640 + i % 5 * 9), 10));
        stage.show(opening);
        opening->addChild(spriteOf(texture, CCPoint(200, 200), 150));
        stage.frame();
    }

    // Whether the window shows what it would show if all of it were painted anew.
    bool isWhole() {
        stage.frame();
        const platform::Picture inParts = shownPicture();
        Canvas::forget();
        stage.frame(0);
        return inParts.pixels == shownPicture().pixels;
    }

    // Behind the canvas's back: what stays so wasn't painted.
    void spoil() {
        glClearColor(1, 0, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glClearColor(0, 0, 0, 1);
    }

    Stage stage{384, 640};
    StrongRef<CCTexture2D> texture = checkered(ccc4(255, 200, 0, 255), ccc4(0, 60, 120, 120));
    CCLayerColor *ground = CCLayerColor::create();
    std::vector<CCSprite *> sprites;
    CCSpriteBatchNode *batch = CCSpriteBatchNode::createWithTexture(texture, 30);
    Opening *opening = createObject<Opening>();
};

} // namespace

TEST_F(CanvasTest, paintsOnlyWhatHasChanged) {
    spoil();
    stage.frame();
    EXPECT_EQ(stage.pixel(80, 150), kMagenta);
    EXPECT_EQ(stage.pixel(700, 1200), kMagenta);

    sprites.back()->setPositionY(sprites.back()->getPositionY() + 20);
    stage.frame();
    EXPECT_NE(stage.pixel(sprites.back()->getPositionX(), sprites.back()->getPositionY()), kMagenta);
    EXPECT_EQ(stage.pixel(80, 150), kMagenta);

    platform::Display::slide(0, 10); // the window must be shown anew
    stage.frame();
    platform::Display::slide(0, 0);
    stage.frame();
    EXPECT_NE(stage.pixel(80, 150), kMagenta);
}

TEST_F(CanvasTest, partsMakeTheSamePictureAsTheWhole) {
    const auto particles = StrongRef<CCParticleSystemQuad>::adopt(new CCParticleSystemQuad);
    const struct {
        const char *name;
        std::function<void()> act;
    } changes[] = {
        {"nothing", [] {}},
        {"one moves", [&] { sprites[3]->setPosition(333.3f, 222.2f); }},
        {"one turns and fades", [&] { sprites[4]->setRotation(33), sprites[4]->setOpacity(99); }},
        {"two in one frame", [&] { sprites[0]->setScale(61.7f), sprites[11]->setColor(ccc3(255, 0, 0)); }},
        {"one goes", [&] { sprites[5]->setVisible(false); }},
        {"one comes while another moves", [&] { sprites[5]->setVisible(true), sprites[9]->setPositionX(15); }},
        {"another order", [&] { sprites[6]->setZOrder(5); }},
        {"one of a batch", [&] { static_cast<CCNode *>(batch->getChildren()->objectAtIndex(7))->setPositionY(500); }},
        {"fewer in a batch",
         [&] { batch->removeChild(static_cast<CCNode *>(batch->getChildren()->lastObject()), true); }},
        {"a smaller opening", [&] { opening->box.right = 130; }},
        {"another ground", [&] { ground->setColor(ccc3(90, 20, 20)); }},
        {"half off the window", [&] { sprites[1]->setPosition(-10, 1290); }},
        {"a new texture under the name of an old one",
         [&] {
             for (const bool isNew : {false, true}) {
                 CCSprite *sprite =
                     spriteOf(checkered(isNew ? ccc4(0, 255, 0, 255) : ccc4(9, 9, 9, 255), {}), CCPoint(384, 900), 40);
                 stage.show(sprite);
                 if (!isNew) {
                     stage.frame();
                     sprite->removeFromParent();
                 }
             }
         }},
        {"particles",
         [&] {
             particles->init();
             particles->setTexture(texture);
             particles->setEmissionRate(600);
             particles->setLife(1);
             particles->setSpeed(200);
             particles->setStartSize(20);
             particles->setDuration(kCCParticleDurationInfinity);
             stage.show(particles);
             stage.frames(5);
         }},
    };
    for (const auto &[name, act] : changes) {
        act();
        EXPECT_TRUE(isWhole()) << name;
    }
}

TEST_F(CanvasTest, partsMakeTheSameWindowAsTheWholeInAnySize) {
    constexpr int kWidth = 500, kHeight = 701;
    const auto window = [] {
        std::vector<std::uint8_t> pixels(std::size_t{kWidth} * kHeight * 4);
        GLint framebuffer = 0;
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glReadPixels(0, 0, kWidth, kHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        glBindFramebuffer(GL_FRAMEBUFFER, GLuint(framebuffer));
        return pixels;
    };
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), kWidth, kHeight);
    stage.frame();
    const std::vector<std::uint8_t> before = window();

    sprites[3]->setPosition(333.3f, 222.2f);
    stage.frame();
    EXPECT_FALSE(Canvas::paintedParts().empty());
    const std::vector<std::uint8_t> inParts = window();
    EXPECT_TRUE(inParts != before);
    Canvas::forget();
    stage.frame(0);
    EXPECT_TRUE(inParts == window());
}
