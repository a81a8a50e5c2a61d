#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/UI/Equipment/BagLists.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/RowList.h"
#include "extensions/Studio/GUI/CheckBox.h"

namespace Dunmarrow {

// A piece with a check box, and beside it what the piece brings when it is sold or taken apart.
class CEquipSelectListItem : public ListRow {
public:
    using Ticked = std::function<void(Data::CEquip &, bool isTicked)>;

    static CEquipSelectListItem *create() { return orvel2d::createObject<CEquipSelectListItem>(); }
    bool init() override;

    void SetEquip(const Data::CEquip *equip, EquipSelectMode mode, Ticked onTicked); // null: it has left the bag

private:
    void showYield(const Data::CEquip &equip, EquipSelectMode mode);
    void OnCheckBoxEvent(orvel2d::CCObject *, orvel2d::ui::CheckBoxEventType event);

    std::optional<EquipRow> m_row;
    orvel2d::ui::CheckBox *m_box = nullptr;
    orvel2d::ui::ImageView *m_yieldIcon = nullptr;
    orvel2d::ui::Label *m_yield = nullptr;
    Remembered<Data::CEquip> m_equip;
    Ticked m_onTicked;
};

// The base of the popups in which pieces are ticked: one to be worn, or many to be sold or taken apart. The ticks stand
// in g_SelectIndexList, and the boxes only show them.
class CEquipChoiceLayer : public CFilterLayer {
public:
    void onExit() override; // the ticks go with it

protected:
    [[nodiscard]] bool initChoice(const char *layout, int priority, EquipSelectMode mode);

    void showEquips(const std::vector<Data::CEquip *> &ascending); // from the top of the list
    std::vector<Data::CEquip *> tickedEquips() const { return tickedOf(m_equips); }
    virtual void onTicked(Data::CEquip &equip, bool isTicked) = 0;

    EquipSelectMode m_mode = SelectToSell;

private:
    RowList *m_rows = nullptr;
    BagList<Data::CEquip> m_equips;
};

} // namespace Dunmarrow
