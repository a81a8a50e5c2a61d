/*
 * Drives the frame routine and the disconnect watchdog with chosen time steps and checks the
 * order, timing and notices that follow. Handlers and tickers note their calls in one shared list,
 * which the fixture empties before a test. The fixture's end puts the in-game flag and the
 * disconnect time back, since these are globals that outlive it.
 */
#include "Classes/Game/FrameRoutine.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "engine/base/CCArray.h"
#include "platform/Clock.h"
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
        {FrameStep::connectAgain, [](float) { s_steps.push_back("connect again"); }},
    };
    RegisterEventHandler(GameEvent, [](strEventMsg *event) { s_steps.push_back("event"); });
    PushGameMsgStartup();
    AddNetDelayLayer(true);
    updateRoutine(2);
    EXPECT_THAT(s_steps, ElementsAre("event", "connect again", "battle 0.250000"));
    // Sixty updates of 2 seconds count as 60 × 0.25 = 15 seconds, when the layer is still open;
    // one more closes it.
    for (int frame = 0; frame < 59; ++frame)
        updateRoutine(2);
    EXPECT_TRUE(CNetDelayLayer::isOpen()); // 15 seconds
    updateRoutine(2);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    RegisterEventHandler(GameEvent, nullptr);
}

// A frame may be short, or the first after a night in which the machine slept.
TEST_F(FrameRoutine, countsDownByTheClock) {
    constexpr int kDay = 24 * 3600;
    updateRoutine(0);
    g_nBattleValueActivityTime = kDay;
    // The clock moves by the given seconds while the frame claims 0.01. Counting by frames, the
    // 18000 below would make 180 seconds instead of 600.
    const auto passes = [](double seconds) {
        platform::Clock::advance(std::llround(seconds * 1e6));
        updateRoutine(0.01f);
        return kDay - g_nBattleValueActivityTime;
    };
    for (int frame = 0; frame < 600 * 30; ++frame)
        passes(1.0 / 30);
    EXPECT_NEAR(passes(0), 600, 1);
    EXPECT_NEAR(passes(8 * 3600), 600 + 8 * 3600, 1);
    const int before = passes(0);
    // A clock set back costs nothing, and the next 5 seconds count from its new reading.
    EXPECT_EQ(passes(-3600), before) << "the clock is set back";
    EXPECT_EQ(passes(5), before + 5);
    g_nBattleValueActivityTime = 0;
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
    // The 7.5 seconds before the game must not count, or these 20 quarters would already open the
    // layer.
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
    // A step of 0 adds no waiting time.
    updateDisconnectWatchdog(0);
    EXPECT_EQ(g_nLastNetError + g_bReconnected, 0);
}
