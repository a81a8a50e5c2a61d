#pragma once

// The maps, the story, the crazy adventure and the treasure, as other screens and the battle reach them. BattleEntry.h
// leads from them into a battle.

#include <vector>

namespace Dunmarrow {
struct SChapterBaseData;
struct SMissionBaseData;
struct SPlotBaseData;
namespace Data {
class CHero;
}
} // namespace Dunmarrow

// Maps and missions

int getMaxOpenChapterIndex();      // the last page of the map that the player has reached, from 1
bool isMissionOpen(int missionId); // he has won all before it, ordinary or elite
const Dunmarrow::SChapterBaseData *getChapterOfMission(int missionId); // null for one that isn't on the maps
std::vector<int> getMissionsOfChapter(const Dunmarrow::SChapterBaseData &chapter, bool isElite);
const Dunmarrow::SMissionBaseData *getMissionAfter(int missionId); // of the ordinary ones; null after the last

// The stages of this mission's chapter, ordinary or elite, over whatever is shown.
void openEliteInnerLayer(int missionId);
void closeEliteInnerLayer();
// Where the player goes after a mission: back along the way to a material, else to the mission's map.
int getLevelLayerAfterBattle();
void reopenChapterOfBattle(); // the map that opens next shows the mission that was just fought

// For OpenPlotLayer, which knows when a dialogue is due. False when it can't be shown.
bool showPlotDialogue(const Dunmarrow::SPlotBaseData &plot);
void endPlotDialogue(int kind); // what follows its last line; the opening battle goes on so without a dialogue

// The crazy adventure

void enterCrazyAdventure(); // for players of its level
void onCrazyAdventureWon(); // its screen is open again: the stars count, and the run goes on
void onCrazyFloorPassed();  // the server has agreed: the stars of the stages that were left count, and the box opens

// The treasure

void enterMysteriousTreasure(); // for players of its level; the first time the server is asked for the boxes
bool isChosenForTreasure(const Dunmarrow::Data::CHero &hero); // to go with the next search
void setSelectedTreasureHero(Dunmarrow::Data::CHero *hero);   // the player's choice for the place that he has tapped
