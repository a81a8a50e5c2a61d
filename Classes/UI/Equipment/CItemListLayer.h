#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Equipment/BagLists.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/RowList.h"

namespace Dunmarrow {

// A pile in the list of items. A single item is used at once; of more, the player is asked how many.
class CItemListItem : public ListRow {
public:
    static CItemListItem *create() { return orvel2d::createObject<CItemListItem>(); }
    bool init() override;

    void SetItemInfo(const Data::CItem *item); // null: it has left the bag

private:
    void use();
    void setDescriptionWidth(float width);

    ThingView m_thing;
    orvel2d::ui::Button *m_use = nullptr;
    Remembered<Data::CItem> m_item;
};

// The player's items, those that can be used first. It sends every use, and takes what was used from the pile when the
// server has agreed.
class CItemListLayer : public CGameBaseLayer, public SingleInstance<CItemListLayer> {
public:
    static CItemListLayer *create() { return orvel2d::createObject<CItemListLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void RefreshItemList(); // it stays where it was scrolled to

    bool use(const Data::CItem &item, int count); // false when nothing has left
    void OnUseItemSuccess();

private:
    struct Use {
        const SItemBaseData *item;
        int count;
    };

    RowList *m_rows = nullptr;
    PendingRequest<Use> m_using;
};

} // namespace Dunmarrow
