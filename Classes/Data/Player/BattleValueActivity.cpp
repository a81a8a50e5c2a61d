/*
 * Keeps the seconds left of one activity; each update stores what countDown returns.
 */
#include "Classes/Data/Player/BattleValueActivity.h"

#include "Classes/Data/Player/countDown.h"

int g_nBattleValueActivityTime = 0;

void updateBattleValueActivityTime(int seconds) {
    g_nBattleValueActivityTime = countDown(g_nBattleValueActivityTime, seconds);
}
