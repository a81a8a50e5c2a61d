/*
 * Builds the popup for a level gained and puts it over the root scene. The opening function
 * creates it and hands it both levels; it fills four before-and-after lines, then starts the
 * effect whose callback unlocks closing. If the battle's win layer is open beneath, its buttons
 * are enabled when the popup closes, or at once if no popup could be created.
 */
#include "Classes/Battle/Results/CPlayerLvUp.h"

#include "Classes/Battle/Results/CBattleWinLayer.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"

using namespace Dunmarrow;

void showPlayerLvUpLayer(int oldLevel, int newLevel) {
    // Without a popup no touch will ever close one, so the win layer's buttons have to be enabled
    // here or they would stay off.
    if (CPlayerLvUp *popup = CPlayerLvUp::create()) {
        popup->SetLevelChange(oldLevel, newLevel);
        Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
    } else if (CBattleWinLayer::isOpen()) {
        CBattleWinLayer::instance()->EnableButtons();
    }
}

namespace Dunmarrow {

static int staminaLimitAt(int level) {
    const SPlayerBaseData *row = CGameDataManager::getInstance().GetPlayerBaseByLvl(level);
    return row ? row->staminaLimit : 0;
}

bool CPlayerLvUp::init() {
    return initializeFilterLayerFromJsonFile("json/new_lvup_layer.json", kDetailPriority);
}

void CPlayerLvUp::SetLevelChange(int oldLevel, int newLevel) {
    ShowLevelValues(oldLevel, newLevel);
    PlayLvUpArmature();
}

void CPlayerLvUp::ShowLevelValues(int oldLevel, int newLevel) {
    enum Line { Level = 4, Stamina, StaminaLimit, Fighters };
    const auto show = [this](Line line, int before, int after) {
        BeforeAndAfter(find(line), {.before = 1, .arrow = 3, .after = 2})
            .show(std::to_string(before), std::to_string(after));
    };
    const int stamina = Data::CPlayer::getInstance().GetCurTili();
    show(Level, oldLevel, newLevel);
    // The stamina read is taken to contain the level's gift already, so the old value is worked
    // out backwards: 80 now with a gift of 20 shows 60 and 80.
    show(Stamina, stamina - g_nLevelUpStamina, stamina);
    show(StaminaLimit, staminaLimitAt(oldLevel), staminaLimitAt(newLevel));
    show(Fighters, getThresholdGrade(oldLevel, LineUpRange), getThresholdGrade(newLevel, LineUpRange));
}

void CPlayerLvUp::PlayLvUpArmature() {
    PushSoundEffectMsg(kRewardSound);
    // Only this callback sets m_canClose, so touches during the effect do nothing.
    m_effects.play(m_layout, kLevelUpEffect, {.position = {384, 1000}}, [this] {
        m_canClose = true;
        awaitGlance();
        find("headline")->setVisible(true);
        find("onward")->setVisible(true);
    });
}

void CPlayerLvUp::ccTouchEnded(orvel2d::CCTouch *, orvel2d::CCEvent *) {
    if (!m_canClose)
        return;
    close();
    if (CBattleWinLayer::isOpen())
        CBattleWinLayer::instance()->EnableButtons();
}

} // namespace Dunmarrow
