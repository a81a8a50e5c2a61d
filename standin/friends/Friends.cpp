#include "standin/friends/Friends.h"

#include "standin/Replies.h"
#include "standin/shared/Others.h"

#include <algorithm>

namespace standin {

static void sendFriends(Player &player) {
    for (const bool follow : {false, true}) {
        std::vector<Payload> records;
        for (const Friend &someone : player.part<Friends>().all) {
            const auto other = std::ranges::find(others(), someone.name, &Other::name);
            if (someone.follows != follow || other == others().end())
                continue;
            Payload &record = records.emplace_back();
            record.u64(other->id).text(other->name, 24).u8(other->gender).u16(other->level);
            record.add(heroSummaries(other->heroes, 11)).u8(!someone.isGiven).u8(someone.gift);
        }
        inPages(records, [&](const std::string &page, int count, bool) {
            player.send(kFriendList, Payload().u8(follow).u16(count).bytes(page));
        });
    }
}

static void endFriendship(Player &player, Fields request) {
    const std::uint64_t id = request.u64();
    const auto other = std::ranges::find(others(), id, &Other::id);
    if (other != others().end())
        std::erase_if(player.part<Friends>().all, [&](const Friend &someone) { return someone.name == other->name; });
    player.send(kDeleteFriend, Payload().u64(id));
}

static void makeFirstFriends(Player &player, Start start) {
    if (start != Start::newcomer)
        player.part<Friends>().all = {
            {.name = "Merrow", .gift = Friend::giftWaits},
            {.name = "Perrin", .gift = start == Start::veteran ? Friend::giftWaits : Friend::noGift},
            {.name = "Wilgar", .follows = true}};
}

// A gift that waits goes on waiting.
static void renewGifts(Player &player) {
    Friends &friends = player.part<Friends>();
    friends.giftsTaken = 0;
    for (Friend &someone : friends.all) {
        someone.isGiven = false;
        if (someone.gift == Friend::giftTaken)
            someone.gift = Friend::noGift;
    }
}

static void writeGifts(Player &player, Payload &record) {
    record.at(135).u8(player.part<Friends>().giftsTaken);
}

static const RoleBegins s_roleBegins(makeFirstFriends);
static const DayBegins s_dayBegins(renewGifts);
static const RecordFields s_recordFields(writeGifts);
static const OnTheWayIn s_onTheWayIn(sendFriends);
static const Replies s_replies{{kDeleteFriend, endFriendship}};

} // namespace standin
