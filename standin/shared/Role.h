#pragma once

#include "standin/Player.h"

namespace standin {

std::uint64_t idOf(const std::string &name); // of an account, the same in every run

// No two roles share one, whatever they are called: the client keeps a role's private messages under it.
std::uint64_t roleIdOf(Player &player);

// Who the player is in the game.
struct Role {
    std::uint64_t id = 0; // read it with roleIdOf
    std::string name;     // empty until the role is made
    int gender = 0;
    Moment created = 0;
    int level = 1;
    int experience = 0;
    int vipLevel = 0;
    int battleValue = 0; // of the formation, as the client works it out
    int guideStep = 0;
    int lastPlot = 0;     // the last story dialogue shown
    int lastFunction = 0; // the last level whose new feature was announced
    std::uint32_t flags = 0;

    REMEMBERED(Role, id, name, gender, created, level, experience, vipLevel, battleValue, guideStep, lastPlot,
               lastFunction, flags)
};

// The state bits of the player record.
enum class Flag {
    FirstDiamondDraw = 6,
    GrowthPlanBought = 7,
    GuideFinished = 14,
    CarnivalPrizeTaken = 16,
    // These are cleared each day.
    SignInAwardTaken = 1,
    LoginAwardTaken = 2,
    MonthCardAwardTaken = 4,
    PrayedAtNoon = 8,
    PrayedInTheEvening = 9,
    AdventureLost = 11,
};

bool hasFlag(Player &player, Flag flag);
void setFlag(Player &player, Flag flag, bool isSet = true);

} // namespace standin
