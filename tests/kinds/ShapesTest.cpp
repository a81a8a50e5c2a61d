/*
 * Exercises two reusable screen shapes, a list and an entry page, as popup, inset and full page.
 * Thin subclasses open up the protected parts and let a test supply the content through a function
 * or a plain value. The fixture puts a shape on the home page or under a spare interface number,
 * and buttons append a word to a shared list when pressed. The tests tap rows, tabs and buttons,
 * then compare that list and the texts on show.
 */
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Shared/CEntryShape.h"
#include "Classes/UI/Shared/CListShape.h"
#include "tests/kinds/KindsStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;

namespace {

constexpr int kInterface = 5; // no screen of the game has it

// Shapes that the test fills.
struct AnyList : CListShape {
    using CListShape::Tab, CListShape::initList, CListShape::showRows, CListShape::setTitle, CListShape::setTabs,
        CListShape::openedTab, CListShape::setHeadButton, CListShape::setFootButton, CListShape::addHead,
        CListShape::LowerTabs, CListShape::find;
    // Calls an std::function that is empty until openList sets it, and an empty one throws. The
    // first fill must therefore come after initList has returned.
    void fill() override { onFill(*this); }
    std::string headLine() const override { return line; }

    std::function<void(AnyList &)> onFill;
    std::string line;
};

struct AnyEntry : CEntryShape {
    using CEntryShape::initEntry, CEntryShape::Poster, CEntryShape::Way, CEntryShape::find;
    // Returns a copy of the current value, so a test changes what the entry shows by writing to
    // the member and letting a second pass.
    Poster poster() override { return shown; }

    Poster shown;
};

class Shapes : public KindsStage {
protected:
    // A popup needs a page beneath it, so the home page is opened first. The other kinds become an
    // interface of their own, under a number that is closed before it is opened, so that a second
    // shape in one test replaces the first.
    void put(CCLayer *shape, const ShapeFrame &frame) {
        if (frame.kind == ShapeFrame::Popup) {
            openHomePage();
            return scene->Add2ndNodeChild(shape);
        }
        // Static, because the factory below captures nothing and still has to hand over this very
        // shape.
        static CCLayer *s_next;
        s_next = shape;
        CloseInterface(kInterface);
        replaceInterface(kInterface, [] { return s_next; });
        OpenInterface(kInterface);
    }
    AnyList *openList(const ShapeFrame &frame, std::function<void(AnyList &)> fill) {
        auto *list = createWith<AnyList>(&AnyList::initList, frame);
        // Set before the shape joins the scene, so that it has its content by the time it is
        // shown.
        list->onFill = std::move(fill);
        put(list, frame);
        return list;
    }
    AnyEntry *openEntry(const ShapeFrame &frame, AnyEntry::Poster poster) {
        auto *entry = createWith<AnyEntry>(&AnyEntry::initEntry, frame);
        entry->shown = std::move(poster);
        put(entry, frame);
        return entry;
    }

    // The action holds the fixture's address, so it must not be called once the test is over.
    std::function<void()> noting(std::string what) {
        return [this, what] { done.push_back(what); };
    }
    // The row has to be made, so scroll to it first if it may lie outside the view.
    static Widget *inRow(const AnyList *shape, std::size_t index, const char *name) {
        return findWidget(shape->list()->rowAt(index)->find("card"), name);
    }
    static std::string nameIn(const AnyList *shape, std::size_t index, const char *label) {
        return textOf(static_cast<Label *>(inRow(shape, index, label)));
    }

    // One row for each of five states, on purpose not in the order of display: the taken one comes
    // first and the ready one third. Only the ready and the go row carry an action.
    std::vector<ClaimRow> claims() {
        // The second reward is an empty one between real ones.
        const std::vector<SRewardItem> few{{4, 0, 30000}, {0, 0, 0}, {6, 0, 200}, {2, 201, 5}};
        const std::vector<SRewardItem> many{{4, 0, 120000}, {6, 0, 2000}, {7, 10104, 10}, {3, 1011, 1}, {2, 101, 30}};
        const auto picture = [](const char *name) { return std::string("json/texture/pic/achieve_") + name + ".png"; };
        using enum ClaimState;
        return {{picture("stars"), "Astronomer", "Earn 27 stars in missions", 27, 27, few, 0, Taken},
                {picture("monsters"), "Quiet neighbours", "See off 300 waves", 212, 300, few, 0, OnTheWay},
                {picture("power"),
                 "Break a sweat",
                 "Reach a team power of 10000",
                 1,
                 1,
                 many,
                 3,
                 Ready,
                 {"", noting("claim")}},
                {"", "Difference of opinion", "Fight in the arena", 3, 10, few, 0, Go, {"", noting("go")}},
                {"", "Level 60", "", 0, 60, many, 0, Locked}};
    }

    std::vector<std::string> done;
};

} // namespace

// Given as taken, on the way, ready, go, locked, the rows appear as ready, on the way, go, locked,
// taken. The ready one moves to the front and the taken one to the end, while the rest keep their
// order.
TEST_F(Shapes, aListPutsWhatIsReadyFirstAndEachButtonActsForItsOwnRow) {
    AnyList *shape = openList(ShapeFrame::inset(), [this](AnyList &list) {
        list.setTitle("Achievements");
        list.showRows(claims());
    });
    photograph("shape-list-inset");
    EXPECT_EQ(nameIn(shape, 0, "title"), "Break a sweat");
    EXPECT_EQ(nameIn(shape, 2, "text"), "Fight in the arena   3 / 10");
    // Row 1 is on the way, so of these three taps only the first and the last note something.
    for (const std::size_t row : {0, 1, 2})
        tap(inRow(shape, row, "claim"));
    shape->list()->scrollTo(4);
    EXPECT_EQ(nameIn(shape, 4, "title"), "Astronomer");
    for (const std::size_t row : {3, 4})
        tap(inRow(shape, row, "claim"));
    EXPECT_THAT(done, ElementsAre("claim", "go"));
}

// The lambda reads the local number of days by reference each time the list is filled, so changing
// it and calling refill is enough to take tabs away.
TEST_F(Shapes, headTabsAndFootTakeTheirRoomFromTheRows) {
    std::size_t days = 7;
    AnyList *shape = openList(ShapeFrame::popup(), [&](AnyList &list) {
        list.setTitle("Carnival");
        list.line = "Ends in 3 days, 04:10:00";
        list.setHeadButton({"Grand prize", noting("head")});
        std::vector<AnyList::Tab> tabs;
        for (std::size_t day = 1; day <= days; ++day)
            tabs.push_back({"Day " + std::to_string(day), day == 2});
        list.setTabs(tabs);
        list.setTabs({{"Welcome"}, {"Missions", true}, {"Half price"}}, AnyList::LowerTabs);
        list.showRows(claims());
    });
    photograph("shape-list-popup");
    Widget *body = shape->find("body");
    const auto tab = [&](const char *row, int tag) { return findWidget(findWidget(body, row), tag); };
    // The top of the rows' view meets the lower tabs' position, so the rows fill just what the
    // head and both tab bars leave.
    EXPECT_EQ(shape->list()->getViewRect().getMaxY(), findWidget(body, "subtabs")->getWorldPosition().y);

    // Scrolled away first, as otherwise finding row 0 after the change of tab would prove nothing.
    shape->list()->scrollTo(4);
    tap(tab("tabs", 7));
    tap(tab("subtabs", 2));
    // Tags count from 1 and opened tabs from 0, so tag 7 is tab 6. The two tab bars keep separate
    // choices.
    EXPECT_EQ(shape->openedTab(), 6u);
    EXPECT_EQ(shape->openedTab(AnyList::LowerTabs), 1u);
    EXPECT_TRUE(shape->list()->rowAt(0)) << "from its start";
    // Only tabs 0 and 1 remain, so tab 6 is out of range and the choice falls back to 0.
    days = 2;
    shape->refill();
    EXPECT_EQ(shape->openedTab(), 0u) << "the open tab has gone";

    tap(findWidget(findWidget(body, "head"), "button"));
    EXPECT_THAT(done, ElementsAre("head"));
    // No refill here: the line is asked for again every second, and 1.1 seconds is just enough for
    // that.
    shape->line = "Ends now";
    pass(1.1);
    EXPECT_EQ(textOf(findWidget<Label>(findWidget(body, "head"), "line")), "Ends now");
}

// Closed once by its own button, and once by leaving the home page under it. An empty list is
// filled in, since the rows do not matter here.
TEST_F(Shapes, aPopupClosesByItsButtonAndWithTheInterfaceUnderIt) {
    const auto fill = [](AnyList &list) { list.showRows(std::vector<ClaimRow>()); };
    tap(openList(ShapeFrame::popup(), fill)->find("close"));
    EXPECT_FALSE(shown<AnyList>());
    openList(ShapeFrame::popup(), fill);
    stage.frames(2);
    EXPECT_TRUE(shown<AnyList>());
    leaveHomePage();
    stage.frame();
    EXPECT_FALSE(shown<AnyList>());
}

// Four stages built from missions 20106 to 20109, then each altered into another case: finished
// with three stars, latest, not reached, and shut by level. Every stage has a fight action, so if
// one does not fight, the row itself refused.
TEST_F(Shapes, aLockedStageSaysWhyAndFightsNobody) {
    AnyList *shape = openList(ShapeFrame::popup(), [this](AnyList &list) {
        std::vector<StageRow> rows;
        for (int number = 6; number <= 9; ++number) {
            StageRow &row = rows.emplace_back(
                StageRow::ofMission(*CGameDataManager::getInstance().GetBaseMissionData(20100 + number), number));
            row.fight.act = noting("fight " + std::to_string(number));
            // Only stage 6 has a sweep action. The second button copies it, so both are without
            // one in the other stages.
            row.first = {"Sweep", number == 6 ? noting("sweep") : nullptr};
            row.second = {"Sweep ×10", row.first.act};
        }
        rows[0].stars = 3;
        rows[0].rewards.assign(7, {2, 101, 1});
        rows[1].isLatest = true;
        rows[2].isReached = false;
        rows[3].level = 49;
        list.setTitle("The Long Interval");
        list.showRows(std::move(rows));
    });
    photograph("shape-stages");
    std::vector<std::string> tips;
    for (std::size_t row = 0; row < 4; ++row) {
        tap(inRow(shape, row, "first"));
        tap(inRow(shape, row, "fight"));
        // Read after both taps on a row, so each entry tells what that row alone said. Stages 6
        // and 7 fight and say nothing; 8 and 9 give their reasons.
        tips.push_back(tip());
    }
    EXPECT_THAT(done, ElementsAre("sweep", "fight 6", "fight 7"));
    EXPECT_THAT(tips, ElementsAre("", "", GetString(70), "This opens at level 49."));
}

// The content is filled anew on each change of tab, so the function chooses rows and foot button
// by the open tab. Tab 1 shows ranks with the player's own row below; the others show claims.
TEST_F(Shapes, aPageHasTheBarsAWayBackAndRowsOfAnotherKindOnEachTab) {
    AnyList *shape = openList(ShapeFrame::page(HomePageInterface), [this](AnyList &list) {
        list.setTitle("Power");
        list.setTabs({{"Goals"}, {"Ranking"}, {"Rewards"}});
        list.setFootButton({list.openedTab() == 1 ? "Go on" : "", noting("foot")});
        if (list.openedTab() != 1)
            return list.showRows(claims());
        list.showRows(
            {{1, 0, "Garwick", 27, "48210"}, {2, 1, "Isolmere", 25, "30110"}, {3, 1, "Ailsa", 48, "900", true}},
            RankRow{3, 1, "Ailsa", 48, "900"});
    });
    // The bar is a single shared instance, and an open page takes it over as a child.
    EXPECT_EQ(CMainBottomLayer::instance()->getParent(), shape);
    Widget *body = shape->find("body");
    tap(findWidget(findWidget(body, "tabs"), 2));
    photograph("shape-ranks");
    tap(findWidget(findWidget(body, "foot"), "button"));
    tap(findWidget(findWidget(body, "tabs"), 1));
    // The own rank from the ranking tab must not linger over the claims.
    EXPECT_FALSE(findWidget(body, "own")->isVisible());
    tap(inRow(shape, 0, "claim"));
    EXPECT_THAT(done, ElementsAre("foot", "claim"));

    // Back leads to the interface that was passed to the frame.
    tap(shape->find("back"));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), HomePageInterface);
}

TEST_F(Shapes, anEntryIsFilledEachSecondAndWaitsForAPopupOverIt) {
    AnyEntry::Poster poster{
        .title = "Curtain Call",
        .picture = "json/texture/npc/npc_006.png",
        .rules = "Everybody fights the same boss. Every blow counts.",
        .facts = {{"Your damage", "48210"}, {"Most damage", "Garwick"}, {"Your rank", "14"}, {"Last blow", "Isolmere"}},
        .verb = {"Challenge", noting("challenge")},
        .ways = {{AnyEntry::Way::Ranking, noting("ranking")}, {AnyEntry::Way::Shop, noting("shop")}}};
    AnyEntry *entry = openEntry(ShapeFrame::page(EventCopyInterface), poster);
    photograph("shape-entry-page");
    // Two ways are given for three way buttons, so the last tap notes nothing.
    for (const WidgetKey key : {WidgetKey("main"), {1}, {2}, {3}})
        tap(entry->find(key));
    EXPECT_THAT(done, ElementsAre("challenge", "ranking", "shop"));

    done.clear();
    // As under a popup: with touches off, neither the entry's button nor the bar at the bottom may
    // react, so the interface stays the same.
    entry->SetLayerTouchEnabled(false);
    tap(entry->find("main"));
    tap(findWidget(CMainBottomLayer::instance()->GetLayout(), "Button_friends"));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), kInterface);
    entry->SetLayerTouchEnabled(true);

    // The finger stays down while the entry is filled again. The new value must appear and the
    // press must still count when it lifts.
    stage.touchBegan(middleOf(entry->find("main")));
    entry->shown.facts[0].value = "50000";
    pass(1.1);
    stage.touchEnded(middleOf(entry->find("main")));
    EXPECT_EQ(textOf(entry->find<Label>("value", entry->find(1, entry->find("facts")))), "50000");
    // Without an action the button does nothing after the next filling, so the one challenge noted
    // is that of the long press.
    entry->shown.verb.act = nullptr;
    pass(1);
    tap(entry->find("main"));
    EXPECT_THAT(done, ElementsAre("challenge"));

    poster.picture = "json/texture/daoju/daoju_025.png";
    // A fifth fact, so the inset has one line more to place than the page had.
    poster.facts.push_back({"Next in", "01:02:05"});
    openEntry(ShapeFrame::inset(), poster);
    photograph("shape-entry-inset");
}
