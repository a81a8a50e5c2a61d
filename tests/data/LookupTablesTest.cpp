/*
 * Checks which row the guide, handbook, wizard and partner tables answer with when rows repeat,
 * overlap or fall out of range, and how they scale stored numbers. Each test loads a few rows
 * through TableFile and asks the getters. Where a miss should be logged, a LogLines opened just
 * before the call collects the lines.
 */
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Data/Tables/HandbookTable.h"
#include "Classes/Data/Tables/PartnerTables.h"
#include "Classes/Data/Tables/WizardTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;

TEST(GuideTables, LetTheLaterStepHold) {
    CFreshmanGuideData guide;
    TableFile file;
    file.row(7, 0, 0, 0, 8, 0, "old", 0, 0, 0, 12, 0);
    ASSERT_TRUE(file.row(7, 0, 0, 0, 9, 0, "new", 0, 0, 0, 13, 1).load(guide));
    EXPECT_STREQ(guide.GetGuideInfoData(7)->text, "new");
    EXPECT_EQ(guide.GetGuideInfoData(7)->trigger, 13);
    EXPECT_FALSE(guide.GetGuideInfoData(8));
}

// Unlike the guide, this table keeps the first row of a level, so the order of rows in the file
// decides.
TEST(GuideTables, LetTheEarlierFeatureHold) {
    COpenFunctionData functions;
    TableFile file;
    file.row(10, 0, 0, "first", "text", 28, 1, 100, 200);
    ASSERT_TRUE(file.row(10, 0, 0, "second", "text", 14, 1, 100, 200).load(functions));
    EXPECT_STREQ(functions.GetOpenFunctionBaseByLvl(10)->name, "first");
    EXPECT_EQ(functions.GetOpenFunctionBaseByLvl(10)->pointerY, 200);
    EXPECT_FALSE(functions.GetOpenFunctionBaseByLvl(11));
}

TEST(HandbookTable, FillsAPageForEachTypeAndAptitude) {
    CTuJianHeroData handbook;
    TableFile file;
    // A page is found by its type and by 14 minus its aptitude: 13 lands at 1 and 14 at 0. The
    // zero among the heroes is kept as a gap but left out of the count.
    const auto page = [&](int id, int type, int aptitude, int hero) {
        const int heroes[12] = {hero, 0, 103};
        file.row(id, type, aptitude, heroes);
    };
    page(1, 2, 13, 101);
    page(2, 3, 14, 101);
    page(3, 3, 14, 0);
    // These three rows have a type of 4 or -1, or an aptitude that leads to 4 or -1. They must
    // neither fail the load nor land on another page.
    page(4, 4, 14, 1);
    page(5, 0, 10, 1);
    page(6, -1, 15, 1);
    ASSERT_TRUE(file.load(handbook));
    const STuJianPage *heroes = handbook.getTypeZiZHiHero(2, 1);
    EXPECT_EQ(heroes->count, 2);
    EXPECT_THAT(std::span(heroes->heroes).first(4), ElementsAre(101, 0, 103, 0));
    EXPECT_EQ(handbook.getTypeZiZHiHero(3, 0)->count, 1) << "the later row replaces the page";
    EXPECT_EQ(handbook.getTypeZiZHiHero(0, 0)->count, 0);
    EXPECT_FALSE(handbook.getTypeZiZHiHero(4, 0));
    EXPECT_FALSE(handbook.getTypeZiZHiHero(0, -1));
}

TEST(WizardTables, MatchByBandOfLevels) {
    CWizardMatchData matches;
    const int ranks[30] = {};
    // Level 30 lies in both bands, and the earlier row wins.
    ASSERT_TRUE(TableFile().row(1, 1, 30, 50101, ranks).row(2, 30, 60, 50201, ranks).load(matches));
    EXPECT_EQ(matches.getWizardMatchBase(30)->mission, 50101);
    EXPECT_EQ(matches.getWizardMatchBase(31)->mission, 50201);
    LogLines log;
    EXPECT_FALSE(matches.getWizardMatchBase(61));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {getWizardMatchBase, 62}"));
}

TEST(WizardTables, ReadCountsBeforeIds) {
    CWizardRankBaseData ranks;
    // Ranks are asked for by position, so the only row is at 0 although its first column is 4.
    ASSERT_TRUE(TableFile().row(4, 4, 2, 7, 1001, std::vector<int>(12)).load(ranks));
    const SRewardItem &reward = ranks.getWizardRankBase(0)->rewards[0];
    EXPECT_EQ(reward.count, 7);
    EXPECT_EQ(reward.id, 1001);
    LogLines log;
    EXPECT_FALSE(ranks.getWizardRankBase(1));
    EXPECT_FALSE(ranks.getWizardRankBase(-1));
    EXPECT_EQ(log.take().size(), 2u);
}

TEST(PartnerTables, ScaleTheirValues) {
    // The using-declaration makes the inherited rows() callable from the test.
    struct : CPartnerBaseData {
        using CPartnerBaseData::rows;
    } partners;
    ASSERT_TRUE(
        TableFile().row(1, "name", 0, 0, 0, 0, 3, 0, 1, 500, 50, 3, 500, 50, 4, 0, 9, 0, 150, "").load(partners));
    const SPartnerBaseData &partner = partners.rows()[0];
    EXPECT_EQ(partner.type, 4);
    EXPECT_EQ(partner.propCount, 2);
    EXPECT_FLOAT_EQ(partner.props[0].value, 5);
    // The stored 50 becomes 0.005 for the second prop, a scale of ten-thousandths, while its
    // stored 500 is shown as 5.
    EXPECT_FLOAT_EQ(partner.props[1].growth, 0.005f);
    EXPECT_EQ(partner.props[1].valueShown, 5);
    EXPECT_FLOAT_EQ(partner.fraction19, 1.5f);
}
