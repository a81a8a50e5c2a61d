#pragma once

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Shared/CEntryShape.h"

namespace Dunmarrow {

// A poster that a battle leads to without its result screens. It clears the battle's scene away in their place.
class CAfterBattlePage : public CEntryShape {
public:
    void onEnter() override {
        CEntryShape::onEnter();
        CloseInterface(BattleInterface);
    }
};

} // namespace Dunmarrow
