#pragma once

#include "standin/Player.h"
#include "standin/shared/Reward.h"

namespace standin {

// A piece of equipment.
struct Equip {
    int id = 0;
    std::uint64_t code = 0; // names this one piece
    int level = 0;
    int refineLevel = 0;

    const TableRow &row() const { return table("EquipBaseData").at(id); }
    int place() const { return row()["type"] - 1; } // among the four that a hero wears

    REMEMBERED(Equip, id, code, level, refineLevel)
};

// All that the player has of one item.
struct Pile {
    int id = 0;
    std::uint64_t code = 0;
    int count = 0;

    const TableRow &row() const { return table("ItemBaseData").at(id); }

    REMEMBERED(Pile, id, code, count)
};

// Souls of a hero's line, or fragments of a piece.
struct Shards {
    Kind kind{};
    int id = 0;
    int count = 0;

    REMEMBERED(Shards, kind, id, count)
};

// What the player owns beside heroes. Nothing here tells the client. Whatever takes or looks up refuses when it isn't
// there; a pile that is used up is gone. Souls may be named by any form of their line.
struct Bag {
    static constexpr int kMostInPile = 65535;

    std::vector<Equip> equips;
    std::vector<Pile> items;
    std::vector<Shards> shards;
    std::uint64_t lastCode = 0;

    Equip &equip(std::uint64_t code);
    std::uint64_t addEquip(int id, int level = 0); // its code
    void removeEquip(std::uint64_t code);

    const Pile &pile(std::uint64_t code) const;
    int itemCount(int id) const;
    std::uint64_t setItemCount(int id, int count); // the code of the pile
    std::uint64_t addItems(int id, int count) { return setItemCount(id, itemCount(id) + std::min(count, kMostInPile)); }
    void takeItems(int id, int count);

    int shardCount(Kind kind, int id) const;
    void setShardCount(Kind kind, int id, int count);
    void addShards(Kind kind, int id, int count) {
        setShardCount(kind, id, shardCount(kind, id) + std::min(count, kMostInPile));
    }
    void takeShards(Kind kind, int id, int count, Refusal otherwise = Refusal::TooFewFragments);

    REMEMBERED(Bag, equips, items, shards, lastCode)
};

} // namespace standin
