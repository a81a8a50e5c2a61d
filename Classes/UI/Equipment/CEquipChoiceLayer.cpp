/*
 * Fills the rows in which pieces of equipment are ticked, and passes a tap on a box to the popup
 * that owns the rows. showEquips sorts the pieces and gives each row a callback; a tap runs it,
 * the popup's onTicked deals with the choice, and a refill sets the boxes from g_SelectIndexList
 * again. That list is shared with other screens, so onExit empties it.
 */
#include "Classes/UI/Equipment/CEquipChoiceLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/UI/Guide/GuideTargets.h"

using namespace orvel2d;
using Dunmarrow::Data::CEquip;

namespace Dunmarrow {

bool CEquipSelectListItem::init() {
    constexpr int kBox = 4, kYieldIcon = 5, kYield = 12;
    if (!initRow("json/EquipSelectItemLayer.json"))
        return false;
    m_row.emplace(
        m_layout,
        EquipRow::Tags{.name = 9, .value = 10, .level = 21, .refineLevel = 23, .secondValue = 24, .wearer = 19});
    m_yieldIcon = find<ui::ImageView>(kYieldIcon);
    m_yield = find<ui::Label>(kYield);
    m_box = find<ui::CheckBox>(kBox);
    m_box->addEventListenerCheckBox(this, checkboxevent_selector(CEquipSelectListItem::OnCheckBoxEvent));
    return true;
}

void CEquipSelectListItem::SetEquip(const CEquip *equip, EquipSelectMode mode, Ticked onTicked) {
    m_equip = equip;
    m_onTicked = std::move(onTicked);
    m_layout->setVisible(equip);
    markGuideTarget(m_box, equip && mode == SelectToWear ? kTickPieceTrigger : 0);
    if (!equip)
        return;
    m_row->show(*equip);
    showYield(*equip, mode);
    m_box->setSelectedState(isTicked(*equip));
}

void CEquipSelectListItem::showYield(const CEquip &equip, EquipSelectMode mode) {
    // When pieces are taken apart, the row shows the icon of the first material with
    // GetRefineSellValue; when they are sold, the price. In SelectToWear, or if the table has no
    // such item, both widgets are hidden.
    const SItemBaseData *item =
        mode == SelectToDecompose
            ? CGameDataManager::getInstance().GetItemBaseByID(equip.GetBase()->decompose[0].itemId)
            : nullptr;
    const bool hasYield = item || mode == SelectToSell;
    m_yieldIcon->setVisible(hasYield);
    m_yield->setVisible(hasYield);
    if (!hasYield)
        return;
    m_yieldIcon->loadTexture(item ? formatString("json/texture/pic/pic_fushi_%03d.png", item->icon)
                                  : "json/texture/pic/pic_ditu_012.png");
    m_yield->setText(std::to_string(item ? equip.GetRefineSellValue() : equip.GetSellPrice()));
}

void CEquipSelectListItem::OnCheckBoxEvent(CCObject *, ui::CheckBoxEventType event) {
    // The refill calls SetEquip, which assigns m_onTicked. Without this copy the function would be
    // replaced while it still runs.
    const Ticked onTicked = m_onTicked; // it fills this row anew
    if (CEquip *equip = m_equip.find())
        onTicked(*equip, event == ui::CheckBoxEventType::selected);
}

bool CEquipChoiceLayer::initChoice(const char *layout, int priority, EquipSelectMode mode) {
    if (!initializeFilterLayerFromJsonFile(layout, priority))
        return false;
    m_mode = mode;
    m_rows = RowList::create(find("rows"));
    return true;
}

void CEquipChoiceLayer::onExit() {
    g_SelectIndexList.clear();
    CFilterLayer::onExit();
}

void CEquipChoiceLayer::showEquips(const std::vector<CEquip *> &ascending) {
    m_equips = bestFirst(ascending);
    m_rows->show<CEquipSelectListItem>(m_equips.size(), [this](CEquipSelectListItem &row, std::size_t index) {
        row.SetEquip(m_equips[index].find(), m_mode, [this](CEquip &equip, bool isTicked) {
            onTicked(equip, isTicked);
            // The box changes with the tap itself, even if the tick is then refused, so the rows
            // are set from the list once more.
            m_rows->refill();
        });
    });
    m_rows->toStart();
}

} // namespace Dunmarrow
