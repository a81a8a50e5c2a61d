// Letters, and the gifts that come with them.

#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/NetWork/GameNetManager.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;
using Reader = Net::_SNetPacket::Iterator;

static void Recv_NET_GS_PRESENT_NEW(Reader &reader) {
    CGiftData::getInstance().addGift(reader.PopRef<_SSCPresent_Login>(), true);
    CPlayerObserver::tell(&CPlayerObserver::onGiftsChanged);
}

static constexpr MessageHandler kHandlers[] = {{kGiftArrived, Recv_NET_GS_PRESENT_NEW}};
static const MessageTable s_table(kHandlers);
