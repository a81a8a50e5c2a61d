#include "Classes/Data/Player/BattleValueActivity.h"

int g_nBattleValueActivityTime = 0;

void updateBattleValueActivityTime(float dt) {
    static float s_elapsed = 0;
    s_elapsed += dt;
    if (s_elapsed < 1)
        return;
    s_elapsed -= 1;
    if (g_nBattleValueActivityTime > 0)
        g_nBattleValueActivityTime -= 1;
}
