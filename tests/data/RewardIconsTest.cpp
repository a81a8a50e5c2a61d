/*
 * Shows reward icons with their name labels on a stage, using the game's real tables and strings,
 * and checks what setAwardIcon makes of each kind and id. Icons are reused for other rewards, so
 * much of this is about decorations, colours and visibility left from the reward before. The plain
 * tests at the end cover level thresholds, mission ranges and the fade action, and need none of
 * the tables.
 */
#include "Classes/Game/RewardIcons.h"

#include "Classes/Common/CCWidgetFadeTo.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/SearchPaths.h"
#include "engine/base/CCArray.h"
#include "engine/files/CCFileUtils.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/Layout.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace Dunmarrow;
using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

// Kinds 1 and 7 take the hero id, 2 the item id, and 3 and 8 the equipment id. All three must
// exist in the loaded tables.
constexpr int kHero = 10104, kItem = 101, kEquip = 1011;

class RewardIcons : public testing::Test {
protected:
    RewardIcons() {
        initializePaths();
        LoadStrings();
        CGameDataManager &tables = CGameDataManager::getInstance();
        if (!tables.GetBaseHeroData(kHero)) // another test may have loaded them; they can't be loaded twice
            tables.InitAllData();
        page->setSize(CCSize(768, 1280));
        page->setBackGroundColorType(LayoutBackGroundColorType::solid);
        page->setBackGroundColor(ccc3(0xFF, 0xFB, 0xF1));
        stage.show(page);
    }
    // Drops the shared file utilities, so the next test sets up its paths on new ones.
    ~RewardIcons() override { CCFileUtils::purgeFileUtils(); }

    // The page keeps the icon as its child, so the pointer is good only as long as the page.
    ImageView *icon(float x, float y) {
        auto *icon = ImageView::create();
        icon->setPosition(CCPoint(x, y));
        page->addChild(icon);
        return icon;
    }
    Label *label(float x, float y) {
        auto *label = Label::create();
        label->setPosition(CCPoint(x, y));
        page->addChild(label);
        return label;
    }

    Stage stage;
    Layout *page = Layout::create();
};

// Stars are recognised only by their height of -58 within the icon, compared exactly. If the
// layout moves them, this gives 0.
int starsOf(const ImageView *icon) {
    int stars = 0;
    for (const Widget *child : icon->getChildren()->as<Widget>())
        stars += child->getPosition().y == -58;
    return stars;
}

} // namespace

TEST_F(RewardIcons, showEveryKind) {
    const std::pair<int, int> rewards[] = {{1, kHero},  {2, kItem}, {3, kEquip}, {4, 0},  {5, 0},  {6, 0}, {7, kHero},
                                           {8, kEquip}, {9, 0},     {10, 0},     {11, 0}, {12, 0}, {13, 0}};
    for (int i = 0; const auto &[kind, id] : rewards) {
        // Four icons stand in a row, each row 220 below the last. For i = 5 that gives x = 110 +
        // 180 = 290 and y = 1150 - 220 = 930; i / 4 has to stay an integer division.
        const float x = 110.f + 180.f * float(i % 4), y = 1150.f - 220.f * float(i / 4);
        ImageView *each = icon(x, y);
        Label *name = label(x, y - 80);
        setAwardIcon(each, name, kind, id, 10 * kind);
        EXPECT_TRUE(each->isVisible()) << kind;
        EXPECT_GT(std::strlen(name->getStringValue()), 0u) << kind;
        ++i;
    }
    ImageView *number = createDigitSpriteNumber(305, 38, 5);
    number->setPosition(CCPoint(300, 150));
    page->addChild(number);
    // Three digits make two children, as the returned view itself stands for one of them.
    EXPECT_EQ(number->getChildrenCount(), 2u);
    stage.frame();
    stage.savePicture("rewards");
}

TEST_F(RewardIcons, forgetWhatTheyShowedBefore) {
    ImageView *each = icon(300, 300);
    Label *name = label(300, 200);
    setAwardIcon(each, name, 1, kHero, 1);
    EXPECT_EQ(starsOf(each), 4);
    // Repeating the call must replace the stars: four again, not eight.
    setAwardIcon(each, name, 1, kHero, 2);
    EXPECT_EQ(starsOf(each), 4);
    EXPECT_EQ(name->getColor(), ccc3(107, 107, 107));
    // Includes the four stars, which is why the money icon below has exactly four children fewer.
    // Its frame remains a child and is only hidden.
    const unsigned decorations = each->getChildrenCount();
    setAwardIcon(each, name, 7, kHero, 1);
    EXPECT_EQ(starsOf(each), 0);
    EXPECT_EQ(name->getColor(), ccc3(201, 0, 255));
    setAwardIcon(each, name, 4, 0, 1);
    EXPECT_EQ(each->getChildrenCount(), decorations - 4);
    EXPECT_EQ(name->getColor(), ccBLACK);
    EXPECT_FALSE(each->getChildByTag(501)->isVisible()) << "money has no frame";

    const std::string before = name->getStringValue();
    for (const auto &[kind, id] : {std::pair(0, 0), {1, 99}, {2, 999999}, {3, 999999}, {14, 1}, {-1, 1}}) {
        // Shown again in each round, since otherwise the hiding done by the round before would
        // satisfy the check.
        each->setVisible(true);
        // Unknown kinds and unknown ids hide the icon and leave the label's old text alone.
        setAwardIcon(each, name, kind, id, 5);
        EXPECT_FALSE(each->isVisible()) << kind;
        EXPECT_EQ(name->getStringValue(), before);
    }
    EXPECT_STREQ(getAwardNameText(14, 1), "");
    EXPECT_STREQ(getAwardNameText(1, 20001), "") << "the player's name, and there is no player yet";
    // Unlike the failures above, this reward is known and its name is merely empty, so the label's
    // text is replaced.
    setAwardIcon(each, name, 1, 20001, 1);
    EXPECT_STREQ(name->getStringValue(), "");

    setAwardCountLabel(each, 7);
    // A count of 0 hides the label but doesn't rewrite it, so the 7 is still there.
    setAwardCountLabel(each, 0);
    const auto *count = dynamic_cast<Label *>(each->getChildByTag(502));
    EXPECT_STREQ(count->getStringValue(), "7");
    EXPECT_FALSE(count->isVisible());
    EXPECT_EQ(createDigitSpriteNumber(7, 38, 99)->getChildrenCount(), 0u);
}

TEST_F(RewardIcons, joinANameWithWhatItIs) {
    EXPECT_EQ(getAwardNameText(7, kHero), getAwardNameText(1, kHero) + std::string(GetString(50)));
    EXPECT_EQ(getAwardNameText(8, kEquip), getAwardNameText(3, kEquip) + std::string(GetString(206)));
    EXPECT_STREQ(getAwardNameText(5, 0), "Energy");
}

TEST(Thresholds, openWithThePlayersLevel) {
    // Each case is a level, a table and the expected count. In table 0 the count rises by 2 at
    // levels 0, 5 and 20, and is 11 at level 30. Table -1 gives the same as table 2.
    constexpr int kCases[][3] = {{-1, 0, 3},  {0, 0, 5},  {4, 0, 5},  {5, 0, 7},  {19, 0, 7}, {20, 0, 9},
                                 {30, 0, 11}, {44, 1, 2}, {45, 1, 4}, {50, 1, 6}, {99, 2, 3}, {99, -1, 3}};
    for (const auto &[level, table, count] : kCases)
        EXPECT_EQ(getThresholdGrade(level, table), count) << level;
    EXPECT_TRUE(isValueInList(3, {1, 3}));
    EXPECT_FALSE(isValueInList(2, {1, 3}));
    // The bounds are globals and keep these values for tests that run later in the same process.
    // The upper one belongs to the range.
    EliteMissionIDBegin = 60000;
    EliteMissionIDEnd = 69999;
    EXPECT_TRUE(isEliteMission(69999));
    EXPECT_FALSE(isEliteMission(59999));
}

TEST(WidgetFadeTo, fadesWidgetsOnly) {
    Stage stage;
    Widget *widget = Widget::create();
    stage.show(widget);
    // The copy is run instead of the original, to show that it carries the duration and target
    // along. The caller owns the reference from copy(), so adopt takes it over without adding
    // another.
    const auto fade =
        StrongRef<CCWidgetFadeTo>::adopt(static_cast<CCWidgetFadeTo *>(CCWidgetFadeTo::create(1, 0)->copy()));
    widget->runAction(fade);
    // The frame of zero length starts the action. Half of its one second then leaves half of 255,
    // cut to 127.
    stage.frame(0);
    stage.frame(0.5);
    EXPECT_EQ(widget->getOpacity(), 127);
    CCNode *node = CCNode::create();
    stage.show(node);
    // A plain node is no widget, so the action has nothing to fade; it only has to run to its end
    // without harm.
    node->runAction(CCWidgetFadeTo::create(0.1f, 0));
    stage.frames(3);
}
