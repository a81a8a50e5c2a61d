/*
 * Checks which achievements are listed, complete or ready to be received. The fixture loads nine
 * rows, and signIn supplies the player record that progress is measured against. The marks for
 * what was received arrive as packed words, and UpdateAllAchieveState then works out the states,
 * so a changed record or mark is followed by that call before the list is read.
 */
#include "Classes/Data/Tables/AchieveTable.h"

#include "tests/data/signIn.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

// Two for the player's level, one for monsters, three for fights, two for the arena's rank.
class AchieveTable : public testing::Test {
protected:
    AchieveTable() {
        TableFile file;
        int id = 0;
        const auto add = [&](int kind, int bit, int target) {
            file.row(++id, kind, bit, "name", "text", 0, "icon", target, std::vector<int>(12));
        };
        add(0, 0, 10);
        add(0, 1, 20);
        add(2, 0, 50);
        add(3, 0, 1);
        add(3, 1, 2);
        add(3, 2, 3);
        add(15, 0, 10);
        add(15, 60, 5);
        add(16, 0, 0);
        EXPECT_TRUE(file.load(m_achievements));
    }

    std::vector<int> shown() {
        std::vector<strAchieveItem *> items;
        m_achievements.GetAchieveShowList(items);
        std::vector<int> ids;
        for (const strAchieveItem *item : items)
            ids.push_back(item->id);
        return ids;
    }

    CAchieveBaseDataList m_achievements;
};

TEST_F(AchieveTable, ShowsWhatIsCompleteFirst) {
    signIn([](auto &record) {
        record.level = 12;
        record.monstersKilled = 20;
        record.arenaBattles = 2;
    });
    EXPECT_THAT(shown(), IsEmpty());
    // The top byte names the kind and the low bits its achievements: 3 with 0b101 marks ids 4 and
    // 6. This alone brings out id 5, before the other kinds have been updated.
    m_achievements.SetAchieveReceivedBits(3ull << 56 | 0b101);
    EXPECT_THAT(shown(), ElementsAre(5)) << "the one between those received";
    m_achievements.UpdateAllAchieveState();
    // A kind shows its first achievement not yet received, complete ones ahead: level 12 is past
    // 10 (id 1) and two battles meet the target 2 (id 5), while 3 and 7 are still under way.
    EXPECT_THAT(shown(), ElementsAre(1, 5, 3, 7));
    EXPECT_TRUE(m_achievements.HasAchieveToReceive());

    m_achievements.GetAchieveIdx(1)->SetReceived();
    m_achievements.SetAchieveReceivedBits(3ull << 56 | 0b111);
    m_achievements.UpdateAllAchieveState();
    // With all of kind 3 received, its last one, id 6, stays in the list but moves to the end. Id
    // 2 takes the place of 1.
    EXPECT_THAT(shown(), ElementsAre(2, 3, 7, 6));
    EXPECT_FALSE(m_achievements.HasAchieveToReceive());

    m_achievements.SetAchieveReceivedBits(3ull << 56);
    EXPECT_TRUE(m_achievements.GetAchieveIdx(4)->IsReceived()) << "marks are only ever set";
    m_achievements.SetAchieveReceivedBits(200ull << 56 | 1);
    m_achievements.clearPlayerMarks();
    EXPECT_THAT(shown(), IsEmpty());
    // The list stays empty until the next update, but this answer already counts the record, which
    // still reaches ids 1, 4 and 5.
    EXPECT_TRUE(m_achievements.HasAchieveToReceive());
    EXPECT_FALSE(m_achievements.GetAchieveIdx(0));
    EXPECT_FALSE(m_achievements.GetAchieveIdx(10));
}

TEST_F(AchieveTable, MeasuresProgress) {
    // Id 3 counts up to 50 and is capped there. Id 7 is a rank, where less is better: 40 against
    // the target 10 gives 100 - (40 - 10) = 70 percent, 110 gives 0, and rank 0 counts as no rank.
    const struct {
        int id, value, percent, progress;
        bool isComplete;
    } cases[] = {
        {3, 20, 40, 20, false},  {3, 50, 100, 50, true},  {3, 70, 100, 50, true},
        {3, -5, 0, 0, false},    {7, 8, 100, 10, true},   {7, 40, 70, 40, false},
        {7, 200, 0, 200, false}, {7, 110, 0, 110, false}, {7, 0, 0, 0, false},
    };
    for (const auto &[id, value, percent, progress, isComplete] : cases) {
        signIn([value = value](auto &record) {
            record.monstersKilled = value;
            record.arenaRank = value;
        });
        // Measuring also sets the state, so the percent and the progress get an item each and
        // neither profits from the other's call.
        strAchieveItem item = *m_achievements.GetAchieveIdx(id);
        strAchieveItem copy = item;
        EXPECT_EQ(item.GetProgressPercent(), percent) << id << ' ' << value;
        EXPECT_EQ(item.state == strAchieveItem::Complete, isComplete) << id << ' ' << value;
        EXPECT_EQ(copy.GetProgress(), progress) << id << ' ' << value;
        EXPECT_EQ(copy.IsComplete(), isComplete);
    }
}
