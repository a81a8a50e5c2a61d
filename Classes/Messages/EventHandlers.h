#pragma once

// Who answers the game's events: the steps of the start, a lost connection, what screens show of the player, sounds.
// Called once at start.
void RegisterEventTypeHandlers();
// And those of a battle.
void RegisterBattleEventHandlers();
