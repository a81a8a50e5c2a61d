#pragma once

#include "Classes/Game/CFilterLayer.h"

namespace Dunmarrow {

enum SummonKind { GoldSummon = 1, DiamondSummon };

// How likely each kind of prize is at a booth. All its figures stand in its layout.
class CProbabilityLayer : public CFilterLayer {
protected:
    [[nodiscard]] bool initWithLayout(const char *file);
};

class CProbabilitySilverLayer : public CProbabilityLayer {
public:
    static CProbabilitySilverLayer *create() { return orvel2d::createObject<CProbabilitySilverLayer>(); }
    bool init() override { return initWithLayout("json/probability_silver.json"); }
};

class CProbabilityGoldLayer : public CProbabilityLayer {
public:
    static CProbabilityGoldLayer *create() { return orvel2d::createObject<CProbabilityGoldLayer>(); }
    bool init() override { return initWithLayout("json/probability_gold.json"); }
};

} // namespace Dunmarrow

void showProbabilityLayer(Dunmarrow::SummonKind kind);
