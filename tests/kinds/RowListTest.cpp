/*
 * Drives a scrolling list with touches and checks what is pressed, what moves and which rows
 * exist. The fixture packs a screen and a row layout, and each row's filling notes the row object
 * and wires its button to note its index. The tests then compare those notes, and the world height
 * of a row's top edge, with what a drag, a click, a refill or a change of tab should leave behind.
 * Positions follow from rows 100 high under a top edge at 980.
 */
#include "Classes/UI/Shared/RowList.h"

#include "Classes/Game/NetDelayLayer.h"
#include "Classes/UI/Shared/ItemTipLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "Classes/UI/Shared/Tabs.h"
#include "tests/kinds/KindsStage.h"

#include <set>

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A popup whose list shows five rows and a half, from y 980 down to 430.
class List : public KindsStage {
protected:
    // Also serves as the refill: calling it again gives the same list a new count. The set takes a
    // reused row object once, so its size is the number of rows ever made.
    void show(std::size_t count) {
        list->show(rowLayout.c_str(), count, [this](ListRow &row, std::size_t index) {
            made.insert(&row);
            row.onTap("use", [this, index] { used.push_back(index), onUse(); });
            showReward(row, row.find("reward"), {2, 101, 3});
        });
    }
    CCPoint button(std::size_t row) { return middleOf(list->rowAt(row)->find("use")); }
    // A row is 100 high, so 100 in its own space is its top edge. The row must exist at that
    // moment, since rowAt gives null for one that is not made.
    float topOf(std::size_t row) { return list->rowAt(row)->convertToWorldSpace({0, 100}).y; }
    // The last move already covers the whole way, so the finger lifts without a further jump. With
    // one step the whole distance comes in a single move.
    void drag(CCPoint from, float up, int steps) {
        stage.touchBegan(from);
        for (int step = 1; step <= steps; ++step)
            stage.touchMoved(from + CCPoint(0, up * float(step) / float(steps)));
        stage.touchEnded(from + CCPoint(0, up));
    }

    // Members are initialised in this order, and the list is built on a widget of the screen, so
    // the screen has to stay above it.
    Screen *screen = open("tab #[1-2] 32,200 step=196,0\nrows #rows 22,300 724x550 empty=\"Nothing yet.\"");
    std::string rowLayout = pack("screen 724x100\nsmallreward #reward 20,20\nsmallgold #use 500,10");
    RowList *list = RowList::create(screen->find("rows"));
    std::set<ListRow *> made;
    std::vector<std::size_t> used;
    std::function<void()> onUse = [] {};
};

} // namespace

TEST_F(List, aDragThatBeginsOnAButtonScrollsAndPressesNothing) {
    show(50);
    for (const int steps : {1, 2, 10}) {
        list->toStart();
        drag(button(3), 200, steps);
        EXPECT_THAT(used, IsEmpty()) << steps;
        // Row 3 starts with its top at 980 - 3 * 100 = 680. A drag of 200 in several moves must
        // lift it by at least 90; a single move need only not press the button.
        EXPECT_GE(topOf(3), 680 + (steps > 1 ? 90 : 0)) << steps;
    }
    list->toStart();
    drag(button(3), 3, 1);
    EXPECT_THAT(used, ElementsAre(3)) << "a finger that trembles";
    for (const float aside : {30, 40}) {
        stage.touchBegan(button(2));
        stage.touchMoved(button(2) + CCPoint(aside, 0));
        stage.touchEnded(button(2));
        EXPECT_THAT(used, ElementsAre(3, 2)) << "and one that slips aside, but not far: " << aside;
    }

    // The tip opens as the finger lands on the reward, and has to close once the same finger turns
    // out to be scrolling.
    const CCPoint reward = middleOf(list->rowAt(2)->find("reward"));
    stage.touchBegan(reward);
    EXPECT_TRUE(CItemTipInfoLayer::isOpen());
    stage.touchMoved(reward + CCPoint(0, 40));
    stage.touchMoved(reward + CCPoint(0, 50));
    EXPECT_FALSE(CItemTipInfoLayer::isOpen());
    stage.touchEnded(reward);
}

TEST_F(List, aClickThatStopsItPressesNothing) {
    show(200);
    // Skips rows that are not made and a row whose top is cut off above 980.
    const auto firstWholeRow = [&] {
        std::size_t row = 0;
        while (!list->rowAt(row) || topOf(row) > 980)
            ++row;
        return row;
    };
    for (const char *part : {"use", "reward"}) {
        for (const std::size_t place : {0, 1, 2, 3, 4}) {
            list->toStart();
            // After this drag the list still coasts. The touch that follows has to halt it, which
            // shows in the row standing at the same height five frames later.
            drag(button(4), 150, 5);
            stage.frames(10);
            const std::size_t row = firstWholeRow() + place;
            const CCPoint there = middleOf(list->rowAt(row)->find(part));
            stage.touchBegan(there);
            stage.frames(5);
            EXPECT_EQ(middleOf(list->rowAt(row)->find(part)).y, there.y) << "it stands";
            EXPECT_FALSE(CItemTipInfoLayer::isOpen());
            stage.touchEnded(there);
            EXPECT_THAT(used, IsEmpty()) << part << " " << place;
        }
    }
    // The list was stopped by the last touch and is at rest, so the same kind of click now counts.
    const std::size_t row = firstWholeRow();
    stage.tap(button(row));
    EXPECT_THAT(used, ElementsAre(row)) << "the next click does";
}

TEST_F(List, takesTouchesOnlyWhereAndWhileItsScreenDoes) {
    show(50);
    // Row 5 spans 480 down to 380 and the list ends at 430, so only its upper half can be touched:
    // 20 below the button's middle misses, 20 above it hits.
    stage.tap(button(5) - CCPoint(0, 20));
    EXPECT_THAT(used, IsEmpty()) << "below the edge of the list";

    const auto expectNoTouches = [&](const char *why) {
        stage.tap(button(1));
        drag(button(3), 200, 4);
        EXPECT_THAT(used, IsEmpty()) << why;
        // Still at 980, so the drag was refused as well as the tap.
        EXPECT_EQ(topOf(0), 980) << why;
    };
    screen->SetLayerTouchEnabled(false);
    expectNoTouches("its screen waits for a popup");
    screen->SetLayerTouchEnabled(true);
    screen->find("rows")->setVisible(false);
    expectNoTouches("hidden");
    screen->find("rows")->setVisible(true);
    AddNetDelayLayer(false);
    expectNoTouches("under the wait overlay");
    RemoveNetDelayLayer();

    stage.tap(button(5) + CCPoint(0, 20));
    EXPECT_THAT(used, ElementsAre(5));
}

TEST_F(List, reusesItsRowsAndStaysWhereItWas) {
    show(200);
    for (std::size_t row = 0; row <= 100; row += 10)
        list->scrollTo(row);
    // A view of 550 over rows of 100 touches seven at most, for example from 75 to 625: rows 0 to
    // 6.
    EXPECT_LE(made.size(), 7u);
    for (const std::size_t count : {200, 150, 300}) {
        show(count);
        EXPECT_EQ(topOf(100), 980) << count;
    }
    const ui::Widget *land = screen->find("land", screen->find("rows"));
    show(20);
    // Twenty rows cannot have row 100 on top, so the list stops with the last row's foot at 430
    // and its top at 530.
    EXPECT_EQ(topOf(19), 530) << "as near as it can";
    EXPECT_FALSE(land->isVisible()) << "it would only show between the rows";
    show(2);
    EXPECT_EQ(topOf(0), 980);
    EXPECT_TRUE(land->isVisible());

    const ui::Widget *empty = screen->find("empty", screen->find("rows"));
    EXPECT_FALSE(empty->isVisible());
    show(0);
    EXPECT_TRUE(empty->isVisible());
    // An emptied list forgets its place and begins at the start.
    show(30);
    EXPECT_EQ(topOf(0), 980);
}

// The button's action runs while the list is still handling the touch. The first action shrinks
// the list to one row, the second removes the whole screen, and both must leave the touch handling
// able to finish.
TEST_F(List, aPressOutlastsARefillAndMayChangeOrEndTheList) {
    show(50);
    stage.touchBegan(button(1));
    show(50);
    onUse = [this] { show(1); };
    stage.touchEnded(button(1));
    EXPECT_THAT(used, ElementsAre(1));

    stage.frame();
    onUse = [this] {
        screen->removeFromParentAndCleanup(true);
        EXPECT_FALSE(screen->IsLayoutRunning());
    };
    stage.tap(button(0));
    stage.frame();
    EXPECT_THAT(used, ElementsAre(1, 0));
}

TEST_F(List, aTabBringsRowsOfAnotherKind) {
    const std::string other = pack("screen 724x200\nlabel #only 20,20");
    Tabs tabs;
    tabs.add(*screen, screen->find<ui::Button>(1), [&] { show(50); });
    tabs.add(*screen, screen->find<ui::Button>(2), [&] {
        list->show(other.c_str(), 9, [](ListRow &row, std::size_t) { EXPECT_TRUE(row.find("only")->isEnabled()); });
    });
    show(50);
    list->scrollTo(30);
    tap(screen->find(2));
    EXPECT_EQ(tabs.opened(), 1u);
    // The open tab is the one that is not bright.
    EXPECT_TRUE(screen->find(1)->isBright());
    EXPECT_FALSE(screen->find(2)->isBright());
    // Rows of 200 in a view of 550: rows 0 to 2 are needed and row 3 is not.
    EXPECT_TRUE(list->rowAt(0) && list->rowAt(2) && !list->rowAt(3));
    tap(screen->find(1));
    // Row 4 can be tapped, so the list began anew and did not return to row 30.
    stage.tap(button(4));
    EXPECT_THAT(used, ElementsAre(4));
}
