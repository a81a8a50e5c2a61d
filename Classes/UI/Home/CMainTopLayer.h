#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/SingleInstance.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <cstdint>
#include <string>

// The bar with the player's own numbers, at the head of a screen. There is one, and the screen that was given it last
// has it.
void AddMainTopLayer(orvel2d::CCNode *screen);
void RemoveMainTopLayer();

// From 100,000 on in units of ten thousand and a hundred million, as they are counted in Chinese; in thousands
// and millions where the package has words for these.
std::string FormatLargeNumber(std::int32_t value);

namespace Dunmarrow {

// Who the player is, what he has, and the ways to more of it.
class CMainTopLayer : public CGameBaseLayer, public SingleInstance<CMainTopLayer>, public Data::CPlayerObserver {
public:
    static CMainTopLayer *create() { return orvel2d::createObject<CMainTopLayer>(); }
    bool init() override;
    void onEnter() override;
    void SetLayerTouchEnabled(bool enabled) override;

    void RefreshInfo();
    void RefreshTili();

    void onPlayerChanged() override;
    void onStaminaChanged() override { RefreshTili(); }

private:
    void buyStamina();

    orvel2d::ui::LoadingBar *m_expBar = nullptr;
    orvel2d::ui::ImageView *m_head = nullptr;
    orvel2d::ui::Label *m_name = nullptr;
    orvel2d::ui::Label *m_level = nullptr;
    orvel2d::ui::Label *m_gold = nullptr;
    orvel2d::ui::Label *m_diamonds = nullptr;
    orvel2d::ui::Label *m_exp = nullptr;
    orvel2d::ui::Label *m_stamina = nullptr;
    orvel2d::ui::LabelAtlas *m_battleValue = nullptr;
    VipBadge m_vip;
    EffectFigure m_rechargeGlint;
};

} // namespace Dunmarrow
