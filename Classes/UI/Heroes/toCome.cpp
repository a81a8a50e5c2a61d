// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Heroes/WhereToGet.h"

using namespace Dunmarrow;

void openHeroTraining(Data::CHero *, TrainingTab, bool) {
    sayNotOpenYet();
}

void AddHeroInfoLayer(Data::CHero *) {
    sayNotOpenYet();
}

void showHeroPreviewInfo(const SHeroBaseData &) {
    sayNotOpenYet();
}

void showHeroesFilterLayer(orvel2d::CCNode *, std::function<void()>) {
    sayNotOpenYet();
}

void refreshWornEquipment() {}

void showEquipChangeOnHero(int, float) {}

void AddMaterialSkipLayer(orvel2d::CCNode *, int, int, int) {
    sayNotOpenYet();
}

void AddHeroSoulSkipLayer(orvel2d::CCNode *, int, int) {
    sayNotOpenYet();
}

void closeSkipLayers() {}
