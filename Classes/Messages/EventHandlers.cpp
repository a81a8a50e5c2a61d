/*
 * Answers the game's general events, each picked by its type and then by its sub-type.
 * Registration gives every type one function: for the start, the connection and the screens it is
 * dispatch(), which finds the handler in a table by sub-type, while sounds have a single handler.
 * What concerns the player is mostly passed on to the CPlayerObserver listeners, so no screen is
 * named here; a daily task changes its data before they are told. The order of the tables has to
 * match the numbers of the sub-types.
 */
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Game/CSoundManager.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/ServerConnections.h"

#include <iterator>

using namespace Dunmarrow::EventSystem;
using Dunmarrow::Data::CPlayerObserver;

namespace {

void OnNetDisconnected(strEventMsg *) {
    // Either sign is enough: being in the game, or being connected to the game server before that.
    // A connection lost at an earlier stage brings no tip here.
    if (g_bInGame || g_nServerStage == AtGameServer)
        AddNetDisconnectTipsLayer();
}

void OnAuguryTimeUIMsg(strEventMsg *) {
    CPlayerObserver::tell(&CPlayerObserver::onAuguryTick);
}

void OnSelfTiliTimeUIMsg(strEventMsg *event) {
    // The cast holds only because the table leads sub-type 2 of the UI events here, so moving this
    // handler means moving the event's type too.
    const bool countToo = static_cast<UI::strUpdateSelfTiliTimeUIMsg *>(event)->flag;
    CPlayerObserver::tell(&CPlayerObserver::onStaminaTick, countToo);
}

void OnRefreshPlayerUIMsg(strEventMsg *) {
    CPlayerObserver::tell(&CPlayerObserver::onStaminaChanged);
}

void OnDailyTaskUIMsg(strEventMsg *event) {
    auto &tasks = Dunmarrow::CEveryDayUIData::getInstance();
    // One event serves two cases. With the flag set, the reward of a box was taken; without it, a
    // task was, which adds its activity and is then marked as received. The score is announced in
    // both.
    if (static_cast<UI::strUpdateDailyTaskUIMsg *>(event)->boxFlag) {
        tasks.setBoxRewarReceived();
    } else {
        tasks.AddTaskActivity();
        tasks.SetTaskReceived();
        CPlayerObserver::tell(&CPlayerObserver::onDailyTaskReceived);
    }
    CPlayerObserver::tell(&CPlayerObserver::onDailyScoreChanged);
}

void OnShopRefreshUIMsg(strEventMsg *) {
    // The tick matters only while the grocery is the shop at hand; for any other it is dropped.
    if (Dunmarrow::CGameDataManager::getInstance().getShopType() == GroceryShop)
        CPlayerObserver::tell(&CPlayerObserver::onShopTick);
}

void OnSoundMsg(strEventMsg *event) {
    const auto *sound = static_cast<Sound::strSoundMsg *>(event);
    // For sounds the sub-type isn't an index but an argument of its own, which is why this handler
    // is registered without dispatch().
    PlayGameSound(sound->subType, sound->soundId, sound->playMode);
}

// By sub-type, from 1.
constexpr GameEventHandler kGameHandlers[] = {onStartupShowLogo,  onStartupUpdateCheck, loadLocalConfigFiles,
                                              onStartupOpenLogin, onReturnToLogin,      onStartupStatusNone};
constexpr GameEventHandler kNetHandlers[] = {OnNetDisconnected};
// The place in the list is the number of the sub-type: OnAuguryTimeUIMsg answers 1,
// OnShopRefreshUIMsg 5. A handler put in between would shift all that follow.
constexpr GameEventHandler kUIHandlers[] = {OnAuguryTimeUIMsg, OnSelfTiliTimeUIMsg, OnRefreshPlayerUIMsg,
                                            OnDailyTaskUIMsg, OnShopRefreshUIMsg};

template <const auto &kHandlers>
void dispatch(strEventMsg *event) {
    // Sub-type 1 becomes index 0. Anything outside the table is ignored: 0 gives -1, and 6 among
    // the five UI handlers gives 5, which is already past the end. The table is a template
    // argument by reference, so its size is known here.
    const int index = event->subType - 1;
    if (index >= 0 && index < int(std::size(kHandlers)))
        kHandlers[index](event);
}

} // namespace

void RegisterEventTypeHandlers() {
    RegisterEventHandler(GameEvent, dispatch<kGameHandlers>);
    RegisterEventHandler(NetEvent, dispatch<kNetHandlers>);
    RegisterEventHandler(UIEvent, dispatch<kUIHandlers>);
    RegisterEventHandler(SoundEvent, OnSoundMsg);
}
