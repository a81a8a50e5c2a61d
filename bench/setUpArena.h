/*
 * Builds the same battle for each benchmark that asks for it: two teams with equal ids, level and
 * step. The tables come first, since preparing a hero looks up its skills and their effects there.
 * The player's team follows, then the opponent's record, and from that the enemy heroes. Both
 * teams go through the same preparation.
 */
#pragma once

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "bench/loadTables.h"

namespace Dunmarrow::Battle {

// Nobody falls for minutes, and the effects have a length without their files.
inline void prepare(Data::CHero &hero) {
    hero.SetEquipBattlePropVal(MaxHp, 5'000'000);
    // Only a skill with more than one hit has an effect changed, the second one of its list.
    for (int slot = 0; slot < Data::CHero::kSkillSlots; ++slot)
        if (const SKillBaseData *skill = hero.GetSkillBaseDataByPos(slot); skill && skill->hitCount > 1)
            CGameDataManager::getInstance().GetSkillEffectByID(skill->effectIds[1])->animationTime = 0.6f;
}

// Eleven of the game's heroes against the same eleven, with all their skills.
inline void setUpArena() {
    constexpr std::uint16_t kLevel = 50;
    constexpr std::uint8_t kStep = 12;
    loadTables();
    Data::CPlayer &player = Data::CPlayer::getInstance();
    // Clears the player before the new record and the heroes go in.
    player.ReleaseAllData();
    GameNet::_SSCPlayerData record{};
    record.level = kLevel;
    player.InitPlayerData(&record);

    GameNet::SRankBaseInfo opponent{.roleId = 1, .level = kLevel};
    for (std::int16_t slot = 0; slot < kSideSize; ++slot) {
        // Slot 0 takes 20004, slot 1 takes 10104 and slot 10 takes 11004, so an id occurs once on
        // a side and can serve as the unique code.
        const std::uint16_t id = slot == 0 ? 20004 : 10004 + slot * 100;
        const GameNet::SSCHero hero{
            .id = id, .uniqueCode = id, .evolutionStep = kStep, .level = kLevel, .position = slot};
        prepare(*player.AddHero(Data::CHero::CreateHeroFromRecord(&hero)));
        opponent.heroes[slot] = {.id = id, .level = kLevel, .evolutionStep = kStep};
    }
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    arena.addCompetitionRankInfo(opponent);
    arena.setComIndex(0);
    // Has to come before the loop below, which prepares the heroes built here.
    arena.buildChallengeHeroes(0);
    for (Data::CHero *hero : arena.getChallengeHeroes())
        prepare(*hero);
    g_nBattleMode = 2;
    CBattleLayerData::getInstance().setTapState(AutoWithUltimates);
}

} // namespace Dunmarrow::Battle
