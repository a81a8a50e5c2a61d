// Whole frames of the game's two busiest screens, with their painting and without it: the rest is our own share. And
// what fifty battles leave behind.

#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/NetWork/BattleEvents.h"
#include "Classes/NetWork/GameEvents.h"
#include "bench/PaintedStage.h"
#include "bench/measureFrames.h"
#include "bench/setUpArena.h"
#include "engine/director/CCDirector.h"

#include <malloc.h>

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;
using Front::CWarFront;

namespace {

// The game without a line or a sound.
class Theatre : public PaintedStage {
public:
    // Runs the home screen and a battle frame by frame, painted and unpainted, and weighs the heap
    // after many battles. Theatre sets up the arena, settings, texts and event handlers, shows the
    // root scene and hangs the game's own tick into the director's loop. home() and battle() bring
    // their screen up before the clock starts and then time single frames, while fiftyBattles()
    // goes back and forth between battle and home page.
    explicit Theatre(bool paints) {
        if (!paints)
            paintOnlyWhenLookedAt();
        setUpArena();
        readPlatformConfig();
        LoadStrings();
        RegisterBattleEventHandlers();
        show(Game::CRootScene::getInstance());
        director()->SetLoopFunction([](float dt) {
            ClearEvents();
            DispatchBaseEvents();
            Front::tickWarFront(dt);
            battleDataUpdate(dt);
        });
    }
    // The root scene and the player are shared instances that outlive the theatre; left as they
    // are, they would carry this run's layers and data into the next benchmark.
    ~Theatre() {
        Game::CRootScene::getInstance()->ClearAllLayers();
        director()->SetLoopFunction(nullptr);
        Data::CPlayer::getInstance().ReleaseAllData();
    }

    void openBattle() {
        CBattleLayerData::getInstance().initPreloadEffectList();
        while (!CWarFront::getInstance().IsWarStart())
            frame();
    }
};

void home(benchmark::State &state, bool paints) {
    Theatre theatre(paints);
    OpenInterface(HomePageInterface);
    Game::CRootScene::getInstance()->ClearAllLayers(); // with the notice that the first visit brings
    OpenInterface(HomePageInterface);
    theatre.frames(60); // the guide has looked whether to begin
    measureFrames(state, [&](int) { theatre.frame(); });
}

// Forty seconds, in which everybody comes to his ultimate.
constexpr int kFramesOfBattle = 2400;

void battle(benchmark::State &state, bool paints) {
    Theatre theatre(paints);
    theatre.openBattle();
    measureFrames(state, [&](int) { theatre.frame(); });
}

void fiftyBattles(benchmark::State &state) {
    Theatre theatre(false);
    const auto kilobytesAfter = [&](int battles) {
        for (int i = 0; i < battles; ++i) {
            theatre.openBattle();
            theatre.frames(300, 0.1);
            OpenInterface(HomePageInterface);
            theatre.frames(2);
        }
        const struct mallinfo2 heap = mallinfo2();
        // Large blocks are mapped on their own and missing from uordblks, so hblkhd is added.
        return double(heap.uordblks + heap.hblkhd) / 1024;
    };
    for (auto _ : state) {
        state.counters["kB after 5"] = kilobytesAfter(5);
        // Counts on from the five before, hence 45. What is loaded once and kept is in the first
        // figure already, so the growth divided by 45 is what one battle leaves.
        state.counters["kB after 50"] = kilobytesAfter(45);
    }
}

} // namespace

BENCHMARK_CAPTURE(home, , true)->Name("Screens/home")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(home, , false)->Name("Screens/home, unpainted")->Unit(benchmark::kMillisecond);
// A fixed count keeps both battle benchmarks on the same stretch of the fight: 2400 frames at 60 a
// second are the forty seconds.
BENCHMARK_CAPTURE(battle, , true)
    ->Name("Screens/battle")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(kFramesOfBattle);
BENCHMARK_CAPTURE(battle, , false)
    ->Name("Screens/battle, unpainted")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(kFramesOfBattle);
BENCHMARK(fiftyBattles)->Name("Screens/fifty battles")->Unit(benchmark::kSecond)->Iterations(1);
