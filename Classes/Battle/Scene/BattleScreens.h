#pragma once

// The battle, as other screens reach it. They ask the server for one with SendEnterBattleRequest
// (UI/Adventure/BattleEntry.h); what it is about stands in Data/Player/CurrentBattle.h.

void openBattle(); // once all that it will show is loaded

// What waits for a dialogue, or for the standings between two waves of the wizards' contest.
void startWar();
void startNextWave();
bool isLastWave();

// The contest reports a battle that is won by itself, after the last standings.
void sendWizardBattleResult();

// The result of the battle that has just ended, over its scene.
void showBattleWinLayer();
void showBattleFailLayer();

// The player has risen by one level or more, in a battle or a sweep.
void showPlayerLvUpLayer(int oldLevel, int newLevel);

// The opening battle goes on behind its first dialogue, and behind its second. Without a scene nothing happens.
void prologueShowFormation();
void prologueStartWar();
void leaveOpeningBattle();
