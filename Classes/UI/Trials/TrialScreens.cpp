/*
 * Opens the world boss's screen through askToOpen(), for players whose level allows it.
 */
#include "Classes/UI/Trials/TrialScreens.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/askToOpen.h"

void enterEventWithLevel14() {
    if (hasLevel(LevelFunctionLimit.Open_KillBoss))
        askToOpen(KillBossShowInterface, kBossState);
}
