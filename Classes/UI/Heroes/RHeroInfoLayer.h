#pragma once

#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/ScreenEffects.h"

namespace Dunmarrow {

// All about one hero: figure, properties, what he wears, his skills and his bonds. It is one of the player's, whose
// pieces can be changed from here, or a preview that belongs to the popup.
class RHeroInfoLayer : public CFilterLayer, public SingleInstance<RHeroInfoLayer> {
public:
    static RHeroInfoLayer *create(int priority);
    void onExit() override;

    void SetHeroProInfo(const Data::CHero &hero);
    void SetHeroProInfo(std::unique_ptr<Data::CHero> preview);
    void SetOnlyEquipInfo(); // and all that depends on the pieces
    // Another piece is worn, or none. A percentage counts in hundredths.
    void ShowEquipChangeProp(int change, int property);

private:
    bool initWithPriority(int priority);
    Data::CHero *hero() const { return m_preview ? m_preview.get() : m_hero.find(); }

    void showSkill(const Data::CHero &hero, int slot);
    void showProps(const Data::CHero &hero);
    void showBonds(const Data::CHero &hero);
    void switchPanels();
    void openSlot(int slot);

    Remembered<Data::CHero> m_hero;
    std::unique_ptr<Data::CHero> m_preview;
    int m_selectedSlot = 1;
    bool m_showsProps = false;

    orvel2d::ui::Widget *m_modelPanel = nullptr;
    orvel2d::ui::Widget *m_propPanel = nullptr;
    orvel2d::CCPoint m_panelPlace; // of the one that is shown
    orvel2d::ui::Widget *m_scroll = nullptr;
    std::array<EquipSlot, Data::CHero::kEquipSlots> m_slots;
    ScreenEffects m_effects;
};

} // namespace Dunmarrow
