/*
 * Checks the activity tables and the seven-day tasks with their countdown. Loading the tasks also
 * enters them into the shared CSevenDayUIData, which then answers for open days and progress. What
 * a player has received is kept as marks that can be cleared without loading the tables again.
 * Failed lookups are expected in the log, and each take hands over only the lines since the one
 * before.
 */
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/SevenDayTables.h"

#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "tests/data/signIn.h"
#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;

TEST(ActivityTables, ListGoalsAndRewards) {
    CActivityTypeIDData places;
    // A 0 in the second or third column means that the row has no such id and isn't counted, which
    // leaves two of each from three rows.
    ASSERT_TRUE(TableFile().row(1, 11, 21).row(2, 12, 0).row(3, 0, 23).load(places));
    EXPECT_EQ(places.getFineshedItemNum(), 2);
    EXPECT_EQ(places.getRewardItemNum(), 2);
    EXPECT_EQ(places.getValueFineshedID(2), 12);
    EXPECT_EQ(places.getValueRewardID(1), 21);
    LogLines log;
    EXPECT_EQ(places.getValueFineshedID(4), 0);
    EXPECT_EQ(places.getValueRewardID(4), 0);
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {getValueFineshedID, 50}",
                                        "[E][ORVEL]: ASSERT: {getValueRewardID, 61}"));
}

TEST(ActivityTables, TellWhenABattleValueIsReached) {
    signIn([](auto &) {}); // nobody in the deck: its battle value is 0
    const auto load = [](CActivityBasicData &goals, int kind, int threshold) {
        TableFile file;
        file.row(5, kind, "", threshold, 0, 0, 4, "", 0, 100, 0, "", 0, 0, 0, "", 0, 0, 0, "", 0, 0);
        return file.load(goals);
    };
    // Battle value 0 reaches the threshold 0 but not 1, and an activity of kind 2 raises no flag
    // for battle value even at 0.
    CActivityBasicData reached, ahead, other;
    ASSERT_TRUE(load(reached, 1, 0) && load(ahead, 1, 1) && load(other, 2, 0));
    EXPECT_FALSE(reached.getActivityBasicData(5)->rewards[0].name);
    EXPECT_FALSE(ahead.IsExistBattleValueActivityRedFlag());
    EXPECT_FALSE(other.IsExistBattleValueActivityRedFlag());
    EXPECT_TRUE(reached.IsExistBattleValueActivityRedFlag());
    reached.SetBattleValueFinishedAwardFlag(5, true);
    EXPECT_FALSE(reached.IsExistBattleValueActivityRedFlag());
    reached.clearPlayerMarks();
    EXPECT_TRUE(reached.IsExistBattleValueActivityRedFlag());
    LogLines log;
    // The setter looks the activity up first, so the unknown id 6 is reported by
    // getActivityBasicData.
    reached.SetBattleValueFinishedAwardFlag(6, true);
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {getActivityBasicData, 54}"));
}

TEST(ActivityTables, CountMissionsUpToTheFirstGap) {
    // Counting stops at the first 0, so the 9 behind the gap is left out. The full array below has
    // no 0 and must end the count by its size, 10.
    ActivityItem activity{.missions = {5, 7, 0, 9}};
    activity.initialize();
    EXPECT_EQ(activity.missionCount, 2);
    std::ranges::fill(activity.missions, 1);
    activity.initialize();
    EXPECT_EQ(activity.missionCount, 10);
}

static void addTask(TableFile &file, int id, int day, int tab, int type, int target) {
    file.row(id, day, tab, "title", "text", type, target, 0, std::vector<int>(12), 1, 0);
}

TEST(SevenDayTables, FillTheCarnival) {
    CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    CSevenDayCarnivalData tasks;
    TableFile file;
    addTask(file, 1, 6, 1, 5, 3);
    addTask(file, 2, 7, 3, 5, 4);
    addTask(file, 3, 6, 4, 21, 1);
    LogLines log;
    ASSERT_TRUE(file.load(tasks));
    // The complaint is about the third row, with tab 4 and type 21; the other two tasks are
    // entered and used below.
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {setSevenDayUIItemInfo, 37}"));
    EXPECT_THAT(carnival.getSevenDayUIItems(6, 1), testing::Contains(1));

    constexpr int kDay = 24 * 60 * 60;
    // The open day is 7 less the whole days left: exactly 6 days give 1, a second less gives 2,
    // and the last second is still day 7. A full 7 days would come to 0 and is held at 1, since 0
    // means that the carnival is over.
    const struct {
        int secondsLeft, day;
    } times[] = {{7 * kDay, 1}, {6 * kDay + 1, 1}, {6 * kDay, 1}, {6 * kDay - 1, 2}, {kDay, 6}, {1, 7}, {0, 0},
                 {-5, 0}};
    for (const auto &[secondsLeft, day] : times) {
        carnival.setCDTime(secondsLeft);
        EXPECT_EQ(carnival.getOpenDay(), day) << secondsLeft;
    }

    // The type begins with the last of its tasks.
    carnival.setCDTime(kDay + 1);
    // With a day and a second left it is day 6, and task 2 belongs to day 7, so this progress
    // doesn't show. Two seconds later day 7 is open and the task reads 3, not 5.
    carnival.addSevenDayTypeProgress(5, 2);
    EXPECT_EQ(carnival.getTaskProgress(*tasks.GetSevenDayBaseData(2)), 0);
    carnival.updateCountdown(2);
    EXPECT_EQ(carnival.getOpenDay(), 7);
    carnival.addSevenDayTypeProgress(5, 3);
    EXPECT_EQ(carnival.getTaskProgress(*tasks.GetSevenDayBaseData(2)), 3);
    EXPECT_EQ(carnival.getTaskProgress(*tasks.GetSevenDayBaseData(3)), 0) << "no such type";
    carnival.addSevenDayTypeProgress(21, 1);
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {addSevenDayTypeProgress, 63}"));

    // Setting a flag twice counts once and taking it back uncounts it, so one reward remains. Ids
    // 0 and 4 lie just outside the three rows.
    tasks.SetRewardFlag(1, true);
    tasks.SetRewardFlag(1, true);
    tasks.SetRewardFlag(2, true);
    tasks.SetRewardFlag(2, false);
    EXPECT_EQ(tasks.GetSevenDayFinishReward(), 1);
    tasks.SetRewardFlag(0, true);
    tasks.SetRewardFlag(4, true);
    EXPECT_THAT(log.take(),
                ElementsAre("[E][ORVEL]: ASSERT: {SetRewardFlag, 67}", "[E][ORVEL]: ASSERT: {SetRewardFlag, 67}"));
    tasks.clearPlayerMarks();
    EXPECT_EQ(tasks.GetSevenDayFinishReward(), 0);
    // The carnival is a single instance that outlives this test, so its countdown would otherwise
    // run on into others.
    carnival.clearPlayerMarks();
    EXPECT_EQ(carnival.getOpenDay(), 0);
}
