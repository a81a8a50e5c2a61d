// Friends, and followers who want to be.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/GameNetManager.h"

using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;
using Reader = Dunmarrow::Net::_SNetPacket::Iterator;

static void Recv_NET_GS_FRIEND_LIST(Reader &reader) {
    CPlayer &player = CPlayer::getInstance();
    const int relation = reader.PopRef<std::uint8_t>();
    reader.PopList<std::uint16_t, SSCFriendData>([&](const SSCFriendData &record) {
        if (CFriend *known = player.GetFriendByUniqueCode(record.roleId))
            return known->SetFriendData(&record);
        std::unique_ptr<CFriend> someone = CFriend::CreateFriend(&record);
        someone->SetFriendTag(relation);
        someone->SetGiveTiLiFlag(record.canGiveStamina != 0);
        player.AddFriend(std::move(someone));
    });
}

static void Recv_NET_GS_FRIEND_DELETE(Reader &reader) {
    CPlayer::getInstance().DestoryFriend(reader.PopRef<std::uint64_t>());
    RemoveNetDelayLayer();
    CPlayerObserver::tell(&CPlayerObserver::onFriendsChanged);
}

static constexpr MessageHandler kHandlers[] = {{kFriendList, Recv_NET_GS_FRIEND_LIST},
                                               {kDeleteFriend, Recv_NET_GS_FRIEND_DELETE}};
static const MessageTable s_table(kHandlers);
