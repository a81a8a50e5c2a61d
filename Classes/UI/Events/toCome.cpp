// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Events/EventScreens.h"

using namespace Dunmarrow;

void openEventPage(EventPage) {
    sayNotOpenYet();
}

void refreshEventsAfterRecharge() {}

CGameBaseLayer *createDailyTasksPopup() {
    sayNotOpenYet();
    return nullptr;
}

CGameBaseLayer *createGrowthFundPopup() {
    sayNotOpenYet();
    return nullptr;
}

CGameBaseLayer *createFestivalPopup() {
    sayNotOpenYet();
    return nullptr;
}

CGameBaseLayer *createCarnivalPopup() {
    sayNotOpenYet();
    return nullptr;
}

CGameBaseLayer *createLimitedActivitiesPopup() {
    sayNotOpenYet();
    return nullptr;
}

void refreshBattleValueRanking() {}
