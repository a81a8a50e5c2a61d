#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Equipment/BagLists.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/RowList.h"
#include "extensions/Studio/GUI/CheckBox.h"

void showItemSaleSelectLayer();

namespace Dunmarrow {

// A pile with a check box, and the buttons that say how many of it are to go. The item keeps that number.
class CItemSelectListItem : public ListRow {
public:
    static CItemSelectListItem *create() { return orvel2d::createObject<CItemSelectListItem>(); }
    bool init() override;

    void SetItemInfo(const Data::CItem *item); // null: it has left the bag

private:
    void onCountTap(int tag, int change);
    void onTick(orvel2d::CCObject *, orvel2d::ui::CheckBoxEventType event);
    void showChange(const Data::CItem &item);

    ThingView m_thing;
    orvel2d::ui::CheckBox *m_box = nullptr;
    Remembered<Data::CItem> m_item;
};

// Items are sold for the gold that its foot shows. It begins with nothing ticked, and the server's answer closes it.
class CItemSaleSelectLayer : public CFilterLayer, public SingleInstance<CItemSaleSelectLayer> {
public:
    static CItemSaleSelectLayer *create() { return orvel2d::createObject<CItemSaleSelectLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void RefreshSaleInfo();
    static void ReceiveItemSaleInfoFromServer(int gold); // the piles shrink even if the popup is gone

private:
    void RefreshItemList();
    void sell();

    RowList *m_rows = nullptr;
    BagList<Data::CItem> m_items;
};

} // namespace Dunmarrow
