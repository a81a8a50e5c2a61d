/*
 * Tests when the arena page opens from its two lists, the opponents and the ranking, which arrive
 * in separate messages. The fixture brings about the state after a request: the page is awaited
 * and the delay layer is up. Each test then feeds in lists with send() and checks the arena data,
 * the shown interface or the delay layer. The page is to open once both lists are complete and
 * neither is empty, unless the player or the rank settings have moved on.
 */
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/NetWork/MessageNames.h"
#include "tests/game/MessageStage.h"

using namespace Dunmarrow;
using standin::Payload;

class ArenaLists : public MessageStage {
protected:
    static constexpr int kOwnRank = 3, kValueSent = 123456;

    ArenaLists() {
        replaceInterface(CompetitionInterface, createBlank);
        // The rank data is a singleton and outlives a test, so it starts out cleared here.
        CRankListData::getInstance().clearAllRankData();
        awaitPage(CompetitionInterface);
        AddNetDelayLayer(true);
    }

    // The player's id is 0 here; the others have their ranks for ids.
    void send(MessageName list, int finalFlag, int firstRank, int count) {
        // A message is the final flag, the count, the entries and then the player's own rank. An
        // entry takes 987 bytes, with the id at its start and the value and rank from 35 on.
        Payload message;
        message.u8(finalFlag).u8(count);
        for (int rank = firstRank; rank < firstRank + count; ++rank)
            message.bytes(Payload(987).u64(rank == kOwnRank ? 0 : rank).at(35).u64(kValueSent).i32(rank).str());
        receive(list.type, list.id, message.i32(kOwnRank));
    }
    bool isArenaOpen() const { return scene->GetCurInterfaceLayer() == CompetitionInterface; }

    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
};

TEST_F(ArenaLists, theArenaOpensWhenBothAreComplete) {
    // Flag 2 is enough to complete the opponents, but the ranking stays open after its own flag 2
    // and is completed by flag 1.
    send(kArenaOpponents, 2, 2, 9);
    send(kArenaRanking, 0, 0, 15);
    send(kArenaRanking, 2, 15, 4);
    EXPECT_FALSE(isArenaOpen());
    send(kArenaRanking, 1, 19, 4);
    EXPECT_TRUE(isArenaOpen());
    EXPECT_FALSE(CNetDelayLayer::isOpen());

    // The ranking gets 15 + 4 + 4 = 23 entries and 20 are counted; of 9 opponents 8 are counted.
    // An index is a place in the list: rank 3 has index 3 in the ranking, which starts at 0, and
    // index 1 among opponents that start at 2.
    EXPECT_EQ(arena.getAreanRankNum(), 20);
    EXPECT_EQ(arena.getCompetitionRankNum(), 8);
    EXPECT_EQ(arena.getMyAreanIndex(), 3);
    EXPECT_EQ(arena.getMyCompetitionIndex(), 1);
    EXPECT_EQ(arena.getMyRankValue(), kOwnRank);
    const SCompetitionHonurData &best = *CGameDataManager::getInstance().GetCompetitionHonurData(1);
    // For rank 1 the honour from the table takes the place of the value that was sent.
    EXPECT_EQ(int(arena.getAreanRankInfo(1).value), best.honour);
    EXPECT_EQ(arena.getStoneByRank(arena.getAreanRankInfo(1)), best.stones);
    EXPECT_EQ(int(arena.getAreanRankInfo(0).value), kValueSent) << "rank 0 brings nothing";
}

TEST_F(ArenaLists, theArenaStaysShutWhenThePlayerHasGoneElsewhere) {
    replaceInterface(ChapterInterface, createBlank);
    OpenInterface(ChapterInterface);
    // The lists are still stored although the page they were meant for is no longer wanted.
    send(kArenaOpponents, 1, 1, 4);
    send(kArenaRanking, 1, 1, 4);
    EXPECT_FALSE(isArenaOpen());
    EXPECT_EQ(arena.getAreanRankNum(), 4);
}

TEST_F(ArenaLists, aListThatWasCutOffIsNotContinued) {
    send(kArenaOpponents, 0, 1, 8);
    // Reloading the player drops the eight entries received so far, so ranks 11 and 12 start a new
    // list and index 0 holds id 11.
    receive(kReloadPlayer.type, kReloadPlayer.id, Payload(sizeof(GameNet::_SSCPlayerData)));
    send(kArenaOpponents, 1, 11, 2);
    EXPECT_EQ(arena.getCompetitionRankNum(), 2);
    EXPECT_EQ(int(arena.getCompetitionRankInfo(0).roleId), 11);
}

TEST_F(ArenaLists, anEmptyOneOpensNothingAndTheNextDoes) {
    send(kArenaRanking, 1, 1, 4);
    send(kArenaOpponents, 1, 1, 0);
    EXPECT_FALSE(isArenaOpen());
    // The empty ranking replaces the four entries from before, so the opponents that follow still
    // find nothing to open with.
    send(kArenaRanking, 1, 1, 0);
    send(kArenaOpponents, 1, 1, 4);
    EXPECT_FALSE(isArenaOpen());
    send(kArenaRanking, 1, 1, 4);
    EXPECT_TRUE(isArenaOpen());
}

TEST_F(ArenaLists, eachIsEmptiedByItself) {
    send(kArenaOpponents, 1, 1, 4);
    // Clearing a list also undoes its being complete, otherwise the ranking below would open the
    // page without opponents.
    arena.clearCompetitionRank();
    send(kArenaRanking, 1, 1, 4);
    EXPECT_EQ(arena.getCompetitionRankNum(), 0);
    EXPECT_EQ(arena.getAreanRankNum(), 4);
    EXPECT_FALSE(isArenaOpen()) << "it waits for its opponents again";
    arena.clearAreanRank();
    EXPECT_EQ(arena.getAreanRankNum(), 0);
}

TEST_F(ArenaLists, theyOpenNoArenaForTheRankingsOrAfterAVictory) {
    CRankListData::getInstance().setRankListLayerType(RanksForRankList);
    CRankListData::getInstance().setRankType(ArenaRanks);
    // With these settings the arena lists still end the waiting, but they belong to the rankings
    // and must not open the arena.
    send(kArenaOpponents, 1, 1, 4);
    send(kArenaRanking, 1, 1, 4);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    CRankListData::getInstance().setRankType(BossRanks);
    AddNetDelayLayer(true);
    send(kArenaRanking, 1, 1, 4);
    EXPECT_TRUE(CNetDelayLayer::isOpen()) << "he waits for another by now";
    CRankListData::getInstance().setRankListLayerType(RanksForPopup);
    // This type also ends the waiting without opening the arena.
    arena.setOpenLaterType(CCompetitionRankData::ShowVictory);
    AddNetDelayLayer(true);
    send(kArenaRanking, 1, 1, 4);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    EXPECT_FALSE(isArenaOpen());
}
