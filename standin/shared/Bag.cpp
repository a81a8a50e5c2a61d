/*
 * Keeps equipment, piles and shards in plain vectors that are searched from the front. Items and
 * shards change through one setter each, which makes a missing entry, caps its count and erases it
 * at zero; adding and taking read the count and call that setter. Pieces and piles draw their
 * codes from the same counter, while shards have none and go by kind and id.
 */
#include "standin/shared/Bag.h"

#include "standin/shared/Heroes.h"

#include <algorithm>

namespace standin {

Equip &Bag::equip(std::uint64_t code) {
    const auto found = std::ranges::find(equips, code, &Equip::code);
    require(found != equips.end(), Refusal::NoSuchEquip);
    return *found;
}

std::uint64_t Bag::addEquip(int id, int level) {
    equips.push_back({id, ++lastCode, level, 0});
    return lastCode;
}

void Bag::removeEquip(std::uint64_t code) {
    // The number of erased pieces also tells whether the code was there at all.
    require(std::erase_if(equips, [code](const Equip &piece) { return piece.code == code; }) > 0, Refusal::NoSuchEquip);
}

const Pile &Bag::pile(std::uint64_t code) const {
    const auto found = std::ranges::find(items, code, &Pile::code);
    require(found != items.end(), Refusal::NoSuchItem);
    return *found;
}

int Bag::itemCount(int id) const {
    const auto found = std::ranges::find(items, id, &Pile::id);
    return found == items.end() ? 0 : found->count;
}

// An item that was used up and comes again gets a new pile with a new code.
std::uint64_t Bag::setItemCount(int id, int count) {
    auto found = std::ranges::find(items, id, &Pile::id);
    if (found == items.end())
        found = items.insert(found, {id, ++lastCode});
    // Read before the erasing below, after which the iterator may no longer be used.
    const std::uint64_t code = found->code;
    found->count = std::min(count, kMostInPile);
    if (count <= 0)
        items.erase(found);
    return code;
}

void Bag::takeItems(int id, int count) {
    // Without the lower bound a negative count would add items.
    require(count >= 0 && count <= itemCount(id), Refusal::TooFewItems);
    setItemCount(id, itemCount(id) - count);
}

// Souls of each form of a line share one entry under its first form; fragments keep their own id.
static int keptUnder(Kind kind, int id) {
    return kind == Kind::Souls ? lineOf(id) : id;
}

// The shards come as auto & so that both the const and the changing methods can use the search.
static auto findShards(auto &shards, Kind kind, int id) {
    return std::ranges::find_if(
        shards, [kind, id = keptUnder(kind, id)](const Shards &some) { return some.kind == kind && some.id == id; });
}

int Bag::shardCount(Kind kind, int id) const {
    const auto found = findShards(shards, kind, id);
    return found == shards.end() ? 0 : found->count;
}

void Bag::setShardCount(Kind kind, int id, int count) {
    auto found = findShards(shards, kind, id);
    if (found == shards.end())
        found = shards.insert(found, {kind, keptUnder(kind, id)});
    found->count = std::min(count, kMostInPile);
    if (count <= 0)
        shards.erase(found);
}

void Bag::takeShards(Kind kind, int id, int count, Refusal otherwise) {
    require(count >= 0 && count <= shardCount(kind, id), otherwise);
    setShardCount(kind, id, shardCount(kind, id) - count);
}

} // namespace standin
