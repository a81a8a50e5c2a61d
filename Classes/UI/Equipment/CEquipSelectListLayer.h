#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Equipment/CEquipChoiceLayer.h"

namespace Dunmarrow {

// The pieces that fit one slot of one hero, as g_EquipDeckInfo names them. At most one is ticked, and that is what he
// wears afterwards; the one button closes the popup, by way of the server if anything changes.
class CEquipSelectListLayer : public CEquipChoiceLayer, public SingleInstance<CEquipSelectListLayer> {
public:
    static CEquipSelectListLayer *create(EquipSelectMode mode);
    void onEnter() override;

    static void OnEquipChangeSuccess(); // the hero changes even if the popup is gone

private:
    bool initWithMode(EquipSelectMode mode);
    void RefreshEquipList();
    void onTicked(Data::CEquip &equip, bool isTicked) override;
    void SendEquipChangeRequest();
    void finish();

    Remembered<Data::CHero> m_hero;
    int m_slot = 0;
};

} // namespace Dunmarrow
