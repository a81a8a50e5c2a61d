#pragma once

#include <cstdint>

// Some tables answer for the player who is signed in. The player's model is built on the tables, so they know no more
// of it than this; Data/Player/ defines it.
namespace Dunmarrow::aboutPlayer {

int level();
int vipLevel();
int deckBattleValue();
int achieveProgress(int kind, int parameter);
int chapterStars(int chapter, int kind);
int firstChargesUsed(); // a bit for each of the offers 0 to 15
bool hasGrowthFund();
std::uint32_t growthGiftsTaken(); // a bit for every five levels

// The lists of the events learn of their rows while the tables are read.
void listLimitedActivity(int kind, int id);
void listCarnivalTask(int day, int tab, int type, int id);

void countAdventureStars(int stars); // for the events that reward them

} // namespace Dunmarrow::aboutPlayer
