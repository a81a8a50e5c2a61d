#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

#include <array>

namespace standin {

constexpr int kCaptainsLine = 20001;

int lineOf(int heroId);       // the id of its first form
std::vector<int> heroLines(); // all that a player can win

struct Hero {
    static constexpr int kCaptainsSlot = 0, kNoSlot = -1, kSlots = 18;

    int id = 0;
    std::uint64_t code = 0; // names this one hero
    int step = 0;           // of its evolution
    int level = 1;
    int promotion = 0;
    int promotionPoints = 0; // towards the next
    int slot = kNoSlot;      // in the formation
    std::array<int, 4> skills{1, 1, 1, 1};
    std::array<std::uint64_t, 4> equips{}; // worn, by their codes

    const TableRow &row() const { return table("HeroBaseData").at(id); }

    REMEMBERED(Hero, id, code, step, level, promotion, promotionPoints, slot, skills, equips)
};

// The player's heroes, one of a line at most. Nothing here tells the client.
struct Heroes {
    std::vector<Hero> all;
    std::uint64_t lastCode = 0;

    Hero &add(int id);
    Hero &hero(std::uint64_t code); // or refuses

    // Or null.
    Hero *ofLine(int heroId);
    Hero *inSlot(int slot);
    Hero *wearing(std::uint64_t equipCode);

    REMEMBERED(Heroes, all, lastCode)
};

Payload heroRecord(const Hero &hero);

} // namespace standin
