/*
 * Runs one page for four shops, with a single list that is refilled for the open tab. Entering the
 * page and tapping a tab both lead to turnToTab, which records the shop, fits the list to its
 * place and has RefreshLayer draw the goods, the money and the grocery's foot. The shop type in
 * CGameDataManager carries the choice from openAllShops to onEnter, so it has to be set before the
 * page opens. A paid refresh goes out through s_refresh, and its answer comes in at
 * onGroceryOffer.
 */
#include "Classes/UI/Shops/CAllShopLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shops/CPkShopItemLayer.h"

#include <algorithm>
#include <variant>

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

enum Tag : int { kFirstTab = 3, kMoneyName = 7, kMoney = 9, kDiamondsName, kDiamonds = 12 };
enum FootTag : int { kCountdown = 15, kRefreshPrice = 18, kRefresh };

// The order is that of the tab buttons and of kMoneyTexts: MeritShop, at index 3, has the button
// with tag 6 and text 151. A change here needs the same change there.
constexpr std::array kTabs{GroceryShop, HonourShop, ReputationShop, MeritShop};
constexpr std::uint32_t kMoneyTexts[kTabs.size()] = {7, 127, 150, 151};

const InterfaceScreen<CAllShopLayer> s_screen(AllShopInterface, ScreenNeeds::OnlyTheModel);

// Each costs more than the last, so a second tap waits until the new price has been seen.
PendingRequest<std::monostate> s_refresh;

} // namespace

void openAllShops(ShopType first) {
    CGameDataManager::getInstance().setShopType(first);
    OpenInterface(AllShopInterface);
}

void onGroceryOffer() {
    // New goods also come when their time is up. Then no request is pending, isBought stays false
    // and no glance is awaited.
    const bool isBought = s_refresh.hasSubject() && s_refresh.take();
    if (CAllShopLayer *shops = CAllShopLayer::instance())
        shops->RefreshLayer();
    if (isBought)
        awaitGlance();
}

namespace Dunmarrow {

bool CAllShopLayer::init() {
    if (!initializeLayerFromJsonFileWithTouch("json/all_shop_layer.json", true))
        return false;
    m_list = RowList::create(find("rows"));
    for (int tab = 0; tab < std::ssize(kTabs); ++tab)
        m_tabs.add(*this, find<ui::Button>(kFirstTab + tab), [this] { turnToTab(); });
    onTap(find(kRefresh, find("foot")), [] { s_refresh.send({}, kGroceryOffer); });
    return true;
}

void CAllShopLayer::onEnter() {
    CGameBaseLayer::onEnter();
    // A shop that has no tab here isn't found, and the first tab opens instead.
    const auto chosen = std::ranges::find(kTabs, CGameDataManager::getInstance().getShopType());
    m_tabs.open(chosen == kTabs.end() ? 0 : chosen - kTabs.begin());
    turnToTab();
    attachMainBottomLayer(this);
}

void CAllShopLayer::onExit() {
    detachMainBottomLayer();
    CGameBaseLayer::onExit();
}

ShopType CAllShopLayer::shop() const {
    return kTabs[m_tabs.opened()];
}

// Without the grocery's foot the list has the whole card.
void CAllShopLayer::turnToTab() {
    // onEnter reads this back, so a page that is left and entered again opens on the same tab.
    CGameDataManager::getInstance().setShopType(shop());
    const ui::Widget *place = find(shop() == GroceryShop ? "overfoot" : "wholecard");
    find("rows")->setSize(place->getSize());
    find("rows")->setPosition(place->getPosition());
    // Comes after the new size and position, which it has to fit. toStart waits until the new
    // shop's rows are in.
    m_list->fitPlace();
    RefreshLayer();
    m_list->toStart();
}

void CAllShopLayer::RefreshLayer() {
    // Nothing skipped here is lost, since onEnter calls turnToTab and so comes through here again.
    if (!isRunning())
        return;
    CPkShopItemLayer::showAll(*m_list, shop());
    RefreshCurrencyInfo();
    RefreshGroceryInfo();
}

void CAllShopLayer::RefreshCurrencyInfo() {
    const ShopMoney &money = ShopMoney::of(shop()), &diamonds = ShopMoney::diamonds();
    find<ui::Label>(kMoneyName)->setText(GetString(kMoneyTexts[m_tabs.opened()]));
    money.show(find(kMoney), money.owned());
    diamonds.show(find(kDiamonds), diamonds.owned());
    for (const Tag tag : {kDiamondsName, kDiamonds})
        find(tag)->setVisible(shop() == GroceryShop);
}

void CAllShopLayer::RefreshGroceryInfo() {
    constexpr int kLastPrice = 9;
    ui::Widget *foot = find("foot");
    setShown(foot, shop() == GroceryShop);
    if (shop() != GroceryShop)
        return;
    UpdateRefreshTime();
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SResetPurchaseData *prices = tables.getRestTimeBaseData(GroceryReset);
    const int done = CGroceryShopData::getInstance().GetRefreshTimes();
    // Without a row of prices this is false too, so the price below is read only from a row that
    // exists.
    const bool isLeft = prices && done < tables.getVipResetTimes(GroceryReset);
    setButtonLook(find<ui::Button>(kRefresh, foot), isLeft ? ButtonLook::Teal : ButtonLook::Grey);
    // The count passed on stops at 9: after 12 refreshes the price is still costAfter(9). With no
    // refresh left it shows 0.
    setPrice(find(kRefreshPrice, foot), Currency::Diamonds, isLeft ? prices->costAfter(std::min(done, kLastPrice)) : 0);
}

// A tick while another tab is open also writes the countdown, into the hidden foot.
void CAllShopLayer::UpdateRefreshTime() {
    if (!isRunning())
        return;
    const int seconds = fit<int>(CGroceryShopData::getInstance().GetRefreshLeftTime());
    find<ui::Label>(kCountdown, find("foot"))->setText(clockText(seconds));
}

} // namespace Dunmarrow
