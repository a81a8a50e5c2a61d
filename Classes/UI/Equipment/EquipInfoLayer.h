#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/PendingRequest.h"

#include <array>

// About a piece of which the player has only fragments.
void showEquipInfoLayer(const Dunmarrow::SEquipBaseData &piece);

namespace Dunmarrow {

// All about one piece: what it gives, and how much of its set the wearer has on. For one that the player has, it leads
// on to enhancing, refining and replacing it.
class EquipInfoLayer : public CFilterLayer, public SingleInstance<EquipInfoLayer> {
public:
    static EquipInfoLayer *create() { return orvel2d::createObject<EquipInfoLayer>(); }
    bool init() override;
    void onEnter() override;

    void SetInfo(const SEquipBaseData &base, const Data::CEquip *equip); // null: as it would be made

private:
    void onPieceTap(orvel2d::ui::Widget *button, bool (*open)(Data::CEquip &));
    void SetEquipInfo(const Data::CEquip &equip);
    void SetEquipDebrisInfo(const SEquipBaseData &base);
    void SetCollocationInfo(const SEquipBaseData &base, const Data::CHero *wearer);
    int showMembers(const SEquipCollocationData &set, const Data::CHero *wearer); // gives how many are worn
    orvel2d::ui::Label *label(int tag, orvel2d::ui::Widget *card) const { return find<orvel2d::ui::Label>(tag, card); }

    orvel2d::ui::Widget *m_cards = nullptr;
    orvel2d::ui::Widget *m_levelCard = nullptr;
    orvel2d::ui::Widget *m_refineCard = nullptr;
    orvel2d::ui::Widget *m_setCard = nullptr;
    std::array<EffectFigure, 4> m_glows;
    Remembered<Data::CEquip> m_equip;
};

} // namespace Dunmarrow
