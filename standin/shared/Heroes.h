#pragma once

#include "standin/Payload.h"

#include <array>
#include <cstdint>
#include <nlohmann/json.hpp>
#include <vector>

namespace standin {

struct Hero {
    int id = 0;
    std::uint64_t code = 0; // names this one hero
    int step = 0;           // of its evolution
    int level = 1;
    int slot = -1; // in the formation; 0 is the captain's
    std::array<int, 4> skills{1, 1, 1, 1};
    std::array<std::uint64_t, 4> equips{}; // worn, by their codes

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Hero, id, code, step, level, slot, skills, equips)
};

struct Heroes {
    static constexpr const char *kName = "heroes";

    std::vector<Hero> all;
    std::uint64_t lastCode = 0;

    Hero &add(int id);

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Heroes, all, lastCode)
};

Payload heroRecord(const Hero &hero);

// What a hero is worth in a fight, without equipment and company.
int battleValue(const Hero &hero);

// What others see of a line-up: 7 bytes for each of `places`.
Payload heroSummaries(const std::vector<Hero> &heroes, int places);

} // namespace standin
