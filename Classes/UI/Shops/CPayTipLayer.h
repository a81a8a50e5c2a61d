#pragma once

#include "Classes/Game/CFilterLayer.h"

// The tag is that of the offers which the player had bought before this payment.
void ShowPayTip(int amount, int bonus, std::uint16_t tagBefore, bool isMonthCard);

namespace Dunmarrow {

// Says that a payment has come in. After the player's first it leads to the letter with his gift.
class CPayTipLayer : public CFilterLayer {
public:
    static CPayTipLayer *create() { return orvel2d::createObject<CPayTipLayer>(); }
    bool init() override;

    void setTipsInfo(int amount, int bonus, std::uint16_t tagBefore, bool isMonthCard);

private:
    void goToGift();
};

} // namespace Dunmarrow
