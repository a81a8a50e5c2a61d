#pragma once

#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shops/ShopGoods.h"

namespace Dunmarrow {

// The row of one offer, in any shop: what it is, its price, how many are left, and the way to buying it.
class CPkShopItemLayer : public ListRow {
public:
    static CPkShopItemLayer *create() { return orvel2d::createObject<CPkShopItemLayer>(); }
    bool init() override;

    static void showAll(RowList &list, ShopType shop);

private:
    void SetItemInfo(ShopType shop, int index);
    void showPrice(const ShopGoods &goods);
    void OpenBulkPurchase() const;

    ShopType m_shop = GroceryShop;
    int m_index = 0;
};

} // namespace Dunmarrow
