// Rankings. Each is filed under the type that the player looks at, whatever its number.

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/GameNetManager.h"

using namespace Dunmarrow;
using Reader = Dunmarrow::Net::_SNetPacket::Iterator;

static void Recv_NET_GS_RANK_LIST(Reader &reader) {
    CRankListData &rankings = CRankListData::getInstance();
    const bool isLast = reader.PopRef<std::uint8_t>() != 0;
    reader.PopList<std::uint8_t, GameNet::SRankBaseInfo>(
        [&](const GameNet::SRankBaseInfo &record) { rankings.setRankData(record); });
    if (!isLast)
        return;
    rankings.setSelfRank(reader.PopRef<std::int32_t>());
    Data::CPlayerObserver::tell(&Data::CPlayerObserver::onRankList);
    RemoveNetDelayLayer();
}

static constexpr MessageHandler kHandlers[] = {{kWizardRanking, Recv_NET_GS_RANK_LIST},
                                               {kBossRanking, Recv_NET_GS_RANK_LIST},
                                               {kCrazyAdventureRanking, Recv_NET_GS_RANK_LIST},
                                               {kMissionStarRanking, Recv_NET_GS_RANK_LIST},
                                               {kBattleValueRanking, Recv_NET_GS_RANK_LIST}};
static const MessageTable s_table(kHandlers);
