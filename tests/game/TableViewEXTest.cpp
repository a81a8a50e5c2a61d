/*
 * Drives a table list with made-up touches and checks what it reports and where its container
 * comes to rest. Screen is data source and delegate at once: it hands out numbered rows and writes
 * each press, hold and tap into a log that the tests take and compare. Lists puts such a screen
 * into the scene and moves the finger. Offsets follow the scroll view: with ten cells of 100 in a
 * view of 500 they run from 0 down to -500.
 */
#include "Classes/Game/CCTableViewEX.h"

#include "engine/base/CCArray.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;

namespace {

constexpr float kCell = 100;

class Row : public CCNode {
public:
    static Row *create() { return createObject<Row>(); }
    int number = -1;
};

// A screen with a list, whose view shows five cells from (100, 100) on.
class Screen : public CCLayer, public CCTableViewDataSource, public CCTableViewDelegate {
public:
    // The direction and the delegate are set before reloadData, which lays out the cells by them.
    explicit Screen(int direction, int rowCount) : rows(rowCount) {
        init();
        table = CCTableViewEX::create(this, CCSize(5 * kCell, 5 * kCell));
        table->setDirection(direction);
        table->setDelegate(this);
        table->setTouchEnabled(true);
        table->setPosition({100, 100});
        // Called for the first contact and again while the finger stays down; the began flag tells
        // the two apart.
        table->SetTouchBeganCallFunc([this](const CCTableViewEX::TouchData &touch) {
            log.push_back((touch.began ? "press " : "hold ") + std::to_string(touch.cell->getIdx()));
        });
        addChild(table);
        table->reloadData();
    }

    CCSize cellSizeForTable(CCTableView *) override { return {kCell, kCell}; }
    unsigned numberOfCellsInTableView(CCTableView *) override { return unsigned(rows); }
    CCTableViewCell *tableCellAtIndex(CCTableView *list, unsigned index) override {
        // The filler gets the index each time the table asks for a cell, so a row that is used
        // again gets its new number. tableCellTouched checks this against the cell's own index.
        return CCTableViewEX::cellWith<Row>(list, [&](Row &row) { row.number = int(index); });
    }
    void scrollViewDidScroll(CCScrollView *) override {}
    void scrollViewDidZoom(CCScrollView *) override {}
    void tableCellTouched(CCTableView *, CCTableViewCell *cell) override {
        auto *row = static_cast<Row *>(cell->getChildren()->objectAtIndex(0));
        EXPECT_EQ(row->number, int(cell->getIdx()));
        // The ended touch must already be stored when the delegate is told of the tap.
        EXPECT_TRUE(CCTableViewEX::IsTouchInNode(table->GetEndedTouch(), table->getContainer()));
        log.push_back("tap " + std::to_string(row->number));
        // Comes last, because react may empty the list or take this screen out of the scene.
        if (react)
            react();
    }
    std::vector<std::string> take() { return std::exchange(log, {}); }

    CCTableViewEX *table = nullptr;
    int rows;
    std::vector<std::string> log;
    std::function<void()> react;
};

class Lists : public GameStage {
protected:
    // The scene keeps the screen alive, so the pointer is good only until the layers are cleared.
    // A test that needs it longer holds a StrongRef.
    Screen *open(int direction, int rows = 10) {
        auto *screen = new Screen(direction, rows);
        screen->autorelease();
        scene->Add2ndNodeChild(screen);
        return screen;
    }
    void drag(const CCPoint &from, const CCPoint &to) {
        stage.touchBegan(from);
        stage.touchMoved(to);
        stage.touchEnded(to);
    }
};

} // namespace

TEST_F(Lists, tellTapsFromDrags) {
    for (int order : {kCCTableViewFillBottomUp, kCCTableViewFillTopDown}) {
        Screen *screen = open(kCCScrollViewDirectionVertical);
        screen->table->setVerticalFillOrder(order);
        screen->table->reloadData(); // at the list's top
        const bool isTopDown = order == kCCTableViewFillTopDown;
        // At the top the offset is -500. A touch at y = 350 is 250 above the view's lower edge and
        // so at 750 in the container: cell 7 from the bottom, cell 2 from the top.
        const std::string top = isTopDown ? "0" : "9", third = isTopDown ? "2" : "7";

        stage.tap({150, 590});
        EXPECT_THAT(screen->take(), ElementsAre("press " + top, "tap " + top));
        // 6 points of movement still count as a tap, while the 20 points below make a drag, which
        // ends with a second hold and leaves no ended touch.
        drag({150, 350}, {150, 344});
        EXPECT_THAT(screen->take(), ElementsAre("press " + third, "hold " + third, "tap " + third));
        EXPECT_TRUE(screen->table->GetEndedTouch());
        drag({150, 350}, {150, 370});
        EXPECT_THAT(screen->take(), ElementsAre("press " + third, "hold " + third, "hold " + third));
        EXPECT_FALSE(screen->table->GetEndedTouch());
        stage.tap({150, 610}); // outside, though a cell may reach there
        EXPECT_THAT(screen->take(), ElementsAre());
        scene->ClearAllLayers();
    }
}

TEST_F(Lists, tellOfTheLastTouchWhenAskedToo) {
    Screen *screen = open(kCCScrollViewDirectionVertical);
    // This points to the list's own record, which changes with each touch, so it is fetched only
    // once.
    const CCTableViewEX::TouchData *touch = screen->table->GetBeganTouchData();
    EXPECT_FALSE(touch->cell);
    stage.touchBegan({150, 350});
    EXPECT_EQ(touch->cell, screen->table->cellAtIndex(7));
    EXPECT_EQ(touch->index, 7);
    EXPECT_TRUE(touch->began);
    EXPECT_THAT(screen->take(), ElementsAre("press 7"));
    // Without the callback the log stays empty, but the record is still kept up to date, as began
    // shows at the end.
    screen->table->ReleaseTouchBeganCallFunc();
    stage.touchMoved({150, 370});
    stage.touchEnded({150, 370});
    EXPECT_THAT(screen->take(), ElementsAre());
    EXPECT_FALSE(touch->began);
}

TEST_F(Lists, aTapMayEndTheListItsScreenOrItsRows) {
    // The last reaction clears the scene in the middle of a tap, and the log is read after that.
    const StrongRef<Screen> screen = open(kCCScrollViewDirectionVertical);
    screen->react = [&] {
        screen->rows = 0;
        screen->table->reloadData();
    };
    stage.tap({150, 590});
    EXPECT_THAT(screen->take(), ElementsAre("press 9", "tap 9"));
    // The list is empty now. The next take would show it if this tap had reported anything.
    stage.tap({150, 590});

    screen->rows = 3;
    screen->table->reloadData();
    screen->react = [&] { screen->table->setVisible(false); };
    stage.tap({150, 590});
    screen->table->setVisible(true);
    // The tap before hid the table while the finger was down. A new finger must be accepted once
    // the table is visible again.
    screen->react = [&] { scene->ClearAllLayers(); };
    stage.tap({150, 590}); // the finger of before was taken off
    EXPECT_THAT(screen->take(), ElementsAre("press 2", "tap 2", "press 2", "tap 2"));
}

TEST_F(Lists, glideToTheNextCell) {
    // The ratio is the part of a cell the list must be moved to go on to the next one. With 0.5,
    // going from -100 to -130 is 30 of 100 and falls back to -100, while -180 is 80 of 100 and
    // goes on to -200. With 0.1, the 15 points to -115 are enough. A shift of half a point is left
    // where it is.
    struct Case {
        float ratio;
        int direction;
        float from, to, rest; // of the container, as the finger leaves it and at last
    } const cases[] = {
        {0.5f, kCCScrollViewDirectionHorizontal, -100, -130, -100},
        {0.5f, kCCScrollViewDirectionHorizontal, -100, -180, -200},
        {0.5f, kCCScrollViewDirectionHorizontal, -200, -130, -100},
        {0.5f, kCCScrollViewDirectionHorizontal, -200, -180, -200},
        {0.1f, kCCScrollViewDirectionHorizontal, -100, -115, -200},
        {0.1f, kCCScrollViewDirectionHorizontal, -200, -170, -100},
        {0.1f, kCCScrollViewDirectionHorizontal, -100, -100.5f, -100.5f},
        {0.5f, kCCScrollViewDirectionVertical, -400, -370, -400},
        {0.5f, kCCScrollViewDirectionVertical, -400, -320, -300},
        {0.1f, kCCScrollViewDirectionVertical, -300, -330, -400},
        {0.5f, kCCScrollViewDirectionHorizontal, -50, 100.5f, 0}, // pulled past the first by a whole cell
    };
    for (const auto &[ratio, direction, from, to, rest] : cases) {
        SCOPED_TRACE(testing::Message() << ratio << " " << from << " " << to);
        const bool isHorizontal = direction == kCCScrollViewDirectionHorizontal;
        Screen *screen = open(direction);
        screen->table->SetAdjustEnabled(true);
        screen->table->SetAdjustRatio(ratio);
        const auto at = [&](float place) { return isHorizontal ? CCPoint(place, 0) : CCPoint(0, place); };
        const auto place = [&] {
            const CCPoint offset = screen->table->getContentOffset();
            return isHorizontal ? offset.x : offset.y;
        };
        screen->table->setContentOffset(at(from));
        stage.touchBegan({350, 350});
        // The first 20 points only turn the touch into a drag. To move the container from -100 to
        // -130 the finger therefore goes from 350 to 330 and then to 300.
        stage.touchMoved(CCPoint(350, 350) + at(to > from ? 20 : -20)); // from here on the list follows
        stage.touchMoved(CCPoint(350, 350) + at((to > from ? 20 : -20) + to - from));
        stage.touchEnded(CCPoint(350, 350) + at((to > from ? 20 : -20) + to - from));
        // No frame has run since the finger left, so the glide hasn't started yet.
        EXPECT_NEAR(place(), to, 0.01f);
        stage.frames(60);
        EXPECT_NEAR(place(), rest, 0.01f);
        scene->ClearAllLayers();
    }
}

TEST_F(Lists, areStoppedByATapThatMeansNoCell) {
    for (const bool snaps : {false, true}) {
        Screen *screen = open(kCCScrollViewDirectionVertical, 100);
        screen->table->SetAdjustEnabled(snaps);
        stage.touchBegan({150, 350});
        // Quick long moves throw the list, and 100 rows give it room to be still gliding after the
        // 4 frames below.
        for (const float up : {20, 90, 160})
            stage.touchMoved({150, 350 + up});
        stage.touchEnded({150, 510});
        stage.frames(4);
        // Drops what the throw itself has logged.
        screen->take();
        stage.touchBegan({150, 250});
        stage.frame();
        // So small a move would be a tap on a list at rest. On a gliding one the touch only stops
        // it and no cell is reported.
        stage.touchMoved({152, 251});
        stage.touchEnded({152, 251});
        EXPECT_THAT(screen->take(), ElementsAre()) << snaps;
        stage.frames(60);
        stage.tap({150, 250});
        // Once the list is at rest, the same place gives a press and a tap again.
        EXPECT_EQ(screen->take().size(), 2u) << snaps;
        scene->ClearAllLayers();
    }
}

TEST_F(Lists, scrollToACellThatIsOutOfView) {
    struct {
        int direction, order, index;
        float start, end;
    } const cases[] = {
        {kCCScrollViewDirectionVertical, kCCTableViewFillBottomUp, 2, -500, -200},
        {kCCScrollViewDirectionVertical, kCCTableViewFillBottomUp, 7, -500, -500}, // seen already
        {kCCScrollViewDirectionVertical, kCCTableViewFillBottomUp, 9, -100, -500}, // as far as it goes
        {kCCScrollViewDirectionVertical, kCCTableViewFillTopDown, 4, 0, -100},
        {kCCScrollViewDirectionHorizontal, kCCTableViewFillBottomUp, 3, 0, 0},
        {kCCScrollViewDirectionHorizontal, kCCTableViewFillBottomUp, 4, 0, -400},
        {kCCScrollViewDirectionHorizontal, kCCTableViewFillBottomUp, 12, -50, -50}, // isn't there
    };
    // Filled from the bottom, cell 2 begins at 200 and is brought to the lower edge with -200.
    // Filled from the top, cell 4 ends at 600 and is brought to the upper edge with 500 - 600 =
    // -100. Cell 9 would need -900, but the list ends at -500.
    for (const auto &[direction, order, index, start, end] : cases) {
        SCOPED_TRACE(testing::Message() << direction << order << index);
        const bool isHorizontal = direction == kCCScrollViewDirectionHorizontal;
        Screen *screen = open(direction);
        screen->table->setVerticalFillOrder(order);
        screen->table->reloadData();
        screen->table->setContentOffset(isHorizontal ? CCPoint(start, 0) : CCPoint(0, start));
        screen->table->triggerViewIdx(index);
        const CCPoint offset = screen->table->getContentOffset();
        // The offset is read without running a frame, so the jump has to happen at once.
        EXPECT_EQ(isHorizontal ? offset.x : offset.y, end);
        scene->ClearAllLayers();
    }
    Screen *empty = open(kCCScrollViewDirectionVertical, 0);
    // With no rows there is no cell to go to or to snap to; both calls just have to return.
    empty->table->triggerViewIdx(0);
    empty->table->adjustScrollView();
}
