#include "Classes/UI/Guide/NoviceGuide.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/NetWork/GameNetManager.h"

static const SignOutReset s_reset([] { g_bGuideStepShown = false; });

static bool isAtTrigger(std::initializer_list<int> triggers) {
    const Dunmarrow::SFreshmanGuide *step = Dunmarrow::CGameDataManager::getInstance().GetGuideInfoData(g_GuideId);
    return step && isValueInList(step->trigger, triggers);
}

bool isGuideStep(int step) {
    return isGuideStepIn({step});
}

bool isGuideStepIn(std::initializer_list<int> steps) {
    return FreshmanStatus != 0 && isValueInList(g_GuideId, steps);
}

bool isGuideTriggerIn(std::initializer_list<int> triggers) {
    return FreshmanStatus != 0 && isAtTrigger(triggers);
}

void nextGuideStepIf(int step) {
    nextGuideStepIfIn({step});
}

void nextGuideStepIfIn(std::initializer_list<int> steps) {
    if (isValueInList(g_GuideId, steps))
        showNoviceGuide();
}

void nextGuideStepIfTriggerIn(std::initializer_list<int> triggers) {
    if (isAtTrigger(triggers))
        showNoviceGuide();
}

void replaceGuideStep(int from, int to) {
    if (g_GuideId == from)
        g_GuideId = static_cast<std::uint16_t>(to);
}

void checkNoviceGuideClickAt(int step) {
    if (isGuideStep(step))
        checkNoviceGuideClick();
}

void checkNoviceGuideClickAtTrigger(int trigger) {
    if (isGuideTriggerIn({trigger}))
        checkNoviceGuideClick();
}

int tryShowNoviceGuide() {
    if (g_bGuideStepShown)
        return 0;
    showNoviceGuide();
    return 1;
}

void saveGuideIdToServer(int step) {
    constexpr int kFirstStarRewardStep = 1600, kLastStarRewardStep = 1604;
    if (step < kFirstStarRewardStep || step > kLastStarRewardStep)
        SendRequest(kSaveGuideStep, static_cast<std::uint16_t>(step));
}
