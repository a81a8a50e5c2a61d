/*
 * Shows a lost battle, with four hints that lead to screens for growing stronger and a button for
 * the way back. init ties the buttons to their targets, and onEnter plays the music and slides the
 * card in. Whichever button is used, onExit brings the home music back and closes the battle.
 */
#include "Classes/Battle/Results/CBattleFailLayer.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Results/waysOn.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/WhereToGet.h"

void showBattleFailLayer() {
    showBattleResult(Dunmarrow::CBattleFailLayer::create());
}

namespace Dunmarrow {

// Who came for a material doesn't go back for it, and his next battle must not lead there.
static void followHint(InterfaceIndex screen) {
    SkipLayerInfoData::getInstance().RestSkipData();
    OpenInterface(screen);
}

bool CBattleFailLayer::init() {
    constexpr std::pair<const char *, InterfaceIndex> kHints[] = {{"Btn1", CallEquipInterface},
                                                                  {"Btn2", CallEquipInterface},
                                                                  {"Btn3", DeckInterface},
                                                                  {"Btn4", EquipListInterface}};
    if (!initializeFilterLayerFromJsonFile("json/battle_faillayer.json", kPopupPriority))
        return false;
    // The target is copied into the handler, because the loop is long over when a button is
    // tapped.
    for (const auto &hint : kHints)
        onTap(hint.first, [next = hint.second] { followHint(next); });
    onTap("BtnOk", [] { leaveBattle(false); });
    return true;
}

void CBattleFailLayer::onEnter() {
    CFilterLayer::onEnter();
    PushMusicMsg(kDefeatMusic);
    slideIn(m_layout, [] { tryShowNoviceGuide(); });
    // While this flag is set, repeatLostRun does not send the defeat again when the line comes
    // back.
    if (Battle::IsCrazyAdventureBattle()) // the run is over, whichever way he leaves
        Data::CPlayer::getInstance().setCrazyAdventureFlag(true);
}

void CBattleFailLayer::onExit() {
    PushMusicMsg(kHomeMusic);
    CFilterLayer::onExit();
    // Closed here and not in the button handlers, so that the four hints and BtnOk share one end.
    CloseInterface(BattleInterface);
}

} // namespace Dunmarrow
