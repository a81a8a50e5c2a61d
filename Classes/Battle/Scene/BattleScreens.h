#pragma once

// The battle's screens, as other screens reach them. A battle itself begins with SendEnterBattleRequest
// (UI/Adventure/BattleEntry.h).

// The result of the battle that has just ended, over its scene.
void showBattleWinLayer();
void showBattleFailLayer();

// The player has risen by one level or more, in a battle or a sweep.
void showPlayerLvUpLayer(int oldLevel, int newLevel);

// The opening battle goes on behind its first dialogue, and behind its second. Without a scene nothing happens.
void prologueShowFormation();
void prologueStartWar();
