// Friends, and followers who want to be.

#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Social/CFriendSearchLayer.h"
#include "engine/base/CCLog.h"

#include <utility>

using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

// Relation and gift flag are set before the list takes over ownership, as someone is empty after
// the move.
static void addSomeone(const SSCFriendData &record, int relation, bool canBeGiven) {
    std::unique_ptr<CFriend> someone = CFriend::CreateFriend(&record);
    someone->SetFriendTag(relation);
    someone->SetGiveTiLiFlag(canBeGiven);
    player().AddFriend(std::move(someone));
}

// What makes a friend of a known follower: the relation changes, and stamina can be given from now
// on.
static void befriend(CFriend &someone) {
    someone.SetFriendTag(CFriend::Close);
    someone.SetGiveTiLiFlag(true);
}

// --- Who they are

static void Recv_NET_GS_FRIEND_LIST(Reader &reader) {
    // One relation stands at the head and holds for the whole list, but it is used only for people
    // who are new. Those already known just have their data renewed, so the list can come again
    // without doubling anyone.
    const int relation = reader.PopRef<std::uint8_t>();
    reader.PopList<std::uint16_t, SSCFriendData>([&](const SSCFriendData &record) {
        if (CFriend *known = player().GetFriendByUniqueCode(record.roleId))
            known->SetFriendData(&record);
        else
            addSomeone(record, relation, record.canGiveStamina != 0);
    });
}

// Somebody whom the player has asked says yes.
static void Recv_NET_GS_FRIEND_ADD(Reader &reader) {
    const auto &record = reader.PopRef<SSCFriendData>();
    if (CFriend *known = player().GetFriendByUniqueCode(record.roleId)) {
        // A known person should be a follower at this point. If not, that is logged and the
        // friendship is made all the same.
        if (!known->IsFan())
            logAssertInfo("friend is not a follower");
        known->SetFriendData(&record);
        befriend(*known);
    } else {
        addSomeone(record, CFriend::Close, true);
    }
    CPlayerObserver::tell(&CPlayerObserver::onFriendsChanged);
}

static void Recv_NET_GS_FRIEND_FAN(Reader &reader) {
    const auto &record = reader.PopRef<SSCFriendData>();
    // Whoever is known already stays what he is, so a friend isn't turned back into a follower.
    if (player().GetFriendByUniqueCode(record.roleId))
        return;
    // Stamina can't be given to a follower; the flag is set only when he becomes a friend.
    addSomeone(record, CFriend::Fan, false);
    RemoveNetDelayLayer();
    CPlayerObserver::tell(&CPlayerObserver::onFriendNews);
}

// The player has refused one follower, or accepted some.
static void Recv_NET_GS_FRIEND_HANDLE(Reader &reader) {
    // The first byte decides how the rest reads: after 0 comes a single code, the refused
    // follower; after any other value a count and that many codes.
    if (reader.PopRef<std::uint8_t>() == 0) {
        player().DestoryFriend(reader.PopRef<std::uint64_t>());
    } else {
        const int count = reader.PopRef<std::uint8_t>();
        // The code is read within the condition, so each turn uses up one even if nobody is found.
        // The codes after an unknown one are still read from the right place.
        for (int i = 0; i < count; ++i)
            if (CFriend *follower = player().GetFriendByUniqueCode(reader.PopRef<std::uint64_t>()))
                befriend(*follower);
            else
                logAssertInfo("can`t find firend");
    }
    RemoveNetDelayLayer();
    CPlayerObserver::tell(&CPlayerObserver::onFriendsChanged);
    awaitGlance(); // the next one stands there now
}

static void Recv_NET_GS_FRIEND_DELETE(Reader &reader) {
    player().DestoryFriend(reader.PopRef<std::uint64_t>());
    // The layer with the deck of heroes is closed as well, since it may show the very friend who
    // is gone.
    closeDeckHeroesLayer();
    RemoveNetDelayLayer();
    CPlayerObserver::tell(&CPlayerObserver::onFriendsChanged);
}

// --- Strangers

static void Recv_NET_GS_FRIEND_SEARCH(Reader &reader) {
    // The list is filled with the one who was found before the layer opens on it.
    resetFriendList(&reader.PopRef<SSCFriendData>());
    openFriendSearchLayer();
    RemoveNetDelayLayer();
}

// Those of a late answer make room for the next.
static void Recv_NET_GS_FRIEND_RECOMMEND(Reader &reader) {
    // An answer can come in several parts, and this remembers from one part to the next whether
    // the last answer was complete. For two parts: the first finds true, empties the list and
    // leaves false; the second finds false, adds to the list and leaves true, so the next answer
    // empties it again.
    static bool s_areAllHere = true;
    const bool isLast = reader.PopRef<std::uint8_t>() == 1;
    if (std::exchange(s_areAllHere, isLast))
        releaseFriendList();
    reader.PopList<std::uint16_t, SSCFriendData>([](const SSCFriendData &record) { addToFriendList(&record); });
    // The layer waits for the last part, while the delay layer goes with each of them.
    if (isLast)
        openFriendSearchLayer();
    RemoveNetDelayLayer();
}

// --- Stamina

static void Recv_NET_GS_FRIEND_ENCOURAGE(Reader &reader) {
    enum { kByThePlayer, kByAFriend };
    // For the player's own gift the answer is only logged. A code follows only if a friend is the
    // giver, so it is read after this has been settled.
    const int giver = reader.PopRef<std::uint8_t>();
    RemoveNetDelayLayer();
    if (giver == kByThePlayer)
        orvel2d::CCLog("Recv_NET_GS_FRIEND_ENCOURAGE: deal with give friend tili pPacket");
    if (giver != kByAFriend)
        return;
    CFriend *someone = player().GetFriendByUniqueCode(reader.PopRef<std::uint64_t>());
    if (!someone)
        return logAssertInfo("can`t find friend");
    // Marks the gift as waiting; no stamina is added until it is collected.
    someone->SetFriendGiveTiLiFlag(CFriend::GiftWaits);
    CPlayerObserver::tell(&CPlayerObserver::onFriendNews);
}

static void Recv_NET_GS_FRIEND_RECIVEPHYSICAL(Reader &reader) {
    const int count = reader.PopRef<std::uint8_t>();
    for (int i = 0; i < count; ++i) {
        if (CFriend *giver = player().GetFriendByUniqueCode(reader.PopRef<std::uint64_t>())) {
            // Each giver who is found uses up one of the times that gifts may be taken from
            // friends.
            giver->SetFriendGiveTiLiFlag(CFriend::GiftCollected);
            player().DecGiveFriendTiliTimes(FromFriends);
        } else {
            logAssertInfo("can`t find friend");
        }
    }
    // Stamina is added for the whole count, also for a giver who wasn't found: 3 gifts of 2 make
    // 6. The product is formed in 64 bits, so it can't overflow before fit() brings it back to
    // int.
    player().AddCurTili(fit<int>(std::int64_t{count} * player().GetPlayerBaseData()->giftStamina));
    RemoveNetDelayLayer();
    CPlayerObserver::tell(&CPlayerObserver::onFriendNews);
}

static constexpr MessageHandler kHandlers[] = {
    {kAddFriend, Recv_NET_GS_FRIEND_ADD},
    {kSearchFriend, Recv_NET_GS_FRIEND_SEARCH},
    {kRecommendFriends, Recv_NET_GS_FRIEND_RECOMMEND},
    {kFriendList, Recv_NET_GS_FRIEND_LIST},
    {kNewFollower, Recv_NET_GS_FRIEND_FAN},
    {kAnswerFollower, Recv_NET_GS_FRIEND_HANDLE},
    {kGiveFriendStamina, Recv_NET_GS_FRIEND_ENCOURAGE},
    {kDeleteFriend, Recv_NET_GS_FRIEND_DELETE},
    {kTakeFriendStamina, Recv_NET_GS_FRIEND_RECIVEPHYSICAL},
};
static const MessageTable s_table(kHandlers);
