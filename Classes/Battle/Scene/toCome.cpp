// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Battle/Scene/BattleScreens.h"

void prologueShowFormation() {}

void prologueStartWar() {}
