/*
 * Shows the player's items as rows and handles their use. A row's button either uses a single item
 * directly or opens the popup that asks for a number, and both ways end in CItemListLayer::use().
 * That checks the item and sends the request, keeping what was asked in m_using. The pile and the
 * player's energy change in OnUseItemSuccess(), which then draws the rows again.
 */
#include "Classes/UI/Equipment/CItemListLayer.h"

#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Equipment/CItemSaleSelectLayer.h"
#include "Classes/UI/Equipment/CUseTipsLayer.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;
using Dunmarrow::Data::CItem;

namespace Dunmarrow {

static constexpr int kFood = 2, kParcel = 3; // types of items

static const InterfaceScreen<CItemListLayer> s_screen(ItemListInterface, ScreenNeeds::OnlyTheModel);

bool CItemListItem::init() {
    constexpr int kIcon = 2, kName = 3, kDescription = 4, kUse = 5;
    if (!initRow("json/daojuitemlayer.json"))
        return false;
    m_thing = {find<ui::ImageView>(kIcon), find<ui::Label>(kName), find<ui::Label>(kDescription)};
    m_use = onTap(kUse, [this] { use(); });
    return true;
}

void CItemListItem::SetItemInfo(const CItem *item) {
    constexpr float kBesideButton = 364, kToRowsEnd = 520;
    m_item = item;
    m_layout->setVisible(item);
    if (!item)
        return;
    m_thing.show(item->GetBase());
    setAwardNumberLabel(m_thing.icon, item->GetPileNum());
    const bool canBeUsed = item->GetBase()->canBeUsed == 1;
    setShown(m_use, canBeUsed);
    // Without the button the description may take up its space as well.
    setDescriptionWidth(canBeUsed ? kBesideButton : kToRowsEnd);
}

// Moves the text by half the difference in width, so that one anchored at its middle keeps its
// left edge. From 364 to 520 it moves 78 to the right: the edge was 182 left of the old middle and
// is 260 left of the new one. Setting the same width again moves nothing, so a row can be filled
// repeatedly.
void CItemListItem::setDescriptionWidth(float width) {
    ui::Label *text = m_thing.description;
    const CCSize size = text->getSize();
    text->setPositionX(text->getPositionX() + (width - size.width) / 2);
    text->setSize({width, size.height});
}

void CItemListItem::use() {
    // Looked up at the tap, as the pile may have gone since the row was filled; then nothing
    // happens.
    const CItem *item = m_item.find();
    if (item && item->GetPileNum() > 1)
        showUseTipsLayer(*item);
    else if (item && CItemListLayer::instance())
        CItemListLayer::instance()->use(*item, 1);
}

bool CItemListLayer::init() {
    constexpr int kSell = 4;
    if (!initializeLayerFromJsonFile("json/daojulayer.json"))
        return false;
    m_rows = RowList::create(find("rows"));
    setShown(onTap(kSell, showItemSaleSelectLayer, kSaleSound), false); // items aren't sold at present
    return true;
}

void CItemListLayer::onEnter() {
    CGameBaseLayer::onEnter();
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
    RefreshItemList();
    m_rows->toStart();
}

void CItemListLayer::onExit() {
    detachMainBottomLayer();
    RemoveMainTopLayer();
    CGameBaseLayer::onExit();
}

void CItemListLayer::RefreshItemList() {
    constexpr int kCount = 3;
    const BagList<CItem> items = listItems();
    find<ui::Label>(kCount)->setText(std::to_string(items.size()));
    // The rows' filler holds its own copy of the list, so it doesn't refer to a local of this
    // function. An item that can no longer be found gives null, which hides its row.
    m_rows->show<CItemListItem>(
        items.size(), [items](CItemListItem &row, std::size_t index) { row.SetItemInfo(items[index].find()); });
}

// The conditions run from left to right and the sending comes last, so nothing leaves unless all
// of them hold. Food also needs room for the energy it gives; a parcel doesn't, and goes out as a
// different message. The count travels as one byte: the callers pass 1 or at most 100.
bool CItemListLayer::use(const CItem &item, int count) {
    const int type = item.GetItemType();
    return (type == kFood || type == kParcel) && hasItems(item.GetID(), count) &&
           (type != kFood || hasRoomForEnergy()) &&
           m_using.send({item.GetBase(), count}, type == kFood ? kUseItem : kItemAwards, item.GetUniqueCode(),
                        static_cast<std::uint8_t>(count));
}

void CItemListLayer::OnUseItemSuccess() {
    // What was used comes from the remembered request. Three pieces of food with a useValue of 5
    // add 15 energy and take 3 from the pile; a parcel just loses its count here. An answer to no
    // request merely redraws the list.
    if (const std::optional<Use> used = m_using.take()) {
        if (used->item->type == kFood)
            Data::CPlayer::getInstance().AddCurTili(used->count * used->item->useValue);
        useUpItems(used->item->id, used->count);
    }
    RefreshItemList();
}

} // namespace Dunmarrow
