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

void enterEventWithLevel14();    // the world boss, for players of its level, once the server has told of it
void refreshKillBossChallenge(); // the wait for the next fight has ended
void showKillBossEndLayer();     // what the player has won, over the boss's screen

// The ten of the wizards' contest: before its battle, or after a turn. Their button begins the battle, goes on with it,
// or sends its result.
enum WizardJoinMode { WizardEntrants = 1, WizardStandings };
void openWizardJoinLayer(WizardJoinMode mode);
void closeWizardJoinLayer(); // if it is open
