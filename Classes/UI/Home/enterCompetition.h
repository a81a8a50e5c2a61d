#pragma once

// The way to the arena, for players of its level. The screen opens when the server has sent the rankings.
void enterCompetition();
bool requestArenaRanks(); // false when too many requests wait for sending
