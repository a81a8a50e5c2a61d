/*
 * Checks the equipment tables: values prepared for display, pieces linked to their sets, and costs
 * for enhancing and refining. A set refers to its pieces by id and writes itself into them while
 * it loads, so the pieces have to be loaded before. Costs are found by the position of their row.
 * Missing pieces and levels are expected in the log along with a null result.
 */
#include "Classes/Data/Tables/EquipTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

// One that raises a property; the rest doesn't matter.
static void addEquip(TableFile &file, int id, int prop, double value, double growth, double value3) {
    const int integers[] = {100, 0, 1, 1, 1, 0, 5, 0, prop};
    file.row(id, "name", "text", integers, value, growth, value3, 10, 301, 2, 0.5, 0, 0, 0.0, prop, 3.0, 4, 0.01);
}

TEST(EquipTables, ShowFractionsAsPercent) {
    TableFile file;
    addEquip(file, 1, 3, 0.15, 0.01, 0.335);
    addEquip(file, 2, 2, 120.7, 9.9, 0);
    addEquip(file, 3, 1, 1e30, 0, 0);
    CEquipBaseData equips;
    ASSERT_TRUE(file.load(equips));
    const SEquipBaseData *fraction = equips.GetEquipBaseByID(1);
    // Property 3 is a fraction and is shown times 100 with the rest cut off, 0.335 as 33. Property
    // 2 is shown as it is, 120.7 as 120. 1e30 fits no int, and since C++ leaves such a conversion
    // undefined it has to be caught before and becomes 0.
    EXPECT_EQ(fraction->baseValueShown, 15);
    EXPECT_EQ(fraction->growthShown, 1);
    EXPECT_EQ(fraction->value3Shown, 33);
    EXPECT_EQ(equips.GetEquipBaseByID(2)->baseValueShown, 120);
    EXPECT_EQ(equips.GetEquipBaseByID(3)->baseValueShown, 0) << "no number of a piece";

    // The base value grows by level, 0.15 + 10 * 0.01 = 0.25, and the refine values are multiples,
    // 2 * 3.0 and 2 * 0.01. A negative refine level gives 0.
    EXPECT_FLOAT_EQ(fraction->GetBasePropValueByLvl(10), 0.25f);
    EXPECT_FLOAT_EQ(fraction->GetRefinePropValue(2, 0), 6);
    EXPECT_FLOAT_EQ(fraction->GetRefinePropValue(2, 1), 0.02f);
    EXPECT_EQ(fraction->GetRefinePropValue(-1, 0), 0);
}

TEST(EquipTables, TellPiecesTheirSet) {
    TableFile equipFile;
    for (const int id : {1, 2, 4, 5})
        addEquip(equipFile, id, 1, 1, 1, 1);
    TableFile setFile;
    // Piece 3 of this set doesn't exist, which is logged while the other pieces are still linked.
    // Piece 1 is in both sets and piece 5 fills three places of the second.
    setFile.row(7, "first", 1, 2, 3, 4, 0, 1, 10.0, "two", 0, 2, 20.0, "three", 0, 1, 30.0, 2, 40.0, "four");
    setFile.row(8, "second", 5, 1, 5, 5, 0, 1, 10.0, "", 0, 2, 20.0, "", 0, 1, 30.0, 2, 40.0, "");
    CEquipBaseData equips;
    CEquipCollocationData sets(equips);
    ASSERT_TRUE(equipFile.load(equips));
    LogLines log;
    ASSERT_TRUE(setFile.load(sets));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ERROR: [3] {GetEquipBaseByID, 95}"));

    const SEquipCollocationData *first = equips.GetEquipBaseByID(4)->set;
    ASSERT_TRUE(first);
    EXPECT_EQ(first->id, 7);
    EXPECT_EQ(equips.GetEquipBaseByID(2)->set, first);
    EXPECT_EQ(equips.GetEquipBaseByID(1)->set->id, 8) << "the later set holds";
    EXPECT_STREQ(first->bonuses[1].text, "three");
    EXPECT_EQ(first->bonuses[1].prop.value, 20);
    EXPECT_EQ(first->fullBonus.props[1].value, 40);
    EXPECT_STREQ(first->fullBonus.text, "four");
}

TEST(EquipTables, FindCostsByPosition) {
    CEquipEhanceData enhance;
    ASSERT_TRUE(TableFile().row(5, 1, 2, 3, 4, 5, 6).row(9, 7, 8, 9, 10, 11, 12).load(enhance));
    // Levels are positions counted from 1: the first row is found as level 1 although it says 5,
    // and the limit is the number of rows.
    EXPECT_EQ(enhance.GetEquipEhanceDataByLvl(1)->level, 5);
    EXPECT_EQ(enhance.GetEquipEhanceDataByLvl(2)->costs[5], 12);
    EXPECT_EQ(enhance.GetEquipEhanceLvlLimt(), 2);
    LogLines log;
    EXPECT_FALSE(enhance.GetEquipEhanceDataByLvl(0));
    // One request for level 0 is reported twice, as out of range and as not found.
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetEquipEhanceDataByLvl, 153}",
                                        "[E][ORVEL]: ASSERT: {GetEquipEhanceDataByLvl, 159}"));

    CEquipRefineData refine;
    const int costs[] = {1, 11, 111, 2, 22, 222, 3, 33, 333, 4, 44, 444, 5, 55, 555, 6, 66, 666};
    ASSERT_TRUE(TableFile().row(1, costs).load(refine));
    // The numbers come in threes, one group for each cost, so costs[2] is 3, 33, 333 and its item
    // count the middle one.
    EXPECT_EQ(refine.GetEquipRefineDataByRefineLvl(1)->costs[2].itemCount, 33);
    EXPECT_FALSE(refine.GetEquipRefineDataByRefineLvl(2));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetEquipRefineDataByRefineLvl, 193}"));
}
