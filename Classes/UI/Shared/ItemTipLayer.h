#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"

// What a reward is, for as long as the finger rests on its icon. The kinds are those of RewardIcons.h.
void AddItemTipInfoLayer(int kind, int id, const orvel2d::CCPoint &position);
void RemoveItemTipInfoLayer();

namespace Dunmarrow {

struct SEquipBaseData;
struct SHeroBaseData;

class CItemTipInfoLayer : public CGameBaseLayer, public SingleInstance<CItemTipInfoLayer> {
public:
    static CItemTipInfoLayer *create() { return orvel2d::createObject<CItemTipInfoLayer>(); }
    bool init() override;

    void SetItemTipInfo(int kind, int id, const orvel2d::CCPoint &position);

private:
    void moveTo(const orvel2d::CCPoint &point);
    void showHero(const SHeroBaseData &hero);
    void showEquip(const SEquipBaseData &equip);
    void showValue(const char *caption, int value);

    orvel2d::ui::ImageView *m_icon = nullptr;
    orvel2d::ui::ImageView *m_race = nullptr;
    orvel2d::ui::Label *m_name = nullptr;
    orvel2d::ui::Label *m_caption = nullptr;
    orvel2d::ui::Label *m_value = nullptr;
    orvel2d::ui::Label *m_description = nullptr;
};

} // namespace Dunmarrow
