/*
 * Turns the rows of two differently built tables into one kind of offer, and carries a purchase
 * from the request to its result. ShopGoods::find copies a row into a value, buyShopGoods sends it
 * and leaves it with s_purchase, and applyShopPurchase takes it from there and books it once the
 * server has agreed. The grocery goes its own way in finding, sending and booking, since it takes
 * gold or diamonds and sells each offer once.
 */
#include "Classes/UI/Shops/ShopGoods.h"

#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/PendingRequest.h"

#include <algorithm>

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

// By shop type.
constexpr ShopMoney kMoney[] = {
    {104, 101, "json/texture/pic/pic_paihangbang_010.png", [] { return player().getPkScroce(); },
     [](int amount) { player().subPkScore(amount); }},
    {106, 103, "json/texture/pic/pic_rongyu_001.png", [] { return player().getHonor(); },
     [](int amount) { player().subHonor(amount); }},
    {105, 102, "json/texture/pic/pic_shengwang_036.png", [] { return player().getReputation(); },
     [](int amount) { player().subReputation(amount); }},
    {110, 112, "json/texture/pic/pic_zhangong_001.png", [] { return player().getBattleValue(); },
     [](int amount) { player().subBattleValue(amount); }},
    {161, 34, "json/texture/pic/pic_ditu_012.png", [] { return player().GetCurGold(); }, nullptr},
};
// Stands outside the array because no shop type has it as its regular money: the grocery picks it
// offer by offer.
constexpr ShopMoney kDiamonds{83, 35, "json/texture/pic/pic_shop_006.png", [] { return player().GetCurDiamond(); },
                              nullptr};

// The tables speak of the shop that was chosen last. This chooses one for a moment.
class TablesOfShop {
public:
    explicit TablesOfShop(ShopType shop) { m_tables.setShopType(shop); }
    ~TablesOfShop() { m_tables.setShopType(m_before); }

    const CGameDataManager *operator->() const { return &m_tables; }

private:
    CGameDataManager &m_tables = CGameDataManager::getInstance();
    // Members are initialised before the constructor's body, so this still reads the earlier
    // choice. It must stay below m_tables, which it reads from.
    int m_before = m_tables.getShopType();
};

std::optional<ShopGoods> findGrocery(int index) {
    const CGroceryShopData &grocery = CGroceryShopData::getInstance();
    const SGroceryShop *row = grocery.GetShopItemByIndex(index);
    if (!row)
        return {};
    const bool takesGold = grocery.GetShopItemCostType(index) == int(Currency::Gold);
    const int left = grocery.GetBuyTimes(index) == 0 ? 1 : 0;
    return ShopGoods{GroceryShop, row->id, row->goods, takesGold ? &kMoney[GroceryShop] : &kDiamonds, row->price, left};
}

// By its id, for a new offer may have moved it to another place since it was chosen.
void markGrocerySold(int id) {
    for (int index = 0; index < ShopGoods::countIn(GroceryShop); ++index)
        if (const auto goods = findGrocery(index); goods && goods->id == id)
            return CGroceryShopData::getInstance().AddBuyTimes(index);
}

struct Purchase {
    ShopGoods goods;
    int count;
};
PendingRequest<Purchase> s_purchase;

} // namespace

bool isShopGoodsBuyable(ShopType type, int index) {
    const auto goods = ShopGoods::find(type, index);
    return goods && !goods->isSoldOut();
}

void applyShopPurchase() {
    const std::optional<Purchase> purchase = s_purchase.take();
    if (!purchase)
        return;
    const auto &[goods, count] = *purchase;
    // The grocery leaves here, before `spend` is called: both of its kinds of money have a null
    // there. The shops that go on have a function.
    if (goods.shop == GroceryShop)
        return markGrocerySold(goods.id);
    CGameDataManager::getInstance().setPkShopBuyTime(goods.id, count);
    // Multiplied in 64 bits, for 50000 pieces at 50000 each make 2500000000, more than an int
    // holds.
    goods.money->spend(fit<int>(std::int64_t{goods.price} * count));
}

namespace Dunmarrow {

const ShopMoney &ShopMoney::of(ShopType shop) {
    return kMoney[shop];
}

const ShopMoney &ShopMoney::diamonds() {
    return kDiamonds;
}

void ShopMoney::show(ui::Widget *pill, std::int64_t amount) const {
    findWidget<ui::ImageView>(pill, "icon")->loadTexture(icon);
    findWidget<ui::Label>(pill, "amount")->setText(std::to_string(amount));
}

int ShopGoods::countIn(ShopType shop) {
    return TablesOfShop(shop)->getPkShopDataNum();
}

std::optional<ShopGoods> ShopGoods::find(ShopType shop, int index) {
    if (shop == GroceryShop)
        return findGrocery(index);
    // The temporary lasts until the end of this statement, so the shop chosen before is chosen
    // again by the time the row is read.
    const SPkScoreShopData *row = TablesOfShop(shop)->GetPkShopData(index);
    if (!row)
        return {};
    // A limit of 5 with 2 bought leaves 3. A limit of 0 means none, which is kept apart from 0
    // left, as that would read as sold out.
    const auto left = row->limit > 0 ? std::optional(row->limit - row->bought) : std::nullopt;
    return ShopGoods{shop, row->id, row->goods, &kMoney[shop], row->price, left};
}

int ShopGoods::mostAffordable() const {
    // Whoever owns 250 can pay a price of 60 four times; with 3 left, the answer is 3. Free goods
    // count as one purchase, which also avoids dividing by zero. Without a limit, `left` repeats
    // `most` and so doesn't change the minimum.
    const int most = price > 0 ? money->owned() / price : 1;
    return std::min({most, left.value_or(most), mostThatFit(reward)});
}

void buyShopGoods(const ShopGoods &goods, int count) {
    const MessageName request = goods.shop == GroceryShop  ? kBuyGroceryGoods
                                : goods.shop == HonourShop ? kBuyHonourGoods
                                                           : kBuyExchangeGoods;
    s_purchase.send({goods, count}, request, std::uint16_t(goods.id), std::uint16_t(count));
}

} // namespace Dunmarrow
