#pragma once

#include "Classes/Game/EffectFigure.h"
#include "Classes/UI/Adventure/CBattleLvRewardLayer.h"

// What lies between two floors of the crazy adventure.

namespace Dunmarrow {

// The box of the floor that has just been climbed. The server is on the next floor already, so the run moves on however
// this goes.
class CFloorBoxLayer : public CBattleLvRewardLayer {
public:
    static CFloorBoxLayer *create() { return orvel2d::createObject<CFloorBoxLayer>(); }
    bool init() override;
    void onExit() override;

private:
    void fill() override;
    std::string headLine() const override;
    void leave() override;

    EffectFigure m_door;
    bool m_isWarned = false; // that he would leave something behind
};

// Three buffs for the rest of the run, each of a property that chance has chosen. One can be bought, for stars.
class CBuffOfferLayer : public CListShape, public SingleInstance<CBuffOfferLayer> {
public:
    static CBuffOfferLayer *create() { return orvel2d::createObject<CBuffOfferLayer>(); }
    bool init() override;

private:
    struct Offer {
        int price;
        int property;
        int percent;
    };

    void fill() override;
    std::string headLine() const override;
    void buy(Offer offer);

    std::vector<Offer> m_offers;
};

} // namespace Dunmarrow
