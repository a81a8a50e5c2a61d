#pragma once

#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// What the heroes have brought home from a treasure.
class CExploreRewardLayer : public CListShape {
public:
    static CExploreRewardLayer *create() { return orvel2d::createObject<CExploreRewardLayer>(); }
    bool init() override;
    void onExit() override;

private:
    void fill() override;
};

} // namespace Dunmarrow
