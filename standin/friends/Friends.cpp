/*
 * Keeps the player's friends and followers among the others, and the stamina that friends give
 * each other. Both sorts live in one list, told apart by the follows flag; requests name people by
 * id, but the list is searched by name. What other people do comes through player.later, two
 * seconds after the request, and looks at the list again before changing it. A friend's gift goes
 * from noGift to giftWaits to giftTaken, and the start of a day turns the last back into the
 * first.
 */
#include "standin/friends/Friends.h"

#include "standin/Replies.h"
#include "standin/shared/Levels.h"

#include <algorithm>

namespace standin {

namespace {

// Remembers that a stranger has already begun to follow today, so that asking for suggestions
// again brings no second one.
struct Strangers : Daily {
    bool hasOneAsked = false;

    REMEMBERED(Strangers, hasOneAsked)
};

// A friend or a follower; null for a stranger.
Friend *relationTo(Player &player, const Other &other) {
    std::vector<Friend> &all = player.part<Friends>().all;
    const auto found = std::ranges::find(all, other.name, &Friend::name);
    // This points into the vector, so it holds only until someone is added to the list or removed
    // from it.
    return found == all.end() ? nullptr : &*found;
}

// Refuses strangers and followers alike, so the relation behind the reference is always there.
Friend &friendOf(Player &player, const Other &other) {
    require(isFriend(player, other), Refusal::NoSuchPlayer);
    return *relationTo(player, other);
}

void forget(Player &player, const Other &other) {
    std::erase_if(player.part<Friends>().all, [&](const Friend &someone) { return someone.name == other.name; });
}

// Followers take no room. With a limit of 20, 19 friends leave room for one more, however many
// follow.
bool hasRoomForFriend(Player &player) {
    return std::ranges::count(player.part<Friends>().all, false, &Friend::follows) < levelRow(player)["friendsLimit"];
}

// Without a relation the defaults stand for a stranger: no gift, and nothing given yet. The flag
// is sent the other way round, as 1 while the player can still give today.
Payload friendRecord(const Other &other, const Friend &relation = {}) {
    Payload record;
    record.u64(other.id).text(other.name, 24).u8(other.gender).u16(other.level);
    record.add(heroSummaries(other.heroes, 11)).u8(!relation.isGiven).u8(relation.gift);
    return record;
}

// The count takes one byte, so a list may hold up to 255 ids.
Payload idList(const std::vector<std::uint64_t> &ids) {
    Payload list;
    list.u8(int(ids.size()));
    for (const std::uint64_t id : ids)
        list.u64(id);
    return list;
}

// --- Becoming friends

void sendFriends(Player &player) {
    // Friends go first, then followers, in separate messages marked by the flag. The order is that
    // of others(), and a name in the list that none of them bears is left out.
    for (const bool follow : {false, true}) {
        std::vector<Payload> records;
        for (const Other &other : others())
            if (const Friend *relation = relationTo(player, other); relation && relation->follows == follow)
                records.push_back(friendRecord(other, *relation));
        inPages(records, [&](const std::string &page, int count, bool) {
            player.send(kFriendList, Payload().u8(follow).u16(count).bytes(page));
        });
    }
}

void askToBeFriends(Player &player, Fields request) {
    const Other &other = otherWithId(request.u64());
    require(!isFriend(player, other), Refusal::FriendsAlready);
    require(hasRoomForFriend(player), Refusal::FriendsAtLimit);
    // Within the two seconds another request may have filled the last place or made the same
    // friend, so both conditions are looked at again; this time failing is silent. The lambda
    // keeps a reference, so the entries of others() have to stay where they are until then.
    player.later(kSecondsToAnswer, [&other](Player &player) {
        if (isFriend(player, other) || !hasRoomForFriend(player))
            return;
        forget(player, other); // he may have been a follower
        player.part<Friends>().all.push_back({.name = other.name});
        player.send(kAddFriend, friendRecord(other));
    });
}

void search(Player &player, Fields request) {
    const auto other = std::ranges::find(others(), request.text(24), &Other::name);
    require(other != others().end(), Refusal::NoSuchPlayer);
    player.send(kSearchFriend, friendRecord(*other));
}

void followSoon(Player &player, const Other &other) {
    player.later(kSecondsToAnswer, [&other](Player &player) {
        // The relation is looked at first, so that somebody already known doesn't use up the day's
        // one chance. The exchange sets the flag and gives back what it was before.
        if (relationTo(player, other) || std::exchange(player.part<Strangers>().hasOneAsked, true))
            return;
        player.part<Friends>().all.push_back({.name = other.name, .follows = true});
        player.send(kNewFollower, friendRecord(other));
    });
}

// Once a day, one of those who aren't suggested has seen him looking.
void recommend(Player &player, Fields) {
    constexpr int kSuggested = 5;
    std::vector<const Other *> strangers;
    // Each stranger is put in at a random place, from the front to just behind the last, which
    // shuffles them as they are gathered. The first five are then a random choice.
    for (const Other &other : others())
        if (!relationTo(player, other))
            strangers.insert(strangers.begin() + player.roll(int(strangers.size()) + 1), &other);
    const int count = std::min(kSuggested, int(strangers.size()));
    Payload list;
    list.u8(true).u16(count);
    for (int i = 0; i < count; ++i)
        list.add(friendRecord(*strangers[i]));
    player.send(kRecommendFriends, list);
    // With more strangers than suggestions, the last in the list is surely not among those shown.
    if (count < int(strangers.size()))
        followSoon(player, *strangers.back());
}

void answerFollowers(Player &player, Fields request) {
    enum { kRefused, kAccepted };
    const bool accepts = request.u8() != kRefused;
    std::vector<std::uint64_t> accepted;
    // A refusal deals with one follower and returns. An acceptance reads ids until the request is
    // empty and takes as many as there is room for: with two places left and three ids, the third
    // goes on following. Only if none fitted is the request refused.
    do {
        const Other &other = otherWithId(request.u64());
        Friend *follower = relationTo(player, other);
        require(follower && follower->follows, Refusal::NoSuchPlayer);
        if (!accepts) {
            forget(player, other);
            return player.send(kAnswerFollower, Payload().u8(kRefused).u64(other.id));
        }
        if (hasRoomForFriend(player)) {
            follower->follows = false;
            accepted.push_back(other.id);
        }
    } while (!request.isEmpty());
    require(!accepted.empty(), Refusal::FriendsAtLimit);
    player.send(kAnswerFollower, Payload().u8(kAccepted).add(idList(accepted)));
}

void endFriendship(Player &player, Fields request) {
    const std::uint64_t id = request.u64();
    // This removes a follower as well as a friend. An unknown id changes nothing but is answered
    // all the same.
    if (const auto other = std::ranges::find(others(), id, &Other::id); other != others().end())
        forget(player, *other);
    player.send(kDeleteFriend, Payload().u64(id));
}

// --- Stamina

// Who is given some gives some back, unless he has today.
void giveStamina(Player &player, Fields request) {
    enum { kByThePlayer, kByAFriend };
    const Other &other = otherWithId(request.u64());
    // The exchange marks the gift and tells whether it had been marked before, so a second one on
    // the same day is refused.
    require(!std::exchange(friendOf(player, other).isGiven, true), Refusal::StaminaGivenAlready);
    player.send(kGiveFriendStamina, Payload().u8(kByThePlayer));
    player.later(kSecondsToAnswer, [&other](Player &player) {
        // By now the friendship may have ended. A gift that waits, or was taken today, also keeps
        // the friend from giving another.
        if (!isFriend(player, other) || friendOf(player, other).gift != Friend::noGift)
            return;
        friendOf(player, other).gift = Friend::giftWaits;
        player.send(kGiveFriendStamina, Payload().u8(kByAFriend).u64(other.id));
    });
}

void takeStamina(Player &player, Fields request) {
    const bool takesAll = request.u8() != 0;
    // The request carries an id only when a single gift is taken.
    const std::uint64_t giverId = takesAll ? 0 : request.u64();
    const int limit = levelRow(player).at("giftLimits", 1);
    // A reference, so that counting up in the loop changes the remembered number.
    int &takenToday = player.part<Friends>().giftsTaken;
    require(takenToday < limit, Refusal::StaminaTakenOften);
    std::vector<std::uint64_t> givers;
    for (const Other &other : others()) {
        Friend *giver = takesAll || other.id == giverId ? relationTo(player, other) : nullptr;
        // Gifts beyond the limit stay waiting: with a limit of 10, 8 taken and 5 waiting, two are
        // taken and three are left for another day.
        if (!giver || giver->gift != Friend::giftWaits || takenToday >= limit)
            continue;
        giver->gift = Friend::giftTaken;
        ++takenToday;
        givers.push_back(other.id);
    }
    require(!givers.empty(), Refusal::NoStaminaToTake);
    addStamina(player, int(givers.size()) * levelRow(player)["giftStamina"]);
    player.send(kTakeFriendStamina, idList(givers));
}

// --- Roles and days

void makeFirstFriends(Player &player, Start start) {
    // The names have to be those of people in others(), since that is how a relation is found. A
    // newcomer starts with nobody.
    if (start != Start::newcomer)
        player.part<Friends>().all = {
            {.name = "Merrow", .gift = Friend::giftWaits},
            {.name = "Perrin", .gift = start == Start::veteran ? Friend::giftWaits : Friend::noGift},
            {.name = "Wilgar", .follows = true}};
}

// A gift that waits goes on waiting.
void renewGifts(Player &player) {
    Friends &friends = player.part<Friends>();
    friends.giftsTaken = 0;
    for (Friend &someone : friends.all) {
        someone.isGiven = false;
        // Only now can this friend give again, as giveStamina asks for noGift.
        if (someone.gift == Friend::giftTaken)
            someone.gift = Friend::noGift;
    }
}

void writeGifts(Player &player, Payload &record) {
    record.at(135).u8(player.part<Friends>().giftsTaken);
}

const RoleBegins s_roleBegins(makeFirstFriends);
const DayBegins s_dayBegins(renewGifts);
const RecordFields s_recordFields(writeGifts);
const OnTheWayIn s_onTheWayIn(sendFriends);
const Replies s_replies{{kAddFriend, askToBeFriends},     {kSearchFriend, search},
                        {kRecommendFriends, recommend},   {kAnswerFollower, answerFollowers},
                        {kDeleteFriend, endFriendship},   {kGiveFriendStamina, giveStamina},
                        {kTakeFriendStamina, takeStamina}};

} // namespace

// The reference is to the entry in others() itself, which callers keep for their delayed answers.
const Other &otherWithId(std::uint64_t id) {
    const auto other = std::ranges::find(others(), id, &Other::id);
    require(other != others().end(), Refusal::NoSuchPlayer);
    return *other;
}

bool isFriend(Player &player, const Other &other) {
    const Friend *relation = relationTo(player, other);
    return relation && !relation->follows;
}

} // namespace standin
