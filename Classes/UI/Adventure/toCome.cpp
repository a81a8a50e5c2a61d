// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/UI/Adventure/AdventureScreens.h"

using namespace Dunmarrow;

void onCrazyAdventureWon() {}

void openCrazyAdventureBox() {}

int getSelectedTreasureId() {
    return 0;
}

void onTreasureWon(int) {}

bool hasTreasureBoxes() {
    return false;
}

bool isHeroInTreasure(int) {
    return false;
}

void setSelectedTreasureHero(Data::CHero *) {}
