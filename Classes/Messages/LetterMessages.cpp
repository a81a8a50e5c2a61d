// Letters, and the gifts that come with them.

#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Social/CGiftLayer.h"

#include <utility>

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

// Keeps the stored gifts in step with the server: a full list replaces them page by page, a new
// gift is added singly, and a claim brings its awards and marks the gifts as claimed. All three
// paths end by telling the observers, the list only after its last page. The flag below lives
// across messages and separates a first page, which clears the old list, from those that follow.
static bool s_isReceivingGifts = false; // the list of letters, which comes in pages
// A list broken off between two pages would leave the flag set, and the next one would then be
// added to the old gifts instead of replacing them.
static const SignOutReset s_reset([] { s_isReceivingGifts = false; });

static void Recv_NGL_GiftList(Reader &reader) {
    CGiftData &gifts = CGiftData::getInstance();
    // The exchange returns the old value, so of three pages only the first finds false and clears.
    if (!std::exchange(s_isReceivingGifts, true))
        gifts.clearGiftList();
    const bool isLast = reader.PopRef<std::uint8_t>() != 0;
    reader.PopList<std::uint16_t, _SSCPresent_Login>(
        [&](const _SSCPresent_Login &gift) { gifts.addGift(gift, false); });
    // Until the last page the list is unsorted and the observers hear nothing of it.
    if (!isLast)
        return;
    gifts.sortGiftList();
    s_isReceivingGifts = false;
    CPlayerObserver::tell(&CPlayerObserver::onGiftsChanged);
}

static void Recv_NET_GS_PRESENT_RECEIVE(Reader &reader) {
    ReadAwardItems(reader, true);
    markClaimedGifts();
    CPlayerObserver::tell(&CPlayerObserver::onGiftsChanged);
}

static void Recv_NET_GS_PRESENT_NEW(Reader &reader) {
    // The flag is true here and false for gifts from the list; no sort follows.
    CGiftData::getInstance().addGift(reader.PopRef<_SSCPresent_Login>(), true);
    CPlayerObserver::tell(&CPlayerObserver::onGiftsChanged);
}

static constexpr MessageHandler kHandlers[] = {
    {kGiftList, Recv_NGL_GiftList},
    {kTakeGift, Recv_NET_GS_PRESENT_RECEIVE},
    {kGiftArrived, Recv_NET_GS_PRESENT_NEW},
    {kRedeemGiftCode, ignore}, // what the code brings comes by letter
};
static const MessageTable s_table(kHandlers);
