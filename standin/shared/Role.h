#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>

namespace standin {

class Player;

// Of an account or a role, the same in every run.
std::uint64_t idOf(const std::string &name);

// Who the player is in the game.
struct Role {
    static constexpr const char *kName = "role";

    std::string name; // empty until the role is made
    int gender = 0;
    std::int64_t created = 0; // seconds since 1970, as all moments
    int level = 1;
    int experience = 0;
    int stamina = 100;
    std::int64_t staminaTime = 0; // when the last point came
    int gold = 1000;
    int diamonds = 100;
    int battleValue = 0; // of the formation, as the client works it out
    int guideStep = 0;
    int lastPlot = 0;     // the last story dialogue shown
    int lastFunction = 0; // the last feature whose opening was announced

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Role, name, gender, created, level, experience, stamina, staminaTime,
                                                gold, diamonds, battleValue, guideStep, lastPlot, lastFunction)
};

// A point of stamina comes every five minutes, up to the limit of the level. This adds those that have come.
void countStamina(Role &role, std::int64_t now);
int secondsToStamina(const Role &role, std::int64_t now);

// What begins anew every day.
struct Today {
    static constexpr const char *kName = "today";

    std::int64_t day = 0;
    int staminaPurchases = 0;

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Today, day, staminaPurchases)
};
Today &today(Player &player);

} // namespace standin
