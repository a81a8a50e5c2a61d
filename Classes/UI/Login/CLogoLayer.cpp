/*
 * Shows the loading progress on the first screen. After a short wait update() pushes the message
 * that lets the game go on, and from then on it reads the loading counters each frame. The bar
 * runs once for the tables and again for the sounds.
 */
#include "Classes/UI/Login/CLogoLayer.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/CProperty.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CSoundManager.h"
#include "Classes/NetWork/GameEvents.h"

using namespace orvel2d;

namespace Dunmarrow {

static const InterfaceScreen<CLogoLayer> s_screen(LogoInterface);

bool CLogoLayer::init() {
    if (!initializeLayerFromJsonFile("json/logolayer.json"))
        return false;
    find<ui::Label>(2)->setVisible(false);
    m_bar = find<ui::LoadingBar>(4);
    m_bar->setPercent(0);
    return true;
}

void CLogoLayer::onEnter() {
    CGameBaseLayer::onEnter();
    scheduleUpdate();
}

void CLogoLayer::onExit() {
    unscheduleUpdate();
    CGameBaseLayer::onExit();
}

void CLogoLayer::update(float dt) {
    constexpr float kSecondsAlone = 0.5f;
    if (m_isWaiting) {
        m_elapsed += dt;
        if (m_elapsed > kSecondsAlone) {
            m_isWaiting = false;
            // The flag is cleared first and never set again, so this message goes out once for
            // each screen.
            PushGameMsgPreloaded();
        }
        return;
    }
    // A total that isn't known yet counts as no progress, which avoids dividing by zero. With 30
    // of 120 loaded the bar stands at 25.
    const auto show = [this](int done, int all) { m_shownFraction = all > 0 ? float(done) / float(all) : 0; };
    if (g_iLoadingStage == LoadingTables)
        show(g_iLoadedTableNum, g_iTableTotalNum);
    else if (g_iLoadingStage == LoadingSounds)
        show(g_iSoundPreloadCount, CGameDataManager::getInstance().GetSoundBaseDataNum());
    // In any other stage the last fraction stays.
    m_bar->setPercent(int(m_shownFraction * 100));
}

} // namespace Dunmarrow
