#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Equipment/BagLists.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/Tabs.h"

// Each reaches the list only while it is on the screen: it reads the bag anew whenever it comes back.
void refreshEquipList(); // pieces have come, gone or changed their wearer
void refillEquipRows();  // a piece has risen: it keeps its place, so that the player finds it again

namespace Dunmarrow {

// The player's equipment, and on a second page the fragments from which he makes more. Its rows lead to the popups
// about one piece, its foot to those in which he parts with several.
class CEquipListLayer : public CGameBaseLayer, public SingleInstance<CEquipListLayer> {
public:
    static CEquipListLayer *create() { return orvel2d::createObject<CEquipListLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void RefreshEquipList(); // on the first page, from its top
    void refillRows() { m_equipRows->refill(); }
    void ShowEquipList() { showPage(EquipPage); }
    void setFuncBase(const orvel2d::CCPoint &pointer);

    void compose(const SEquipBaseData &piece);
    void OnComposeEquipSuccess(std::uint64_t uniqueCode);

private:
    enum Page { EquipPage, SoulPage };

    void showPage(Page page);
    void showEquips();
    void showSouls();

    Tabs m_tabs;
    RowList *m_equipRows = nullptr;
    RowList *m_soulRows = nullptr;
    orvel2d::ui::Label *m_count = nullptr;
    PendingRequest<const SEquipBaseData *> m_composing;
};

} // namespace Dunmarrow
