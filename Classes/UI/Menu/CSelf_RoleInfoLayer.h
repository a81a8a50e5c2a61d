/*
 * Declares the player's own page and the function that opens it. The page observes the player's
 * data, and both stamina callbacks end in RefreshTiliInfo. init() sets the head picture but not
 * the figures, so whoever creates the page must also call RefreshInfo.
 */
#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/SingleInstance.h"

void AddSelfRoleInfoLayer(); // once

namespace Dunmarrow {

// The player's own page, with the time until the stamina is back.
class CSelf_RoleInfoLayer : public CFilterLayer,
                            public SingleInstance<CSelf_RoleInfoLayer>,
                            public Data::CPlayerObserver {
public:
    static CSelf_RoleInfoLayer *create() { return orvel2d::createObject<CSelf_RoleInfoLayer>(); }
    bool init() override;
    void onEnter() override;

    void RefreshInfo();
    void RefreshHeadIcon();
    void RefreshTiliInfo(bool refreshCount);

    // A tick moves the times on, and rewrites the count only when asked to.
    void onStaminaTick(bool countToo) override { RefreshTiliInfo(countToo); }
    void onStaminaChanged() override { RefreshTiliInfo(true); }

private:
    // The widget pointers are null until init() has found them in the layout, so no refresh may
    // come before it.
    orvel2d::ui::Label *m_name = nullptr;
    orvel2d::ui::Label *m_stamina = nullptr;
    orvel2d::ui::Label *m_battleValue = nullptr;
    orvel2d::ui::Widget *m_counting = nullptr; // until the next point, and until all are back
    orvel2d::ui::Label *m_nextPoint = nullptr;
    orvel2d::ui::Label *m_untilFull = nullptr;
    orvel2d::ui::Label *m_gold = nullptr;
    orvel2d::ui::Label *m_diamonds = nullptr;
    orvel2d::ui::Label *m_level = nullptr;
    VipBadge m_vip;
};

} // namespace Dunmarrow
