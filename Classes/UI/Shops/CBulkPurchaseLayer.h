#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shops/ShopGoods.h"

namespace Dunmarrow {

// Asks how many times the player wants one offer, says what that costs, and buys it.
class CBulkPurchaseLayer : public CFilterLayer, public SingleInstance<CBulkPurchaseLayer> {
public:
    static CBulkPurchaseLayer *create() { return orvel2d::createObject<CBulkPurchaseLayer>(); }
    bool init() override;

    void SetBuyInfo(const ShopGoods &goods, int most);

private:
    void choose(int count);
    void buy();

    ShopGoods m_goods{};
    int m_count = 1;
    int m_most = 1;
};

} // namespace Dunmarrow
