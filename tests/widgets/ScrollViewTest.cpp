/*
 * Moves a scroll view with touches and frames and checks where its content lies, which events the
 * view sends and what the button inside it hears. The place is that of the content's lower edge in
 * the view: -1000, which is 600 - 1600, shows the top and 0 the bottom. A drag leaves the finger
 * down until release, and the frames after that let the content glide, spring back or scroll by
 * itself. One listener gathers the events of view and button until a test takes them.
 */
#include "extensions/Studio/GUI/ScrollView.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;
using enum orvel2d::ui::ScrollViewEventType;

namespace {

using Events = std::vector<ScrollViewEventType>;

class Listening : public CCObject {
public:
    // Steps are kept out of the list because their number depends on the moves and frames, but
    // onEvent hears of them too.
    void onScroll(CCObject *, ScrollViewEventType event) {
        if (event != scrolling)
            events.push_back(event);
        if (onEvent)
            onEvent(event);
    }
    void onTouch(CCObject *, TouchEventType event) { touches.push_back(event); }
    // Hands over the events and empties the list, so the next look sees only what came since.
    Events take() { return std::exchange(events, {}); }

    Events events; // but for the steps
    std::vector<TouchEventType> touches;
    std::function<void(ScrollViewEventType)> onEvent;
};

// A view of 300 x 600 at (100, 100) with 1600 points of content, and a button at the top of it.
class ScrollViewTest : public testing::Test {
protected:
    ScrollViewTest() {
        view->setSize(CCSize(300, 600));
        view->setPosition(CCPoint(100, 100));
        view->setInnerContainerSize(CCSize(300, 1600));
        view->addEventListenerScrollView(listening, scrollviewevent_selector(Listening::onScroll));
        button->setSize(CCSize(100, 100));
        button->ignoreContentAdaptWithSize(false);
        // With the content at its top this puts the button's centre at (250, 600) on the stage,
        // 100 - 1000 + 1500 upwards. Tests that want to touch it start there.
        button->setPosition(CCPoint(150, 1500));
        button->setTouchEnabled(true);
        button->addTouchEventListener(listening, touchevent_selector(Listening::onTouch));
        view->addChild(button);
        group->addWidget(view);
        stage.show(group);
        stage.frame();
        // Drops whatever the setup has raised, so that a test counts only its own events.
        listening->take();
    }

    float y() const { return view->getInnerContainer()->getPosition().y; }
    // From a place without a widget, in steps of a frame each.
    void drag(const CCPoint &step, int steps) {
        const CCPoint start(150, 300);
        stage.touchBegan(start);
        for (int i = 1; i <= steps; ++i) {
            stage.frame();
            stage.touchMoved(start + step * float(i));
        }
        m_finger = start + step * float(steps);
    }
    void release() { stage.touchEnded(m_finger); }

    Stage stage;
    StrongRef<Listening> listening = StrongRef<Listening>::adopt(new Listening);
    StrongRef<TouchGroup> group = TouchGroup::create();
    StrongRef<ScrollView> view = ScrollView::create();
    StrongRef<Widget> button = Widget::create();

private:
    CCPoint m_finger;
};

TEST_F(ScrollViewTest, contentKeepsItsTopWhenItsSizeChanges) {
    EXPECT_EQ(y(), -1000);
    // The content never gets narrower than the view, so 100 becomes 300. Its top stays at the
    // view's top: 600 - 2000 = -1400.
    view->setInnerContainerSize(CCSize(100, 2000));
    EXPECT_EQ(y(), -1400);
    EXPECT_TRUE(view->getInnerContainerSize().equals(CCSize(300, 2000)));
    view->jumpToBottom();
    // Keeping the top in place would lift the lower edge to 400 and leave a gap, so the content
    // stays at 0.
    view->setInnerContainerSize(CCSize(300, 1600));
    EXPECT_EQ(y(), 0) << "no gap opens below";
    // A quarter of the way from -1000 to 0.
    view->jumpToPercentVertical(25);
    EXPECT_EQ(y(), -750);

    const StrongRef<ScrollView> kept = view;
    view->removeFromParent();
    group->addWidget(view);
    EXPECT_EQ(y(), -750) << "of the same size it stays where it was";
    // A new size of the view goes back to the top, 800 - 1600, although -750 would still be within
    // the ends.
    view->setSize(CCSize(300, 800));
    EXPECT_EQ(y(), -800);
    // A jump takes the place as given, even one past the end.
    view->jumpToDestination(CCPoint(0, 30));
    EXPECT_EQ(y(), 30);
}

TEST_F(ScrollViewTest, childrenAreInTheContent) {
    EXPECT_EQ(button->getWidgetParent(), view->getInnerContainer());
    EXPECT_EQ(view->getChildrenCount(), 1u);
    button->setName("button");
    EXPECT_EQ(view->getChildByName("button"), button);
    button->setSizeType(SizeType::percent);
    // Half of the view's 600, not of the content's 1600, which would give 800.
    button->setSizePercent(CCPoint(0.5f, 0.5f));
    button->updateSizeAndPosition();
    EXPECT_TRUE(button->getSize().equals(CCSize(150, 300))) << "of the view";

    view->setBounceEnabled(true);
    auto *copy = static_cast<ScrollView *>(view->clone());
    EXPECT_TRUE(copy->getInnerContainerSize().equals(CCSize(300, 1600)));
    EXPECT_TRUE(copy->isBounceEnabled());
    EXPECT_STREQ(static_cast<Widget *>(copy->getChildren()->objectAtIndex(0))->getName(), "button");
    view->removeAllChildren();
    EXPECT_EQ(view->getChildrenCount(), 0u);
    // The container itself is no child in this sense and has to survive, as later children go into
    // it.
    EXPECT_TRUE(view->getInnerContainer()->getParent());
}

TEST_F(ScrollViewTest, stopsAtItsEnds) {
    drag(CCPoint(5, -20), 2);
    EXPECT_EQ(y(), -1000);
    // Without bouncing the content does not move past its top, and each of the two moves reports
    // the end anew.
    EXPECT_THAT(listening->take(), ElementsAre(scrollToTop, scrollToTop));
    release();
    drag(CCPoint(5, 20), 5);
    EXPECT_NEAR(y(), -900, 1);
    // The view scrolls upwards and downwards only, so the 5 points sideways in each step are
    // ignored.
    EXPECT_EQ(view->getInnerContainer()->getPosition().x, 0);
    EXPECT_THAT(listening->take(), ElementsAre());
}

TEST_F(ScrollViewTest, glidesAfterTheFingerAndStopsUnderTheNext) {
    drag(CCPoint(0, 50), 6); // 300 points in a tenth of a second: as fast as it gets
    release();
    stage.frames(70);
    EXPECT_NEAR(y(), -700 + 500, 10);
    const float rest = y();
    stage.frames(10);
    EXPECT_EQ(y(), rest);

    view->jumpToTop();
    drag(CCPoint(0, 50), 6);
    release();
    stage.frames(5);
    // A finger put down during the glide stops it at once, and lifting it again without a move
    // must not bring back the old speed.
    stage.touchBegan(CCPoint(150, 300));
    const float stopped = y();
    EXPECT_GT(stopped, -700);
    stage.frames(5);
    EXPECT_EQ(y(), stopped);
    stage.touchEnded(CCPoint(150, 300));
    stage.frames(5);
    EXPECT_EQ(y(), stopped);
}

TEST_F(ScrollViewTest, restsOnWholeRows) {
    view->setRestsApart(200);
    // Each case starts where the one before came to rest. The first is let go at -900 and goes on
    // to -800; the second is slow, gets to -792 and falls back; the third is let go at -650 and
    // thrown as far as -200. Each rest is a multiple of 200.
    for (const auto &[step, steps, rest] : {std::tuple(10.f, 10, -800.f), {1.f, 8, -800.f}, {15.f, 10, -200.f}}) {
        drag(CCPoint(0, step), steps);
        release();
        stage.frames(120);
        EXPECT_EQ(y(), rest) << step;
    }
}

TEST_F(ScrollViewTest, springsBackFromPastItsEnds) {
    view->setBounceEnabled(true);
    // 300 points of pull move the content by only 200.
    drag(CCPoint(0, -30), 10);
    EXPECT_NEAR(y(), -1200, 1) << "by a third of the view";
    EXPECT_FALSE(listening->take().empty());
    release();
    EXPECT_THAT(listening->take(), ElementsAre(scrollToTop));
    // The way back is even and takes 13 frames: 6 of them cover half of it. The bounce is reported
    // at its end, not on release.
    stage.frames(6);
    EXPECT_NEAR(y(), -1100, 1);
    stage.frames(7);
    EXPECT_NEAR(y(), -1000, 0.01f);
    EXPECT_THAT(listening->take(), ElementsAre(bounceTop));

    view->setDirection(ScrollDirection::both);
    // Wider than the view, so that there is something to scroll sideways as well. The drag then
    // pulls past the left and the lower end at once, and both spring back together.
    view->setInnerContainerSize(CCSize(500, 1600));
    view->jumpToBottom();
    drag(CCPoint(20, 20), 5);
    release();
    stage.frames(15);
    EXPECT_TRUE(view->getInnerContainer()->getPosition().equals(CCPointZero));
    EXPECT_THAT(listening->take(), ElementsAre(scrollToBottom, scrollToLeft, bounceLeft, bounceBottom));
}

TEST_F(ScrollViewTest, takesOverTheTouchOfAChild) {
    const CCPoint place(250, 600);
    stage.touchBegan(place);
    // 4 points still belong to the button, 20 further down make the view take the touch over. The
    // button then hears cancelled, and the real end of the touch no longer reaches it.
    stage.touchMoved(place + CCPoint(0, 4));
    EXPECT_EQ(y(), -1000);
    stage.touchEnded(place + CCPoint(0, 4));
    using enum TouchEventType;
    EXPECT_THAT(std::exchange(listening->touches, {}), ElementsAre(began, moved, ended));

    stage.touchBegan(place);
    stage.touchMoved(place + CCPoint(0, 20));
    EXPECT_NEAR(y(), -980, 1) << "all the way from where it began";
    stage.touchEnded(place + CCPoint(0, 20));
    EXPECT_THAT(listening->touches, ElementsAre(began, moved, cancelled));
}

TEST_F(ScrollViewTest, aFingerThatStopsItPressesNothing) {
    using enum TouchEventType;
    // Asked anew for each touch, because the button moves along with the content.
    const auto place = [&] { return button->convertToWorldSpace(CCPointZero); };
    const auto expectNothingPressed = [&](const char *how) {
        EXPECT_TRUE(view->hitTest(place())) << how;
        stage.touchBegan(place());
        stage.touchMoved(place() + CCPoint(2, 0));
        stage.touchEnded(place());
        // The touch that stops the content must not count as a press: the button hears neither
        // began nor ended. Once the content rests, a tap works again.
        EXPECT_THAT(std::exchange(listening->touches, {}), ElementsAre(moved, cancelled)) << how;
        stage.frames(30);
        stage.tap(place());
        EXPECT_THAT(std::exchange(listening->touches, {}), ElementsAre(began, ended)) << how;
    };
    view->jumpToDestination(CCPoint(0, -1000 + 200));
    view->setInnerContainerSize(CCSize(300, 3000));
    // At the top the button's centre is at 100 - 2400 + 2300 = 0 on the stage, below the view. The
    // drag of 200 brings it into the view while the content is still moving.
    button->setPosition(CCPoint(150, 2300));
    view->jumpToTop();
    drag(CCPoint(0, 20), 10);
    release();
    stage.frames(5);
    expectNothingPressed("thrown");

    view->setBounceEnabled(true);
    button->setPosition(CCPoint(150, 2900));
    view->jumpToTop();
    drag(CCPoint(0, -20), 8);
    release();
    stage.frames(5);
    expectNothingPressed("springing back");

    view->startAutoScrollChildrenWithDestination(CCPoint(0, -2300), 0.5f, true);
    stage.frames(5);
    stage.tap(place());
    EXPECT_THAT(listening->touches, ElementsAre(began, ended)) << "moved by its screen, not by a finger";
}

TEST_F(ScrollViewTest, followsTheLastFingerOnly) {
    const CCPoint first(150, 300), second(250, 600);
    stage.touchBegan(first, 0);
    stage.frames(3);
    stage.touchMoved(first + CCPoint(0, 50), 0);
    EXPECT_NEAR(y(), -950, 1);
    stage.touchBegan(second, 1); // on the button
    // From the moment the second finger is down, the moves of the first one count for nothing.
    stage.touchMoved(first + CCPoint(0, 200), 0);
    EXPECT_NEAR(y(), -950, 1);
    stage.touchMoved(second + CCPoint(0, 30), 1);
    EXPECT_NEAR(y(), -920, 1);
    stage.frames(3);
    stage.touchEnded(first, 0);
    stage.frames(3);
    // The fingers began 300 points apart. Taken for a movement, that distance would throw the
    // content much further than the second finger's 30 points do.
    EXPECT_LT(y(), -850) << "flung by the second finger, not by the way between both";
    stage.touchEnded(second, 1);
}

TEST_F(ScrollViewTest, scrollsToADestination) {
    view->startAutoScrollChildrenWithDestination(CCPoint(0, -400), 0.5f, true);
    // 15 frames are half of the half second. Slowing down, the content has then gone 450 of its
    // 600 points; at the even speed further down it has gone 150 of 300.
    stage.frames(15);
    EXPECT_NEAR(y(), -550, 1) << "three quarters of the way in half of the time";
    stage.frames(17);
    EXPECT_NEAR(y(), -400, 1);
    view->startAutoScrollChildrenWithDestination(CCPoint(0, -700), 0.5f, false);
    stage.frames(15);
    EXPECT_NEAR(y(), -550, 1);
    stage.frames(17);
    EXPECT_EQ(y(), -700);
    // Without any time it is there at once, before the next frame.
    view->startAutoScrollChildrenWithDestination(CCPoint(0, -100), 0, true);
    EXPECT_EQ(y(), -100);
}

TEST_F(ScrollViewTest, listenersMayCloseTheScreenAtAnyStep) {
    view->setBounceEnabled(true);
    for (const ScrollViewEventType when : {scrolling, scrollToTop, bounceTop}) {
        StrongRef<ScrollView> copy = static_cast<ScrollView *>(view->clone());
        copy->addEventListenerScrollView(listening, scrollviewevent_selector(Listening::onScroll));
        group->clear();
        group->addWidget(copy);
        ScrollView *shown = copy;
        // Gives up the test's own hold on the view, so that taking it off the group may destroy it
        // while it is still sending the event.
        copy = nullptr;
        bool closed = false;
        listening->onEvent = [&](ScrollViewEventType event) {
            // Only the first matching event closes the screen, since the view may be gone after
            // that. The event is compared first, so others leave closed as it is.
            if (event == when && !std::exchange(closed, true))
                shown->removeFromParent();
        };
        const CCPoint onButton(250, 600);
        stage.touchBegan(onButton);
        // Pulling down at the top goes past the end, which brings steps during the drag, the end
        // of the content, and the bounce within the 20 frames. The touches after the closing go on
        // as if the view were still there.
        stage.touchMoved(onButton - CCPoint(0, 60));
        stage.frame();
        stage.touchEnded(onButton - CCPoint(0, 60));
        stage.frames(20);
        EXPECT_TRUE(closed);
    }
}

} // namespace
