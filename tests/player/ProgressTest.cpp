/*
 * Checks what the player has reached: mission stars and attempts, daily tasks, drops, limited
 * activities, VIP level and the hints for waiting rewards. The tests feed the shared data objects
 * with records as the server would send them, change them through their setters and read back
 * totals and order. Input that is repeated, unknown or out of range is mixed in, since it must
 * leave the totals alone.
 */
#include "tests/player/World.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/Tables/TaskTables.h"
#include "tests/support/LogLines.h"

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Progress : public SignedIn {
protected:
    void setMission(std::uint32_t id, int attempts, int resets, int stars) {
        const GameNet::SMissionChallengeDataInfo mission{id, std::uint8_t(attempts), std::uint8_t(resets),
                                                         std::uint8_t(stars)};
        missions.setMissionChallengeData(&mission);
    }

    CGmameResetBuyTimesData &missions = CGmameResetBuyTimesData::getInstance();
};

class DailyTasks : public SignedIn {
protected:
    // The types of the tasks, in the order of the screen.
    std::vector<int> order() const {
        std::vector<int> all;
        for (int i = 0; i < tasks.getShowItemNum(); ++i)
            all.push_back(tasks.getTaskInfo(i)->task->type);
        return all;
    }

    CEveryDayUIData &tasks = CEveryDayUIData::getInstance();
};

} // namespace

TEST_F(Progress, CountsStarsByChapter) {
    setMission(10105, 1, 0, 3);
    setMission(10101, 1, 0, 1);
    // A mission that is sent again replaces its record, so its 3 stars count once: 3 + 1 = 4.
    setMission(10105, 2, 1, 3); // sent again
    setMission(60101, 1, 0, 2); // an elite mission of the first chapter
    setMission(99999, 1, 0, 3); // unknown
    EXPECT_EQ(missions.getChapterLvNum(1, 1), 4);
    EXPECT_EQ(missions.getChapterLvNum(1, 2), 2);
    EXPECT_EQ(missions.GetTotalStarNum(), 6);
    EXPECT_EQ(missions.getMissionChallengeData(10105)->resets, 1);

    // Stars only rise, and not above 3. 0 and 4 leave the 1 as it is, 3 lifts the chapter to 3 + 3
    // = 6, and 2 no longer lowers it.
    for (const auto &[stars, total] : {std::pair(0, 4), {4, 4}, {3, 6}, {2, 6}}) {
        missions.setMissionStar(10101, stars);
        EXPECT_EQ(missions.getChapterLvNum(1, 1), total) << stars;
    }
    missions.setMissionStar(10102, 3);
    EXPECT_FALSE(missions.getMissionChallengeData(10102)) << "never played";

    // The achievement counts stars up to the mission reached, so only the 3 of 10101 enter.
    g_MissionProgress.missionId = 10104;
    g_MissionProgress.eliteMissionId = 60101;
    EXPECT_EQ(player.GetAchieveProgress(5, 0), 3) << "10105 lies beyond";
    EXPECT_EQ(player.GetAchieveProgress(6, 0), 2);

    // Mission 10101 has brought the total from 6 to 8, and the 100 of kind 3 stay out of it.
    missions.addChapterLvNum(1, 3, 100);
    EXPECT_EQ(missions.GetTotalStarNum(), 8) << "without the crazy adventure";
    // Chapters 1 to 50 and kinds 1 to 3 have a count; the pairs lie outside of one or the other.
    for (const auto &[chapter, kind] : {std::pair(0, 1), {51, 1}, {1, 0}, {1, 4}, {65535, 255}}) {
        missions.addChapterLvNum(chapter, kind, 1);
        missions.setChapterID(chapter, kind);
        EXPECT_EQ(missions.getChapterLvNum(chapter, kind), 0);
    }
    // setChapterID takes 51, one more than there are counts for, and the later pairs with wrong
    // kinds don't overwrite it.
    EXPECT_EQ(missions.getChapterID(1), 51);
}

TEST_F(Progress, CountsAttempts) {
    setMission(10101, 5, 1, 0);
    // 1 adds attempts, 5 + 3 = 8, while 2 sets them to 0 and counts a reset.
    missions.changeMissionChallengeTimes(10101, 1, 3);
    EXPECT_EQ(missions.getMissionChallengeData(10101)->attempts, 8);
    missions.changeMissionChallengeTimes(10101, 2, 1);
    EXPECT_EQ(missions.getMissionChallengeData(10101)->attempts, 0);
    EXPECT_EQ(missions.getMissionChallengeData(10101)->resets, 2);
    // Without a record one is made with the given attempts, and no reset is counted even though 2
    // was asked for.
    missions.changeMissionChallengeTimes(10102, 2, 1);
    EXPECT_EQ(missions.getMissionChallengeData(10102)->attempts, 1);
    EXPECT_EQ(missions.getMissionChallengeData(10102)->resets, 0);

    const GameNet::_SSCActivityInfo first{1, 2, 0}, again{1, 9, 9};
    missions.addActivityInfo(&first);
    // A second record with the same id is dropped, otherwise the next count would be 10 and not 3.
    missions.addActivityInfo(&again);
    missions.changeActivityChallengeTimes(1);
    EXPECT_EQ(missions.getActivityInfo(1)->challenges, 3);
    missions.resertActivityChallenge(1);
    EXPECT_EQ(missions.getActivityInfo(1)->challenges, 0);
    EXPECT_EQ(missions.getActivityInfo(1)->resets, 1);
    // Started just before the call, so that it holds the one line of the unknown activity.
    LogLines log;
    missions.changeActivityChallengeTimes(2);
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {getActivityInfo, 269}"));
}

TEST_F(DailyTasks, StandInOrder) {
    record.dailyTasks.progress[1] = 1;
    // Tasks and boxes share one number: a task has the bit of its type, and the second box is bit
    // 62.
    record.dailyTasks.received = 1ull << 15 | 1ull << 62; // the VIP's task and the second box
    record.dailyTasks.activityPoints = 60;
    signIn();
    tasks.InitFromPlayer();
    EXPECT_THAT(order(), ElementsAre(1, 0, 15)) << "claimable, open, received";
    EXPECT_EQ(tasks.GetActivityPercent(), 50);
    EXPECT_TRUE(tasks.IsBoxCanReceive(0));
    EXPECT_FALSE(tasks.IsBoxCanReceive(1)) << "taken";
    EXPECT_FALSE(tasks.IsBoxCanReceive(2));
    EXPECT_FALSE(tasks.IsBoxCanReceive(3));

    tasks.AddTaskProgress(0, 2);
    EXPECT_THAT(order(), ElementsAre(1, 0, 15));
    // The task becomes claimable and moves to the front, and its progress stops at 255.
    tasks.AddTaskProgress(0, 1000);
    EXPECT_THAT(order(), ElementsAre(0, 1, 15));
    EXPECT_EQ(tasks.getTaskInfo(0)->progress, 255);
    for (const int type : {2, 15, 16, -1}) // none for this level, received, and no types
        tasks.AddTaskProgress(type, 5);
    EXPECT_THAT(order(), ElementsAre(0, 1, 15));

    // Comes first, because the two calls after it work on the task chosen here. The task is worth
    // 10 points, 60 + 10 = 70.
    tasks.setRewardType(0);
    tasks.AddTaskActivity();
    tasks.SetTaskReceived();
    EXPECT_EQ(tasks.getTotalScore(), 70);
    EXPECT_THAT(order(), ElementsAre(1, 15, 0));
    // setRewardType also chooses the box. Counting on from bit 62 for box 1, box 3 would be bit 64
    // and outside the number, so it must be refused like 200 and -1.
    for (const int box : {0, 3, 200, -1}) {
        tasks.setRewardType(box);
        tasks.setBoxRewarReceived();
    }
    EXPECT_TRUE(tasks.getBoxFlag(0));
    EXPECT_FALSE(tasks.getBoxFlag(2));
    EXPECT_TRUE(tasks.HasRewardToReceive()) << "the task of type 1";
    EXPECT_FALSE(tasks.getTaskInfo(3));
}

TEST_F(DailyTasks, ChangeWithTheLevel) {
    record.dailyTasks.progress[0] = 3;
    signIn();
    tasks.InitFromPlayer();
    EXPECT_EQ(tasks.getTaskInfo(0)->task->target, 3);
    // The new level rebuilds the list without another InitFromPlayer. Task 0 was finished with 3
    // of 3 and is open again with 3 of 5.
    player.SetLevel(9);
    EXPECT_THAT(order(), ElementsAre(15, 0, 1, 2));
    EXPECT_EQ(tasks.getTaskInfo(1)->task->target, 5);
    EXPECT_EQ(tasks.getTaskInfo(1)->progress, 3) << "what was done still counts";
}

TEST_F(Progress, RemembersDrops) {
    CBoxDropData &drops = CBoxDropData::getInstance();
    for (int i = 0; i < 100; ++i) {
        // The same item is added up over all runs, so 100 drops of 50 ids make 50 entries of 2
        // each.
        drops.AddDropItem(2, 500 + i % 50, 1);
        // Within a run the entries stay apart, even with the same id. Run 24 gets i = 96 to 99, so
        // its entry 3 has the count 99.
        drops.AddRunDropItem(2, 501, i);
        if (i % 4 == 3)
            drops.NextRun();
    }
    EXPECT_EQ(drops.GetDropNum(), 50);
    EXPECT_EQ(drops.GetDropItem(7)->id, 507);
    EXPECT_EQ(drops.GetDropItem(7)->count, 2);
    EXPECT_EQ(drops.GetSaoDangEveryTimesNum(24), 4);
    EXPECT_EQ(drops.GetRunDropItem(24, 3)->count, 99);
    EXPECT_FALSE(drops.GetDropItem(50) || drops.GetDropItem(-1) || drops.GetRunDropItem(30, 0) ||
                 drops.GetRunDropItem(-1, 0) || drops.GetRunDropItem(24, 4));
    drops.SetSaoDangSumTimes(3);
    // Forgets the drops but keeps the number of runs that was set before it.
    drops.Clear();
    EXPECT_EQ(drops.GetSaoDangEveryTimesNum(0) + drops.GetDropNum(), 0);
    EXPECT_EQ(drops.GetSaoDangSumTimes(), 3);
}

TEST_F(Progress, ShowsFiveLimitedActivities) {
    CLimitUiData &limits = CLimitUiData::getInstance();
    const auto progressAt = [&](int slot) { return limits.getLimitInfoBySequenceIndex(slot)->progress; };
    // The second 9 and the numbers without an activity are passed over, so 4, 9 and 7 stand in
    // slots 0, 1 and 2.
    for (const int kind : {4, 9, 9, 7, -1, 21, 255})
        limits.addLimitSequence(kind);
    limits.setLimitProgress(7, 70);
    limits.addLimitProgress(9, 90);
    EXPECT_EQ(progressAt(1), 90);
    EXPECT_EQ(progressAt(2), 70);
    for (const int slot : {-1, 3, 5})
        EXPECT_FALSE(limits.getLimitInfoBySequenceIndex(slot)) << slot;

    LogLines log;
    limits.addLimitProgress(21, 1);
    limits.setLimitCDTime(-1, 1);
    limits.setLimitItemID(300, 1, 0);
    limits.setRewardReceived(300, 1);
    // The four calls leave three lines between them, so not every refused number is logged.
    EXPECT_EQ(log.take().size(), 3u);
}

TEST_F(Progress, VipLevelFollowsWhatIsPaid) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const int third = tables.GetVipBaseDataByVipLvl(3)->threshold;
    // Paying only adds to the sum; the level changes with UpdateVipLvl. One short of the threshold
    // still gives level 2.
    player.AddNoGiveAwayStone(third - 1);
    player.UpdateVipLvl();
    EXPECT_EQ(player.GetVipLvl(), 2);
    player.AddNoGiveAwayStone(1);
    player.UpdateVipLvl();
    EXPECT_EQ(player.GetVipLvl(), 3);

    player.SetAuguryLeftTime(1'000'000);
    player.ClampAuguryLeftTime();
    // The table has minutes and the player seconds.
    EXPECT_EQ(player.GetAuguryLeftTime(), tables.GetVipPrivilegeDataByVipLvl(3)->auguryMinutes * 60);

    const int allowed = tables.GetTotalTimesByVipLvl(3);
    // Nine are left, enough for one but not for ten.
    player.SetMoneyProductTimes(allowed - 9);
    EXPECT_FALSE(player.IsTenMoneyProductTimesEnough());
    EXPECT_TRUE(player.IsOneMoneyProductTimesEnough());

    // Added to what is already paid this passes the range of an int, and an overflow to a negative
    // sum would cost the level.
    player.AddNoGiveAwayStone(INT32_MAX);
    player.UpdateVipLvl();
    EXPECT_EQ(player.GetVipLvl(), tables.GetMaxVipLvl());
}

TEST_F(Progress, EventsAskForTheirRewards) {
    // 100 keeps achievements closed for this player, so they can't raise the hint, while 5 is just
    // open.
    LevelFunctionLimit.Open_Achievement = 100;
    LevelFunctionLimit.Open_Augury = 5;
    // Changes only the record, so a signIn() has to follow before the player shows it.
    const auto done = [&] { // nothing is left to do today
        record.stateFlags = 1 << 1 | 1 << 2 | 1 << 4 | 1 << 8 | 1 << 9;
        record.successiveChargeTime = record.plotCompetitionTime = 0;
        record.auguries = 0;
    };
    done();
    signIn();
    EXPECT_FALSE(player.IsEventRedPoint());
    player.SetStateFlag(1, false);
    EXPECT_TRUE(player.IsEventRedPoint()) << "sign in";
    done();
    record.auguries = 1;
    signIn();
    EXPECT_TRUE(player.IsEventRedPoint()) << "augury";

    done();
    record.successiveChargeTime = 1;
    record.successiveChargeDays = 2;
    signIn();
    EXPECT_TRUE(player.IsEventAwardCanReceive(7));
    // Awards 1 and 2 belong to the two days reached, so after both nothing is left to take.
    player.SetCZSuccessionAwardFlag(1, true);
    player.SetCZSuccessionAwardFlag(2, true);
    EXPECT_FALSE(player.IsEventAwardCanReceive(7)) << "the first award is for all days";
    // The number of awards includes the one for all days, so the days are one fewer. Reaching the
    // last of them makes an award available again.
    player.SetCZSuccessionDays(CGameDataManager::getInstance().GetAwardBaseData().getChargeSuccesssionAwardNum() - 1);
    EXPECT_TRUE(player.IsEventAwardCanReceive(7));
    EXPECT_FALSE(player.IsEventAwardCanReceive(6));
    EXPECT_FALSE(player.IsEventAwardCanReceive(1));
}
