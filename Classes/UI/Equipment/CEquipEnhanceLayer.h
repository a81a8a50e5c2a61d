#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/UI/Equipment/CEquipGrowthLayer.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"

void showEquipEnhanceLayer(const Dunmarrow::Data::CEquip &equip);

namespace Dunmarrow {

// Gold raises a piece by one level, or by all that it is enough for. The server doesn't answer, so the piece rises as
// the request leaves, by the same sums that the server does.
class CEquipEnhanceLayer : public CEquipGrowthLayer, public Data::CPlayerObserver {
public:
    static CEquipEnhanceLayer *create(const Data::CEquip &equip);
    void onEnter() override;
    void onPlayerChanged() override { RefreshEnhanceInfo(); }

private:
    bool initWithEquip(const Data::CEquip &equip);
    void RefreshEnhanceInfo();
    bool SendEnhanceRequest(bool isAllAtOnce); // false when nothing has left
    void enhanceAllAtOnce();
    void ApplyEnhance(Data::CEquip &equip, int levels);
    void OnFlyActionEnd();
    void leave();

    BeforeAndAfter m_level;
    BeforeAndAfter m_value;
    orvel2d::ui::Button *m_oneLevel = nullptr;
    orvel2d::ui::Button *m_allAtOnce = nullptr;
};

} // namespace Dunmarrow
