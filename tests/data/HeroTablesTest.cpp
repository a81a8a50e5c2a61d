/*
 * Checks how hero, bonus and monster tables turn raw rows into values. Each test writes its rows
 * through TableFile, loads them into a fresh table and compares what the getters return. A row
 * must give its values in the table's column order, so addHero and the arrays lay out whole rows
 * and vary only what a test needs.
 */
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::IsEmpty;

namespace {

// The last column repeats the id and is read back as raiseTargetId. The 12 after the quality is
// read in hundredths, as 0.12, and the 2200 among the props in thousandths, as 2.2.
void addHero(TableFile &file, int id, int quality, int race) {
    const int skills[4] = {11, 0, 13, 14}, unused[5] = {}, last[] = {101, 26, 10, 20, 1002, 15, 40, id};
    const double props[] = {2000, 200, 100, 9.9, 50, 3, 0.05, 0.5, 0, 0, 2200, 0, 0.02, 0.1, 0.2, 0.03};
    file.row(id, "name", "text", 11, quality, 12, 7, race, 30, quality - 1, 1, skills, props, unused, last);
}

} // namespace

TEST(HeroTables, ReadHeroesAndSortThemByQuality) {
    TableFile file;
    addHero(file, 10503, 3, 2);
    addHero(file, 20003, 3, 4);
    // A second row for a known id must change nothing: raceBit stays 2 and heroesOfQuality(7)
    // stays empty.
    addHero(file, 10503, 7, 1);
    CHeroBaseDataList heroes;
    ASSERT_TRUE(file.load(heroes));
    const SHeroBaseData &hero = *heroes.GetBaseHeroData(10503);
    EXPECT_EQ(hero.GetHeroPrimitiveID(), 10501);
    EXPECT_EQ(hero.raceBit, 2);
    EXPECT_EQ(hero.strikeCoefficient, 0.12f);
    EXPECT_EQ(hero.speed, 2.2f);
    EXPECT_EQ(hero.props6To9[3], 0.03f);
    EXPECT_EQ(hero.raiseTargetId, 10503);
    EXPECT_EQ(hero.GetFirstPropValueByLvl(1), 2000);
    // Levels count from 1, so level 0 gives 2000 + (0 - 1) * 200 = 1800.
    EXPECT_EQ(hero.GetFirstPropValueByLvl(0), 1800);
    EXPECT_EQ(hero.GetSecondPropValueByLvl(2), 109) << "cut, not rounded";
    EXPECT_EQ(hero.GetBaseBattleValue(), 100 + 100 + 100 + 50 + 10);
    EXPECT_EQ(heroes.heroesOfQuality(3).size(), 2);
    EXPECT_THAT(heroes.heroesOfQuality(7), IsEmpty());
    EXPECT_THAT(heroes.heroesOfQuality(-1), IsEmpty());

    SHeroBaseData &lead = *heroes.GetBaseHeroData(20003);
    EXPECT_EQ(lead.name, nullptr) << "the player's";
    EXPECT_EQ(lead.raceBit, 0);
    lead.SetMainRoleGender(1);
    EXPECT_EQ(lead.icon, 6);
    lead.SetMainRoleGender(0);
    EXPECT_EQ(lead.icon, 7) << "another player's figure is not kept";
}

TEST(HeroTables, KeepFourBonusesAtMost) {
    const int entry[] = {1, 5, 10101, 0, 10201, 0, 8}, none[7] = {};
    CHeroCollocationData rows;
    EXPECT_FALSE(TableFile()
                     .row(1, 2, entry, "name", "text", entry, "b", "", none, "dropped", "", none, "", "")
                     .row(2, 6, entry, "", "", entry, "", "", entry, "", "", entry, "last", "")
                     .row(3, -1, entry, "", "", entry, "", "", entry, "", "", entry, "", "")
                     .load(rows));
    // Counts of 6 and -1 don't fit the four entries of a row. The load returns false, yet all
    // three rows are counted.
    EXPECT_EQ(rows.GetBaseDataNum(), 3);
}

TEST(MonsterTable, HitsAsHardAsItsLevel) {
    const int skills[3] = {301, 0, 321}, numbers[] = {20, 60, 5, 91, 96, 0};
    const double props[] = {260, 70, 100, 10, 8, 2, 0.3, 0.5, 0, 0, 1500, 20, 0.02, 0.1, 0.2, 0.03};
    CMonsterBaseDataList monsters;
    ASSERT_TRUE(TableFile().row(1, "name", 101, 3, skills, props, numbers).load(monsters));
    const SMonsterBaseData &monster = *monsters.GetMonsterBaseByID(1);
    EXPECT_EQ(monster.raceBit, 4);
    // A level may lie between whole ones here: 260 + (1.5 - 1) * 70 is 295.
    EXPECT_EQ(monster.GetFirstPropValueByLvl(1.5), 295);
    EXPECT_FLOAT_EQ(monster.GetSpeedValueByLvl(2), 1.52f);
    EXPECT_EQ(monster.GetBattleProp9(), 0.03f);
    EXPECT_EQ(monster.hurtSoundId, 96);

    EXPECT_EQ(monster.CalcHurtValue(50, 30, 3.9f, 0.5f, 1.2f, 0), 210) << "at level 3";
    EXPECT_EQ(monster.CalcHurtValue(1000, 30, 3.9f, 0.5f, 1.2f, 0), 1);
    // The row's own 0.3 and 0.5 settle every roll: 0.3 - 0.3 leaves no chance, while 0.3 + 0.8
    // exceeds 1 and yields 0.5 + 0.25. The repeats would expose a result that still varies.
    for (int i = 0; i < 300; ++i) {
        EXPECT_EQ(monster.RollCritical(0, 0, 0.3f), 0);
        EXPECT_EQ(monster.RollCritical(0.8f, 0.25f, 0), 0.75f);
    }
    EXPECT_FALSE(monster.GetBaseSkillData(1)) << "an empty slot";
    EXPECT_FALSE(monster.GetBaseSkillData(3));
    EXPECT_FALSE(monster.GetBaseSkillData(-1));
}
