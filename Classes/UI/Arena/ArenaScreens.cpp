/*
 * Prepares the shared ranking data and sends the requests for the arena and the other rankings.
 * The type and the asker are written to CRankListData before anything is sent, because the screens
 * read them there when the answer comes.
 */
#include "Classes/UI/Arena/ArenaScreens.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/NetWork/MessageNames.h"

using namespace Dunmarrow;

void enterCompetition() {
    constexpr std::uint32_t kTooEarly = 119;
    const int openLevel = LevelFunctionLimit.Open_Arena;
    if (Data::CPlayer::getInstance().GetLevel() < openLevel)
        return ShowTipsMessage(say(kTooEarly, openLevel).c_str());
    // The waiting layer appears only when both requests were accepted. CCompetitionLayer::onEnter
    // takes it away again.
    if (requestArenaRanks())
        AddNetDelayLayer(true);
}

bool requestArenaRanks() {
    CRankListData::getInstance().setRankListLayerType(RanksForPopup);
    CRankListData::getInstance().setRankType(ArenaRanks);
    CCompetitionRankData::getInstance().setOpenLaterType(CCompetitionRankData::OpenArena);
    CCompetitionRankData::getInstance().forgetOpenLists();
    awaitPage(CompetitionInterface);
    // If the first request isn't accepted, the second isn't tried, and the caller gets false.
    return SendRequest(kArenaRanking) && SendRequest(kArenaOpponents);
}

void requestRanking(RankType type, RankAsker asker) {
    // The order has to follow RankType from BattleValueRanks on: that type gives index 0, the next
    // one index 1, kMissionStarRanking. A type below it or more than six above would read outside
    // the table.
    constexpr MessageName kRequests[] = {kBattleValueRanking,    kMissionStarRanking, kArenaRanking,   kWizardRanking,
                                         kCrazyAdventureRanking, kBossRanking,        kAllianceRanking};
    CRankListData &rankings = CRankListData::getInstance();
    rankings.setRankType(type);
    rankings.setRankListLayerType(asker);
    rankings.clearRankData(type);
    if (type == ArenaRanks)
        CCompetitionRankData::getInstance().forgetOpenLists();
    if (type == BattleValueRanks) // only the client knows his own
        Data::CPlayer::getInstance().SendHeroBattleValue(false);
    SendRequestAndWait(kRequests[type - BattleValueRanks]);
}
