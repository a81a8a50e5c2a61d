#pragma once

#include <nlohmann/json.hpp>
#include <vector>

namespace standin {

// How far the player is on the map.
struct Missions {
    static constexpr const char *kName = "missions";

    struct Mission {
        int id = 0;
        int attempts = 0; // today, as the next
        int resets = 0;
        int stars = 0;

        NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Mission, id, attempts, resets, stars)
    };

    int current = 10101; // the one to be won next
    int currentElite = 0;
    std::vector<Mission> won;

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Missions, current, currentElite, won)
};

} // namespace standin
