/*
 * Tests the way from the window to the game and back: how the design area is scaled onto a screen,
 * how fingers become touches, how the keyboard waits for them, and when a frame is drawn into the
 * window itself. The tests but the last open a Stage with the window size they need; the last
 * opens the display by hand and makes its own views. Toucher records the touches that the
 * dispatcher delivers, and the GL is asked for viewport, scissor box and pixels.
 */
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDelegate.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/platform/ios/EAGLView.h"
#include "platform/Dialog.h"
#include "platform/Display.h"
#include "platform/TextEntry.h"
#include "tests/support/Stage.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;

namespace {

class Toucher : public CCObject, public CCTouchDelegate {
public:
    bool ccTouchBegan(CCTouch *touch, CCEvent *) override { return tell("began", touch); }
    void ccTouchMoved(CCTouch *touch, CCEvent *) override { tell("moved", touch); }
    void ccTouchEnded(CCTouch *touch, CCEvent *) override { tell("ended", touch); }
    void ccTouchCancelled(CCTouch *touch, CCEvent *) override { tell("cancelled", touch); }

    // Empties the record, so each check sees only the touches since the one before.
    std::string told() { return std::exchange(m_told, ""); }

private:
    bool tell(const char *what, const CCTouch *touch) {
        char text[60];
        const CCPoint at = touch->getLocation();
        std::snprintf(text, sizeof text, "%s%d(%.0f,%.0f) ", what, touch->getID(), at.x, at.y);
        m_told += text;
        // True from ccTouchBegan claims the touch; without it the later phases wouldn't be
        // delivered.
        return true;
    }

    std::string m_told;
};

StrongRef<Toucher> addToucher(const Stage &stage) {
    auto toucher = StrongRef<Toucher>::adopt(new Toucher);
    stage.director()->getTouchDispatcher()->addTargetedDelegate(toucher, 0, true);
    return toucher;
}

std::vector<float> numbers(const CCRect &rect) {
    return {rect.origin.x, rect.origin.y, rect.size.width, rect.size.height};
}

} // namespace

TEST(GLView, laysTheDesignAreaOnTheScreen) {
    Stage stage(640, 1136);
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    // The two scales are 640 / 768 = 0.8333 and 1136 / 1280 = 0.8875. No border takes the larger
    // for both: 768 * 0.8875 = 681.6 is 41.6 too wide, so the area starts at -20.8, and 640 /
    // 0.8875 = 721.1268 of it is visible. Show all takes the smaller and leaves (1136 - 1066.6667)
    // / 2 = 34.6667 free below. A fixed height makes the design 721.1268 wide, rounded up to 722;
    // a fixed width likewise turns 1363.2 into 1364. An unknown policy acts like exact fit.
    const struct {
        ResolutionPolicy policy;
        CCSize design;
        float scaleX, scaleY;
        CCRect viewport;
        CCSize visible;
        CCPoint origin;
    } cases[] = {
        {kResolutionExactFit, {768, 1280}, 0.8333333f, 0.8875f, {0, 0, 640, 1136}, {768, 1280}, {}},
        {kResolutionNoBorder,
         {768, 1280},
         0.8875f,
         0.8875f,
         {-20.8f, 0, 681.6f, 1136},
         {721.1268f, 1280},
         {23.4366f, 0}},
        {kResolutionShowAll, {768, 1280}, 0.8333333f, 0.8333333f, {0, 34.6667f, 640, 1066.6666f}, {768, 1280}, {}},
        {kResolutionFixedHeight, {722, 1280}, 0.8875f, 0.8875f, {-0.3875f, 0, 640.775f, 1136}, {722, 1280}, {}},
        {kResolutionFixedWidth, {768, 1364}, 0.8333333f, 0.8333333f, {0, -0.3333f, 640, 1136.6666f}, {768, 1364}, {}},
        {ResolutionPolicy(7), {768, 1280}, 0.8333333f, 0.8875f, {0, 0, 640, 1136}, {768, 1280}, {}},
    };
    for (const auto &expected : cases) {
        SCOPED_TRACE(expected.policy);
        view->setDesignResolutionSize(768, 1280, expected.policy);
        EXPECT_TRUE(view->getDesignResolutionSize().equals(expected.design));
        EXPECT_TRUE(stage.director()->getWinSize().equals(expected.design));
        EXPECT_FLOAT_EQ(view->getScaleX(), expected.scaleX);
        EXPECT_FLOAT_EQ(view->getScaleY(), expected.scaleY);
        EXPECT_THAT(numbers(view->getViewPortRect()),
                    testing::Pointwise(testing::FloatNear(0.001f), numbers(expected.viewport)));
        EXPECT_NEAR(view->getVisibleSize().width, expected.visible.width, 0.001f);
        EXPECT_NEAR(view->getVisibleOrigin().x, expected.origin.x, 0.001f);
    }

    view->setDesignResolutionSize(768, 1280, kResolutionShowAll);
    // A design width of 0 is ignored, so show all stays in force. The viewport is cut to whole
    // pixels: 34.6667 to 34 and 1066.6667 to 1066.
    view->setDesignResolutionSize(0, 1280, kResolutionExactFit);
    view->setViewPortInPoints(0, 0, 768, 1280);
    GLint viewport[4];
    glGetIntegerv(GL_VIEWPORT, viewport);
    EXPECT_THAT(viewport, ElementsAre(0, 34, 640, 1066));

    EXPECT_FALSE(view->isScissorEnabled());
    view->setScissorInPoints(22, 260, 724, 770);
    EXPECT_FALSE(view->isScissorEnabled()); // which is the caller's to switch
    const auto box = [] {
        std::array<GLint, 4> box;
        glGetIntegerv(GL_SCISSOR_BOX, box.data());
        return box;
    };
    // The edges lie on the nearest pixels: left 22 * 0.8333 = 18.33 on 18, right 746 * 0.8333 =
    // 621.67 on 622. This makes the box 604 wide, although 724 * 0.8333 is 603.33.
    const auto nearestPixels = ElementsAre(18, 251, 604, 642);
    EXPECT_THAT(box(), nearestPixels);
    const CCRect scissor = view->getScissorRect(); // a box inside a box is made from it
    view->setScissorInPoints(scissor.origin.x, scissor.origin.y, scissor.size.width, scissor.size.height);
    EXPECT_THAT(box(), nearestPixels);
}

TEST(GLView, nameIsCut) {
    Stage stage(64, 64);
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    view->setViewName(std::string(80, 'x').c_str());
    // Neither an empty name nor null replaces the one before.
    view->setViewName("");
    view->setViewName(nullptr);
    EXPECT_EQ(view->getViewName(), std::string(49, 'x'));
}

TEST(GLView, followsFiveFingers) {
    Stage stage(384, 640);
    const auto toucher = addToucher(stage);
    // Six fingers for five slots: the touch IDs are the slots 0 to 4, and finger 15 is left out.
    for (int finger = 10; finger < 16; ++finger)
        stage.touchBegan({float(finger + 370), 600}, finger);
    EXPECT_EQ(toucher->told(), "began0(380,600) began1(381,600) began2(382,600) began3(383,600) began4(384,600) ");
    stage.touchMoved({400, 700}, 15); // has no slot
    stage.touchMoved({400, 700}, 12);
    stage.touchEnded({401, 701}, 12);
    stage.touchEnded({0, 0}, 12);
    // Finger 99 gets slot 2, which finger 12 has left free; the second end of finger 12 is
    // dropped.
    stage.touchBegan({307, 607}, 99);
    stage.touchCancelled({308, 608}, 99);
    EXPECT_EQ(toucher->told(), "moved2(400,700) ended2(401,701) began2(307,607) cancelled2(308,608) ");
}

TEST(GLView, aTouchEndsTheTypingAndIsDeliveredToo) {
    struct Field final : platform::TextResponder {
        void insertText(const std::string &) override {}
        void deleteBackward() override {}
        void setMarkedText(const std::string &, int) override {}
    } field;
    Stage stage;
    const auto toucher = addToucher(stage);

    stage.touchBegan({301, 601}, 1);
    platform::TextEntry::begin(field);
    stage.frame();
    EXPECT_FALSE(EAGLView::sharedEGLView()->isKeyboardShown()); // not before the finger is up
    stage.touchEnded({301, 601}, 1);
    stage.frame();
    EXPECT_TRUE(EAGLView::sharedEGLView()->isKeyboardShown());
    EXPECT_EQ(toucher->told(), "began0(301,601) ended0(301,601) ");

    stage.tap({302, 602});
    EXPECT_EQ(platform::TextEntry::responder(), nullptr);
    EXPECT_FALSE(EAGLView::sharedEGLView()->isKeyboardShown());
    EXPECT_EQ(toucher->told(), "began0(302,602) ended0(302,602) ");
}

TEST(GLView, drawsStraightIntoAWindowThatTakesThePictureAsItIs) {
    constexpr ccColor3B kRed{255, 0, 0};
    Stage stage(300, 500);
    auto *quarter = CCLayerColor::create(); // the lower left one
    quarter->initWithColor(ccc4(255, 0, 0, 255), 384, 640);
    stage.show(quarter);
    // Draws a frame and tells whether it went straight into the window, which is framebuffer 0,
    // along with the colour shown there. The pixel is read from the window whatever the frame was
    // drawn to, so the former binding is put back afterwards.
    const auto look = [&](int x, int y) {
        stage.frame();
        GLint surface = 0;
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &surface);
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        std::uint8_t shown[4];
        glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, shown);
        glBindFramebuffer(GL_FRAMEBUFFER, GLuint(surface));
        return std::pair(surface == 0, ccc3(shown[0], shown[1], shown[2]));
    };
    EXPECT_EQ(look(140, 10), std::pair(true, kRed));

    platform::Display::slide(0, 100);
    // The red quarter is 250 pixels high; moved up by 100 it covers y = 340. A shifted picture is
    // drawn to a surface first.
    EXPECT_EQ(look(140, 340), std::pair(false, kRed));
    platform::Display::slide(0, 0);
    EXPECT_EQ(look(140, 340), std::pair(true, ccBLACK));

    platform::Dialog::ask({"A question", "", {"Yes"}}, [](int) {});
    EXPECT_FALSE(look(140, 10).first);
    EXPECT_LT(look(140, 10).second.r, 200);
    platform::Dialog::press(0);
    EXPECT_EQ(look(140, 10), std::pair(true, kRed));

    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 150, 250);
    // At half the size the red ends at x = 75, between the two points looked at.
    EXPECT_EQ(look(70, 10), std::pair(false, kRed));
    EXPECT_EQ(look(80, 10), std::pair(false, ccBLACK));
}

TEST(GLView, surfaceHasTheFormatAskedFor) {
    ASSERT_TRUE(platform::Display::open("Surface", {60, 100}));
    // The bits are those of green, which has 6 in RGB565.
    for (const auto &[format, bits] : {std::pair(kEAGLColorFormatRGB565, 6), std::pair(kEAGLColorFormatRGBA8, 8)}) {
        const auto view = EAGLView::viewWithFrame({0, 0, 60, 100}, format, kDepth24Stencil8);
        ASSERT_TRUE(view);
        EXPECT_EQ(EAGLView::sharedEGLView(), view.get());
        GLint green = 0, depth = 0, stencil = 0;
        glGetIntegerv(GL_GREEN_BITS, &green);
        glGetIntegerv(GL_DEPTH_BITS, &depth);
        glGetIntegerv(GL_STENCIL_BITS, &stencil);
        EXPECT_THAT((std::vector{green, depth, stencil}), ElementsAre(bits, 24, 8));
        EXPECT_TRUE(view->convertPointFromViewToSurface({30, 50}).equals({30, 50}));
    }
    // Each view is gone at the end of its round, and the shared pointer with it.
    EXPECT_EQ(EAGLView::sharedEGLView(), nullptr);
    platform::Display::close();
}
