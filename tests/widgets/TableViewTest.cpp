/*
 * Checks a table view that keeps cells only for the rows in sight, through a Screen that is its
 * data source and delegate at once. The table asks the screen for sizes and cells and reports
 * highlights and taps, which the screen writes to a short log. Tests change the offset, the row
 * count or the touches, then compare the shown indices and the log. The row count can change
 * without the table knowing; until reloadData the table must keep to rows that both the old and
 * the new count allow.
 */
#include "extensions/controls/CCTableView.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCScene.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;

namespace {

constexpr float kWidth = 400, kHeight = 600, kRow = 100;

// The screen that owns a list, as the game has them.
class Screen : public CCLayer, public CCTableViewDataSource, public CCTableViewDelegate {
public:
    explicit Screen(int rows) : rows(rows) {
        init();
        table = new CCTableView;
        table->initWithViewSize(CCSize(kWidth, kHeight), nullptr);
        table->autorelease();
        table->setDataSource(this);
        table->setDelegate(this);
        table->setVerticalFillOrder(kCCTableViewFillTopDown);
        table->setPosition(CCPoint(100, 100));
        addChild(table);
        table->reloadData();
    }

    CCSize cellSizeForTable(CCTableView *) override { return CCSize(kWidth, kRow); }
    unsigned numberOfCellsInTableView(CCTableView *) override { return unsigned(rows); }
    CCTableViewCell *tableCellAtIndex(CCTableView *, unsigned index) override {
        // Fails if the table asks for a row that the current data does not have, even before a
        // reload.
        EXPECT_LT(index, unsigned(rows));
        if (index == missing)
            return nullptr;
        // Cells that are free again are used first; made counts only the new ones, so a low number
        // proves the reuse.
        CCTableViewCell *cell = table->dequeueCell();
        if (!cell) {
            ++made;
            cell = CCTableViewCell::create();
        }
        return cell;
    }

    void scrollViewDidScroll(CCScrollView *) override {}
    void scrollViewDidZoom(CCScrollView *) override {}
    void tableCellHighlight(CCTableView *, CCTableViewCell *cell) override { tell("+", cell); }
    void tableCellUnhighlight(CCTableView *, CCTableViewCell *cell) override { tell("-", cell); }
    void tableCellTouched(CCTableView *, CCTableViewCell *cell) override {
        // The log is written first, because onTap may free the screen that holds it.
        tell("tapped ", cell);
        if (onTap)
            onTap();
    }

    std::vector<unsigned> shown() const {
        std::vector<unsigned> indices;
        for (CCTableViewCell *cell : table->getContainer()->getChildren()->as<CCTableViewCell>())
            indices.push_back(cell->getIdx());
        std::ranges::sort(indices);
        return indices;
    }
    std::string takeLog() { return std::exchange(log, ""); }

    CCTableView *table = nullptr;
    int rows;
    unsigned missing = ~0u; // a row without a cell
    int made = 0;
    std::string log;
    std::function<void()> onTap;

private:
    void tell(const char *what, CCTableViewCell *cell) {
        log += (log.empty() ? "" : " ") + (what + std::to_string(int(cell->getIdx())));
    }
};

class TableViewTest : public testing::Test {
protected:
    Screen *open(int rows) {
        screen = StrongRef<Screen>::adopt(new Screen(rows));
        stage.show(screen);
        stage.frame();
        return screen;
    }
    // In the middle of the row that stands so far below the list's upper edge.
    static CCPoint row(int place) { return CCPoint(300, 100 + kHeight - kRow * (float(place) + 0.5f)); }

    Stage stage;
    StrongRef<Screen> screen;
};

TEST_F(TableViewTest, keepsAsManyCellsAsFitTheView) {
    open(10'000);
    // The content is 1,000,000 high, so the offset runs from -999350 in steps of 300 to -50. There
    // the view shows heights 50 to 650 of the content, which touches seven rows and cuts the first
    // and the last of them.
    for (float y = screen->table->minContainerOffset().y + 50; y <= 0; y += 300)
        screen->table->setContentOffset(CCPoint(0, y));
    EXPECT_THAT(screen->shown(), ElementsAre(9993, 9994, 9995, 9996, 9997, 9998, 9999));
    EXPECT_LE(screen->made, 8);
    EXPECT_EQ(screen->table->cellAtIndex(9998)->getPosition().y, kRow);
    EXPECT_EQ(screen->table->cellAtIndex(0), nullptr);
}

TEST_F(TableViewTest, rowsMayDifferAndRunEitherWay) {
    struct Growing : Screen {
        using Screen::Screen;
        CCSize tableCellSizeForIndex(CCTableView *, unsigned index) override {
            return CCSize(50 + 50 * float(index), 50 + 50 * float(index));
        }
    };
    screen = StrongRef<Screen>::adopt(new Growing(20));
    CCTableView *table = screen->table;
    // The constructor of Screen has loaded the table already, but virtual calls made there do not
    // reach Growing, so its sizes count only from this reload.
    table->reloadData();
    EXPECT_THAT(screen->shown(), ElementsAre(0, 1, 2, 3, 4)); // 50, 100, 150, 200, 250
    // The sizes 50 to 1000 add up to 10500. Filled from the top, row 2 has its lower edge 50 + 100
    // + 150 = 300 below the upper end.
    EXPECT_EQ(table->getContentSize().height, 50 * 210);
    EXPECT_EQ(table->cellAtIndex(2)->getPosition().y, 50 * 210 - 300);

    table->setVerticalFillOrder(kCCTableViewFillBottomUp);
    EXPECT_THAT(screen->shown(), ElementsAre(19)) << "the top of the list is its end";
    table->setDirection(kCCScrollViewDirectionHorizontal);
    table->reloadData();
    // Now the widths count: rows 0 to 2 take 300 of the 400, and row 3 fills the rest.
    EXPECT_THAT(screen->shown(), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(table->cellAtIndex(2)->getPosition().x, 150);
    EXPECT_EQ(table->indexFromOffset(CCPoint(-5, 0)), 0);
    EXPECT_EQ(table->indexFromOffset(CCPoint(50 * 211, 0)), -1);
}

TEST_F(TableViewTest, survivesDataThatChangedBeforeTheReload) {
    open(20);
    CCTableView *table = screen->table;
    screen->rows = 30;
    table->setContentOffset(CCPointZero);
    // The ten new rows stay unknown without a reload, so the last one shown is 19, not 29, and the
    // content keeps its height of 2000.
    EXPECT_EQ(screen->shown().back(), 19u);
    table->updateCellAtIndex(25);
    table->updateContentSize();
    EXPECT_EQ(table->getContentSize().height, 20 * kRow);

    // With fewer rows than the table has loaded, scrolling over the old range must not ask for
    // those that are gone; tableCellAtIndex checks that.
    screen->rows = 3;
    table->setContentOffset(table->minContainerOffset());
    table->setContentOffset(CCPointZero);
    screen->rows = 0;
    table->setContentOffset(table->minContainerOffset());
    table->reloadData();
    EXPECT_THAT(screen->shown(), ElementsAre());

    screen->rows = 4;
    screen->missing = 1;
    table->reloadData();
    EXPECT_THAT(screen->shown(), ElementsAre(0, 2, 3));
    table->setDataSource(nullptr);
    table->reloadData();
    EXPECT_THAT(screen->shown(), ElementsAre());
}

TEST_F(TableViewTest, tapsDragsAndSecondFingers) {
    open(20);
    stage.tap(row(2));
    EXPECT_EQ(screen->takeLog(), "+2 -2 tapped 2");

    stage.touchBegan(row(2));
    // A move of 20 makes the touch a drag, which ends the highlight and leaves no tap.
    stage.touchMoved(row(2) + CCPoint(0, 20));
    stage.touchEnded(row(2) + CCPoint(0, 20));
    EXPECT_EQ(screen->takeLog(), "+2 -2");
    stage.frames(60);

    stage.touchBegan(row(1));
    stage.touchBegan(CCPoint(300, 50), 1); // below the list
    EXPECT_EQ(screen->takeLog(), "+1");
    // While the first finger holds row 1, two more on row 3 highlight nothing, and the release of
    // the first then ends its highlight without a tap.
    stage.touchBegan(row(3), 1);
    stage.touchBegan(row(3), 2);
    stage.touchEnded(row(3), 2);
    stage.touchEnded(row(1));
    stage.touchEnded(row(3), 1);
    EXPECT_EQ(screen->takeLog(), "-1");

    stage.touchBegan(row(1));
    stage.touchCancelled(row(1));
    EXPECT_EQ(screen->takeLog(), "+1 -1");
}

TEST_F(TableViewTest, aTapThatStopsAMovingListMeansNoRow) {
    open(100);
    stage.touchBegan(row(5));
    // Four moves of 50, one in each frame, end at row(3) and leave the list gliding after the
    // release.
    for (int i = 1; i <= 4; ++i) {
        stage.touchMoved(row(5) + CCPoint(0, 50 * float(i)));
        stage.frame();
    }
    stage.touchEnded(row(3));
    stage.frames(10);
    screen->takeLog();
    stage.touchBegan(row(0));
    stage.frame();
    const float stopped = screen->table->getContentOffset().y;
    stage.frames(5);
    EXPECT_EQ(screen->table->getContentOffset().y, stopped);
    stage.touchEnded(row(0));
    EXPECT_EQ(screen->takeLog(), "");
    stage.tap(row(0));
    // The distance scrolled plus half a row gives the row under the tap: with 230 hidden above,
    // (230 + 50) / 100 is 2.8, so it is row 2.
    const int hidden = int((stopped - screen->table->minContainerOffset().y + kRow / 2) / kRow);
    const std::string under = std::to_string(hidden);
    EXPECT_EQ(screen->takeLog(), "+" + under + " -" + under + " tapped " + under);
}

TEST_F(TableViewTest, reloadUnderTheFinger) {
    open(20);
    stage.touchBegan(row(2));
    screen->table->reloadData();
    EXPECT_EQ(screen->takeLog(), "+2 -2");
    stage.touchEnded(row(2));
    EXPECT_EQ(screen->takeLog(), "");
    stage.tap(row(2));
    EXPECT_EQ(screen->takeLog(), "+2 -2 tapped 2");
}

TEST_F(TableViewTest, tapHandlersMayHideReloadAndCloseTheList) {
    open(20);
    CCTableView *table = screen->table;
    screen->onTap = [&] { table->setVisible(false); };
    stage.tap(row(2));
    table->setVisible(true);
    screen->onTap = [&] { table->reloadData(); };
    stage.tap(row(2));
    EXPECT_EQ(screen->takeLog(), "+2 -2 tapped 2 +2 -2 tapped 2");
    stage.touchBegan(row(5));
    stage.touchMoved(row(5) + CCPoint(0, 10));
    stage.touchMoved(row(5) + CCPoint(0, 60));
    // The list starts at 600 - 2000 = -1400, and only the 50 of the second move shift it.
    EXPECT_EQ(std::round(table->getContentOffset().y), -1350) << "no old touch is left";
    table->setVisible(false);
    stage.touchEnded(row(5));

    table->setVisible(true);
    // This handler gives up both the scene's and the test's hold on the screen while the table is
    // still reporting the tap.
    screen->onTap = [&] {
        screen->removeFromParent();
        screen = nullptr;
    };
    stage.frames(60);
    stage.tap(row(2));
    EXPECT_FALSE(screen);
    stage.tap(row(2));
}

} // namespace

TEST_F(TableViewTest, forgetsWhereItWasSlidingWhenItIsReloaded) {
    open(50)->table->setBounceable(true);
    stage.touchBegan({200, 600});
    stage.touchMoved({200, 500});
    stage.touchMoved({200, 400});
    stage.touchEnded({200, 400});
    stage.frames(2);
    // Fifty rows rest at 600 - 5000 = -4400. After the reload the three rows must settle at 300,
    // in line with the upper edge, and not move on towards the old place.
    screen->rows = 3;
    screen->table->reloadData();
    stage.frames(60);
    EXPECT_EQ(screen->table->getContentOffset().y, kHeight - 3 * kRow);
}
