/*
 * Draws the offers of a shop as rows and leads from a tap to the bulk purchase. showAll has the
 * list make a row for each offer and hands it its index through SetItemInfo. A row keeps just the
 * shop and the index, so OpenBulkPurchase finds the offer again and judges it as it stands at the
 * tap, not as it was drawn.
 */
#include "Classes/UI/Shops/CPkShopItemLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RewardCell.h"

using namespace orvel2d;

namespace Dunmarrow {

static constexpr std::uint32_t kLeftText = 99, kSoldOutText = 100;

bool CPkShopItemLayer::init() {
    if (!initRow("json/duihuan_shopitemLayer.json"))
        return false;
    onTap("BtnBuy", [this] { OpenBulkPurchase(); });
    return true;
}

void CPkShopItemLayer::showAll(RowList &list, ShopType shop) {
    list.show<CPkShopItemLayer>(ShopGoods::countIn(shop), [shop](CPkShopItemLayer &row, std::size_t index) {
        row.SetItemInfo(shop, int(index));
    });
}

void CPkShopItemLayer::SetItemInfo(ShopType shop, int index) {
    m_shop = shop;
    m_index = index;
    const auto goods = ShopGoods::find(shop, index);
    // Set either way, so a row that was hidden for want of an offer comes back when it is filled
    // with one.
    setShown(m_layout, goods.has_value());
    if (!goods)
        return;
    const auto &[kind, id, count] = goods->reward;
    auto *icon = find<ui::ImageView>("BtnInfo");
    setGoodsIcon(icon, find<ui::Label>("mingzi"), kind, id, count);
    showTipWhileHeld(*this, icon, kind, id);
    showPrice(*goods);

    auto *left = find<ui::Label>("goumaishuliang");
    // An offer without a limit has an empty left, which compares as not above 0, so no count is
    // shown. The grocery doesn't show one in any case.
    left->setVisible(shop != GroceryShop && goods->left > 0);
    left->setText(say(kLeftText, goods->left.value_or(0)));
    setShown(find("BtnBuy"), !goods->isSoldOut());
    setShown(find("sold"), goods->isSoldOut());
}

void CPkShopItemLayer::showPrice(const ShopGoods &goods) {
    constexpr float kGap = 12;
    find<ui::ImageView>("iconImage")->loadTexture(goods.money->icon);
    auto *price = find<ui::Label>("goumai01"), *money = find<ui::Label>("labelname");
    price->setText(std::to_string(goods.price));
    money->setText(GetString(goods.money->nameText));
    // The price must have its text by now, as its width counts: at x 100 and 40 wide, the money's
    // name goes to 152.
    money->setPositionX(price->getPositionX() + price->getSize().width + kGap);
}

void CPkShopItemLayer::OpenBulkPurchase() const {
    if (!hasLine())
        return;
    const auto goods = ShopGoods::find(m_shop, m_index);
    // An offer that has vanished since the row was drawn is reported as sold out. After that,
    // money for a single piece is enough to go on, and mostAffordable sets the limit for the
    // popup.
    if (!goods || goods->isSoldOut())
        ShowTipsMessage(GetString(kSoldOutText));
    else if (goods->money->owned() < goods->price)
        ShowTipsMessage(GetString(goods->money->tooLittleText));
    else
        showBulkPurchase(m_shop, m_index, goods->mostAffordable());
}

} // namespace Dunmarrow
