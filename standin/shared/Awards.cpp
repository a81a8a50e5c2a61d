/*
 * Turns a list of rewards into changes to the player and a list of records of what he got. grant
 * takes the rewards one by one and hands each to give, which picks the bag, the heroes, the
 * experience or the purse by its kind and returns the code for the record. grantBought puts a
 * check of the whole list in front, so that a refusal comes before anything is given. awardList
 * then packs the result for sending.
 */
#include "standin/shared/Awards.h"

#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"

namespace standin {

static std::uint64_t giveHero(Player &player, int id) {
    Heroes &heroes = player.part<Heroes>();
    if (!heroes.ofLine(id))
        return heroes.add(id).code;
    player.part<Bag>().addShards(Kind::Souls, id, table("HeroBaseData").at(id).at("souls", 0));
    // No hero was made, yet a code is used up, so the record has one of its own and no later hero
    // gets the same.
    return ++heroes.lastCode;
}

// Gives the code of what came of it, or 0.
static std::uint64_t give(Player &player, const Reward &reward) {
    Bag &bag = player.part<Bag>();
    switch (reward.kind) {
    case Kind::Hero:
        return giveHero(player, reward.id);
    case Kind::Item:
        return bag.addItems(reward.id, reward.count);
    case Kind::Equip:
        return bag.addEquip(reward.id);
    case Kind::Souls:
    case Kind::Fragments:
        bag.addShards(reward.kind, reward.id, reward.count);
        return 0;
    case Kind::Experience:
        addExperience(player, reward.count);
        return 0;
    default:
        gain(player, reward.kind, reward.count);
        return 0;
    }
}

Awards grant(Player &player, const Rewards &rewards) {
    Awards awards;
    for (Reward reward : rewards) {
        // A negative count would take away from a pile instead of adding to it.
        if (reward.count <= 0)
            continue;
        if (reward.kind == Kind::Souls)
            reward.id = lineOf(reward.id);
        const bool comesSingly = reward.kind == Kind::Hero || reward.kind == Kind::Equip;
        // Three pieces of equipment become three records with a count of 1, each with its own
        // code; a pile of three items stays one record with a count of 3. The exchange hands the
        // old count to the loop and leaves 1 in the reward.
        for (int records = comesSingly ? std::exchange(reward.count, 1) : 1; records > 0; --records)
            awards.push_back({reward, give(player, reward)});
    }
    return awards;
}

static bool fits(Player &player, const Reward &reward) {
    const Bag &bag = player.part<Bag>();
    switch (reward.kind) {
    case Kind::Hero:
    case Kind::Equip:
    case Kind::Experience:
        return true;
    case Kind::Item:
        // Subtracting from the limit can't overflow, as adding the two counts could. With 65530 in
        // the pile, 5 more fit and 6 don't.
        return reward.count <= Bag::kMostInPile - bag.itemCount(reward.id);
    case Kind::Souls:
    case Kind::Fragments:
        return reward.count <= Bag::kMostInPile - bag.shardCount(reward.kind, reward.id);
    default:
        return reward.count <= roomFor(player, reward.kind);
    }
}

Awards grantBought(Player &player, const Rewards &rewards) {
    for (const Reward &reward : rewards)
        require(fits(player, reward), Refusal::NoRoomForMore);
    return grant(player, rewards);
}

Payload awardRecord(const Award &award) {
    return Payload().u8(int(award.reward.kind)).u16(award.reward.id).i32(award.reward.count).u64(award.code);
}

Payload awardList(const Awards &awards) {
    constexpr std::size_t kMostAwards = 255;
    // The list begins with its length in a single byte, so a longer one could not be told.
    if (awards.size() > kMostAwards)
        throw std::length_error("more awards than a list holds");
    Payload list;
    list.u8(int(awards.size()));
    for (const Award &award : awards)
        list.add(awardRecord(award));
    return list;
}

} // namespace standin
