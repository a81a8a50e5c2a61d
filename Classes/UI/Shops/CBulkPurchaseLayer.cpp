/*
 * Lets the player choose how many times to take one offer, then buys it. showBulkPurchase looks
 * the offer up, creates the popup and calls SetBuyInfo, which needs the widgets that init has
 * loaded. From then on minus, plus and most all go through choose, which keeps the count in range
 * and redraws the totals that depend on it.
 */
#include "Classes/UI/Shops/CBulkPurchaseLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"

#include <algorithm>

using namespace Dunmarrow;
using namespace orvel2d;

namespace {
enum Tag : int { kIcon = 1, kName, kMostTotal = 4, kTotal, kClose, kMinus, kPlus, kMost, kBuy };
} // namespace

void showBulkPurchase(ShopType type, int index, int most) {
    const auto goods = ShopGoods::find(type, index);
    if (!goods || CBulkPurchaseLayer::isOpen() || !hasRoomFor(goods->reward))
        return;
    if (CBulkPurchaseLayer *popup = CBulkPurchaseLayer::create()) {
        popup->SetBuyInfo(*goods, most);
        Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
    }
}

namespace Dunmarrow {

bool CBulkPurchaseLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/bulk_purchase_layer.json", kDetailPriority))
        return false;
    const std::pair<Tag, std::function<void()>> buttons[] = {
        {kClose, [this] { close(); }},
        {kMinus, [this] { choose(m_count - 1); }},
        {kPlus, [this] { choose(m_count + 1); }},
        {kMost, [this] { choose(m_most); }},
        {kBuy, [this] { buy(); }},
    };
    for (const auto &[tag, act] : buttons)
        onQuietTap(tag, act);
    return true;
}

void CBulkPurchaseLayer::SetBuyInfo(const ShopGoods &goods, int most) {
    m_goods = goods;
    // Both ends matter: a most of 0 becomes 1 and 70000 becomes 65535. So choose never gets an
    // upper bound below its lower one, which std::clamp doesn't allow.
    m_most = std::clamp<int>(most, 1, std::numeric_limits<std::uint16_t>::max()); // what a request can say
    const auto &[kind, id, count] = goods.reward;
    setGoodsIcon(find<ui::ImageView>(kIcon), find<ui::Label>(kName), kind, id, count);
    // Multiplied in 64 bits, as 100,000 pieces taken 65,535 times are more than 6.5 billion,
    // beyond an int of 32 bits.
    find<ui::Label>(kMostTotal)->setText(std::to_string(std::int64_t{count} * m_most));
    for (const Tag button : {kMinus, kPlus, kMost})
        setButtonLook(find<ui::Button>(button), m_most > 1 ? ButtonLook::Teal : ButtonLook::Grey);
    choose(1);
}

void CBulkPurchaseLayer::choose(int count) {
    // The buttons pass their wish unchecked: minus at 1 asks for 0 and gets 1, plus at m_most
    // stays there.
    m_count = std::clamp(count, 1, m_most);
    find<ui::Label>(kTotal)->setText(std::to_string(std::int64_t{m_goods.reward.count} * m_count));
    m_goods.money->show(find("price", find(kBuy)), std::int64_t{m_goods.price} * m_count);
}

void CBulkPurchaseLayer::buy() {
    buyShopGoods(m_goods, m_count);
    close();
}

} // namespace Dunmarrow
