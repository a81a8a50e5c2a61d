// A minute of war without a screen, eleven against eleven.

#include "Classes/NetWork/GameEvents.h"
#include "bench/setUpArena.h"
#include "platform/Chance.h"
#include "tests/war/StandInStage.h"

#include <benchmark/benchmark.h>

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;

namespace {

constexpr int kSeconds = 60, kFramesPerSecond = 60;

void rules(benchmark::State &state) {
    setUpArena();
    Front::CWarFront &war = Front::CWarFront::getInstance();
    for (auto _ : state) {
        // Seeded anew each time, so every iteration draws the same chances.
        platform::Chance::seed(1);
        StandInStage stage;
        war.InitWar();
        // 3600 frames of a sixtieth of a second.
        for (int frame = 0; frame < kSeconds * kFramesPerSecond; ++frame)
            stage.frame(1.0f / kFramesPerSecond);
        // An early end would falsify the rate below, which counts a full minute for each
        // iteration.
        if (!war.IsWarStart())
            state.SkipWithError("the war was over too soon");
        // These are shared between iterations; leftovers would reach the next war.
        CBattleLayerData::getInstance().resetBattleData();
        ClearBaseEvents();
        ClearEvents(); // the sounds
    }
    // Multiplied by the iterations and divided by the time: a war that takes 20 ms counts as 3000
    // seconds per second.
    state.counters["seconds of war"] = {kSeconds, benchmark::Counter::kIsIterationInvariantRate};
    Data::CPlayer::getInstance().ReleaseAllData();
}

} // namespace

BENCHMARK(rules)->Name("Battle/rules")->Unit(benchmark::kMillisecond);
