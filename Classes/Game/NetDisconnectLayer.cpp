/*
 * Tells the player that the connection is lost and offers a way on. The watchdog in
 * updateDisconnectWatchdog opens the layer without a message after some seconds offline, and its
 * restart button leads to connectAgain. A message from the server turns the same layer into a
 * final notice that leaves just the exit. NetExceptionTipsLayer is a separate box with one button
 * and a text.
 */
#include "Classes/Game/NetDisconnectLayer.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/ServerConnections.h"
#include "platform/Clock.h"

#include <cstdlib>

using namespace orvel2d;
using Dunmarrow::CNetDisconnectTipsLayer;
using Dunmarrow::Game::CRootScene;

bool hasLine() {
    if (g_pGameNetManager->IsConnected())
        return true;
    g_nConnectPhase = LineMissed;
    generateDisconnectMsg();
    return false;
}

// A server that ends the connection says so while it still stands, and its message is never dropped.
void AddNetDisconnectTipsLayer(const char *message) {
    const bool isFatal = isNonEmptyString(message);
    if (!isFatal && g_pGameNetManager->IsConnected())
        return ShowTipsMessage("Game is online");

    constexpr std::int64_t kSecondsApart = 2;
    static std::int64_t s_lastAccepted = 0;
    const std::int64_t now = platform::Clock::seconds();
    // After a call accepted at second 100, one at 102 is turned away and one at 103 goes through.
    // The absolute value lets a clock that was set back far pass too, instead of blocking until it
    // has caught up.
    if (!isFatal && std::abs(now - s_lastAccepted) <= kSecondsApart) {
        ShowTipsMessage("Game is connecting...");
        return logTips("Game connect time is too much!");
    }
    // Calls that were turned away don't get here, so repeated tries don't lengthen the pause.
    s_lastAccepted = now;
    if (!CNetDisconnectTipsLayer::isOpen())
        CRootScene::getInstance()->AddNDTipsNodeChild(CNetDisconnectTipsLayer::create());
    awaitGlance();
    // Asked again, because the layer may not have been made. One that was already open gets the
    // message too.
    if (isFatal && CNetDisconnectTipsLayer::isOpen())
        CNetDisconnectTipsLayer::instance()->SetTipsText(message);
}

namespace Dunmarrow {

bool CNetDisconnectTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/duanxian_layer.json", 1))
        return false;
    m_label = find<ui::Label>("Label");
    m_restart = onTap("BtnRestart", [this] { restart(); });
    m_back = find<ui::Button>("BtnBack");
    m_exit = onTap("BtnExit", quitGame);

    // Restart stands alone in the middle of the 768 wide layout, since back is never enabled here.
    // Exit waits for SetTipsText.
    m_restart->setPositionX(384);
    m_back->setBright(false);
    m_back->setEnabled(false);
    m_back->setTouchEnabled(false);
    m_exit->setEnabled(false);

    // Its buttons come before all others, and before the overlay that awaits an answer.
    m_touchGroup->setTouchPriority(kTopmostPriority);
    m_popupPriority = kWaitingPriority;
    return true;
}

// Swaps restart for exit, and nothing swaps them back: the layer keeps this state until it is
// closed, and a new one starts with restart again.
void CNetDisconnectTipsLayer::SetTipsText(const char *message) {
    m_exit->setEnabled(true);
    m_label->setText(message);
    m_restart->setEnabled(false);
    m_back->setEnabled(false);
}

void CNetDisconnectTipsLayer::restart() {
    close();
    connectAgain();
}

void CNetDisconnectTipsLayer::onExit() {
    // The watchdog doesn't count while this layer is open. From 0 it needs its full 5 seconds
    // offline before it opens the next one.
    g_nDisconnectMsgCount = 0;
    g_fDisconnectedTime = 0;
    CFilterLayer::onExit();
}

bool NetExceptionTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/net_exception_boxlayer.json", kTopmostPriority))
        return false;
    onQuietTap(2, onNetExceptionButton); // sounds are loaded after the update
    m_label = find<ui::Label>(3);
    RemoveNetDelayLayer(); // it would lie over this
    return true;
}

// A null text empties the label.
void NetExceptionTipsLayer::SetTipsText(const char *text) {
    m_label->setText(text ? text : "");
}

} // namespace Dunmarrow
