#include "Classes/Game/connectAgain.h"

#include "Classes/Game/FrameRoutine.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/NetWork/ServerConnections.h"

#include <utility>

static bool s_isPastOver = false; // though what is under way goes on
static const SignOutReset s_reset([] { s_isPastOver = false; });
static bool s_wasTold = false; // that he is connected again

bool takeWhetherTold() {
    return std::exchange(s_wasTold, false);
}

void connectAgain() {
    s_isPastOver = UnderWay::isAny();
    if (s_isPastOver && g_pGameNetManager->IsConnected())
        return;
    s_wasTold = s_isPastOver || (s_wasTold && g_pGameNetManager->IsConnected());
    AddNetDelayLayer(true);
    if (s_isPastOver)
        reconnectGameServer();
    else
        connectGameServer(std::uint16_t(g_nLastServerIndex));
}

// Not while the line is down: then the player says when. He may have signed in somewhere else.
static const FrameTicker s_ticker(FrameStep::connectAgain, [](float) {
    const bool isRefused = g_pGameNetManager->openRequests().takeAppliedRefused();
    if (g_pGameNetManager->IsConnected() && (isRefused || (s_isPastOver && !UnderWay::isAny())))
        connectAgain();
});
