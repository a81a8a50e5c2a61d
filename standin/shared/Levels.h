#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

namespace standin {

// The row of PlayerBaseData for his level.
const TableRow &levelRow(Player &player);

// From its level in config.json on: `isOpenAt(other.level, "Open_Arena")`.
bool isOpenAt(int level, const std::string &feature);
void requireOpen(Player &player, const std::string &feature); // or refuses

// Experience only adds up. It turns into levels where the client does the same, at a win screen and a sweep's result,
// so nothing is sent.
void addExperience(Player &player, int amount);
void levelUp(Player &player);
void setLevel(Player &player, int level); // the captain follows, upwards and as far as he can

// Stamina and skill points come back by themselves, and the client is told of each point.
struct Points {
    static constexpr int kMostStamina = 9999, kMostSkillPoints = 20;

    int stamina = 100;
    int skillPoints = kMostSkillPoints;
    Moment nextStamina = 0; // 0: none is on its way
    Moment nextSkillPoint = 0;

    REMEMBERED(Points, stamina, skillPoints, nextStamina, nextSkillPoint)
};

// These tell nobody: the client mostly does the same by itself.
void addStamina(Player &player, int amount);
void payStamina(Player &player, int amount); // or refuses

void sendStamina(Player &player);

} // namespace standin
