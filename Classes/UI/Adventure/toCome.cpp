// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Adventure/AdventureScreens.h"

using namespace Dunmarrow;

void openEliteInnerLayer(int) {
    sayNotOpenYet();
}

void closeEliteInnerLayer() {}

void reopenChapterOfBattle() {}

bool showPlotDialogue(const SPlotBaseData &) {
    return false;
}

void enterCrazyAdventure() {
    sayNotOpenYet();
}

void onCrazyAdventureWon() {}

void openCrazyAdventureBox() {}

void enterMysteriousTreasure() {
    sayNotOpenYet();
}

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
