#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>

namespace standin {

// Who the player is in the game.
struct Role {
    static constexpr const char *kName = "role";

    std::string name; // empty until the role is made
    int gender = 0;
    std::int64_t created = 0; // seconds since 1970
    int level = 1;
    int experience = 0;
    int stamina = 120;
    int gold = 1000;
    int diamonds = 100;
    int guideStep = 0;
    int lastPlot = 0;     // the last story dialogue shown
    int lastFunction = 0; // the last feature whose opening was announced

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Role, name, gender, created, level, experience, stamina, gold, diamonds,
                                                guideStep, lastPlot, lastFunction)
};

} // namespace standin
