#pragma once

#include "Classes/Game/CFilterLayer.h"

namespace Dunmarrow {

// The settings of the heroes' lists: which kind, and in which order. A choice holds at once, until the player signs
// out; only the confirmation asks the list to show it. A touch beside the card closes it.
class CHeroesFilterLayer : public CFilterLayer {
public:
    static CHeroesFilterLayer *create() { return orvel2d::createObject<CHeroesFilterLayer>(); }
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void SetCallback(std::function<void()> onConfirm) { m_onConfirm = std::move(onConfirm); }

private:
    void showChoices();

    std::function<void()> m_onConfirm;
};

} // namespace Dunmarrow
