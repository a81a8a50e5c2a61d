/*
 * Plays touches and frames to a CCScrollView and checks how far its content has moved and what
 * gets drawn. The vertical offset runs from -1400, where the top shows, to 0, where the bottom
 * shows; pulling a finger up raises it. pull() leaves the finger down, so a test has to end the
 * touch itself, and whether the view then coasts depends on what happened before the release. The
 * fixture is also the view's delegate: it counts the reports and can run one action in the middle
 * of one.
 */
#include "extensions/controls/CCScrollView.h"

#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCScene.h"
#include "tests/support/Stage.h"

#include <GLES2/gl2.h>
#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// autorelease() gives up the reference from new, so the layer lives on only if a parent takes it
// before the pool is emptied.
CCLayerColor *colored(const ccColor4B &color, float width, float height) {
    auto *layer = new CCLayerColor;
    layer->initWithColor(color, width, height);
    layer->autorelease();
    return layer;
}

// A view of 400 x 600 at (100, 100) that shows the top of 2000 points, the lower half of them red, the upper blue.
class CCScrollViewTest : public testing::Test, protected CCScrollViewDelegate {
protected:
    CCScrollViewTest() {
        view->autorelease();
        view->initWithViewSize(CCSize(400, 600), nullptr);
        view->setPosition(CCPoint(100, 100));
        view->setContentSize(CCSize(400, 2000));
        view->setDirection(kCCScrollViewDirectionVertical);
        view->addChild(colored(ccc4(255, 0, 0, 255), 400, 1000));
        CCNode *upper = colored(ccc4(0, 0, 255, 255), 400, 1000);
        view->addChild(upper);
        upper->setPosition(CCPoint(0, 1000));
        // The smallest offset is 600 - 2000 = -1400. It is set before the delegate, so that this
        // placement isn't counted as a report.
        view->setContentOffset(view->minContainerOffset());
        view->setDelegate(this);
        stage.show(view);
        stage.frame();
    }

    void scrollViewDidScroll(CCScrollView *) override {
        ++reports;
        // The action is taken out before it runs, so a further report that it causes can't start
        // it again, and it may set a new one.
        if (const auto act = std::exchange(onScroll, nullptr))
            act();
    }
    void scrollViewDidZoom(CCScrollView *) override {}

    float offset() const { return std::round(view->getContentOffset().y); } // touches are a little off
    // Pulls a finger up in steps, one a frame, and leaves it down.
    void pull(float step, int steps, int finger = 0) {
        stage.touchBegan(CCPoint(300, 200), finger);
        for (int i = 1; i <= steps; ++i) {
            stage.touchMoved(CCPoint(300, 200 + step * float(i)), finger);
            stage.frame();
        }
    }
    // The finger leaves at (300, 300) wherever the pull ended; the expected offsets count only the
    // moves.
    void release(int finger = 0) { stage.touchEnded(CCPoint(300, 300), finger); }

    Stage stage;
    CCScrollView *view = new CCScrollView;
    int reports = 0;
    std::function<void()> onScroll; // once
};

TEST_F(CCScrollViewTest, followsTheFingerAndCoasts) {
    EXPECT_EQ(offset(), -1400);
    pull(6, 1);
    release();
    stage.frames(10);
    EXPECT_EQ(offset(), -1400) << "a tap may go so far";

    pull(20, 5);
    // Four of the five steps count: -1400 + 4 x 20 = -1320.
    EXPECT_EQ(offset(), -1320) << "the step that begins the drag is left out";
    release();
    stage.frames(2); // the first starts the clock
    EXPECT_EQ(offset(), -1300);
    stage.frames(120);
    // Steps that begin at 20 and each lose a twentieth add up to 20 / 0.05 = 400, so the list
    // comes to rest near -920.
    EXPECT_NEAR(offset(), -1320 + 20 / 0.05, 25);
    const float rest = offset();
    const int told = reports;
    stage.frames(10);
    EXPECT_EQ(offset(), rest);
    EXPECT_EQ(reports, told);

    // So does a list that stops at its ends, though it can't move to the side at all.
    view->setBounceable(false);
    view->setContentOffset(CCPoint(0, -1400));
    pull(20, 5);
    release();
    stage.frames(120);
    EXPECT_NEAR(offset(), -1320 + 20 / 0.05, 25);
}

TEST_F(CCScrollViewTest, staysWhereAFingerHasHeldIt) {
    pull(20, 5);
    // The finger lies still for 30 frames, which uses up the speed of the pull; a release right
    // after the pull would coast.
    stage.frames(30);
    const float held = offset();
    release();
    EXPECT_FALSE(view->isMoving());
    stage.frames(30);
    EXPECT_EQ(offset(), held);
}

TEST_F(CCScrollViewTest, comesBackFromPastItsEnds) {
    view->setContentOffset(CCPoint(0, -100));
    // Five of the six steps count: -100 + 5 x 50 = 150, beyond the end at 0.
    pull(50, 6);
    EXPECT_NEAR(offset(), 150, 1) << "the finger may pull it on";
    release();
    stage.frames(30);
    EXPECT_EQ(offset(), 0);

    // Flung past the end, and stopped there by a tap.
    view->setContentOffset(CCPoint(0, -100));
    // Ends at -100 + 2 x 40 = -20. The second frame after the release carries it on by about 40
    // and so past 0.
    pull(40, 3);
    release();
    stage.frames(2);
    EXPECT_GT(offset(), 0);
    stage.touchBegan(CCPoint(300, 300));
    stage.frames(20);
    const float stopped = offset();
    // As long as the finger is down, the list neither coasts on nor returns.
    EXPECT_GT(stopped, 0);
    release();
    stage.frames(20);
    EXPECT_EQ(offset(), 0);

    // Held past its end while the game went to another screen and back.
    const StrongRef<CCScrollView> kept = view;
    pull(50, 6);
    view->removeFromParentAndCleanup(false);
    // This release happens while the view is off the stage. Back on it, the view still has to find
    // its way to the end.
    release();
    stage.show(view);
    stage.frames(20);
    EXPECT_EQ(offset(), 0);

    // Switched off while it is held there.
    pull(50, 6);
    view->setTouchEnabled(false);
    // The list returns without waiting for the finger, which is lifted only afterwards.
    stage.frames(20);
    EXPECT_EQ(offset(), 0);
    release();
    view->setTouchEnabled(true);

    view->setBounceable(false);
    pull(50, 6);
    EXPECT_EQ(offset(), 0);
    stage.touchCancelled(CCPoint(300, 300));

    // A short row that can't be pulled stands at the right from the beginning.
    view->setDirection(kCCScrollViewDirectionHorizontal);
    view->setContentSize(CCSize(150, 600));
    view->setContentOffset(CCPointZero);
    // The offset was set to 0, but a row of 150 in a window of 400 belongs at 400 - 150 = 250.
    // After the tap it settles there.
    stage.tap(CCPoint(300, 300));
    stage.frames(20);
    EXPECT_EQ(view->getContentOffset().x, 250);
}

TEST_F(CCScrollViewTest, animatedChangesReportEachFrame) {
    reports = 0;
    view->setContentOffset(CCPoint(0, -1000), true);
    view->setContentOffsetInDuration(CCPoint(0, -500), 0.5f); // takes the place of the first
    stage.frames(15);
    // Half of the way from -1400 to -500, as 15 frames are about half of the 0.5 seconds. The
    // tolerance of 60 is some two frames of movement.
    EXPECT_NEAR(offset(), -950, 60);
    EXPECT_GE(reports, 14);
    stage.frames(20);
    EXPECT_EQ(offset(), -500);
}

TEST_F(CCScrollViewTest, secondFingerEndsTheScrollingUntilAllHaveLeft) {
    stage.touchBegan(CCPoint(300, 200), 0);
    stage.touchBegan(CCPoint(300, 200), 1); // in one place: no length to compare with
    stage.touchMoved(CCPoint(300, 400), 1);
    stage.touchMoved(CCPoint(300, 600), 1);
    EXPECT_EQ(view->getZoomScale(), 1);
    stage.touchEnded(CCPoint(300, 600), 1);
    // The first finger is still down, but after a second one it no longer scrolls.
    stage.touchMoved(CCPoint(300, 400), 0);
    EXPECT_EQ(offset(), -1400);
    release();
    pull(20, 5);
    EXPECT_EQ(offset(), -1320);
    stage.touchBegan(CCPoint(300, 600), 1); // too late
    stage.touchMoved(CCPoint(300, 400), 0);
    // The drag had begun before the second finger came, so the first goes on: from 300 to 400 is
    // 100 more than -1320.
    EXPECT_EQ(offset(), -1220);
    release();
    stage.touchEnded(CCPoint(300, 600), 1);
}

TEST_F(CCScrollViewTest, forgetsTouchesThatEndUnseen) {
    pull(20, 3);
    view->setVisible(false);
    release();
    view->setVisible(true);
    pull(20, 3);
    // Each pull adds two steps of 20. A finger still remembered from before would make the new one
    // a second finger, and nothing would scroll.
    EXPECT_EQ(offset(), -1320);

    const StrongRef<CCScrollView> kept = view;
    view->removeFromParentAndCleanup(false);
    release();
    stage.show(view);
    pull(20, 3);
    EXPECT_EQ(offset(), -1280);
    release();
}

TEST_F(CCScrollViewTest, survivesADelegateThatClosesTheScreen) {
    const StrongRef<CCScrollView> kept = view;
    for (const bool coasting : {false, true}) {
        if (!view->getParent())
            stage.show(view);
        const auto close = [this] { view->removeFromParent(); };
        // In the first round the view is closed by a report during the drag, in the second by one
        // while it coasts.
        if (!coasting)
            onScroll = close;
        pull(20, 3);
        onScroll = close;
        release();
        stage.frames(3);
        EXPECT_FALSE(view->isRunning());
        // An action that didn't get to run must not reach into the next round.
        onScroll = nullptr;
        stage.frames(3);
    }
}

TEST_F(CCScrollViewTest, drawsOnlyInsideItsWindowAndItsParents) {
    auto *inner = new CCScrollView;
    inner->autorelease();
    inner->initWithViewSize(CCSize(300, 300), nullptr);
    inner->addChild(colored(ccc4(0, 255, 0, 255), 300, 300));
    view->addChild(inner);
    // On the stage the inner view begins at (300, 600) and would reach to (600, 900). The outer
    // window ends at (500, 700), so only 200 x 100 of the green may show.
    inner->setPosition(CCPoint(200, 1900)); // reaches out at the right and at the top
    stage.frame();
    EXPECT_EQ(stage.pixel(110, 690), ccc3(0, 0, 255));
    EXPECT_EQ(stage.pixel(490, 690), ccc3(0, 255, 0));
    EXPECT_EQ(stage.pixel(490, 590), ccc3(0, 0, 255));
    EXPECT_EQ(stage.pixel(510, 690), ccBLACK);
    EXPECT_EQ(stage.pixel(490, 710), ccBLACK);
    EXPECT_EQ(stage.pixel(110, 90), ccBLACK);
    view->setAnchorPoint(CCPointZero);
    view->setScale(0.5f);
    stage.frame();
    // At half size the window spans 100 to 300 across and 100 to 400 upwards, and the clipping has
    // to shrink with it.
    EXPECT_EQ(stage.pixel(290, 390), ccc3(0, 255, 0));
    EXPECT_EQ(stage.pixel(310, 390), ccBLACK);
}

// On a screen whose pixels are no whole points.
TEST(CCScrollViewClipping, leavesItsParentsWindowAsItWas) {
    const Stage stage(600, 1000);
    const StrongRef<CCScrollView> view = StrongRef<CCScrollView>::adopt(new CCScrollView);
    view->init();
    glEnable(GL_SCISSOR_TEST);
    // Stands for the window of a parent, in pixels. Odd numbers would come back changed if they
    // were turned into points and rounded on the way.
    glScissor(53, 59, 105, 117);
    view->visit();
    GLint box[4];
    glGetIntegerv(GL_SCISSOR_BOX, box);
    EXPECT_THAT(box, testing::ElementsAre(53, 59, 105, 117));
    EXPECT_TRUE(glIsEnabled(GL_SCISSOR_TEST));
    // The scissor test is a state of the GL context and would otherwise cut off what is drawn
    // later.
    glDisable(GL_SCISSOR_TEST);
}

} // namespace
