#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CShapeLayer.h"

namespace Dunmarrow {

// The crazy adventure: where the run stands, what it has bought, and the three battles of its stage. After a floor's
// third stage its box opens, and then the buffs are offered. A run that is over shows the way to another.
class CCrazyAdventureLayer : public CShapeLayer, public SingleInstance<CCrazyAdventureLayer> {
public:
    static CCrazyAdventureLayer *create() { return orvel2d::createObject<CCrazyAdventureLayer>(); }
    bool init() override;

    void refreshLayer() { refill(); }
    void onBattleWin();  // the stars count, and the run goes on
    void openBoxLayer(); // of this floor; the next one begins when it closes
    void offerBuffs();   // unless the run is over

private:
    void fill() override;
    void showRun();
    void showBuffs();
    void showChoice(int choice);
    void showEnd();
};

} // namespace Dunmarrow
