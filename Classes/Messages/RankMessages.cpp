// Rankings. Each is filed under the type that the player looks at, whatever its number; only the arena has lists of its
// own.

#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Arena/CEventWizardRankLayer.h"

using namespace Dunmarrow;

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

static void Recv_NET_GS_RANK_LIST(Reader &reader) {
    CRankListData &rankings = CRankListData::getInstance();
    const bool isLast = reader.PopRef<std::uint8_t>() != 0;
    reader.PopList<std::uint8_t, GameNet::SRankBaseInfo>(
        [&](const GameNet::SRankBaseInfo &record) { rankings.setRankData(record); });
    if (!isLast)
        return;
    rankings.setSelfRank(reader.PopRef<std::int32_t>());
    Data::CPlayerObserver::tell(&Data::CPlayerObserver::onRankList);
    if (!rankings.isFromAllRankLayer() && !rankings.isFromBattleValueLayer())
        openWizardRankLayer(rankings.getRankType());
    RemoveNetDelayLayer();
}

// The arena needs both of its lists, whichever comes last. After a victory that has moved the player up, they come
// anew.
static void openLayerOnRecvFinish() {
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    if (!arena.takeBothLists())
        return;
    RemoveNetDelayLayer();
    if (arena.getOpenLayerType() == CCompetitionRankData::ShowVictory)
        return showPvpResult();
    refreshArena(); // its button was pressed while it is shown
    OpenInterface(CompetitionInterface);
}

static void Recv_NET_GS_RANK_ARENA(Reader &reader) {
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    CRankListData &rankings = CRankListData::getInstance();
    arena.beginAreanRankPacket();
    const bool isLast = reader.PopRef<std::uint8_t>() == 1;
    reader.PopList<std::uint8_t, GameNet::SRankBaseInfo>([&](const auto &record) { arena.addAreanRankInfo(record); });
    if (!isLast)
        return;
    const std::int32_t ownRank = reader.PopRef<std::int32_t>();
    Data::CPlayer::getInstance().setArenaNo(ownRank);
    rankings.setSelfRank(ownRank);
    arena.setAreanRankRecvFinish(!rankings.isFromAllRankLayer());
    if (!rankings.isFromAllRankLayer())
        return openLayerOnRecvFinish();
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
    arena.setCompetitionRecvFinish();
    openLayerOnRecvFinish();
}

static constexpr MessageHandler kHandlers[] = {
    {kWizardRanking, Recv_NET_GS_RANK_LIST},         {kArenaRanking, Recv_NET_GS_RANK_ARENA},
    {kArenaOpponents, Recv_NET_GS_RANK_COMPETITION}, {kBossRanking, Recv_NET_GS_RANK_LIST},
    {kCrazyAdventureRanking, Recv_NET_GS_RANK_LIST}, {kMissionStarRanking, Recv_NET_GS_RANK_LIST},
    {kBattleValueRanking, Recv_NET_GS_RANK_LIST}};
static const MessageTable s_table(kHandlers);
