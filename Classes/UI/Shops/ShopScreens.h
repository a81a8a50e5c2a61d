#pragma once

#include "Classes/Data/Tables/ShopTables.h"

// Shops, payment and buying gold, as other screens reach them.

namespace Dunmarrow {
class CGameBaseLayer;
} // namespace Dunmarrow

void openAllShops(ShopType first);                            // the interface with a tab for each
Dunmarrow::CGameBaseLayer *createExchangeShop(ShopType type); // one alone, for openPopup; null when it can't be made

// For a screen that lists a shop's goods itself. `index` counts them from 0.
bool isShopGoodsBuyable(ShopType type, int index); // it isn't sold out
// Asks how many times, from 1 to `most`, the player wants these goods, and buys them.
void showBulkPurchase(ShopType type, int index, int most);

void showMoneyProductLayer(); // gold for diamonds

// Diamonds for money, and the same popup on its page of the VIP levels. The opener, if there is one, takes touches
// meanwhile if `enabled`.
void showRechargeShopLayer(Dunmarrow::CGameBaseLayer *opener, bool enabled);
void showVipPrivilegePage(Dunmarrow::CGameBaseLayer *opener, bool enabled);
