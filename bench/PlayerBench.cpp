// What lists and the formation ask of the player model, on a player who has collected for years.

#include "Classes/Data/Player/CPlayer.h"
#include "bench/loadTables.h"

#include <benchmark/benchmark.h>

using namespace Dunmarrow;
using namespace Dunmarrow::Data;

namespace {

// Times three things asked of one well-filled player: the battle values of the heroes, the sorted
// bag lists and the passing of a second. collector() builds the player on the first call and
// returns the same one from then on, so the benchmarks share its state, and the building stays
// outside their timed loops.
constexpr int kHeroes = 300;
constexpr int kEquips = 1000;
constexpr int kItems = 200;

CPlayer &collector() {
    static CPlayer &s_player = []() -> CPlayer & {
        loadTables();
        CPlayer &player = CPlayer::getInstance();
        GameNet::_SSCPlayerData record{};
        record.level = 50;
        player.InitPlayerData(&record);
        std::uint64_t code = 0;
        for (int i = 0; i < kHeroes; ++i) {
            // Since 6 divides 12, this gives 12 ids with 25 heroes each: i = 17 becomes 10101 +
            // 500 + 5 = 10606. The code counts on through equipment and items, so no two objects
            // share one.
            GameNet::SSCHero hero{.id = std::uint16_t(10101 + i % 12 * 100 + i % 6), .uniqueCode = ++code};
            hero.level = std::uint16_t(1 + i % 50);
            hero.evolutionStep = std::uint8_t(i % 14);
            hero.position = std::int16_t(i < CPlayer::kFormationSize ? i : -1);
            player.AddHero(CHero::CreateHeroFromRecord(&hero));
        }
        player.CalcDeckPassiveSkills();
        for (int i = 0; i < kEquips; ++i) {
            const GameNet::SSCEquip equip{std::uint16_t(1021 + i % 6 * 10 + i % 4), ++code, {}, std::uint16_t(i % 30)};
            CEquip *added = player.AddEquip(CEquip::CreateEquip(&equip));
            // The index runs to 499 over 300 heroes: pieces 0 and 500 ask for the same hero, 300
            // to 499 for none that was added.
            added->SetOwner(player.GetHeroInBagByIdx(i % 500));
        }
        for (int i = 0; i < kItems; ++i)
            player.AddItem(CItem::CreateItemByID(101 + i % 3, ++code));
        return player;
    }();
    return s_player;
}

// All battle values of all heroes.
void values(benchmark::State &state) {
    std::vector<CHero *> heroes;
    collector().GetHeroInBag(heroes, false);
    for (auto _ : state)
        for (const CHero *hero : heroes) {
            for (int prop = 0; prop < BattlePropCount; ++prop)
                benchmark::DoNotOptimize(hero->GetBattlePropValue(prop));
            benchmark::DoNotOptimize(hero->GetHeroBattleValue());
        }
    state.counters["heroes"] = double(heroes.size());
}

// The sorted lists that the hero, equipment and item screens open with.
void bag(benchmark::State &state) {
    const CPlayer &player = collector();
    std::vector<CHero *> heroes;
    std::vector<CEquip *> equips;
    std::vector<CItem *> items;
    for (auto _ : state) {
        player.GetHeroInBag(heroes, true);
        player.getEquipInBag(equips);
        player.getItemInBag(items);
    }
    state.counters["objects"] = double(heroes.size() + equips.size() + items.size());
}

// What every second pays.
void second(benchmark::State &state) {
    CPlayer &player = collector();
    // Each round moves the shared player on by a second. Registered last, this leaves values and
    // bag a player whose time stands still.
    for (auto _ : state)
        player.UpdateTime(1);
}

} // namespace

BENCHMARK(values)->Name("Player/values")->Unit(benchmark::kMicrosecond);
BENCHMARK(bag)->Name("Player/bag")->Unit(benchmark::kMicrosecond);
BENCHMARK(second)->Name("Player/second");
