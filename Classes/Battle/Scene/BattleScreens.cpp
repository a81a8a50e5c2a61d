/*
 * Forwards calls from other screens to the battle's shared objects and keeps no state of its own;
 * leaving the opening battle releases the prologue heroes before its interface is closed.
 */
#include "Classes/Battle/Scene/BattleScreens.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Game/CInterfaceLayer.h"

using namespace Dunmarrow;

void openBattle() {
    Battle::CBattleLayerData::getInstance().initPreloadEffectList();
}

void startWar() {
    Front::CWarFront::getInstance().setWarStart();
}

void startNextWave() {
    Battle::PushNextWaveEvent();
}

bool isLastWave() {
    return Front::CWarFront::getInstance().IsLastMonster();
}

void leaveOpeningBattle() {
    Front::CWarFront::getInstance().ReleasePrologueHeroes();
    CloseInterface(BattleInterface);
}
