#pragma once

#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/ListRow.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

// A piece in the list of equipment. Its picture leads to all about it, its buttons to enhancing and refining.
class CEquipListItem : public ListRow {
public:
    static CEquipListItem *create() { return orvel2d::createObject<CEquipListItem>(); }
    bool init() override;

    void SetEquip(const Data::CEquip *equip); // null: it has left the bag

private:
    void onPieceTap(orvel2d::ui::Widget *widget, void (*act)(Data::CEquip &));
    static void ShowEquipInfo(Data::CEquip &equip);

    std::optional<EquipRow> m_row;
    orvel2d::ui::Widget *m_refine = nullptr;
    Remembered<Data::CEquip> m_equip;
};

// The fragments of one piece, and the button that makes it once there are enough.
class CEquipSoulListItem : public ListRow {
public:
    static CEquipSoulListItem *create() { return orvel2d::createObject<CEquipSoulListItem>(); }
    bool init() override;

    void SetDebris(const SEquipBaseData &piece);

private:
    ThingView m_thing;
    orvel2d::ui::Label *m_held = nullptr;
    orvel2d::ui::Label *m_needed = nullptr;
    orvel2d::ui::Button *m_compose = nullptr;
    const SEquipBaseData *m_piece = nullptr;
};

} // namespace Dunmarrow
