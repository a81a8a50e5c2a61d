#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

// The server has sold gold, and the player's count of purchases has it already. A multiple of 0 is none.
void onGoldBought(int gold, int multiple);

namespace Dunmarrow {

// Gold for diamonds, once or ten times at a go, as often in a day as the VIP level allows. It stays open from purchase
// to purchase, and each may cost more than the last.
class CMoneyProductLayer : public CFilterLayer,
                           public SingleInstance<CMoneyProductLayer>,
                           public Data::CPlayerObserver {
public:
    static CMoneyProductLayer *create() { return orvel2d::createObject<CMoneyProductLayer>(); }
    bool init() override;

    void RefreshInfo();
    void onPlayerChanged() override { RefreshInfo(); }
};

// What a purchase has brought, inside that popup, until the player taps beside it.
class CMoneySuccessLayer : public CFilterLayer, public SingleInstance<CMoneySuccessLayer> {
public:
    static CMoneySuccessLayer *create() { return orvel2d::createObject<CMoneySuccessLayer>(); }
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void SetInfo(int gold, int multiple);
};

} // namespace Dunmarrow
