/*
 * Sells parts of piles. The selection lives outside the rows: the ticks in g_SelectIndexList,
 * which other lists use too, and the number to sell in each item. Rows change these and then have
 * the foot reckoned anew. saleOf() turns them into a Sale, which serves both the foot and the
 * request. The sent Sale is kept at file level until the answer, which takes the numbers from the
 * piles, refreshes the list of items and closes the popup if it is still open.
 */
#include "Classes/UI/Equipment/CItemSaleSelectLayer.h"

#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/EquipRecords.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Equipment/CItemListLayer.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CItem;

namespace {

struct Sale {
    std::vector<GameNet::SItemSale> piles;
    std::int64_t gold = 0;
};

PendingRequest<Sale> s_sale;
const SignOutReset s_reset([] { s_sale = {}; });

// Three items at 20 and two at 50 make 2 piles and 160 gold. The number is widened before it is
// multiplied, so that the product is reckoned in 64 bits too.
Sale saleOf(const BagList<CItem> &listed) {
    Sale sale;
    for (const CItem *item : tickedOf(listed)) {
        sale.piles.push_back({item->GetUniqueCode(), static_cast<std::uint16_t>(item->GetSellNum())});
        sale.gold += std::int64_t{item->GetSellNum()} * item->GetSellPrice();
    }
    return sale;
}

} // namespace

void showItemSaleSelectLayer() {
    showPopup<CItemSaleSelectLayer>();
}

namespace Dunmarrow {

bool CItemSelectListItem::init() {
    // kMostInPile is the largest number that fits the 16-bit count of a sale. Added to any number
    // of at least 1, it reaches the top of the pile after clamping.
    constexpr int kIcon = 3, kName = 4, kMore = 7, kLess = 8, kBox = 9, kAll = 12, kMostInPile = 65535;
    if (!initRow("json/sell_daojuitemlayer.json"))
        return false;
    m_thing = {find<ui::ImageView>(kIcon), find<ui::Label>(kName)};
    m_box = find<ui::CheckBox>(kBox);
    m_box->addEventListenerCheckBox(this, checkboxevent_selector(CItemSelectListItem::onTick));
    onCountTap(kMore, 1);
    onCountTap(kLess, -1);
    onCountTap(kAll, kMostInPile);
    return true;
}

void CItemSelectListItem::SetItemInfo(const CItem *item) {
    constexpr int kPrice = 5, kCount = 11, kHeld = 13;
    m_item = item;
    m_layout->setVisible(item);
    if (!item)
        return;
    m_thing.show(item->GetBase());
    find<ui::Label>(kPrice)->setText(std::to_string(item->GetSellPrice()));
    find<ui::Label>(kCount)->setText(std::to_string(item->GetSellNum()));
    find<ui::Label>(kHeld)->setText(std::to_string(item->GetPileNum()));
    m_box->setSelectedState(isTicked(*item));
}

void CItemSelectListItem::onCountTap(int tag, int change) {
    const auto count = [this, change] {
        if (CItem *item = m_item.find()) {
            // Of a pile of 12, "all" turns 1 into 65536 and then 12, while "less" at 1 stays at 1.
            // The pile must hold at least 1, since std::clamp needs its lower bound not to exceed
            // the upper.
            item->SetSellNum(std::clamp(item->GetSellNum() + change, 1, item->GetPileNum()));
            showChange(*item);
        }
    };
    onQuietTap(tag, count);
}

void CItemSelectListItem::onTick(CCObject *, ui::CheckBoxEventType event) {
    if (const CItem *item = m_item.find()) {
        setTicked(*item, event == ui::CheckBoxEventType::selected);
        showChange(*item);
    }
}

// Redraws this one row and the foot. RefreshItemList() wouldn't do here, as it puts every number
// back to 1.
void CItemSelectListItem::showChange(const CItem &item) {
    SetItemInfo(&item);
    if (CItemSaleSelectLayer *sale = CItemSaleSelectLayer::instance())
        sale->RefreshSaleInfo();
}

bool CItemSaleSelectLayer::init() {
    constexpr int kClose = 2, kSell = 5;
    if (!initializeFilterLayerFromJsonFile("json/sell_daojulayer.json", kPopupPriority))
        return false;
    m_rows = RowList::create(find("rows"));
    onTap(kClose, [this] { close(); });
    onTap(
        kSell, [this] { sell(); }, kSaleSound);
    return true;
}

void CItemSaleSelectLayer::onEnter() {
    CFilterLayer::onEnter();
    // The order matters: the rows read the ticks as they are filled, so the old ones go first, and
    // the foot is reckoned from m_items, which RefreshItemList() fills.
    g_SelectIndexList.clear();
    RefreshItemList();
    RefreshSaleInfo();
}

void CItemSaleSelectLayer::onExit() {
    g_SelectIndexList.clear();
    CFilterLayer::onExit();
}

void CItemSaleSelectLayer::RefreshItemList() {
    m_items = listItems();
    for (const Remembered<CItem> &item : m_items)
        item.find()->SetSellNum(1);
    m_rows->show<CItemSelectListItem>(m_items.size(), [this](CItemSelectListItem &row, std::size_t index) {
        row.SetItemInfo(m_items[index].find());
    });
}

void CItemSaleSelectLayer::RefreshSaleInfo() {
    constexpr int kTotal = 3, kCount = 4;
    const Sale sale = saleOf(m_items);
    find<ui::Label>(kTotal, find("foot"))->setText(std::to_string(sale.gold));
    find<ui::Label>(kCount, find("foot"))->setText(std::to_string(sale.piles.size()));
}

void CItemSaleSelectLayer::sell() {
    // With nothing ticked no request is sent and the popup stays as it is.
    if (const Sale sale = saleOf(m_items); !sale.piles.empty())
        s_sale.send(sale, kSellItems, static_cast<std::uint8_t>(sale.piles.size()), sale.piles);
}

void CItemSaleSelectLayer::ReceiveItemSaleInfoFromServer(int gold) {
    const std::optional<Sale> sale = s_sale.take();
    if (!sale)
        return;
    // The server's sum is compared with the one reckoned at sending; a difference is logged, and
    // the piles shrink all the same.
    if (gold != sale->gold)
        logAssertInfo("calculate gold error");
    for (const GameNet::SItemSale &sold : sale->piles)
        if (CItem *item = Data::CPlayer::getInstance().GetItemByUniqueCode(sold.uniqueCode))
            item->SetPileNum(item->GetPileNum() - sold.count);
    if (CItemListLayer *list = CItemListLayer::instance())
        list->RefreshItemList();
    if (isOpen())
        instance()->close();
}

} // namespace Dunmarrow
