/*
 * Checks small tables for growth, sources, sounds and robots with a few rows each. The tests
 * mostly pin down how a lookup key is formed and which entries are counted. Two values are global:
 * the sound test sets PlatformType before each load and puts it back at the end, and loading the
 * robots sets g_nPkRobootNum.
 */
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/RobotTables.h"
#include "Classes/Data/Tables/SoundTable.h"
#include "Classes/Data/Tables/WhereToGetTables.h"

#include "Classes/Common/Paths.h"
#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(HeroGrowthTables, FindStepsAndLevels) {
    CHeroEnhanceDataList enhance;
    ASSERT_TRUE(TableFile().row(1, 10).row(2, 20).row(3, 30).load(enhance));
    EXPECT_EQ(enhance.GetHeroEnhanceDataByLvl(2)->goldCost, 20);
    for (const int level : {0, 3, 4}) // the last row only ends the table
        EXPECT_FALSE(enhance.GetHeroEnhanceDataByLvl(level)) << level;

    CHeroEvolutionDataList evolution;
    const int materials[16] = {401, 2};
    // The row's second number is the step it leads to, while the key holds the one before: 2 * 100
    // + (3 - 1) = 202.
    ASSERT_TRUE(TableFile().row(2, 3, 500, materials).load(evolution));
    EXPECT_EQ(evolution.GetHeroEvolutionDataByUnion(202)->materials[0].count, 2) << "race 2 at step 2";
    EXPECT_FALSE(evolution.GetHeroEvolutionDataByUnion(203));

    CEvolutionCoefficientDataList coefficients;
    ASSERT_TRUE(TableFile().row(1, 2.0, 3.0, 4.0, 0.5, 2, 1, 5).load(coefficients));
    EXPECT_EQ(coefficients.GetEvolutionCoefficientData(1)->growthFactors[2], 4);
    EXPECT_EQ(coefficients.GetEvoLvlLimt(), 1);
    LogLines log;
    EXPECT_FALSE(coefficients.GetEvolutionCoefficientData(0));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetEvolutionCoefficientData, 133}"));
}

TEST(WhereToGetTables, CountWhatIsThere) {
    CSkipToMaterialData materials;
    // The numbers are pairs of kind and value. (1, 3), (2, 10104) and (2, 10105) count, and the
    // empty pairs between them don't end the count.
    ASSERT_TRUE(
        TableFile().row(401, std::to_array({1, 3, 2, 10104, 0, 0, 9, 0, 0, 0, 0, 0, 2, 10105, 0, 0})).load(materials));
    EXPECT_EQ(materials.GetSkipMaterialBaseByID(401)->sourceCount, 3) << "a kind without a value doesn't count";

    // Ids are matched without their last digit: 12345 / 10 and 12341 / 10 are both 1234, while
    // 12351 gives 1235. The division rounds towards zero, so -29 and -25 meet at -2.
    CSkipToHeroSoulData souls;
    ASSERT_TRUE(TableFile()
                    .row(12341, 1, std::to_array({60101, 0, 60201, 0, 0, 0}), "")
                    .row(-29, 0, std::to_array({0, 0, 0, 0, 0, 0}), "gone")
                    .load(souls));
    EXPECT_EQ(souls.GetSkipHeroSoulDataBaseByID(12345)->missionCount, 2);
    EXPECT_TRUE(souls.GetSkipHeroSoulDataBaseByID(12341));
    EXPECT_TRUE(souls.GetSkipHeroSoulDataBaseByID(12340));
    EXPECT_STREQ(souls.GetSkipHeroSoulDataBaseByID(-25)->text, "gone");
    LogLines log;
    EXPECT_FALSE(souls.GetSkipHeroSoulDataBaseByID(12351));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetSkipHeroSoulDataBaseByID, 97}"));
}

TEST(SoundTable, KeepsTheFileOfThisPlatform) {
    const int platform = PlatformType;
    for (PlatformType = WindowsPlatform; PlatformType <= 3; ++PlatformType) {
        CSoundBaseData sounds;
        // Both rows have id 7, and the map keeps the first. The second is reached by its place,
        // and its empty file name reads as null.
        ASSERT_TRUE(TableFile().row(7, "1", "2", "3", 0).row(7, "", "", "", 1).load(sounds));
        EXPECT_EQ(sounds.GetSoundBaseDataByMap(7)->file, std::to_string(PlatformType));
        EXPECT_EQ(sounds.getSoundByArray(1)->file, nullptr);
        EXPECT_FALSE(sounds.getSoundByArray(2));
        EXPECT_FALSE(sounds.getSoundByArray(0xFFFFFFFF));
    }
    PlatformType = platform;
}

TEST(RobotTables, CountTheirRobots) {
    // A robot's nine numbers are three bands of three, so band 2 is 7, 8, 9 with the maximum in
    // the middle. The row of zeros is counted like the other.
    CSPkRobootData robots;
    ASSERT_TRUE(TableFile()
                    .row(1, std::to_array({1, 2, 3, 4, 5, 6, 7, 8, 9}))
                    .row(2, std::to_array({0, 0, 0, 0, 0, 0, 0, 0, 0}))
                    .load(robots));
    EXPECT_EQ(g_nPkRobootNum, 2);
    EXPECT_EQ(robots.GetPkRobootDataByID(1)->bands[2].maximum, 8);

    CMagicRobotData magic;
    const int times[10] = {100, 200};
    // The second row repeats id 1, so it is neither counted nor allowed to replace the first.
    ASSERT_TRUE(TableFile().row(1, "a", 0, 900, 0, 0, times).row(1, "b", 0, 0, 0, 0, times).load(magic));
    EXPECT_EQ(magic.GetDataNum(), 1);
    EXPECT_EQ(magic.GetMagicRobotDataByID(1)->battleValue, 900);
    EXPECT_EQ(magic.GetMagicRobotDataByID(1)->turnTimes[1], 200);
}
