#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/UI/Events/EventClaims.h"
#include "Classes/UI/Home/CHomePageLayer.h"

namespace Dunmarrow::Event {

// A shape over the home page. The land behind it stands still meanwhile, and its button is up to date when it closes.
template <class Shape>
class HomePopup : public Shape, public Data::CPlayerObserver {
public:
    void onEnter() override {
        Shape::onEnter();
        letHomePageScroll(false);
    }
    void onExit() override {
        letHomePageScroll(true);
        refreshEventButtons();
        Shape::onExit();
    }

private:
    static void letHomePageScroll(bool mayScroll) {
        if (CHomePageLayer *home = CHomePageLayer::instance())
            home->setScrollViewTouchEnable(mayScroll);
    }
};

} // namespace Dunmarrow::Event
