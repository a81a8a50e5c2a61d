/*
 * Checks the alliance levels, the shop goods they open and the boxes found by points. The shop is
 * built on the levels and puts its goods into their lists while it loads, so the levels have to be
 * loaded first.
 */
#include "Classes/Data/Tables/AllianceTables.h"

#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::Field;
using testing::Pointee;

static const int kDonations[12] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};

TEST(AllianceTables, OpenGoodsLevelByLevel) {
    CAllianceLvlData levels;
    TableFile levelFile;
    levelFile.row(1, 100, 0, 20, 2, 3, kDonations).row(2, 200, 0, 25, 3, 3, kDonations);
    ASSERT_TRUE(levelFile.row(3, 300, 0, 30, 4, 4, kDonations).load(levels));
    // The increase looks ahead to the next level's goods count, here 3 - 2 = 1; the last level has
    // none to compare with and gets 0.
    EXPECT_EQ(levels.GetAllianceLvlData(1)->goodsIncrease, 1);
    EXPECT_EQ(levels.GetAllianceLvlData(3)->goodsIncrease, 0);
    EXPECT_EQ(levels.GetAllianceLvlData(2)->donations[1].gains[2], 8);

    CAllianceShopData shop(levels);
    TableFile shopFile;
    int id = 10;
    // A level also offers the goods of those below it, up to its own count. Level 3 has room for
    // four, so 13 still enters and 14 doesn't; 15 asks for a level that isn't there.
    for (const int level : {1, 1, 2, 3, 3, 4})
        shopFile.row(id++, level, 2, 101, 5, 13, 40);
    ASSERT_TRUE(shopFile.load(shop));
    const auto ids = [&](int level) {
        std::vector<int> found;
        for (const SAllianceShopData &goods : levels.GetAllianceLvlData(level)->goods)
            found.push_back(goods.id);
        return found;
    };
    EXPECT_THAT(ids(1), ElementsAre(10, 11));
    EXPECT_THAT(ids(2), ElementsAre(10, 11, 12));
    EXPECT_THAT(ids(3), ElementsAre(10, 11, 12, 13)) << "no more than the level's count";
    EXPECT_EQ(levels.GetAllianceLvlData(1)->goods[0].price, 40);
}

TEST(AllianceTables, FindBoxesByPointsAndLevel) {
    const int rewards[12] = {};
    CAllianceJiFenData boxes;
    TableFile file;
    file.row(100, 1, rewards).row(100, 5, rewards);
    ASSERT_TRUE(file.row(200, 1, rewards).load(boxes));
    // Points and level are packed into one number, the level in the low 16 bits. The highest box
    // not above it is taken, so 100 points at level 4 fall back to level 1, and a number below the
    // first box finds nothing.
    const auto box = [&](int points, int level) { return boxes.GetAllianceJiFenData(points * 65536 + level); };
    EXPECT_EQ(box(100, 4)->level, 1);
    EXPECT_EQ(box(100, 7)->level, 5);
    EXPECT_EQ(box(300, 1)->points, 200);
    EXPECT_FALSE(box(100, 0));
}
