// Rankings. One that comes when the player looks at another already is dropped, and asked for again when he comes back
// to it. Only the arena has lists of its own.

#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Arena/CEventWizardRankLayer.h"

using namespace Dunmarrow;

// Ranking messages fill the shared lists, and the last packet of a list sets the screens going. A
// packet starts with a flag that says whether it is the last, followed by a counted list of
// records; handlers return early until that flag is set. The general rankings share one template,
// which tells the observers and may open the wizard layer. The arena's two lists go to
// CCompetitionRankData instead and meet in openLayerOnRecvFinish.
static void openWizardRankLayer(int type) {
    switch (type) {
    case WizardRanks:
        return AddEventWizardRankLayer(CEventWizardRankLayer::WizardTab);
    case BossRanks:
        return AddEventWizardRankLayer(CEventWizardRankLayer::BossTab);
    case CrazyAdventureRanks:
        return AddEventWizardRankLayer(CEventWizardRankLayer::CrazyAdventureTab);
    }
}

// A handler is given nothing but the reader, so the ranking it serves is a template argument, and
// the table at the end makes an instance for each message.
template <RankType kType>
static void Recv_NET_GS_RANK_LIST(Reader &reader) {
    CRankListData &rankings = CRankListData::getInstance();
    // This is checked before anything is read, so records of another ranking cannot mix with those
    // of the one being shown.
    if (rankings.getRankType() != kType)
        return;
    const bool isLast = reader.PopRef<std::uint8_t>() != 0;
    reader.PopList<std::uint8_t, GameNet::SRankBaseInfo>(
        [&](const GameNet::SRankBaseInfo &record) { rankings.setRankData(record); });
    if (!isLast)
        return;
    // The player's own rank follows the records in the last packet only; earlier packets have
    // ended above.
    rankings.setSelfRank(reader.PopRef<std::int32_t>());
    Data::CPlayerObserver::tell(&Data::CPlayerObserver::onRankList);
    // The two layers named here show the list themselves. For BattleValueRanks and
    // MissionStarRanks the switch has no case, so nothing would open for them in any event.
    if (!rankings.isFromAllRankLayer() && !rankings.isFromBattleValueLayer())
        openWizardRankLayer(kType);
    RemoveNetDelayLayer();
}

// The arena needs both of its lists, whichever comes last. After a victory that has moved the player up, they come
// anew.
static void openLayerOnRecvFinish() {
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    if (!arena.takeBothLists())
        return;
    RemoveNetDelayLayer();
    // After a victory the result screen is all that follows: the arena is not refreshed and an
    // awaited page is not taken.
    if (arena.getOpenLayerType() == CCompetitionRankData::ShowVictory)
        return showPvpResult();
    refreshArena(); // its button was pressed while it is shown
    if (takeAwaitedPage(CompetitionInterface))
        OpenInterface(CompetitionInterface);
}

static void Recv_NET_GS_RANK_ARENA(Reader &reader) {
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    CRankListData &rankings = CRankListData::getInstance();
    // This runs for every packet, not just for the first, and before its records are added.
    arena.beginAreanRankPacket();
    const bool isLast = reader.PopRef<std::uint8_t>() == 1;
    reader.PopList<std::uint8_t, GameNet::SRankBaseInfo>([&](const auto &record) { arena.addAreanRankInfo(record); });
    if (!isLast)
        return;
    const std::int32_t ownRank = reader.PopRef<std::int32_t>();
    Data::CPlayer::getInstance().setArenaNo(ownRank);
    // The same list serves the arena and the layer of all rankings. Asked for from the latter, it
    // is marked with false and does not go on to open the arena.
    arena.setAreanRankRecvFinish(!rankings.isFromAllRankLayer());
    if (!rankings.isFromAllRankLayer())
        return openLayerOnRecvFinish();
    // The player may have turned to another ranking meanwhile. The records and his arena number
    // are kept, but the own rank and the delay layer now belong to that other list.
    if (rankings.getRankType() != ArenaRanks)
        return;
    rankings.setSelfRank(ownRank);
    RemoveNetDelayLayer();
    Data::CPlayerObserver::tell(&Data::CPlayerObserver::onRankList);
}

static void Recv_NET_GS_RANK_COMPETITION(Reader &reader) {
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    arena.beginCompetitionRankPacket();
    const bool isLast = reader.PopRef<std::uint8_t>() != 0;
    reader.PopList<std::uint8_t, GameNet::SRankBaseInfo>(
        [&](const auto &record) { arena.addCompetitionRankInfo(record); });
    if (!isLast)
        return;
    // No own rank is read here, for this handler takes nothing after the records.
    arena.setCompetitionRecvFinish();
    openLayerOnRecvFinish();
}

static constexpr MessageHandler kHandlers[] = {
    {kBattleValueRanking, Recv_NET_GS_RANK_LIST<BattleValueRanks>},
    {kMissionStarRanking, Recv_NET_GS_RANK_LIST<MissionStarRanks>},
    {kWizardRanking, Recv_NET_GS_RANK_LIST<WizardRanks>},
    {kCrazyAdventureRanking, Recv_NET_GS_RANK_LIST<CrazyAdventureRanks>},
    {kBossRanking, Recv_NET_GS_RANK_LIST<BossRanks>},
    {kArenaRanking, Recv_NET_GS_RANK_ARENA},
    {kArenaOpponents, Recv_NET_GS_RANK_COMPETITION},
};
static const MessageTable s_table(kHandlers);
