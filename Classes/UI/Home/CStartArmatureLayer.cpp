/*
 * Plays the opening animation and starts the first battle when it is over. onEnter() chooses the
 * animation and the music, and the armature then reports its movements to OnStartArmatureEvent().
 * Both the end of the animation and its absence lead to startOpeningBattle().
 */
#include "Classes/UI/Home/CStartArmatureLayer.h"

#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/GameEvents.h"

using namespace orvel2d;
using namespace orvel2d::extension;

namespace Dunmarrow {

static const InterfaceScreen<CStartArmatureLayer> s_screen(OpeningInterface);
static const UnderWay s_underWay(CStartArmatureLayer::isOpen);

bool CStartArmatureLayer::init() {
    if (!initializeLayerFromJsonFile("json/StartArmature_None_layer.json"))
        return false;
    CreateGuideAnimation();
    return true;
}

void CStartArmatureLayer::onEnter() {
    CGameBaseLayer::onEnter();
    // The comparison counts as 0 or 1, so the effects for the two cases must have neighbouring
    // numbers.
    PlayStartArmature(kOpeningEffect + (Data::CPlayer::getInstance().GetRoleGender() != 0));
    PushMusicMsg(kOpeningMusic);
}

void CStartArmatureLayer::PlayStartArmature(int effect) {
    m_opening.show(m_layout, 0, effect, {384, 640});
    // Without an armature no event would ever come, and the player would be stuck here. The battle
    // begins at once instead.
    if (CCArmature *armature = m_opening.armature())
        armature->getAnimation()->setMovementEventCallFunc(
            this, movementevent_selector(CStartArmatureLayer::OnStartArmatureEvent));
    else
        startOpeningBattle();
}

void CStartArmatureLayer::OnStartArmatureEvent(CCArmature *armature, int event, const std::string &) {
    if (event != kMovementLoopComplete)
        return;
    // A looping movement reports the end of every round. Stopping it here keeps the battle from
    // being started a second time.
    armature->getAnimation()->stop();
    startOpeningBattle();
}

void CStartArmatureLayer::startOpeningBattle() {
    // openBattle() is given no arguments, so the mission and the modes have to stand in these
    // globals before it is called.
    g_nCurMissionId = kOpeningMission;
    g_nBattleMode = ClientsBattle;
    g_pveBattleType = 0; // of no kind
    g_playMode = OpeningUnderWay;
    AddNetDelayLayer(true);
    openBattle();
}

} // namespace Dunmarrow
