/*
 * Shows what the alliance's level has opened in its shop and sends purchases. A tap on a row's
 * button runs buy(), which checks the donation points and the room for the goods before it sends
 * the request and keeps the points aside. Nothing is deducted until onBuyResult() runs; it takes
 * the kept points from the player and redraws the page if that is still open.
 */
#include "Classes/UI/Alliance/CAllianceShopListLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/AllianceTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/RewardCell.h"

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

enum Tag { GoodsCount = 6, Points, GoodsTab, ClosedTab, Back = 13 };

const InterfaceScreen<CAllianceShopListLayer> s_screen(AllianceShopInterface);
// Kept outside the screen, so a result that comes after the page is gone still finds its price.
PendingRequest<int> s_purchase; // and the donation points that it takes

void buy(const SAllianceShopData &entry) {
    constexpr std::uint32_t kTooFewPointsText = 246;
    // A price in another currency counts as 0 here, so onBuyResult() later takes no donation
    // points for it.
    const int points = entry.currency == GameNet::AwardDonatePts ? entry.price : 0;
    if (CPlayer::getInstance().GetCurDonatePts() < points)
        return ShowTipsMessage(GetString(kTooFewPointsText));
    if (hasRoomFor(entry.goods))
        s_purchase.send(points, kBuyAllianceGoods, std::uint8_t(entry.id));
}

} // namespace

void CAllianceShopItemLayer::setGoods(const SAllianceShopData &entry) {
    enum { Buy = 2, Price, Name = 5, Picture, CurrencyIcon };
    const auto &[kind, id, count] = entry.goods;
    setGoodsIcon(find<ui::ImageView>(Picture), find<ui::Label>(Name), kind, id, count);
    showTipWhileHeld(*this, find(Picture), kind, id);
    setCurrencyIcon(find<ui::ImageView>(CurrencyIcon), entry.currency);
    find<ui::Label>(Price)->setText(std::to_string(entry.price));
    // The entry is captured by value, so the button doesn't depend on the reference passed in.
    onTap(Buy, [entry] { buy(entry); });
}

bool CAllianceShopListLayer::init() {
    constexpr std::uint32_t kNotOpenText = 245;
    if (!initPage("json/gonghui_layer07.json", BottomBarAndMoney))
        return false;
    m_list = RowList::create(find("rows"));
    onTap(Back, [] { OpenInterface(AllianceHomeInterface); });
    m_tabs.add(*this, find<ui::Button>(GoodsTab), [] {});
    // This tab can't stay chosen: a tap puts the choice back on index 0 and shows a message.
    m_tabs.add(*this, find<ui::Button>(ClosedTab), [this] {
        m_tabs.open(0);
        ShowTipsMessage(GetString(kNotOpenText));
    });
    return true;
}

void CAllianceShopListLayer::onEnter() {
    CAlliancePage::onEnter();
    refreshShop();
    m_list->toStart();
}

void CAllianceShopListLayer::refreshShop() {
    const SAllianceLvlData *level = ownAllianceLevel();
    if (!level)
        return;
    find<ui::Label>(GoodsCount)->setText(std::to_string(level->goods.size()));
    find<ui::Label>(Points)->setText(std::to_string(CPlayer::getInstance().GetCurDonatePts()));
    m_list->show<CAllianceShopItemLayer>(level->goods.size(), [level](CAllianceShopItemLayer &row, std::size_t index) {
        // Counted from the end: with five goods, row 0 shows index 4 and row 4 shows index 0.
        row.setGoods(level->goods.rbegin()[index]);
    });
}

void CAllianceShopListLayer::onBuyResult() {
    // With no purchase kept, value_or(0) leaves the points as they are.
    CPlayer::getInstance().AddDonatePts(-s_purchase.take().value_or(0));
    if (isOpen())
        instance()->refreshShop();
}

} // namespace Dunmarrow
