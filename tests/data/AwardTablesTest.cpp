/*
 * Checks how award rows are sorted into lists by their ids, how extra charges are grouped by
 * activity, and how fragments are found by month. Rows that fit nowhere are logged and dropped
 * while the load itself still succeeds. The getters answer with null or 0 for what isn't there, so
 * the tests also ask just past the ends.
 */
#include "Classes/Data/Tables/AwardTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;

TEST(AwardTables, SortAwardsIntoLists) {
    CAwardBaseData awards;
    TableFile file;
    // The id picks the list: 201 to 203 are for signing in, 301 and 350 for the first recharge,
    // 601 for recharging in succession. Row 201 claims 9 rewards although a row has room for four.
    for (const int id : {101, 200, 201, 202, 203, 301, 350, 601, 700})
        file.row(id, "title", 3, id == 201 ? 9 : 2, 1, 4, "gold", 0, 500, 2, "", 101, 1, 0, "", 0, 0, 0, "", 0, 0);
    LogLines log;
    ASSERT_TRUE(file.load(awards));
    EXPECT_THAT(log.take(),
                ElementsAre("[E][ORVEL]: ASSERT: {initialize, 109}", "[E][ORVEL]: ASSERT: {initialize, 109}"));
    EXPECT_EQ(awards.getSigninAwardNum(), 3);
    EXPECT_EQ(awards.getSigninAwardData(2)->id, 203);
    EXPECT_FALSE(awards.getSigninAwardData(3));
    EXPECT_FALSE(awards.getSigninAwardData(-1));
    EXPECT_EQ(awards.getFirstRechargeAwardData()->id, 350) << "the last of them";
    EXPECT_FALSE(awards.getMonthCardAwardData());
    EXPECT_EQ(awards.getPlotCompetitionAwardNum(), 0);
    EXPECT_FALSE(awards.getPlotCompetitionAwardData(0));
    EXPECT_EQ(awards.getChargeSuccesssionAwardData(0)->id, 601);

    const SAwardBaseData *award = awards.getSigninAwardData(0);
    EXPECT_EQ(award->vipBadge, 1);
    EXPECT_EQ(award->rewardCount, 4) << "as many as there are";
    EXPECT_EQ(award->rewards[1].id, 101);
    EXPECT_STREQ(award->rewards[0].name, "gold");
}

TEST(AwardTables, GroupExtraCharges) {
    CChargeExtraBaseData charges;
    TableFile file;
    // The log below follows the refused rows in order: group 9 for activity 2, group 17 for
    // activity 1, group 0 for activity 3, and activity 4, which has no list at all.
    const struct {
        int group, activity, value;
    } rows[] = {{3, 1, 10}, {3, 1, 20}, {8, 2, 30}, {9, 2, 40}, {17, 1, 0}, {0, 3, 0}, {1, 4, 0}, {4, 3, 50}};
    for (const auto &[group, activity, value] : rows)
        file.row(1, "", group, activity, value, 0, 0, 0, "", 0, 0, 0, "", 0, 0, 0, "", 0, 0, 0, "", 0, 0);
    LogLines log;
    ASSERT_TRUE(file.load(charges));
    EXPECT_THAT(log.take(),
                ElementsAre("[E][ORVEL]: ASSERT: {initialize, 294}", "[E][ORVEL]: ASSERT: {initialize, 278}",
                            "[E][ORVEL]: ASSERT: {initialize, 310}", "[E][ORVEL]: ASSERT: {initialize, 315}"));
    EXPECT_EQ(charges.getExtraChargeNum(3, 1), 2);
    EXPECT_EQ(charges.getExtraChargeData(3, 1)[1].value, 20);
    // Here the activity comes before the group, the other way round from the two getters above,
    // and rows count from 1: row 2 is the entry at index 1. Rows 0 and 3 miss the two entries and
    // give 0.
    EXPECT_EQ(charges.getExtraChargeRowValue(1, 3, 2), 20);
    EXPECT_EQ(charges.getExtraChargeRowValue(1, 3, 0), 0);
    EXPECT_EQ(charges.getExtraChargeRowValue(1, 3, 3), 0);
    EXPECT_EQ(charges.getExtraChargeRowValue(3, 4, 1), 50);
    EXPECT_EQ(charges.getExtraChargeNum(9, 2), 0);
    EXPECT_FALSE(charges.getExtraChargeData(1, 1));
}

TEST(AwardTables, HaveFragmentsForEachMonth) {
    C30DaysDebrisTurn months;
    TableFile file;
    // Months go by the position of the row, as its first columns are all 0 here: the twelfth has
    // 10001 + 12 = 10013. A thirteenth row loads without harm but can't be asked for.
    for (int month = 1; month <= 13; ++month)
        file.row(0, 0, "", 10001 + month, 1);
    ASSERT_TRUE(file.load(months));
    EXPECT_EQ(months.Get30DaysDebrisByMonth(12)->debrisId, 10013);
    for (const int month : {0, 13})
        EXPECT_FALSE(months.Get30DaysDebrisByMonth(month));
}
