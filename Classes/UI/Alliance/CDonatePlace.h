#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Alliance/AllianceViews.h"

namespace Dunmarrow {

// The well of the alliance. A member donates gold or diamonds a few times a day; the points that all of them have
// brought today open three boxes, for each of them once.
class CDonatePlace : public CAlliancePage, public SingleInstance<CDonatePlace> {
public:
    static CDonatePlace *create() { return orvel2d::createObject<CDonatePlace>(); }
    bool init() override;
    void onEnter() override;

    void refreshDonateInfo();
    static void onBoxOpened(); // the screen may be gone by then

private:
    void showDonations(const SAllianceLvlData &level);
    void refreshBoxes();
};

// What a box holds that can't be opened yet.
class CAllianceJiFenBoxLayer : public CFilterLayer, public SingleInstance<CAllianceJiFenBoxLayer> {
public:
    static void open(int box); // unless it is open
    bool init() override;

private:
    void setBoxRewards(int box);
};

} // namespace Dunmarrow
