#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Alliance/AllianceViews.h"

namespace Dunmarrow {

// The green of the player's alliance: its name and notice, and the ways to its hall, its well and its shop.
class CAllianceHomeLayer : public CAlliancePage, public SingleInstance<CAllianceHomeLayer> {
public:
    static CAllianceHomeLayer *create() { return orvel2d::createObject<CAllianceHomeLayer>(); }
    bool init() override;
    void onEnter() override;

    void refreshAllianceInfo();
};

} // namespace Dunmarrow
