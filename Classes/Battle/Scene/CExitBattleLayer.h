#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow::Battle {

// Asks whether the player gives the battle up. The war goes on behind it.
class CExitBattleLayer : public CFilterLayer, public SingleInstance<CExitBattleLayer> {
public:
    static CExitBattleLayer *create() { return orvel2d::createObject<CExitBattleLayer>(); }
    static void dismiss(); // there is nothing left to give up

    bool init() override;
};

} // namespace Dunmarrow::Battle
