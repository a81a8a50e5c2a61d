/*
 * Checks three shop tables by loading rows written in the tests and asking for them again. The
 * score shop answers for whichever type was set last, the random shop holds no goods until it gets
 * a state, and the draws are found by their place. Refused lookups are judged by the log too, and
 * taking the log empties it.
 */
#include "Classes/Data/Tables/ShopTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::SizeIs;

TEST(ShopTables, AnswerForTheChosenShop) {
    CSpkScoreShopData shop;
    TableFile file;
    // Ids 1, 2 and 99 are counted for type 0, id 100 for type 1, and 300, 301 and 999 for type 3.
    // Type 4 answers 10 though the table has eight rows, so that number isn't a count of them.
    for (const int id : {1, 2, 100, 99, 0, 300, 301, 999})
        file.row(id, 2, 101, 1, id * 10, id == 100 ? 3 : 0);
    ASSERT_TRUE(file.load(shop));
    const struct {
        int type, count, baseId;
    } shops[] = {{0, 3, 1}, {1, 1, 100}, {2, 0, 200}, {3, 3, 300}, {4, 10, 0}, {5, 0, 0}, {-1, 0, 0}};
    for (const auto &[type, count, baseId] : shops) {
        shop.setShopType(type);
        EXPECT_EQ(shop.getPkShopDataNum(), count) << type;
        EXPECT_EQ(shop.getShopBaseID(), baseId) << type;
    }

    shop.setShopType(1);
    // Lookups count from the shop's base, so 0 is row 100 here, but setPkShopBuyTime takes the
    // row's own id. The answers below fit 2 + 1 reaching the 3 in that row's last column.
    EXPECT_EQ(shop.GetPkShopDataByID(0)->price, 1000);
    shop.setPkShopBuyTime(100, 2);
    EXPECT_TRUE(shop.IsShopCanBuy(0));
    shop.setPkShopBuyTime(100, 1);
    EXPECT_FALSE(shop.IsShopCanBuy(0));
    shop.clearPkShopBuyTimes();
    EXPECT_TRUE(shop.IsShopCanBuy(0));
    EXPECT_FALSE(shop.IsShopCanBuy(1));
    LogLines log;
    EXPECT_FALSE(shop.GetPkShopDataByID(1));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetPkShopDataByID, 98}"));
}

TEST(ShopTables, KeepWhatTheRandomShopOffers) {
    CGroceryShopData shop;
    ASSERT_TRUE(TableFile().row(7, 0, 0, 2, 101, 5, 4, 300).load(shop));
    EXPECT_FALSE(shop.GetShopItemByIndex(0)) << "before the server's first word";
    shop.AddBuyTimes(0);
    shop.SubRefreshLeftTime(1);
    EXPECT_EQ(shop.GetRefreshLeftTime(), 0u);

    SGroceryShopState state{};
    state.refreshTimes = 2;
    state.refreshLeftTime = 1;
    state.slots[9] = {7, 255};
    shop.SetShopInfo(state);
    EXPECT_EQ(shop.GetRefreshTimes(), 2);
    // Taking 2 from the 1 that is left has to stop at 0 and not wrap round.
    shop.SubRefreshLeftTime(2);
    EXPECT_EQ(shop.GetRefreshLeftTime(), 0u);
    EXPECT_EQ(shop.GetShopItemByIndex(9)->price, 300);
    EXPECT_EQ(shop.GetShopItemCostType(9), 4);
    shop.AddBuyTimes(9);
    EXPECT_EQ(shop.GetBuyTimes(9), 0) << "a byte";
    shop.AddBuyTimes(10);
    EXPECT_EQ(shop.GetBuyTimes(10), 0);
    LogLines log;
    EXPECT_FALSE(shop.GetShopItemByIndex(0)) << "an empty slot";
    EXPECT_FALSE(shop.GetShopItemByIndex(-1));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetGroceryShopDataByID, 223}"));
}

TEST(ShopTables, KeepFourDrawsInTheirOrder) {
    const int chances[42] = {};
    CHeroLotteryDataList draws;
    TableFile file;
    // The row of type 5 is left out and the second 3 finds no room, so places 0 to 3 hold the
    // types 0, 2, 1 and 3.
    for (const int type : {0, 5, 2, 1, 3, 3})
        file.row(type, type + 10, type + 20, 1, chances);
    ASSERT_TRUE(file.load(draws));
    EXPECT_EQ(draws.GetLotteryDataByType(0)->gold, 10);
    EXPECT_EQ(draws.GetLotteryDataByType(1)->type, 2) << "a row's place counts, not its type";
    EXPECT_EQ(draws.GetLotteryDataByType(3)->diamonds, 23);
    LogLines log;
    EXPECT_FALSE(draws.GetLotteryDataByType(4));
    EXPECT_FALSE(draws.GetLotteryDataByType(-1));
    EXPECT_THAT(log.take(), SizeIs(2));
    EXPECT_FALSE(CHeroLotteryDataList().GetLotteryDataByType(0));
    EXPECT_THAT(log.take(), SizeIs(0));
}
