/*
 * Plays touches on a view of three pages and checks where the pages lie, which one is current and
 * how many turns are reported. Places are counted from the view's left edge, so the shown page is
 * at 0 and its neighbours one page width away. A drag leaves the finger on the screen until
 * release or a cancelled touch, and the pages then need frames to slide into place. One listener
 * hears both the view and the buttons on its pages.
 */
#include "extensions/Studio/GUI/PageView.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;

namespace {

class Listening : public CCObject {
public:
    void onTurn(CCObject *, PageViewEventType) { ++turns; }
    void onTouch(CCObject *, TouchEventType event) { touches.push_back(event); }
    int turns = 0;
    std::vector<TouchEventType> touches;
};

// Three pages of 400 x 300, the middle one shown, each with a button over its left half.
class PageViewTest : public testing::Test {
protected:
    // The view covers 100 to 500 across and 100 to 400 upwards on the stage, so the buttons of the
    // shown page reach from 100 to 300. The jump to the middle page must not count as a turn,
    // since the tests expect to find the counter at 0.
    PageViewTest() {
        view->setSize(CCSize(400, 300));
        view->setPosition(CCPoint(100, 100));
        view->addEventListenerPageView(listening, pageviewevent_selector(Listening::onTurn));
        for (int i = 0; i < 3; ++i) {
            Layout *page = Layout::create();
            Widget *button = Widget::create();
            button->ignoreContentAdaptWithSize(false);
            button->setSize(CCSize(200, 300));
            button->setPosition(CCPoint(100, 150));
            button->setTouchEnabled(true);
            button->addTouchEventListener(listening, touchevent_selector(Listening::onTouch));
            page->addChild(button);
            view->addPage(page);
        }
        group->addWidget(view);
        stage.show(group);
        view->jumpToPage(1);
        stage.frame();
    }

    // Rounded, because the places are floats and are compared as whole numbers, also in the middle
    // of a slide.
    std::vector<int> places() const {
        std::vector<int> result;
        for (const Layout *page : view->getPages()->as<Layout>())
            result.push_back(int(std::round(page->getPosition().x)));
        return result;
    }
    // Starts on the right half of the page unless told otherwise, clear of the button. The way is
    // gone in two equal moves, and the finger stays down, so a test can look at the pages before
    // it calls release.
    void drag(const CCPoint &way, const CCPoint &from = CCPoint(400, 200)) {
        stage.touchBegan(from);
        stage.touchMoved(from + way * 0.5f);
        stage.touchMoved(from + way);
        m_finger = from + way;
    }
    void release() { stage.touchEnded(m_finger); }

    Stage stage;
    StrongRef<Listening> listening = StrongRef<Listening>::adopt(new Listening);
    StrongRef<TouchGroup> group = TouchGroup::create();
    StrongRef<PageView> view = PageView::create();

private:
    CCPoint m_finger;
};

TEST_F(PageViewTest, pagesFollowTheFingerAndTurnWhenDraggedFarEnough) {
    EXPECT_THAT(places(), ElementsAre(-400, 0, 400));
    // 90 of 400 points is too little to turn and 110 further down is enough, so the limit lies
    // between them.
    drag(CCPoint(-90, 0));
    EXPECT_THAT(places(), ElementsAre(-490, -90, 310));
    release();
    // The way back is even: 6 frames cover 45 of the 90 points, and 7 more cover the rest.
    stage.frames(6);
    EXPECT_THAT(places(), ElementsAre(-445, -45, 355));
    stage.frames(7);
    EXPECT_THAT(places(), ElementsAre(-400, 0, 400));
    EXPECT_EQ(listening->turns, 1) << "back again";

    drag(CCPoint(-110, 0));
    release();
    // The index changes on release, before the pages have slid there.
    EXPECT_EQ(view->getCurPageIndex(), 2);
    stage.frames(13);
    EXPECT_THAT(places(), ElementsAre(-800, -400, 0));
    EXPECT_EQ(listening->turns, 2);
    drag(CCPoint(-150, 0));
    EXPECT_THAT(places(), ElementsAre(-800, -400, 0)) << "nothing behind the last page";
    release();
    stage.frame();
    // Pulling at the last page moves nothing, yet letting go still reports a turn.
    EXPECT_EQ(listening->turns, 3);
}

TEST_F(PageViewTest, takesOverAChildsTouchThatGoesSideways) {
    using enum TouchEventType;
    const CCPoint onButton(200, 200);
    // Only 4 points sideways against 80 upwards: the button keeps the whole touch.
    drag(CCPoint(4, 80), onButton);
    release();
    EXPECT_THAT(std::exchange(listening->touches, {}), ElementsAre(began, moved, moved, ended));
    drag(CCPoint(60, 0), onButton);
    // The view takes the touch over without losing any of the 60 points.
    EXPECT_THAT(places(), ElementsAre(-340, 60, 460));
    // A cancelled touch must settle the pages just as a released one does.
    stage.touchCancelled(onButton);
    stage.frames(13);
    EXPECT_THAT(places(), ElementsAre(-400, 0, 400)) << "not left half way";
    EXPECT_EQ(listening->touches.back(), cancelled);
}

TEST_F(PageViewTest, pagesComeAndGo) {
    Layout *page = Layout::create();
    view->insertPage(page, 0);
    // A page that is already in the view and a null page are both ignored, so three pages become
    // five, not seven. The page at index 1 still lies at 0.
    view->insertPage(page, 0);
    view->insertPage(nullptr, 0);
    view->addPage(Layout::create());
    EXPECT_TRUE(page->getSize().equals(CCSize(400, 300)));
    EXPECT_THAT(places(), ElementsAre(-400, 0, 400, 800, 1200));
    EXPECT_EQ(view->getPage(5), nullptr);
    EXPECT_EQ(view->getPage(-1), nullptr);

    view->scrollToPage(4);
    stage.frames(5);
    // Removing the page that is sliding in makes the one before it current and puts all pages in
    // place at once. The frames that follow must not carry on with the old slide.
    view->removePageAtIndex(4); // while it turns in
    EXPECT_EQ(view->getCurPageIndex(), 3);
    EXPECT_THAT(places(), ElementsAre(-1200, -800, -400, 0));
    stage.frames(10);
    EXPECT_THAT(places(), ElementsAre(-1200, -800, -400, 0));
    EXPECT_EQ(listening->turns, 1);

    // A copy takes the pages along but starts at the first one.
    auto *copy = static_cast<PageView *>(view->clone());
    EXPECT_EQ(copy->getPages()->count(), 4u);
    EXPECT_EQ(copy->getCurPageIndex(), 0);
    view->setSize(CCSize(200, 300));
    EXPECT_THAT(places(), ElementsAre(-600, -400, -200, 0));
    // Taking a page out as an ordinary child must work like removing it by index: the last of the
    // remaining pages becomes current.
    view->removeChild(view->getPage(3));
    EXPECT_THAT(places(), ElementsAre(-400, -200, 0));
    view->removeAllChildren();
    EXPECT_EQ(view->getCurPageIndex(), 0);
    // An empty view has to bear a drag as well. It is 200 wide by now, so the usual start at 400
    // would miss it.
    drag(CCPoint(-50, 0), CCPoint(150, 200));
    release();
    stage.frame();
}

} // namespace
