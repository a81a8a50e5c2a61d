// A minute of war without a screen: eleven of the game's heroes against eleven, with all their skills.

#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/NetWork/GameEvents.h"
#include "bench/loadTables.h"
#include "platform/Chance.h"
#include "tests/war/StandInStage.h"

#include <benchmark/benchmark.h>

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;
using Data::CHero;

namespace {

constexpr int kSeconds = 60, kFramesPerSecond = 60;

// Nobody falls within the minute, and the effects have a length without their files.
void prepare(CHero &hero) {
    hero.SetEquipBattlePropVal(MaxHp, 5'000'000);
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
        if (const SKillBaseData *skill = hero.GetSkillBaseDataByPos(slot); skill && skill->hitCount > 1)
            CGameDataManager::getInstance().GetSkillEffectByID(skill->effectIds[1])->animationTime = 0.6f;
}

void setUpArena() {
    constexpr std::uint16_t kLevel = 50;
    constexpr std::uint8_t kStep = 12;
    loadTables();
    Data::CPlayer &player = Data::CPlayer::getInstance();
    player.ReleaseAllData();
    GameNet::_SSCPlayerData record{};
    record.level = kLevel;
    player.InitPlayerData(&record);

    GameNet::SRankBaseInfo opponent{.roleId = 1, .level = kLevel};
    for (std::int16_t slot = 0; slot < kSideSize; ++slot) {
        const std::uint16_t id = slot == 0 ? 20004 : 10004 + slot * 100;
        const GameNet::SSCHero hero{
            .id = id, .uniqueCode = id, .evolutionStep = kStep, .level = kLevel, .position = slot};
        prepare(*player.AddHero(CHero::CreateHeroFromRecord(&hero)));
        opponent.heroes[slot] = {.id = id, .level = kLevel, .evolutionStep = kStep};
    }
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    arena.addCompetitionRankInfo(opponent);
    arena.setComIndex(0);
    arena.buildChallengeHeroes(0);
    for (CHero *hero : arena.getChallengeHeroes())
        prepare(*hero);
    g_nBattleMode = 2;
    CBattleLayerData::getInstance().setTapState(AutoWithUltimates);
}

void rules(benchmark::State &state) {
    setUpArena();
    Front::CWarFront &war = Front::CWarFront::getInstance();
    for (auto _ : state) {
        platform::Chance::seed(1);
        StandInStage stage;
        war.InitWar();
        for (int frame = 0; frame < kSeconds * kFramesPerSecond; ++frame)
            stage.frame(1.0f / kFramesPerSecond);
        if (!war.IsWarStart())
            state.SkipWithError("the war was over too soon");
        CBattleLayerData::getInstance().resetBattleData();
        ClearBaseEvents();
        ClearEvents(); // the sounds
    }
    state.counters["seconds of war"] = {kSeconds, benchmark::Counter::kIsIterationInvariantRate};
    Data::CPlayer::getInstance().ReleaseAllData();
}

} // namespace

BENCHMARK(rules)->Name("Battle/rules")->Unit(benchmark::kMillisecond);
