#pragma once

#include "Classes/Data/Tables/Rewards.h"
#include "Classes/UI/Shops/ShopScreens.h"

#include <cstdint>
#include <optional>

namespace orvel2d::ui {
class Widget;
}

namespace Dunmarrow {

// What a shop takes.
struct ShopMoney {
    std::uint32_t nameText;
    std::uint32_t tooLittleText;
    const char *icon;
    int (*owned)();
    void (*spend)(int amount); // null for gold and diamonds: the server tells what is left of them

    static const ShopMoney &of(ShopType shop); // gold for the grocery
    static const ShopMoney &diamonds();

    void show(orvel2d::ui::Widget *pill, std::int64_t amount) const; // a `price` of kinds.ui
};

// One offer of any of the five shops, as it stands at present. A copy stays true to what the player saw, whatever the
// shop shows by the time that he has made up his mind.
struct ShopGoods {
    ShopType shop;
    int id;
    SRewardItem reward;
    const ShopMoney *money;
    int price;
    std::optional<int> left; // purchases; empty without a limit

    static int countIn(ShopType shop);
    static std::optional<ShopGoods> find(ShopType shop, int index); // empty for an empty place of the grocery

    bool isSoldOut() const { return left && *left <= 0; }
    int mostAffordable() const;
};

// Sends the request, and waits. One purchase is under way at a time.
void buyShopGoods(const ShopGoods &goods, int count);

} // namespace Dunmarrow

// The server has agreed to that purchase: the goods count as bought, and the shop's own money as spent.
void applyShopPurchase();
