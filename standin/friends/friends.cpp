/*
 * Tells an arriving player who his friends and followers are, and lets him end a friendship. Both
 * work on the list in Friends, which knows people by name, while messages use the ids found in
 * others().
 */
#include "standin/friends/Friends.h"

#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/shared/Others.h"

#include <algorithm>

namespace standin {

static void sendFriends(Session &session) {
    for (const bool follow : {false, true}) {
        std::vector<Payload> records;
        for (const Friends::Friend &someone : session.player().part<Friends>().all) {
            const auto other = std::ranges::find(others(), someone.name, &Other::name);
            // A name that others() no longer has is skipped, since there would be no id or level
            // to send.
            if (someone.follows != follow || other == others().end())
                continue;
            Payload &record = records.emplace_back();
            record.u64(other->id).text(other->name, 24).u8(other->gender).u16(other->level);
            record.bytes(heroSummaries(other->heroes, 11).str()).u8(!someone.isGiven).u8(someone.gift);
        }
        inPages(records, [&](const std::string &page, int count, bool) {
            session.send(9, 4, Payload().u8(follow).u16(count).bytes(page));
        });
    }
}

static void endFriendship(Session &session, Fields request) {
    const std::uint64_t id = request.u64();
    const auto other = std::ranges::find(others(), id, &Other::id);
    // A follower is removed just like a friend. An unknown id leaves the list alone, and the
    // answer goes out either way.
    if (other != others().end())
        std::erase_if(session.player().part<Friends>().all,
                      [&](const Friends::Friend &someone) { return someone.name == other->name; });
    session.send(9, 8, Payload().u64(id));
}

static const Arrival s_arrival(sendFriends);
static const Replies s_replies{{9, 8, endFriendship}};

} // namespace standin
