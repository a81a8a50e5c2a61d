#pragma once

#include "Classes/Game/CFilterLayer.h"

namespace Dunmarrow {

// After a battle that is lost: the way back, and four ways to grow stronger. The battle's scene goes with it.
class CBattleFailLayer : public CFilterLayer {
public:
    static CBattleFailLayer *create() { return orvel2d::createObject<CBattleFailLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
};

} // namespace Dunmarrow
