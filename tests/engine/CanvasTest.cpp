/*
 * Checks that the canvas repaints just what has changed and still shows the picture a full repaint
 * would give. The fixture sets up a scene of ground, turned sprites, a batch and a node with a
 * scissor, and draws it once, so each test starts from a canvas that is up to date. Tests then
 * change something, draw a frame, and compare it with a second one painted after the canvas was
 * told to forget. Others mark the old buffer with a colour and look where it survives, or exchange
 * the buffer itself.
 */
#include "engine/rendering/Canvas.h"

#include "engine/base/CCArray.h"
#include "engine/director/CCDirector.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/particles/CCParticleSystemQuad.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/rendering/CCTexture2D.h"
#include "platform/Display.h"
#include "tests/support/Stage.h"
#include "tests/support/buildProgram.h"
#include "tests/support/shownPicture.h"

#include <EGL/egl.h>
#include <GLES2/gl2.h>
#include <SDL.h>
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// The colour that spoil() clears to; a pixel that still has it was not painted since.
constexpr ccColor3B kMagenta = ccc3(255, 0, 255);

StrongRef<CCTexture2D> checkered(const ccColor4B &one, const ccColor4B &other) {
    const ccColor4B pixels[] = {one, other, other, one};
    auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithData(pixels, kCCTexture2DPixelFormat_RGBA8888, 2, 2, CCSize(2, 2));
    return texture;
}

// The cast picks one of several overloads of initWithTexture. The textures here are 2 x 2, so a
// scale of 50 gives a square of 100.
CCSprite *spriteOf(CCTexture2D *texture, const CCPoint &place, float scale) {
    CCSprite *sprite = createWith<CCSprite, bool (CCSprite::*)(CCTexture2D *)>(&CCSprite::initWithTexture, texture);
    sprite->setPosition(place);
    sprite->setScale(scale);
    return sprite;
}

// Shows its children through a window.
class Opening : public CCNode {
public:
    int width = 150;

    // The scissor counts in window pixels, not in design units. With the window at half the design
    // size, the child spans 25 to 175 pixels each way and loses its left and lower edge at 50; an
    // opening of 80 cuts its right side too, at 130. It is set around the whole visit, so it holds
    // for all children.
    void visit() override {
        glEnable(GL_SCISSOR_TEST);
        glScissor(50, 50, width, 130);
        CCNode::visit();
        glDisable(GL_SCISSOR_TEST);
    }
};

class CanvasTest : public testing::Test {
protected:
    CanvasTest() {
        ground->initWithColor(ccc4(20, 60, 90, 255));
        stage.show(ground);
        for (int i = 0; i < 12; ++i) {
            // Four to a row by whole division: sprite 5 lands at 280, 550.
            sprites.push_back(spriteOf(texture, CCPoint(80 + i % 4 * 200, 150 + i / 4 * 400), 50));
            sprites.back()->setRotation(i * 10);
            stage.show(sprites.back());
        }
        stage.show(batch);
        for (int i = 0; i < 30; ++i)
            batch->addChild(spriteOf(texture, CCPoint(i * 25, 640 + i % 5 * 9), 10));
        stage.show(opening);
        opening->addChild(spriteOf(texture, CCPoint(200, 200), 150));
        // Gets the first full painting out of the way, so that what follows can be painted in
        // parts.
        stage.frame();
    }
    // The square is static and would outlive the stage, which as a member goes after this body has
    // run.
    ~CanvasTest() override { s_square = nullptr; }

    // Whether the window shows what it would show if all of it were painted anew.
    bool isWhole() {
        // The second frame takes no time, so particles stand still and both pictures show the same
        // moment. The partial picture must be taken first, as forgetting ends the state under
        // test.
        stage.frame();
        const platform::Picture inParts = shownPicture();
        Canvas::forget();
        stage.frame(0);
        return inParts.pixels == shownPicture().pixels;
    }

    void drawsInHook(const ccColor4B &color) {
        // The hook's lambda captures nothing, hence the static square, which a test can move
        // between frames.
        s_square = CCLayerColor::create();
        s_square->initWithColor(color, 10, 10);
        stage.director()->SetUpdateFunction([](float) { s_square->visit(); });
    }

    // Behind the canvas's back: what stays so wasn't painted.
    void spoil() {
        // Goes straight to the GL, so the canvas knows nothing of it. The clear colour is put back
        // to black for the frames that follow.
        glClearColor(1, 0, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glClearColor(0, 0, 0, 1);
    }

    static inline StrongRef<CCLayerColor> s_square; // drawn by the update hook
    // Stands before the texture and the nodes, because members are built in this order and those
    // need the GL that the stage brings.
    Stage stage{384, 640};
    StrongRef<CCTexture2D> texture = checkered(ccc4(255, 200, 0, 255), ccc4(0, 60, 120, 120));
    CCLayerColor *ground = CCLayerColor::create();
    std::vector<CCSprite *> sprites;
    CCSpriteBatchNode *batch = CCSpriteBatchNode::createWithTexture(texture, 30);
    Opening *opening = createObject<Opening>();
};

} // namespace

TEST_F(CanvasTest, paintsOnlyWhatHasChanged) {
    // Nothing has changed since the last frame, so the magenta must stay, on a sprite as well as
    // on bare ground.
    spoil();
    stage.frame();
    EXPECT_EQ(stage.pixel(80, 150), kMagenta);
    EXPECT_EQ(stage.pixel(700, 1200), kMagenta);

    // A move of 20 units repaints the place around this sprite, while the first sprite, far away,
    // keeps its magenta.
    sprites.back()->setPositionY(sprites.back()->getPositionY() + 20);
    stage.frame();
    EXPECT_NE(stage.pixel(sprites.back()->getPositionX(), sprites.back()->getPositionY()), kMagenta);
    EXPECT_EQ(stage.pixel(80, 150), kMagenta);

    // Sliding moves the whole picture on the window, so this time old parts can't be kept even
    // though no node has changed.
    platform::Display::slide(0, 10); // the window must be shown anew
    stage.frame();
    platform::Display::slide(0, 0);
    stage.frame();
    EXPECT_NE(stage.pixel(80, 150), kMagenta);
}

TEST_F(CanvasTest, partsMakeTheSamePictureAsTheWhole) {
    const auto particles = StrongRef<CCParticleSystemQuad>::adopt(new CCParticleSystemQuad);
    // The changes run in order on one scene and add up: the sprite that goes in one comes back in
    // the next. Odd fractions put edges between pixels, where a part cut too small would show.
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
        {"a smaller opening", [&] { opening->width = 80; }},
        {"another ground", [&] { ground->setColor(ccc3(90, 20, 20)); }},
        {"half off the window", [&] { sprites[1]->setPosition(-10, 1290); }},
        {"a new texture under the name of an old one",
         [&] {
             CCSprite *sprite = spriteOf(checkered(ccc4(9, 9, 9, 255), {}), CCPoint(384, 900), 40);
             stage.show(sprite);
             // Has to be drawn once with the old texture. When that is freed, the GL may give its
             // name to the next one, and a canvas that compared names alone would take the sprite
             // for unchanged.
             stage.frame();
             sprite->setTexture(texture); // its own goes
             sprite->setTexture(checkered(ccc4(0, 255, 0, 255), {}));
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
             // Lets some particles out before the pictures are compared.
             stage.frames(5);
         }},
    };
    for (const auto &[name, act] : changes) {
        act();
        EXPECT_TRUE(isWhole()) << name;
    }
}

TEST_F(CanvasTest, paintsAnewWhatIsNeverTheSame) {
    // The shader uses the corners as they are, without a matrix, so the ground starts at the
    // middle of the window and reaches past its upper right corner. The pixel read below lies in
    // that quarter, clear of the sprites.
    ground->setShaderProgram(buildProgram("attribute vec4 a_position; void main() { gl_Position = a_position; }",
                                          "void main() { gl_FragColor = CC_Random01; }"));
    stage.frame();
    const ccColor3B before = stage.pixel(760, 900);
    stage.frame();
    EXPECT_NE(stage.pixel(760, 900), before);
}

TEST_F(CanvasTest, showsWhatTheUpdateHookDrawsForAsLongAsItDoes) {
    drawsInHook(ccc4(255, 0, 0, 255));
    // Two places in turn: the square must show in each frame the hook draws, not just in the
    // first.
    for (const float x : {700.0f, 740.0f}) {
        s_square->setPosition(x, 1100);
        stage.frame();
        EXPECT_EQ(stage.pixel(x + 5, 1105), ccc3(255, 0, 0));
    }
    // No node has changed, yet the place the hook had painted over must turn back to ground.
    stage.director()->SetUpdateFunction(nullptr);
    stage.frame();
    EXPECT_EQ(stage.pixel(745, 1105), ccc3(20, 60, 90));
}

TEST_F(CanvasTest, leavesNothingStandingUnderANewDesignResolution) {
    // In a window of 384 x 640 the scale is the smaller of 384 / 768 and 640 / 640, so 0.5. The
    // picture is then 320 high, with bars of 160 above and below.
    CCEGLView::sharedOpenGLView()->setDesignResolutionSize(768, 640, kResolutionShowAll); // with bars
    stage.frame();
    const platform::Picture picture = shownPicture();
    // The red of a corner pixel: 0 in a bar, where the ground that was there before had 20.
    EXPECT_EQ(picture.pixels[0], 0);
    EXPECT_TRUE(isWhole());
}

// While a window is resized, its GL gets another buffer from one frame to the next, before the event has come.
TEST_F(CanvasTest, fillsABufferThatBeginsEmpty) {
    const EGLDisplay display = eglGetCurrentDisplay();
    const EGLSurface window = eglGetCurrentSurface(EGL_DRAW);
    const EGLContext context = eglGetCurrentContext();
    EGLint id = 0, count = 0;
    eglQueryContext(display, context, EGL_CONFIG_ID, &id);
    // A surface can be current only with a context of a matching config, so the context's own is
    // looked up by its id. The size is a little larger than the window's 384 x 640.
    const EGLint sameKind[] = {EGL_CONFIG_ID, id, EGL_NONE}, size[] = {EGL_WIDTH, 400, EGL_HEIGHT, 660, EGL_NONE};
    EGLConfig config = nullptr;
    eglChooseConfig(display, sameKind, &config, 1, &count);
    const EGLSurface larger = eglCreatePbufferSurface(display, config, size);
    ASSERT_TRUE(eglMakeCurrent(display, larger, larger, context));

    // Only one sprite moves, but the new buffer holds nothing yet, so the parts around it would
    // leave the rest empty.
    for (int i = 0; i < 2; ++i) {
        sprites[3]->setPositionX(600 + i);
        stage.frame();
    }
    EXPECT_TRUE(isWhole());
    EXPECT_EQ(stage.pixel(760, 900), ccc3(20, 60, 90));
    // The stage needs its own window again when it is taken down, and the surface should not be
    // current when destroyed.
    eglMakeCurrent(display, window, window, context);
    eglDestroySurface(display, larger);
}

TEST_F(CanvasTest, partsMakeTheSameWindowAsTheWholeInAnySize) {
    // Neither side is a simple fraction of the design size, so the edges of parts fall between
    // window pixels.
    constexpr int kWidth = 500, kHeight = 701;
    const auto window = [] {
        std::vector<std::uint8_t> pixels(std::size_t{kWidth} * kHeight * 4);
        // Reads framebuffer 0, the window itself, whatever is bound at the moment, and puts the
        // old binding back so that later drawing isn't sent elsewhere.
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
    // Makes sure that this frame was indeed painted in parts; otherwise two whole paintings would
    // be compared and prove nothing.
    EXPECT_FALSE(Canvas::changedParts().empty());
    const std::vector<std::uint8_t> inParts = window();
    EXPECT_TRUE(inParts != before);
    Canvas::forget();
    stage.frame(0);
    EXPECT_TRUE(inParts == window());

    // What the hook draws must reach the window, and once it stops, the earlier picture must come
    // back exactly.
    drawsInHook(ccc4(255, 0, 0, 255));
    stage.frame();
    EXPECT_TRUE(inParts != window());
    stage.director()->SetUpdateFunction(nullptr);
    stage.frame();
    EXPECT_TRUE(inParts == window());
}
