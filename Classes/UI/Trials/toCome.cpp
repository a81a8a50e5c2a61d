// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Trials/TrialScreens.h"

void showKillBossEndLayer() {
    sayNotOpenYet();
}

void onWizardTurnEnd() {}

int getWizardRank() {
    return 0;
}

int getWizardTurnTime(int) {
    return 0;
}
