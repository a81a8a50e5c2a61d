// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"

using namespace Dunmarrow;

void showEquipInfoLayer(Data::CEquip *) {
    sayNotOpenYet();
}

void showEquipSelectListLayer(EquipSelectMode) {
    sayNotOpenYet();
}

void pointAtEquipFunction(int, int) {}
