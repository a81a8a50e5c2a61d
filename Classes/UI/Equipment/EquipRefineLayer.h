#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Equipment/CEquipGrowthLayer.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"

#include <array>

bool isRefiningOpen(); // else the player has been told at which level it will be
void showEquipRefineLayer(const Dunmarrow::Data::CEquip &equip);

namespace Dunmarrow {

// Gold and a material refine a piece by one level, which raises two of its properties. It waits for the server.
class EquipRefineLayer : public CEquipGrowthLayer, public SingleInstance<EquipRefineLayer> {
public:
    static EquipRefineLayer *create(const Data::CEquip &equip);
    void onEnter() override;

    static void OnRefineSuccess(); // the piece rises even if the popup is gone

private:
    bool initWithEquip(const Data::CEquip &equip);
    void RefreshRefineInfo();
    void showCost(const SEquipRefineData::Cost &cost);
    void SetNextLevelVisible(bool isVisible);
    void OnRefineClicked();
    bool SendRefineRequest(); // false when nothing has left
    void PlayRefineEffect(const Data::CEquip &equip);
    void OnPropFlyEnd();

    BeforeAndAfter m_level;
    std::array<BeforeAndAfter, 2> m_props;
    orvel2d::ui::Button *m_refine = nullptr;
    orvel2d::ui::Button *m_close = nullptr;
};

} // namespace Dunmarrow
