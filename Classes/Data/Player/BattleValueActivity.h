#pragma once

extern int g_nBattleValueActivityTime; // seconds left of the activity for battle values; 0: it doesn't run

void updateBattleValueActivityTime(int seconds);
