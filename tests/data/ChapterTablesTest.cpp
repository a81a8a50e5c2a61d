/*
 * Checks how chapters find their place in groups and which star reward a player can take next.
 * Positions, group ends and star totals are worked out from the order of the rows as the table
 * loads. The rewards compare their thresholds with stars kept in CGmameResetBuyTimesData, a shared
 * instance that the test resets before and after use.
 */
#include "Classes/Data/Tables/ChapterTables.h"

#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

static void addChapter(TableFile &file, int id, int bigId, int eliteMission, std::vector<int> missions) {
    // A row has nine mission columns, and the missing ones become 0, which stands for no mission.
    missions.resize(9);
    file.row(id, bigId, "name", 0, 100, 200, missions, eliteMission);
}

TEST(ChapterTables, KnowTheirGroups) {
    CChapterBaseDataList chapters;
    std::vector<int> missions{7};
    EXPECT_EQ(chapters.GetFinalMissionId(), 0);
    EXPECT_EQ(chapters.GetFinalEliterMissionId(), 0);
    TableFile file;
    addChapter(file, 101, 1, 60101, {1});
    addChapter(file, 102, 1, 60102, {1});
    addChapter(file, 201, 2, 60201, {1});
    addChapter(file, 301, 3, 60102, {1});
    addChapter(file, 302, 3, 60302, {101, 102, 0, 103});
    ASSERT_TRUE(file.load(chapters));

    const struct {
        // A chapter ends its group when the next row belongs to another one. No row follows 302,
        // so it isn't marked, yet GetEndChapterBaseByBigID still finds it as the last of group 3.
        int id, index, position, endsGroup;
    } rows[] = {{101, 0, 1, 0}, {102, 1, 2, 1}, {201, 2, 1, 1}, {301, 3, 1, 0}, {302, 4, 2, 0}};
    for (const auto &[id, index, position, endsGroup] : rows) {
        const SChapterBaseData *chapter = chapters.GetBaseChapterData(id);
        EXPECT_EQ(chapter, chapters.GetChapterBaseByIndex(index));
        EXPECT_EQ(chapter->index, index);
        EXPECT_EQ(chapter->positionInGroup, position) << id;
        EXPECT_EQ(chapter->endsGroup, endsGroup) << id;
    }
    EXPECT_EQ(chapters.GetEndChapterBaseByBigID(1)->id, 102);
    EXPECT_EQ(chapters.GetEndChapterBaseByBigID(2)->id, 201);
    EXPECT_EQ(chapters.GetEndChapterBaseByBigID(3)->id, 302);

    // Three missions with three stars each make 9; the 0 between them is skipped and doesn't end
    // the list, so 103 is the final mission.
    EXPECT_EQ(chapters.GetBaseChapterData(302)->maxStars, 9);
    EXPECT_EQ(chapters.GetFinalMissionId(), 103);
    EXPECT_EQ(chapters.GetFinalEliterMissionId(), 60302);
    EXPECT_EQ(chapters.GetChapterBaseByEliteMissionID(60102)->id, 102) << "the first of them";
    chapters.GetEliteMissionIdVector(missions, 60201);
    // The list runs backwards from the given mission to the first chapter and replaces what the
    // vector held. An unknown mission leaves it empty.
    EXPECT_THAT(missions, ElementsAre(60201, 60102, 60101));
    chapters.GetEliteMissionIdVector(missions, kAllEliteMissionsWon);
    EXPECT_THAT(missions, testing::IsSupersetOf({60101, 60302}));
    chapters.GetEliteMissionIdVector(missions, 9);
    EXPECT_THAT(missions, IsEmpty());

    LogLines log;
    EXPECT_FALSE(chapters.GetChapterBaseByIndex(-1));
    EXPECT_FALSE(chapters.GetChapterBaseByIndex(5));
    EXPECT_FALSE(chapters.GetEndChapterBaseByBigID(4));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {GetEndChapterBaseByBigID, 115}"));
}

TEST(ChapterTables, RewardStars) {
    CBattleLvRewardData rewards;
    // Constructing the table makes it the one that getInstance returns, so the test's rows are
    // what other code meets.
    EXPECT_EQ(&CBattleLvRewardData::getInstance(), &rewards);
    TableFile file;
    const auto addReward = [&](int position, int chapter, int kind, int stars) {
        file.row(position, chapter, kind, stars, 4, "gold", 0, 1, 0, "", 0, 0, 0, "", 0, 0, 0, "", 0, 0);
    };
    addReward(1, 1, 1, 9);
    addReward(2, 51, 1, 3);
    addReward(3, 2, 2, 3);
    addReward(99, 2, 2, 6);
    ASSERT_TRUE(file.load(rewards));

    CGmameResetBuyTimesData &progress = CGmameResetBuyTimesData::getInstance();
    progress.ResetData();
    const auto isReady = [&](int stars) {
        // Stars can only be added, so the difference to the present count is what sets them. The
        // flag is computed by the update and would otherwise still tell of the old count.
        progress.addChapterLvNum(2, 2, stars - progress.getChapterLvNum(2, 2));
        rewards.updateChapterRewardFlag(2, 2);
        return rewards.getChapterRewardData(2, 2)->rewardReady;
    };
    EXPECT_FALSE(isReady(2));
    EXPECT_TRUE(isReady(3));
    rewards.setRewardReceived(2, 2, 3);
    // Once the reward for 3 stars is taken, the data moves on to the one for 6, which 5 stars
    // don't reach. After both are taken nothing is ready, however many stars there are.
    EXPECT_FALSE(isReady(5));
    EXPECT_TRUE(isReady(6)) << "the second of the group, whatever position its row claims";
    rewards.setRewardReceived(2, 2, 6);
    EXPECT_FALSE(isReady(6));
    rewards.clearPlayerMarks();
    EXPECT_TRUE(isReady(6));
    progress.ResetData();

    // These pairs lie just beyond the chapters and kinds that have a place. The row for chapter 51
    // was dropped on loading, and the two calls without a result only have to come back.
    for (const auto &[chapter, kind] : {std::pair(0, 1), {51, 1}, {1, 0}, {1, 4}}) {
        EXPECT_FALSE(rewards.getChapterRewardData(chapter, kind));
        rewards.updateChapterRewardFlag(chapter, kind);
        rewards.setRewardReceived(chapter, kind, 3);
    }
}
