#pragma once

#include "Classes/UI/Shared/ListRow.h"

namespace Dunmarrow {

struct SShopRechargeBaseData;

// The row of one thing that money buys: diamonds, the month card or the growth plan. Its button hands the order to the
// channel; nothing changes until the game's server tells of the payment.
class CShopItemLayer : public ListRow {
public:
    static CShopItemLayer *create() { return orvel2d::createObject<CShopItemLayer>(); }
    bool init() override;

    void SetItemInfo(int index); // of the offer in its table

private:
    void showDiamonds(const SShopRechargeBaseData &offer);
    void RequestRecharge() const;

    int m_index = 0;
};

} // namespace Dunmarrow
