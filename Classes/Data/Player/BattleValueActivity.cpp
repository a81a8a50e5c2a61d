#include "Classes/Data/Player/BattleValueActivity.h"

#include "Classes/Game/FrameRoutine.h"

int g_nBattleValueActivityTime = 0;

static void updateBattleValueActivityTime(float dt) {
    static float s_elapsed = 0;
    s_elapsed += dt;
    if (s_elapsed < 1)
        return;
    s_elapsed -= 1;
    if (g_nBattleValueActivityTime > 0)
        g_nBattleValueActivityTime -= 1;
}

static const FrameTicker s_ticker(FrameStep::battleValueActivity, updateBattleValueActivityTime);
