/*
 * Sells gold for diamonds and shows what each purchase has brought. A tap leads to buy, which
 * checks the limits and the diamonds before s_purchase sends the request and remembers whether one
 * or ten were asked for. The answer arrives at onGoldBought, which counts the purchase, refreshes
 * the popup and fills a CMoneySuccessLayer inside it. The prices and limits are worked out anew
 * from the player's count of purchases, so that count has to be up to date before a refresh.
 */
#include "Classes/UI/Shops/CMoneyProductLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "engine/input/CCTouch.h"
#include "extensions/Studio/GUI/LabelAtlas.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

enum Tag : int { kPurchases = 3, kGold, kClose = 8, kBuyOne = 10, kBuyTen };
enum Text : std::uint32_t { kNoMoreTodayText = 204, kHigherVipText };

PendingRequest<int> s_purchase; // of one or ten

// Whether the day has so many more purchases for anybody, whatever his VIP level.
bool areLeft(int times) {
    return player().GetMoneyProductTimes() + times <= tables().GetTotalTimesByVipLvl(tables().GetMaxVipLvl());
}

bool mayBuy(int times) {
    return times > 1 ? player().IsTenMoneyProductTimesEnough() : player().IsOneMoneyProductTimesEnough();
}

// Each purchase is priced by its number in the day, so ten aren't ten times the next price. With 3
// made already, ten cost the sum of the prices for the 4th to the 13th.
std::int64_t priceOf(int times) {
    std::int64_t price = 0;
    for (int next = 1; next <= times; ++next)
        price += tables().GetCostDiamondNumByTimes(player().GetMoneyProductTimes() + next);
    return price;
}

// The order picks the right message: once even the highest VIP level has no more, advice to raise
// the level would be no help. The request itself says 0 for one purchase and 1 for ten.
void buy(int times) {
    if (!areLeft(times))
        ShowTipsMessage(GetString(kNoMoreTodayText));
    else if (!mayBuy(times))
        ShowTipsMessage(GetString(kHigherVipText));
    else if (canPayDiamonds(priceOf(times)))
        s_purchase.send(times, kBuyGold, std::uint8_t{times > 1});
}

// A result still on show from the purchase before is used again and gets the new numbers, while
// the animation plays each time. Null comes back if no result layer could be opened.
CMoneySuccessLayer *showMoneySuccessLayer(CMoneyProductLayer &popup) {
    if (!CMoneySuccessLayer::isOpen())
        if (CMoneySuccessLayer *result = CMoneySuccessLayer::create())
            popup.addChild(result);
    playRewardAnimation(kGoldRainAnimation);
    return CMoneySuccessLayer::isOpen() ? CMoneySuccessLayer::instance() : nullptr;
}

} // namespace

void showMoneyProductLayer() {
    showFrontPopup<CMoneyProductLayer>();
}

void onGoldBought(int gold, int multiple) {
    // Done before the look for the popup, so a purchase counts even if the player has closed it
    // meanwhile. With nothing pending, 0 is counted.
    countForEvents(kGoldPurchases, s_purchase.take().value_or(0));
    if (!CMoneyProductLayer::isOpen())
        return;
    CMoneyProductLayer::instance()->RefreshInfo();
    if (CMoneySuccessLayer *result = showMoneySuccessLayer(*CMoneyProductLayer::instance()))
        result->SetInfo(gold, multiple);
}

namespace Dunmarrow {

bool CMoneyProductLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/money_product_layer.json", kGoldOfferPriority))
        return false;
    onQuietTap(kClose, [this] { close(); });
    onQuietTap(kBuyOne, [] { buy(1); });
    onQuietTap(kBuyTen, [] { buy(10); });
    RefreshInfo();
    return true;
}

void CMoneyProductLayer::RefreshInfo() {
    constexpr int kBase = 30'000, kForEachLevel = 500;
    const int allowance = tables().GetTotalTimesByVipLvl(player().GetVipLvl());
    find<ui::Label>(kPurchases)->setText(formatString("%d/%d", player().GetMoneyProductTimes(), allowance));
    // At level 40 this is 30,000 + 500 × 40 = 50,000. It is 0 once the day has nothing more for
    // any VIP level.
    find<ui::Label>(kGold)->setText(std::to_string(areLeft(1) ? kBase + kForEachLevel * player().GetLevel() : 0));
    // The two differ: one shows 0 only when no level has a purchase left, while ten shows a dash
    // as soon as mayBuy(10) says no.
    setPrice(find(kBuyOne), Currency::Diamonds, areLeft(1) ? priceOf(1) : 0);
    setPrice(find(kBuyTen), Currency::Diamonds, mayBuy(10) ? std::to_string(priceOf(10)) : "–");
}

bool CMoneySuccessLayer::init() {
    return initializeFilterLayerFromJsonFile("json/moneysuccess_layer.json", kGoldBoughtPriority);
}

void CMoneySuccessLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    // In the layout's own coordinates, hence the conversion of the touch. A tap at (400, 600) lies
    // on the card and does nothing, one at (100, 600) closes the layer.
    const CCRect card(164, 558, 440, 160);
    if (!card.containsPoint(m_layout->convertToNodeSpace(touch->getLocation())))
        close();
}

void CMoneySuccessLayer::SetInfo(int gold, int multiple) {
    constexpr int kGoldHolder = 1, kMultipleHolder = 2, kNumber = 1;
    constexpr float kAlone = 640, kBelowMultiple = 602;
    find<ui::Label>(kNumber, find(kGoldHolder))->setText(std::to_string(gold));
    // A multiple of 0 hides its holder, and the gold then stands at 640. Otherwise it goes down to
    // 602 to leave room.
    find(kGoldHolder)->setPositionY(multiple == 0 ? kAlone : kBelowMultiple);
    find(kMultipleHolder)->setVisible(multiple != 0);
    find<ui::LabelAtlas>(kNumber, find(kMultipleHolder))->setStringValue(std::to_string(multiple));
}

} // namespace Dunmarrow
