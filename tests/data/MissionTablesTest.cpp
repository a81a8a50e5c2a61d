/*
 * Checks that mission rows load into the right fields and that missions are listed by their order
 * in the file. addMission lays out a full row with 20 waves and 7 reward pairs, whatever the two
 * counts say, so a test can claim more than there are.
 */
#include "Classes/Data/Tables/MissionTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

static void addMission(TableFile &file, int id, int waves, int rewards) {
    const int leading[] = {1, 2, 1, 5, 0, 0, 6, 10, 55, 0, 600, 0}, unused[3] = {};
    const double levels[] = {1.5, 2, 3, 4, 5, 6};
    // A pair holds the count before the id, so rewards[1] is 2 of 101.
    const int rewardPairs[14] = {3, 1011, 2, 101};
    // A wave mixes whole and real numbers over six columns, so a plain array can't hold it.
    // Another 19 waves of six columns follow to make 20.
    struct {
        int group;
        double value;
        int boss;
        double gold;
        int values[2];
    } const first = {31, 0, 1, 0.5, {}};
    const int otherWaves[19 * 6] = {}; // a real zero is a whole one
    file.row(id, "name", leading, levels, 0, waves, first.group, first.value, first.boss, first.gold, first.values,
             otherWaves, unused, rewards, rewardPairs);
}

TEST(MissionTables, ReadWavesAndRewards) {
    TableFile file;
    addMission(file, 10305, 2, 2);
    // Counts of 21 and 8 exceed the room for 20 waves and 7 rewards. They are cut, and the load
    // still succeeds.
    addMission(file, 10306, 21, 8);
    CMissionBaseDataList missions;
    ASSERT_TRUE(file.load(missions));
    const SMissionBaseData &mission = *missions.GetBaseMissionData(10305);
    EXPECT_EQ(mission.getStoryId(), 103);
    EXPECT_EQ(mission.playerLevel, 5);
    EXPECT_EQ(mission.staminaCost, 6);
    EXPECT_EQ(mission.experience, 55);
    EXPECT_EQ(mission.goldBase, 600);
    EXPECT_EQ(mission.levels.attack, 1.5f);
    EXPECT_EQ(mission.bossLevels.defence, 6);
    EXPECT_EQ(mission.waves[0].monsterGroup, 31);
    EXPECT_EQ(mission.waves[0].bossPosition, 1);
    EXPECT_EQ(mission.waves[0].goldRate, 0.5f);
    EXPECT_EQ(mission.rewards[1].id, 101);
    EXPECT_EQ(missions.GetBaseMissionData(10306)->waveCount, 20) << "as many as there are";
    EXPECT_EQ(missions.GetBaseMissionData(10306)->rewardCount, 7);
}

TEST(MissionTables, ListAMissionAndThoseBefore) {
    TableFile file;
    for (const int id : {30, 10, 20})
        addMission(file, id, 0, 0);
    CMissionBaseDataList missions;
    ASSERT_TRUE(file.load(missions));
    // The old content must go, as each call replaces it. From 20 the list walks back through the
    // file's order, 20, 10, 30, and not down by id. An unknown id leaves it empty.
    std::vector<int> ids{1, 2};
    missions.GetPlotMissionIdVector(ids, 20);
    EXPECT_THAT(ids, ElementsAre(20, 10, 30));
    missions.GetPlotMissionIdVector(ids, 30);
    EXPECT_THAT(ids, ElementsAre(30));
    missions.GetPlotMissionIdVector(ids, 40);
    EXPECT_THAT(ids, IsEmpty());

    EXPECT_EQ(missions.GetMissionBaseByIndex(0)->id, 30);
    LogLines log;
    EXPECT_FALSE(missions.GetMissionBaseByIndex(3));
    EXPECT_FALSE(missions.GetMissionBaseByIndex(-1));
    EXPECT_THAT(log.take(), testing::Each("[E][ORVEL]: ASSERT: {GetMissionBaseByIndex, 125}"));
}
