// What a game master may send although the stand-in never does.

#include "Classes/Data/Player/MissionProgress.h"
#include "tests/game/MessageStage.h"
#include "tests/support/LogLines.h"

using standin::Payload;

namespace {

class GmMessages : public MessageStage {
protected:
    // The 900 lies at offset 51, behind the four bytes of the 800, and is the gold record that the
    // tests start from.
    GmMessages() { receive(2, 8, Payload(753).u64(7000).at(33).u16(5).at(47).i32(800).u64(900)); }

    void set(int kind, int value) { receive(3, 3, Payload().u8(kind).i32(value)); }
};

} // namespace

TEST_F(GmMessages, aMissionThatIsNotThereIsLoggedAndLeavesOneThatIs) {
    constexpr int kMission = 9;
    // The rows run in order on one player. 10105 gives chapter 101 and index 4, while an unknown
    // mission in a known chapter falls back to that chapter's first. The unknown chapter 999 keeps
    // mission 20101 from the row before.
    constexpr struct {
        int sent, chapter, mission, index;
        const char *logged;
    } kCases[] = {
        {10105, 101, 10105, 4, nullptr},
        {0, 101, 10101, 0, nullptr},
        {20110, 201, 20101, 0, "error wMisssionId"},
        {99903, 999, 20101, 0, "error wStoryId"},
    };
    LogLines log;
    for (const auto &[sent, chapter, mission, index, logged] : kCases) {
        SCOPED_TRACE(sent);
        set(kMission, sent);
        EXPECT_EQ(g_MissionProgress.chapterId, chapter);
        EXPECT_EQ(g_MissionProgress.missionId, mission);
        EXPECT_EQ(g_MissionProgress.missionIndex, index);
        if (logged)
            EXPECT_THAT(log.take(), testing::Contains(testing::HasSubstr(logged)));
        else
            EXPECT_THAT(log.take(), testing::IsEmpty());
    }
}

TEST_F(GmMessages, theRecordOfGoldOnlyRises) {
    constexpr int kGold = 3;
    set(kGold, 5);
    // 5 is below the 900 of the sign-in, so the record stays.
    EXPECT_EQ(player.GetGoldCoinRecord(), 900);
    set(kGold, 1000);
    EXPECT_EQ(player.GetGoldCoinRecord(), 1000);
}

TEST_F(GmMessages, ofAListWhatIsKnownAndWholeCounts) {
    const auto piece = [](int id, int code) { return Payload().u8(0).u16(id).u64(code).u16(6).u8(2); };
    // Three pieces are announced, but the third ends after its first byte and is dropped. The
    // unknown id 9 must still be passed over by its full 14 bytes, or the piece behind it would be
    // misread.
    receive(3, 5, Payload().u8(3).add(piece(9, 1)).add(piece(1021, 2)).u8(0));
    EXPECT_FALSE(player.GetEquipByUniqueCode(1));
    ASSERT_TRUE(player.GetEquipByUniqueCode(2));
    EXPECT_EQ(player.GetEquipByUniqueCode(2)->GetLevel(), 6);
    EXPECT_EQ(player.GetEquipByUniqueCode(2)->GetRefineLvl(), 2);
}
