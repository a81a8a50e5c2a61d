/*
 * Checks the small shared widgets in each state they can take: reward cells, prices, claims,
 * chests, progress bars and labels that shrink to fit. A screen is written as layout source, the
 * shared functions set its widgets, and the test reads back visibility, size, text or percent. The
 * first test lays them all out on one page for a picture, and the others settle single rules.
 */
#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "tests/kinds/KindsStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using namespace orvel2d::ui;

using States = KindsStage;

// For people to look at: build/shots/look-states.png.
TEST_F(States, ofAllSharedThingsOnOnePage) {
    Screen *page = open(R"ui(
screen colour=sand
caption 40,28 "Reward cells: money, item, piece, shard, soul"
patch 24,50 720x176
reward #[1-5] 50,74 step=142,0 fit=134
caption 40,256 "Cost button. With too little money it stays as it is; the press tells"
cost #gold 24,290 "Buy"
tealcost #diamonds 414,290 "Ten"
caption 40,416 "A row's right end: on the way, ready, taken, locked"
patch 24,438 720x112
claim #[11-14] 42,458 step=175,0
caption 40,580 "Chests: far, ready, taken"
patch 24,602 352x150
chest #[21-23] 38,614 step=114,0
caption 408,580 "Places: open, chosen"
patch 392,602 352x150 colour=dusk
openplace 443,632 scale=0.8
picture #chosen 604,639 scale=0.76 monster/a/m_a_0008
  chosen
caption 40,782 "Before and after: a value, and a thing"
change #change 24,804 720x48 "Attack" now=403 at=462 then=547
patch 24,862 720x150
picture #[31-32] 222,880 step=240,0 scale=0.84 monster/a/m_a_0017
caption #[33-34] 264,990 step=240,0 centre "[Ailsa +2|Ailsa]"
image 359,899 50x50 kind/gain
caption 40,1044 "An empty list"
empty 119,1071 "No shards yet." hint="Missions and summons bring them."
)ui");
    const SRewardItem rewards[] = {{4, 0, 30000}, {2, 411, 20}, {3, 1011, 1}, {8, 1041, 3}, {7, 10104, 10}};
    // Tags start at 1 to match the five cells written as #[1-5] in the layout.
    for (int tag = 1; const SRewardItem &reward : rewards) {
        Widget *cell = page->find(tag++);
        showReward(*page, cell, reward);
        EXPECT_TRUE(cell->isVisible()) << reward.kind;
        // 134 is the width that the layout gives the cells to fit; each kind of reward has its own
        // name text, and none may be wider.
        EXPECT_LE(page->find("name", cell)->getSize().width, 134) << reward.kind;
    }
    setPrice(page->find("gold"), Currency::Gold, 30000);
    setPrice(page->find("diamonds"), Currency::Diamonds, 22500);
    showClaim(page->find(11), ClaimState::OnTheWay, 212, 300);
    showClaim(page->find(12), ClaimState::Ready);
    showClaim(page->find(13), ClaimState::Taken);
    showClaim(page->find(14), ClaimState::Locked, 0, 24);
    showChest(page->find(21), ClaimState::OnTheWay, 27);
    showChest(page->find(22), ClaimState::Ready, 18);
    showChest(page->find(23), ClaimState::Taken, 9);
    setAwardQualityFrame(page->find<ImageView>("chosen"), 3);
    BeforeAndAfter(page->find("change")).show("630", "654");
    // Pairs each picture with its caption: 31 and 33 take quality 3, 32 and 34 quality 4.
    for (const int i : {0, 1}) {
        setAwardQualityFrame(page->find<ImageView>(31 + i), 3 + i);
        page->find(33 + i)->setColor(getQualityColor(3 + i));
    }
    photograph("look-states");
    // Layout heights count from the top and pixels from the bottom of a screen 1280 high, hence
    // the subtraction. The point lies in the first cell, which spans 50 to 184 across and 74 to
    // 208 down.
    EXPECT_EQ(stage.pixel(86, 1280 - 163), kInk) << "the count's tag";
}

TEST_F(States, onlyTheButtonThatAClaimShowsCanBePressed) {
    Screen *page = open("claim #claim 100,100");
    Widget *claim = page->find("claim");
    std::string pressed;
    // Both actions are attached once, before any state is shown. Later calls change only which
    // button can be pressed, so a wrong one would leave its word.
    page->onTap(page->find("go", claim), [&] { pressed += "go"; });
    page->onTap(page->find("claim", claim), [&] { pressed += "claim"; });
    using enum ClaimState;
    for (const auto &[state, expected] :
         {std::pair(Ready, "claim"), {Taken, ""}, {Go, "go"}, {OnTheWay, ""}, {Locked, ""}, {None, ""}}) {
        pressed.clear();
        showClaim(claim, state, 1, 2);
        // Aims at the middle of the whole claim, whichever button is there.
        tap(claim);
        EXPECT_EQ(pressed, expected) << int(state);
    }
}

// 212 of 300 is 70.67 and is cut to 70. 5 of 3 stops at 100 and -1 of 3 at 0, and an aim of 0
// gives 0 with no division. The last case exceeds signed 32 bits, so the sum has to be done in 64.
TEST_F(States, aBarIsNeverMoreThanFull) {
    Screen *page = open("progress #bar");
    constexpr std::int64_t kCases[][3] = {
        {212, 300, 70}, {5, 3, 100}, {-1, 3, 0}, {1, 0, 0}, {2000000000, 4000000000, 50}};
    for (const auto &[done, aim, percent] : kCases) {
        setProgress(page->find("bar"), done, aim);
        EXPECT_EQ(page->find<LoadingBar>("bar", page->find("bar"))->getPercent(), percent) << done;
    }
}

// One cell gets three rewards in turn: an empty one hides it and stops its touches, a count of 0
// shows the thing without a number, and 77 shows the number.
TEST_F(States, aCellShowsOnlyItsLatestReward) {
    Screen *page = open("reward #cell 100,100");
    Widget *cell = page->find("cell");
    showReward(*page, cell, {0, 0, 0});
    EXPECT_FALSE(cell->isVisible() || cell->isTouchEnabled());
    showReward(*page, cell, {2, 101, 0});
    EXPECT_TRUE(cell->isVisible() && cell->isTouchEnabled());
    // Fetched once and read again after the next reward, so the cell has to keep this label and
    // not build a new one.
    const auto *count = page->find<Label>(2, page->find("icon", cell));
    EXPECT_FALSE(count->isVisible());
    showReward(*page, cell, {4, 0, 77});
    EXPECT_TRUE(count->isVisible());
    EXPECT_EQ(textOf(count), "77");
}

TEST_F(States, aLongTextShrinksToItsWidthAndAShortOneGrowsBack) {
    auto *label = open("label #name 100,100 fit=120 \"Hob\"")->find<Label>("name");
    // Copied before any change, to compare with after the text is short again.
    const CCSize usual = label->getSize();
    label->setText("Sir Calder of the Hill");
    EXPECT_EQ(label->getSize().width, 120);
    // The drawn text is scaled by a fraction, so its width is compared with a small tolerance; the
    // label's own size is exactly the limit.
    EXPECT_NEAR(label->getVirtualRenderer()->boundingBox().size.width, 120, 0.01);
    label->setText("Hob");
    EXPECT_TRUE(label->getSize().equals(usual));
    // The scale must return to 1, or a short name would stay small after a long one.
    EXPECT_EQ(label->getVirtualRenderer()->getScaleX(), 1);
}
