#pragma once

// The trials (hunts, event copies, the wizards' contest, the world boss), as other screens and the battle reach them.
// The doors to all of them are EventCopyInterface.

namespace Dunmarrow {
struct SFunctionOpen;
} // namespace Dunmarrow

void openTrialsAt(const Dunmarrow::SFunctionOpen &function); // scrolled to the door that has just opened
void openMaterialHunt(int activityId);                       // the hunts, and over them the stages of this one
void openCopyStages(int activityId);                         // of a hunt or an event copy, over whatever is shown
void closeChallengeInnerLayer();                             // those stages: a battle begins

void enterEventWithLevel14(); // the world boss, for players of its level; it opens when the server has told of it
void showKillBossEndLayer();  // what the player has won, over the boss's screen

// The wizards' contest, for its battle. After each turn the standings are shown; their button goes on with the battle,
// or sends its result.
void onWizardTurnEnd();
int getWizardRank();             // the player's own, from 1
int getWizardTurnTime(int turn); // his milliseconds for turn 0 to 9
