/*
 * Puts up a single popup that sells diamonds and, on its other face, tells what the VIP levels
 * bring. Both entry functions end in showShop, which does nothing while a shop is already open.
 * Choosing a face ends in refresh, which fills the head, the VIP page and the list of offers again
 * from the player and the tables, so the same call also serves after a payment.
 */
#include "Classes/UI/Shops/CShopLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shops/CShopItemLayer.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

enum Tag : int { kNextLevel = 6, kSecondDigit = 13, kFirstDigit, kOtherFace = 16, kProgress = 18, kVipPage };
enum NextLevelTag : int { kStillNeeded = 2, kNextFirstDigit = 4, kNextSecondDigit };

void showShop(CGameBaseLayer *opener, bool enabled, bool isVipPage) {
    CShopLayer *shop = CShopLayer::isOpen() ? nullptr : CShopLayer::create();
    if (!shop)
        return;
    Game::CRootScene::getInstance()->Add1stNodeChild(shop);
    // init binds the VIP page but picks no face and fills no row, so this has to follow creation.
    shop->showFace(isVipPage);
    shop->SetParentLayer(opener, enabled);
}

} // namespace

void showRechargeShopLayer(CGameBaseLayer *opener, bool enabled) {
    showShop(opener, enabled, false);
}

void showVipPrivilegePage(CGameBaseLayer *opener, bool enabled) {
    showShop(opener, enabled, true);
}

namespace Dunmarrow {

bool CShopLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/shoplayer.json", kRechargePriority))
        return false;
    m_offers = RowList::create(find("rows"));
    m_vipPage.bind(*this, find(kVipPage));
    onTap("close", [this] { close(); });
    onTap(kOtherFace, [this] { showFace(!m_vipPage.isOpen()); });
    return true;
}

void CShopLayer::showFace(bool isVipPage) {
    constexpr std::uint32_t kOffersText = 813, kPrivilegesText = 814;
    find<ui::Button>(kOtherFace)->setTitleText(GetString(isVipPage ? kOffersText : kPrivilegesText));
    setShown(find("rows"), !isVipPage);
    if (isVipPage)
        m_vipPage.open();
    else
        m_vipPage.close();
    refresh();
}

void CShopLayer::refresh() {
    RefreshVipInfo();
    m_vipPage.RefreshVipPage();
    m_offers->show<CShopItemLayer>(CGameDataManager::getInstance().GetShopRechargeDataNum(),
                                   [](CShopItemLayer &row, std::size_t index) { row.SetItemInfo(int(index)); });
}

void CShopLayer::RefreshVipInfo() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const Data::CPlayer &player = Data::CPlayer::getInstance();
    const int level = player.GetVipLvl(), paid = player.GetNoGiveAwayStone();
    setVipLevelDigits({find<ui::ImageView>(kFirstDigit), find<ui::ImageView>(kSecondDigit)}, level);

    const bool isHighest = level >= tables.GetMaxVipLvl();
    ui::Widget *next = find(kNextLevel);
    next->setVisible(!isHighest);
    // The highest level has no next one, so its own row stands in and the bar below is filled with
    // its threshold on both sides.
    const SVipBaseData *aim = tables.GetVipBaseDataByVipLvl(isHighest ? tables.GetMaxVipLvl() : level + 1);
    if (!aim)
        return;
    setProgress(find(kProgress), isHighest ? aim->threshold : paid, aim->threshold);
    // With a threshold of 1000 and 300 paid, the bar stands at 300 of 1000 and this label says
    // 700. The 64 bits keep the subtraction from overflowing.
    find<ui::Label>(kStillNeeded, next)->setText(std::to_string(std::int64_t{aim->threshold} - paid));
    // At the highest level this counts one too far, which nobody sees: these digits lie inside
    // `next`, hidden above.
    setVipLevelDigits({find<ui::ImageView>(kNextFirstDigit, next), find<ui::ImageView>(kNextSecondDigit, next)},
                      level + 1);
}

} // namespace Dunmarrow
