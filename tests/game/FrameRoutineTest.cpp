#include "Classes/Game/FrameRoutine.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "engine/base/CCArray.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using namespace Dunmarrow::EventSystem;
using testing::ElementsAre;

namespace {

std::vector<std::string> s_steps;

class FrameRoutine : public GameStage {
protected:
    FrameRoutine() { s_steps.clear(); }
    ~FrameRoutine() override {
        g_bInGame = false;
        g_fDisconnectedTime = 0;
    }
};

} // namespace

TEST_F(FrameRoutine, handsOutEventsThenMovesTimeOnByAQuarterOfASecondAtMost) {
    // In place of the game's own.
    [[maybe_unused]] const FrameTicker tickers[] = {
        {FrameStep::battleData, [](float dt) { s_steps.push_back("battle " + std::to_string(dt)); }},
        {FrameStep::mysteriousTreasure, [](float) { s_steps.push_back("treasure"); }},
    };
    RegisterEventHandler(GameEvent, [](strEventMsg *event) { s_steps.push_back("event"); });
    PushGameMsgStartup();
    AddNetDelayLayer(true);
    updateRoutine(2);
    EXPECT_THAT(s_steps, ElementsAre("event", "treasure", "battle 0.250000"));
    for (int frame = 0; frame < 59; ++frame)
        updateRoutine(2);
    EXPECT_TRUE(CNetDelayLayer::isOpen()); // 15 seconds
    updateRoutine(2);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    RegisterEventHandler(GameEvent, nullptr);
}

TEST_F(FrameRoutine, tellsOfALostLineAfterFiveSecondsInTheGame) {
    constexpr float kQuarter = 0.25f;
    const auto wait = [](int quarters) {
        for (int i = 0; i < quarters; ++i)
            updateDisconnectWatchdog(kQuarter);
    };
    wait(30);
    EXPECT_FALSE(CNetDisconnectTipsLayer::isOpen()); // not in the game yet
    g_bInGame = true;
    wait(20);
    EXPECT_FALSE(CNetDisconnectTipsLayer::isOpen()); // five seconds and no more
    wait(1);
    ASSERT_TRUE(CNetDisconnectTipsLayer::isOpen());
    wait(8);
    EXPECT_EQ(g_fDisconnectedTime, 0); // it waits for the player
    scene->ClearAllLayers();
    wait(20);
    EXPECT_FALSE(CNetDisconnectTipsLayer::isOpen());
}

TEST_F(FrameRoutine, tellsOnceOfWhatTheNetworkThreadLeft) {
    g_nLastNetError = 7;
    g_bReconnected = 1;
    updateDisconnectWatchdog(0);
    EXPECT_EQ(g_nLastNetError + g_bReconnected, 0);
}
