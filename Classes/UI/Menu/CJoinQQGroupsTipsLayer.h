#pragma once

#include "Classes/Game/CGameBaseLayer.h"

namespace Dunmarrow {

// The numbers of the players' two chat groups. A touch beside the card closes it.
class CJoinQQGroupsTipsLayer : public CGameBaseLayer {
public:
    static CJoinQQGroupsTipsLayer *create() { return orvel2d::createObject<CJoinQQGroupsTipsLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

private:
    void OnJoinButton();
    orvel2d::CCPoint placeOf(const orvel2d::CCTouch *touch) const;
};

} // namespace Dunmarrow
