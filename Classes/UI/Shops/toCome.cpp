// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace Dunmarrow;

void openAllShops(ShopType) {
    sayNotOpenYet();
}

CGameBaseLayer *createExchangeShop(ShopType) {
    sayNotOpenYet();
    return nullptr;
}

bool isShopGoodsBuyable(ShopType, int) {
    return false;
}

void showBulkPurchase(ShopType, int, int) {
    sayNotOpenYet();
}

void showMoneyProductLayer() {
    sayNotOpenYet();
}

void showRechargeShopLayer(CGameBaseLayer *, bool) {
    sayNotOpenYet();
}

void showVipPrivilegePage(CGameBaseLayer *, bool) {
    sayNotOpenYet();
}
