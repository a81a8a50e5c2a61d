/*
 * Checks which widget a touch reaches and how the touch ends when widgets, screens or groups
 * change midway. A WidgetScreen holds named widgets and appends name and phase to an Events list
 * whenever one of their handlers is called; its react hook then runs a test's code from inside
 * that handler. Tests send touches through the stage and compare the list. A plain screen pointer
 * is good only as long as the scene or the test holds the screen.
 */
#include "tests/widgets/WidgetScreen.h"

#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/CheckBox.h"
#include "extensions/Studio/GUI/ScrollView.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TouchGroupTest : public testing::Test {
protected:
    Stage stage;
    // Stands before the screen, which keeps a reference to this list and appends to it.
    WidgetScreen::Events events;
    WidgetScreen *screen = WidgetScreen::show(stage, events);

    // The first point begins the touch, each later one is a move, and the last is also where it is
    // released, so three points give two moves. At least one point is needed.
    void drag(std::initializer_list<CCPoint> way) {
        stage.touchBegan(*way.begin());
        for (const CCPoint &point : std::span(way).subspan(1))
            stage.touchMoved(point);
        stage.touchEnded(std::data(way)[way.size() - 1]);
    }
};

} // namespace

TEST_F(TouchGroupTest, givesATouchToTheFrontmostWidgetUnderIt) {
    screen->add("below", CCRect(100, 100, 200, 100));
    Widget *above = screen->add("above", CCRect(200, 100, 200, 100));
    screen->add("inner", CCRect(150, 0, 50, 100), above);

    // The boxes span x 100 to 300, 200 to 400 and, inside the second, 350 to 400. At 250 the later
    // sibling wins, at 360 the child wins over its parent, and 401 is just outside.
    const std::pair<CCPoint, std::vector<std::string>> cases[] = {
        {{150, 150}, {"below began", "below ended"}},
        {{250, 150}, {"above began", "above ended"}},
        {{360, 150}, {"inner began", "inner ended"}},
        {{401, 150}, {}},
    };
    for (const auto &[point, expected] : cases) {
        events.clear();
        stage.tap(point);
        EXPECT_EQ(events, expected) << point.x;
    }

    events.clear();
    above->setVisible(false);
    stage.tap({250, 150});
    EXPECT_THAT(events, ElementsAre("above began", "above ended")) << "out of sight is not out of reach";

    events.clear();
    // Disabling, unlike hiding, takes a widget out of play together with its children: 250 now
    // falls through to the one below, and 390, in the inner one, reaches nobody.
    above->setEnabled(false);
    stage.tap({250, 150});
    stage.tap({390, 150});
    EXPECT_THAT(events, ElementsAre("below began", "below ended"));
}

TEST_F(TouchGroupTest, endsATouchByWhereItIsReleased) {
    Widget *button = screen->add("button", CCRect(100, 100, 100, 100));
    drag({{150, 150}, {250, 150}, {300, 150}});
    EXPECT_THAT(events, ElementsAre("button began", "button moved", "button moved", "button cancelled"));
    EXPECT_NEAR(button->getTouchEndPos().x, 300, 0.5);
    // The finger went from x 150 to 300, so the distance of 150 lies between the two limits.
    EXPECT_TRUE(button->isTouchMovedFurtherThan(149));
    EXPECT_FALSE(button->isTouchMovedFurtherThan(151));

    events.clear();
    // The finger leaves through the top and comes back. Only the place of release decides, so the
    // touch ends and is not cancelled.
    drag({{150, 150}, {150, 250}, {150, 160}});
    EXPECT_THAT(events, ElementsAre("button began", "button moved", "button moved", "button ended"));
    EXPECT_FALSE(button->isTouchMovedFurtherThan(1)) << "only sideways counts";

    events.clear();
    stage.touchBegan({150, 150});
    stage.touchCancelled({150, 150});
    EXPECT_THAT(events, ElementsAre("button began", "button cancelled"));
}

TEST_F(TouchGroupTest, reachesNothingOutsideAClippingParent) {
    auto *outer = screen->add<Layout>("outer", CCRect(100, 100, 200, 200));
    auto *inner = screen->add<Layout>("inner", CCRect(100, 0, 200, 200), outer);
    // The button spans x 0 to 600 and lies under all three taps, but the two layouts share only x
    // 200 to 300, so it can be reached at 250 alone.
    screen->add("button", CCRect(-200, -200, 600, 600), inner);
    for (Layout *layout : {outer, inner}) {
        // Otherwise the layouts could take the touches themselves and add their own events.
        layout->setTouchEnabled(false);
        layout->setClippingEnabled(true);
    }
    stage.tap({150, 150}); // in the outer one only
    stage.tap({350, 150}); // in the inner one only
    EXPECT_THAT(events, IsEmpty());
    stage.tap({250, 150});
    EXPECT_THAT(events, ElementsAre("button began", "button ended"));
}

TEST_F(TouchGroupTest, swallowsWhatItHits) {
    WidgetScreen::Events behind;
    // The first screen is removed and built again after the one behind, since a later screen lies
    // in front.
    screen->removeFromParent();
    WidgetScreen::show(stage, behind)->add("behind", CCRect(0, 0, 768, 1280));
    screen = WidgetScreen::show(stage, events);
    screen->add("button", CCRect(100, 100, 100, 100));
    stage.tap({150, 150});
    EXPECT_THAT(behind, IsEmpty());
    stage.tap({250, 250});
    EXPECT_THAT(behind, ElementsAre("behind began", "behind ended"));
    EXPECT_THAT(events, ElementsAre("button began", "button ended"));
}

TEST_F(TouchGroupTest, lendsItsWidgetsToAllFingers) {
    screen->add("one", CCRect(100, 100, 100, 100));
    screen->add("two", CCRect(300, 100, 100, 100));
    // The two touches overlap in time, so each release has to find the widget of its own finger.
    stage.touchBegan({150, 150}, 1);
    stage.touchBegan({350, 150}, 2);
    stage.touchEnded({150, 150}, 1);
    stage.touchEnded({350, 150}, 2);
    EXPECT_THAT(events, ElementsAre("one began", "two began", "one ended", "two ended"));
}

TEST_F(TouchGroupTest, cancelsTheTouchesOfWhoLeavesTheScene) {
    Widget *button = screen->add("button", CCRect(100, 100, 100, 100));
    // Keeps the screen alive outside the scene, so that it can be shown again.
    const StrongRef<CCNode> kept = screen;

    stage.touchBegan({150, 150});
    screen->removeFromParentAndCleanup(false);
    EXPECT_THAT(events, ElementsAre("button began", "button cancelled"));
    stage.touchEnded({150, 150});
    stage.show(screen);
    stage.tap({250, 250});
    EXPECT_EQ(events.size(), 2u) << "an old touch was ended by a new one";
    stage.tap({150, 150});
    EXPECT_EQ(events.size(), 4u);

    events.clear();
    stage.touchBegan({150, 150});
    // Now the button goes alone while its screen stays, and the move and release that follow must
    // not reach it.
    button->removeFromParent();
    stage.touchMoved({160, 150});
    stage.touchEnded({160, 150});
    EXPECT_THAT(events, ElementsAre("button began", "button cancelled"));
}

TEST_F(TouchGroupTest, cancelsItsTouchesWhenSwitchedOff) {
    screen->add("button", CCRect(100, 100, 100, 100));
    for (const bool byItsHandler : {false, true}) {
        events.clear();
        // In the second round the handler switches the group off during the began event, and once
        // more during the cancelled one that follows; the list must still hold just these two
        // entries.
        if (byItsHandler)
            screen->react = [&](Widget *, TouchEventType) { screen->group->setTouchEnabled(false); };
        stage.touchBegan({150, 150});
        screen->group->setTouchEnabled(false);
        stage.touchEnded({150, 150});
        screen->group->setTouchEnabled(true);
        stage.tap({500, 500});
        EXPECT_THAT(events, ElementsAre("button began", "button cancelled")) << byItsHandler;
    }
}

TEST_F(TouchGroupTest, takesNoTouchOnceAnEarlierHandlerHasRemovedIt) {
    struct Closing : CCLayer {
        void registerWithTouchDispatcher() override {
            // The priority of -1 lets this layer hear the touch before the screen's group, and
            // false lets the touch go on, so the group's turn comes when its screen has just been
            // removed.
            CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, -1, false);
        }
        bool ccTouchBegan(CCTouch *, CCEvent *) override {
            behind->removeFromParent();
            return true;
        }
        CCNode *behind = nullptr;
    };
    screen->add("button", CCRect(100, 100, 100, 100));
    auto *front = createObject<Closing>();
    front->behind = screen;
    front->setTouchEnabled(true);
    stage.show(front);
    stage.frame();
    stage.tap({150, 150});
    EXPECT_THAT(events, IsEmpty());
}

TEST_F(TouchGroupTest, aScrollViewHearsTheReleaseOfAChildThatIsGone) {
    auto *view = screen->add<ScrollView>("view", CCRect(0, 0, 300, 600));
    view->setInnerContainerSize(CCSize(300, 1000));
    view->setBounceEnabled(true);
    // The row with the touched box goes either as the touch begins or as it ends. The view must
    // learn of the release both ways, or it would stay 100 past its end.
    for (const TouchEventType last : {TouchEventType::began, TouchEventType::ended}) {
        auto *row = screen->add<Layout>("row", CCRect(0, 0, 300, 1000), view);
        screen->add<CheckBox>("box", CCRect(0, 0, 300, 1000), row);
        screen->react = [=](Widget *, TouchEventType event) {
            if (event == last)
                row->removeFromParent();
        };
        view->jumpToDestination(CCPoint(0, 100)); // past its end, as in a bounce
        stage.tap({150, 300});
        stage.frames(20);
        EXPECT_NEAR(view->getInnerContainer()->getPositionY(), 0, 0.1) << int(last);
    }
}

// Handlers close what they belong to all the time; then everything that they were called from must still be there.
class ClosingHandler : public testing::TestWithParam<std::tuple<std::string, TouchEventType>> {};

TEST_P(ClosingHandler, endsTheTouch) {
    const auto &[what, phase] = GetParam();
    Stage stage;
    WidgetScreen::Events events, behind;
    WidgetScreen::show(stage, behind)->add("behind", CCRect(0, 0, 768, 1280));
    {
        WidgetScreen *screen = WidgetScreen::show(stage, events);
        auto *row = screen->add<Layout>("row", CCRect(50, 50, 300, 300));
        screen->add("button", CCRect(50, 50, 100, 100), row);
        screen->add("neighbour", CCRect(200, 50, 50, 100), row);
        // The pointers are captured by value, since the locals of this block are gone when the
        // touch comes.
        screen->react = [=](Widget *, TouchEventType event) {
            if (event != phase)
                return;
            if (what == "button")
                row->getChildByName("button")->removeFromParent();
            else if (what == "row")
                row->removeFromParent();
            else if (what == "everything in the row")
                row->removeAllChildren();
            else if (what == "everything")
                screen->group->clear();
            else if (what == "screen")
                screen->removeFromParent();
            else if (what == "scene")
                screen->getParent()->removeAllChildren();
        };
    }
    stage.frame(); // only the scene keeps the screen now
    stage.touchBegan({150, 150});
    stage.touchMoved({160, 150});
    stage.touchEnded({160, 150});
    stage.frame();

    const std::vector<std::string> heard[] = {
        {"button began"},
        {"button began", "button moved", "button cancelled"}, // leaving cancels what is still down
        {"button began", "button moved", "button ended"},
    };
    // The phase serves as the index: began is 0, moved 1 and ended 2. A button removed during
    // began hears nothing more, not even a cancel.
    EXPECT_EQ(events, heard[static_cast<int>(phase)]);
    EXPECT_THAT(behind, IsEmpty());
    // This point lies outside the row, so the screen behind gets a began and an ended, unless it
    // went with the scene. A touch still held by the group would show here.
    stage.tap({600, 600});
    EXPECT_EQ(behind.size(), what == "scene" ? 0u : 2u);
}

// GoogleTest takes only letters, digits and underscores in these names, so "everything in the row"
// with moved becomes everything_in_the_row_moved.
static std::string nameOf(const testing::TestParamInfo<ClosingHandler::ParamType> &info) {
    constexpr const char *kPhases[] = {"_began", "_moved", "_ended"};
    std::string name = std::get<0>(info.param) + kPhases[static_cast<int>(std::get<1>(info.param))];
    std::ranges::replace(name, ' ', '_');
    return name;
}

INSTANTIATE_TEST_SUITE_P(
    Closing, ClosingHandler,
    testing::Combine(testing::Values("button", "row", "everything in the row", "everything", "screen", "scene"),
                     testing::Values(TouchEventType::began, TouchEventType::moved, TouchEventType::ended)),
    nameOf);

// A list hears of a touch on its row before the row's own handler does.
TEST_F(TouchGroupTest, keepsAHandlerWhoseScreenIsClosedByTheReportToItsParent) {
    struct Closing : Layout {
        static Closing *create() { return createObject<Closing>(); }
        // If the screen goes during moved, the row hears cancelled in place of the move; if it
        // goes during ended, the row still hears its ended.
        void interceptTouchEvent(TouchEventType phase, Widget *, const CCPoint &) override {
            if (phase == last)
                screen->removeFromParent();
        }
        CCNode *screen = nullptr;
        TouchEventType last{};
    };
    const std::pair<TouchEventType, std::vector<std::string>> cases[] = {
        {TouchEventType::moved, {"row began", "row cancelled"}},
        {TouchEventType::ended, {"row began", "row moved", "row ended"}},
    };
    for (const auto &[last, expected] : cases) {
        events.clear();
        auto *list = screen->add<Closing>("list", CCRect(0, 0, 500, 500));
        list->screen = screen;
        list->last = last;
        screen->add("row", CCRect(100, 100, 100, 100), list);
        // After this frame only the scene keeps the screen, so its removal in the middle of the
        // drag can free it.
        stage.frame();
        drag({{150, 150}, {160, 150}});
        EXPECT_EQ(events, expected);
        EXPECT_EQ(stage.scene()->getChildrenCount(), 0u);
        screen = WidgetScreen::show(stage, events);
    }
}
