#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <vector>

namespace standin {

// What the player owns beside heroes.
struct Bag {
    static constexpr const char *kName = "bag";

    struct Equip {
        int id = 0;
        std::uint64_t code = 0;
        int level = 0;
        int refineLevel = 0;

        NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Equip, id, code, level, refineLevel)
    };
    struct Item {
        int id = 0;
        std::uint64_t code = 0;
        int count = 0;

        NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Item, id, code, count)
    };
    struct Fragments {
        int kind = 0; // as of rewards: 7 of a hero, 8 of a piece of equipment
        int id = 0;
        int count = 0;

        NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Fragments, kind, id, count)
    };

    std::vector<Equip> equips;
    std::vector<Item> items;
    std::vector<Fragments> fragments;
    std::uint64_t lastCode = 0;

    std::uint64_t addEquip(int id, int level = 0); // its code
    void addItem(int id, int count);

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Bag, equips, items, fragments, lastCode)
};

} // namespace standin
