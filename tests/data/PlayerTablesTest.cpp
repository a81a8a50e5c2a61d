/*
 * Each test writes a few rows with TableFile, loads them into a table class and compares the
 * lookups with results worked out by hand. Several lookups take no player as an argument but read
 * the signed-in record, so signInAt or signIn has to run before them. LogLines catches what the
 * lookups log, which is how a fallback to the first row is told from a real hit.
 */
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/Tables/TaskTables.h"

#include "Classes/Common/PlatformConfig.h"
#include "tests/data/signIn.h"
#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

#include <numeric>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

// Replaces the level and VIP level that later lookups read. Leaving out vipLevel signs in at VIP
// 0, which the task test relies on for its type 15 task.
static void signInAt(int level, int vipLevel = 0) {
    signIn([&](auto &record) {
        record.level = static_cast<std::uint16_t>(level);
        record.vipLevel = static_cast<std::uint16_t>(vipLevel);
    });
}

// An unknown key gives the first row and logs an error, while a table without rows gives null, so
// callers still have to check the pointer.
TEST(PlayerTables, GiveTheFirstLevelForUnknownOnes) {
    CPlayerBaseDataList levels;
    CEnlargeBagDataList bag;
    EXPECT_FALSE(levels.GetPlayerBaseByLvl(1));
    // These cells follow the level in the row: the ninth, 80, comes back as equipLimit and the
    // fifteenth, 2, as giftStamina.
    const int row[20] = {10, 20, 0, 0, 50, 0, 0, 0, 80, 5, 0, 1000, 3, 4, 2, -1, -1, -1, -1, -1};
    ASSERT_TRUE(TableFile().row(1, row).row(2, row).load(levels));
    ASSERT_TRUE(TableFile().row(1, 0, 10).row(2, 0, 20).load(bag));
    EXPECT_EQ(levels.GetPlayerBaseByLvl(2)->level, 2);
    EXPECT_EQ(levels.GetPlayerBaseByLvl(2)->equipLimit, 80);
    EXPECT_EQ(levels.GetPlayerBaseByLvl(2)->giftStamina, 2);
    EXPECT_EQ(bag.GetEnlargeBagBaseByTimes(2)->equipSlots, 20);
    // Catching starts after the lookups above, so the list below holds just the three fallbacks,
    // in the order of the calls.
    LogLines log;
    EXPECT_EQ(levels.GetPlayerBaseByLvl(3)->level, 1);
    EXPECT_EQ(levels.GetPlayerBaseByLvl(0)->level, 1);
    EXPECT_EQ(bag.GetEnlargeBagBaseByTimes(3)->times, 1);
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ERROR: [3] {GetPlayerBaseByLvl, 87}",
                                        "[E][ORVEL]: ERROR: [0] {GetPlayerBaseByLvl, 87}",
                                        "[E][ORVEL]: ERROR: [3] {GetEnlargeBagBaseByTimes, 34}"));
}

TEST(PlayerTables, AllowPurchasesByVipLevel) {
    CResetPurchaseBaseData purchases;
    int times[19], costs[110];
    // Counting up makes a result name its own cell: 118 can only be times[18] and 1109 only
    // costs[109].
    std::iota(std::begin(times), std::end(times), 100);
    std::iota(std::begin(costs), std::end(costs), 1000);
    ASSERT_TRUE(TableFile().row(1, times, costs).load(purchases));
    // There are 19 columns, for VIP 0 to 18. VIP 200 lies past them and gets the last one, 118,
    // instead of reading beyond the array.
    for (const auto &[vipLevel, allowed] : {std::pair(0, 100), {18, 118}, {200, 118}}) {
        signInAt(1, vipLevel);
        EXPECT_EQ(purchases.getVipResetTimes(1), allowed) << vipLevel;
    }
    const SResetPurchaseData *row = purchases.getResetTimesBaseData(1);
    EXPECT_EQ(row->costAfter(109), 1109);
    EXPECT_EQ(row->costAfter(255), 1109) << "the last price holds";
    LogLines log;
    // An unknown row allows no purchases. The second key doesn't fit a signed int and must not
    // find a row either. Together the two calls log two lines.
    EXPECT_EQ(purchases.getVipResetTimes(0), 0);
    EXPECT_FALSE(purchases.getResetTimesBaseData(4000000000u));
    EXPECT_EQ(log.take().size(), 2u);
}

TEST(TaskTables, ChooseTasksAndBoxesByLevel) {
    CEveryDayTaskData tasks;
    TableFile taskFile;
    // The lowest and highest level are both inclusive: task 1 still holds at level 20 and task 2
    // begins at 21.
    const auto addTask = [&](int id, int type, int lowest, int highest) {
        taskFile.row(id, type, "name", 0.5, 0, "", 1, lowest, highest, 10, "", 0, 0, std::vector<int>(12));
    };
    addTask(1, 4, 1, 20);
    addTask(2, 4, 21, 60);
    // The range 0 to 3 is compared with the VIP level. signInAt leaves that at 0, so the task is
    // found even at player level 61.
    addTask(3, 15, 0, 3);
    ASSERT_TRUE(taskFile.load(tasks));
    CEveryDayTaskBox boxes;
    EXPECT_EQ(boxes.GetDailyBoxData(0, 0)->count, 0) << "without the table, boxes are empty";
    int rewards[27];
    // The 27 numbers are three level bands of three boxes with three numbers each. Box 1 therefore
    // starts at 3, 12 and 21, which are the kinds expected below.
    std::iota(std::begin(rewards), std::end(rewards), 0);
    LogLines log;
    // Loading four rows logs one line, and the lookups below reach only rows 0 to 2.
    ASSERT_TRUE(TableFile().row(1, rewards).row(2, rewards).row(3, rewards).row(4, rewards).load(boxes));
    EXPECT_EQ(log.take().size(), 1u);

    // Level 15 is the end of the first band and 16 the start of the second; 30 is already in the
    // third. Level 61 is above both tasks of type 4, so the task id is 0.
    const struct {
        int level, task, kind;
    } cases[] = {{15, 1, 3}, {16, 1, 12}, {20, 1, 12}, {21, 2, 12}, {30, 2, 21}, {61, 0, 21}};
    for (const auto &[level, task, kind] : cases) {
        signInAt(level);
        EXPECT_EQ(tasks.GetEveryDayTaskBaseDataIDByType(4), task) << level;
        EXPECT_EQ(boxes.GetDailyBoxData(2, 1)->kind, kind) << level;
        EXPECT_EQ(tasks.GetEveryDayTaskBaseDataIDByType(15), 3) << "goes by the VIP level";
    }
    EXPECT_FALSE(boxes.GetDailyBoxData(3, 0));
    EXPECT_FALSE(boxes.GetDailyBoxData(0, 3));
}

// Row 0 isn't counted as a stage: one row gives GetDataNum 0, three rows give 2. A plan without
// stages has nothing to receive and counts as over.
TEST(TaskTables, PayTheGrowthPlan) {
    CGrowUpData empty, plan;
    ASSERT_TRUE(TableFile().row(0, 0, 0).load(empty));
    EXPECT_EQ(empty.GetDataNum(), 0);
    EXPECT_FALSE(empty.IsCanReceiveGrowUp());
    EXPECT_TRUE(empty.IsGrowUpOver());
    ASSERT_TRUE(TableFile().row(0, 0, 0).row(1, 25, 100).row(2, 32, 200).load(plan));
    EXPECT_EQ(plan.GetDataNum(), 2);

    constexpr std::uint32_t kBought = 1u << 7;
    // Bit 5 of received stands for the first stage and bit 6 for the second. At level 32 with bit
    // 5 set, the second stage can still be received; with both set, the plan is over. Without
    // kBought neither answer is true, whatever was received.
    const struct {
        int level;
        std::uint32_t flags, received;
        bool canReceive, isOver;
    } cases[] = {
        {24, kBought, 0, false, false},
        {25, kBought, 0, true, false},
        {25, 0, 0, false, false},
        {25, kBought, 1 << 5, false, false},
        {32, kBought, 1 << 5, true, false},
        {32, kBought, 1 << 5 | 1 << 6, false, true},
        {32, 0, 1 << 5 | 1 << 6, false, false},
    };
    for (const auto &[level, flags, received, canReceive, isOver] : cases) {
        // The copies are made by name because not every compiler lets a lambda capture structured
        // bindings directly.
        signIn([&, level = level, flags = flags, received = received](auto &record) {
            record.level = static_cast<std::uint16_t>(level);
            record.stateFlags = flags;
            record.growthGifts = received;
        });
        EXPECT_EQ(plan.IsCanReceiveGrowUp(), canReceive) << level << ' ' << flags << ' ' << received;
        EXPECT_EQ(plan.IsGrowUpOver(), isOver) << level << ' ' << flags << ' ' << received;
    }
}

TEST(PaymentTables, GiveABonusOnce) {
    CShopRechargeData shop;
    // After the id and the price come the usual diamonds and those of the first purchase. Row 3
    // brings 120 while its mark is missing and 60 afterwards.
    ASSERT_TRUE(TableFile().row(1, 30, 5, 50).row(3, 6, 60, 120).row(4, 6, 7, 7).row(16, 6, 1, 2).load(shop));
    const auto diamonds = [&] {
        std::vector<int> found;
        for (int i = 0; i < shop.GetDataNum(); ++i)
            found.push_back(shop.GetShopRechargeDataByIndex(i)->GetDiamondNum());
        return found;
    };
    signIn([](auto &record) { record.firstChargeTag = 0; });
    EXPECT_THAT(diamonds(), ElementsAre(50, 120, 7, 2));
    signIn([](auto &record) { record.firstChargeTag = 0xFFFF; });
    EXPECT_THAT(diamonds(), ElementsAre(50, 60, 7, 2)) << "the month card always brings the same, 16 has no mark";
    EXPECT_EQ(shop.GetShopRechargeDataByIndex(1)->GetPayMoney(), 6 * g_iMoneyExchangeDiamandRate);
    LogLines log;
    // A bad index gives the first row and an error, but a table that was never loaded gives null.
    EXPECT_EQ(shop.GetShopRechargeDataByIndex(-1)->id, 1);
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ERROR: [-1] {GetShopRechargeDataByIndex, 77}"));
    EXPECT_FALSE(CShopRechargeData().GetShopRechargeDataByIndex(0));
}

TEST(PaymentTables, SplitPrivilegesIntoLines) {
    const std::vector<int> gifts(12, 5);
    CVipBaseData levels;
    TableFile file;
    // A semicolon ends a line and an asterisk splits it into pieces. The twelve gift numbers make
    // four gifts of three, so a count of 9 is cut to 4.
    file.row(1, 100, "a*cb;x", 10, 2, gifts).row(2, 200, "", 10, 9, gifts);
    // The leading semicolon makes an empty first line. Of the 3001 characters 2047 are kept: the
    // semicolon and 2046 letters.
    ASSERT_TRUE(file.row(3, 300, ";" + std::string(3000, 'z'), 10, 0, gifts).load(levels));
    EXPECT_THAT(levels.GetVipBaseDataByVipLvl(1)->lines, ElementsAre(ElementsAre("a", "cb"), ElementsAre("x")));
    EXPECT_THAT(levels.GetVipBaseDataByVipLvl(2)->lines, IsEmpty());
    EXPECT_EQ(levels.GetVipBaseDataByVipLvl(2)->giftCount, 4) << "as many as there are";
    EXPECT_THAT(levels.GetVipBaseDataByVipLvl(3)->lines, ElementsAre(IsEmpty(), ElementsAre(std::string(2046, 'z'))));
    EXPECT_FALSE(levels.GetVipBaseDataByVipLvl(0));
    EXPECT_FALSE(levels.GetVipBaseDataByVipLvl(4));
    EXPECT_EQ(levels.GetMaxVipLvl(), 3);

    // Too large a gift count is cut, but a negative one makes the whole load fail.
    CVipBaseData wrong;
    EXPECT_FALSE(TableFile().row(1, 100, "", 10, -1, gifts).load(wrong));
}

TEST(PaymentTables, SellGoldByVipLevel) {
    CMoneyProductData products;
    ASSERT_TRUE(TableFile().row(1, 20, 0).row(2, 40, 0).row(3, 60, 2).load(products));
    // The result is the number of the last purchase whose row has exactly this VIP level. VIP 0
    // gets 2 and VIP 2 gets 3, but VIP 1 has no row and gets 0 rather than the 2 of the level
    // below.
    EXPECT_EQ(products.GetTotalTimesByVipLvl(0), 2);
    EXPECT_EQ(products.GetTotalTimesByVipLvl(1), 0);
    EXPECT_EQ(products.GetTotalTimesByVipLvl(2), 3);
    EXPECT_EQ(products.GetCostDiamondNumByTimes(3), 60);
    // Purchase numbers without a row cost 0, so a 0 here means there is no such purchase, not a
    // free one.
    EXPECT_EQ(products.GetCostDiamondNumByTimes(4), 0);
    EXPECT_EQ(products.GetCostDiamondNumByTimes(0), 0);
}
