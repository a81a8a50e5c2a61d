#pragma once

#include "Classes/Data/Player/CurrentBattle.h"

// How the adventure leads into its dialogues and battles.

namespace Dunmarrow {
struct SPlotBaseData;
}

enum PlotKind {
    PlotOfAnyMission = 1,
    PlotAfterMission = 3,
    PlotBeforeMission,
    PlotAfterOpening = 6,
    PlotOfOpeningCompany
};

// Shows the dialogue that belongs to this moment, if there is one that the player hasn't seen. Kinds are 1 to 7; the
// step tells apart several moments of one kind.
bool OpenPlotLayer(int kind, int step);
const Dunmarrow::SPlotBaseData *FindPlot(int kind, int step); // the same, and only looks for it

// Asks the server for a battle against the game, if the player has the stamina and the room for it. `takeChapter` makes
// the mission's chapter the current one.
void SendEnterBattleRequest(int missionId, int parameter, int type, bool takeChapter);
