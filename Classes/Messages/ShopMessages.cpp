// What the player has bought.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/GameNetManager.h"

using namespace Dunmarrow::Data;
using Reader = Dunmarrow::Net::_SNetPacket::Iterator;

static void Recv_NET_GS_SHOP_BUY_RESULT(Reader &reader) {
    constexpr int kStamina = 1, kStaminaBought = 100, kCountedAs = 5;
    const int kind = reader.PopRef<std::uint8_t>();
    if (kind == kStamina) {
        CPlayer &player = CPlayer::getInstance();
        player.AddTiLiBuyTimes(1);
        player.AddCurTili(kStaminaBought);
        RemoveNetDelayLayer();
        countForEvents(kCountedAs, 1);
    }
    CPlayerObserver::tell(&CPlayerObserver::onPurchase, kind);
}

static constexpr MessageHandler kHandlers[] = {{kBuyAgain, Recv_NET_GS_SHOP_BUY_RESULT}};
static const MessageTable s_table(kHandlers);
