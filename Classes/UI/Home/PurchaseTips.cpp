/*
 * Offers stamina for diamonds, and sends players who are short of them to the recharge shop. The
 * offer opens only while purchases are left. It works out the price on entering, asks the server
 * when the player agrees, and stays open until the purchase is reported back.
 */
#include "Classes/UI/Home/PurchaseTips.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

static int purchasesLeft() {
    // With five purchases allowed and three made, two are left. The difference may fall below zero
    // if the allowance shrinks, so the caller tests for zero or less.
    return CGameDataManager::getInstance().getVipResetTimes(StaminaReset) - CPlayer::getInstance().GetTiLiBuyTimes();
}

bool AddTiLiTipsLayer() {
    if (purchasesLeft() <= 0)
        return false;
    showFrontPopup<CTiLiTipsLayer>();
    return true;
}

void AddBuyDiamondTipsLayer() {
    showFrontPopup<CBuyDiamondTipsLayer>();
}

namespace Dunmarrow {

bool CTiLiTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/TiliTipsLayer.json", kOfferPriority))
        return false;
    m_price = find<ui::Label>(8);
    m_purchasesLeft = find<ui::Label>(9);
    onTap(6, [this] { buy(); });
    onTap(7, [this] { close(); });
    return true;
}

void CTiLiTipsLayer::onEnter() {
    CFilterLayer::onEnter();
    RefreshUI();
}

void CTiLiTipsLayer::RefreshUI() {
    const SResetPurchaseData *row = CGameDataManager::getInstance().getRestTimeBaseData(StaminaReset);
    // The price depends on how many purchases were made before. It is kept in m_cost so that buy()
    // compares and reports the same number that the player sees.
    m_cost = row ? row->costAfter(CPlayer::getInstance().GetTiLiBuyTimes()) : 0;
    m_price->setText(std::to_string(m_cost));
    m_purchasesLeft->setText(std::to_string(purchasesLeft()));
}

void CTiLiTipsLayer::buy() {
    constexpr int kForStamina = 3;
    // Having exactly the price is enough.
    if (CPlayer::getInstance().GetCurDiamond() < m_cost) {
        AddBuyDiamondTipsLayer();
        return close();
    }
    // The offer stays open here and nothing is sent, so no diamonds are spent on stamina that
    // doesn't fit.
    if (!hasRoomForEnergy())
        return;
    onDiamondConsume(kForStamina, m_cost);
    SendRequestAndWait(kBuyAgain, std::uint8_t{StaminaReset});
}

void CTiLiTipsLayer::onPurchase(int kind) {
    // Purchases of other kinds are reported here too, and must not close this offer.
    if (kind == StaminaReset)
        OnBuyTiliResult();
}

bool CBuyDiamondTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/buy_tips_layer.json", kRechargePriority))
        return false;
    onTap(6, [this] {
        // The popup is on its way out, so the shop gets no layer from it, and nothing of this
        // object is used after close().
        close();
        showRechargeShopLayer(nullptr, false);
    });
    onTap(7, [this] { close(); });
    return true;
}

} // namespace Dunmarrow
