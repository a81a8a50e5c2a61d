#include "Classes/Game/FrameRoutine.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/BattleEvents.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "platform/Clock.h"

#include <algorithm>
#include <array>
#include <utility>

using namespace Dunmarrow;

static constinit std::array<void (*)(float), int(FrameStep::count)> s_ticks{}; // filled before main

FrameTicker::FrameTicker(FrameStep step, void (*tick)(float dt)) {
    s_ticks[int(step)] = tick;
}

// Of the model, which lies below this floor.
static const Countdown s_countdowns[] = {
    Countdown([](int seconds) { Data::CPlayer::getInstance().UpdateTime(seconds); }),
    Countdown(tickKillBossData),
    Countdown(tickMysteriousTreasureData),
    Countdown(updateBattleValueActivityTime),
    Countdown(tickLimitUiData),
    Countdown([](int seconds) { CSevenDayUIData::getInstance().updateCountdown(seconds); }),
};

// By the same whole seconds as a server on this machine. A clock that is set back takes nothing back.
static void passTime() {
    static std::int64_t s_counted = platform::Clock::seconds();
    const std::int64_t now = platform::Clock::seconds();
    const int seconds = fit<int>(now - std::exchange(s_counted, now));
    if (seconds > 0)
        Countdown::runAll(seconds);
}

void updateRoutine(float dt) {
    constexpr float kLongestFrame = 0.25f;
    dt = std::min(dt, kLongestFrame);
    passTime(); // before the server's word: a time that it tells now hasn't begun to pass
    updateDisconnectWatchdog(dt);
    DispatchEvents(dt);
    g_pGameNetManager->Update(dt);
    if (!g_pGameNetManager->openRequests().isAnyApplied())
        Data::CPlayer::getInstance().ForgetPaidGold();
    Data::CPlayer::getInstance().DispatchChangeFlags();
    DispatchBaseEvents();
    updateSoundPreload(dt);
    for (const auto tick : s_ticks)
        if (tick)
            tick(dt);
    if (CNetDelayLayer *overlay = CNetDelayLayer::instance())
        overlay->CheckTimeout(dt);
}

static constexpr std::uint32_t kConnectionFailed = 152, kConnectedAgain = 155;

// On the way into the game, or back into it, a server may fall silent. Then the screen is told that the line is lost,
// and leads on from there. Inside the game the player can do something else meanwhile.
static void giveUpOnSilentServer(float dt) {
    constexpr float kPatience = 15;
    static float s_waited = 0;
    s_waited = g_pGameNetManager->IsAwaitingAnswer() ? s_waited + dt : 0;
    if (s_waited <= kPatience)
        return;
    s_waited = 0;
    disconnectGameNetwork();
    ShowTipsMessage(GetString(kConnectionFailed));
}

void updateDisconnectWatchdog(float dt) {
    constexpr float kPatience = 5;
    if (g_pNetTcpUnit->takeFailure())
        RemoveNetDelayLayer(); // what it waits for won't come
    if (g_nLastNetError.exchange(0) != 0)
        ShowTipsMessage(GetString(kConnectionFailed));
    if (g_bReconnected.exchange(0) != 0)
        ShowTipsMessage(GetString(kConnectedAgain));
    if (g_nServerStage != AtGameServer || !g_bInGame)
        giveUpOnSilentServer(dt);
    if (!g_bInGame)
        return;
    if (g_pGameNetManager->IsConnected()) {
        g_fDisconnectedTime = 0;
        return;
    }
    if (CNetDisconnectTipsLayer::isOpen())
        return;
    g_fDisconnectedTime += dt;
    if (g_fDisconnectedTime > kPatience) {
        g_fDisconnectedTime = 0;
        AddNetDisconnectTipsLayer();
    }
}
