// Items are eaten, opened or sold. The client takes them from its piles by itself.

#include "standin/Replies.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Loot.h"
#include "standin/shared/Purse.h"

namespace standin {

static constexpr int kFood = 2, kParcel = 3; // types of items

// Gives the item's row.
static const TableRow &takeFromPile(Player &player, std::uint64_t code, int count) {
    Bag &bag = player.part<Bag>();
    const TableRow &item = bag.pile(code).row();
    // The code serves to find the item, while the taking goes by the item's id. A count of 0 is
    // refused, so a request that uses nothing gets no further.
    require(count > 0, Refusal::TooFewItems);
    bag.takeItems(item.id(), count);
    return item;
}

struct Used {
    const TableRow &item;
    int count;
};

// The request is taken by reference and read in order, eight bytes of code and then one of count.
// The item must be of the caller's type and marked as usable.
static Used useUp(Player &player, Fields &request, int type) {
    const std::uint64_t code = request.u64();
    const int count = request.u8();
    const TableRow &item = takeFromPile(player, code, count);
    require(item["type"] == type && item["canBeUsed"] == 1, Refusal::ItemCannotBeUsed);
    return {item, count};
}

static void eat(Player &player, Fields request) {
    const Used food = useUp(player, request, kFood);
    // Only a player already at the most is refused. One just below it passes, and the whole amount
    // goes to addStamina: three of value 10 make 30.
    require(player.part<Points>().stamina < Points::kMostStamina, Refusal::NoRoomForMore);
    addStamina(player, food.item["value"] * food.count);
    player.send(kUseItem, Payload());
}

// What is drawn several times is told once: the player is shown four rewards at a time.
static void openParcels(Player &player, Fields request) {
    const Used parcels = useUp(player, request, kParcel);
    Rewards rewards;
    for (int left = parcels.count; left > 0; --left) {
        const Reward drawn = drawLoot(player, "item " + std::to_string(parcels.item.id()));
        // Rewards are the same if kind and id agree. Draws of 5 gold, 1 shard and 5 gold become
        // two entries, 10 gold and 1 shard.
        const auto same = std::ranges::find_if(
            rewards, [&](const Reward &other) { return other.kind == drawn.kind && other.id == drawn.id; });
        if (same == rewards.end())
            rewards.push_back(drawn);
        else
            same->count += drawn.count;
    }
    player.send(kItemAwards, awardList(grant(player, rewards)));
}

static void sellItems(Player &player, Fields request) {
    std::int64_t gold = 0;
    for (int left = request.u8(); left > 0; --left) {
        const std::uint64_t code = request.u64();
        const int count = request.u16();
        // The count is widened before it is multiplied, so that a large pile at a high price does
        // not overflow an int.
        gold += std::int64_t{count} * takeFromPile(player, code, count)["sellPrice"];
    }
    gain(player, Kind::Gold, gold);
    player.send(kSellItems, Payload().i32(gold));
}

static const Replies s_replies{{kUseItem, eat}, {kItemAwards, openParcels}, {kSellItems, sellItems}};

} // namespace standin
