// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Common/GameLog.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/UI/Guide/NoviceGuide.h"

void checkNoviceGuideClick() {
    if (isNoviceGuideShown())
        logTips("the novice guide doesn't go on yet");
}

void showNoviceGuide() {
    if (FreshmanStatus != 0)
        logTips("the novice guide has nothing to show yet");
}

void showNoviceGuide(const Dunmarrow::SFreshmanGuide &) {
    showNoviceGuide();
}

bool isNoviceGuideShown() {
    return false;
}

void hideNoviceGuide() {}

void setGuidePointerVisible(bool) {}

void offerStarRewardGuide() {}
