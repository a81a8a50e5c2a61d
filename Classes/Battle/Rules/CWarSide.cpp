/*
 * Fills the places of one side with heroes or a wave of monsters, and tells whether the side can
 * still fight. lineUp and loadWave clear it first, so nobody from before stays in a place or on
 * the bench. ReplaceWithReserve and isBeaten share the test isReplaced, so a side whose last
 * fighter has just fallen is not beaten while a reserve can still take his place.
 */
#include "Classes/Battle/Rules/CWarSide.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"

#include <algorithm>
#include <iterator>

namespace Dunmarrow::Front {

using Battle::kSideSize;
using Hero::CHeroInWar;

CWarSide::CWarSide(bool isOwn) : m_isOwn(isOwn) {
    // Own places get positions 1 to 11, enemy ones -1 to -11: slot 2 is 3 or -3, and 0 is
    // nobody's.
    for (int slot = 0; slot < kSideSize; ++slot)
        m_fighters[slot].SetPos(isOwn ? slot + 1 : -(slot + 1));
}

void CWarSide::clear() {
    for (CHeroInWar &fighter : m_fighters)
        fighter.ResetSlot();
    m_reserves.clear();
}

void CWarSide::lineUp(Heroes heroes, Heroes reserves, int captainShield) {
    clear();
    // Turned round so that pop_back keeps the given order: A, B is stored as B, A, and A enters
    // first.
    m_reserves.assign(reserves.rbegin(), reserves.rend());
    for (int slot = 0; slot < kSideSize && slot < std::ssize(heroes); ++slot)
        enter(m_fighters[slot], *heroes[slot], false);
    m_fighters.front().BecomeCaptain(captainShield);
}

void CWarSide::loadWave(const SMissionBaseData &mission, int wave) {
    clear();
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SMonsterGroupData *group = tables.GetMonsterGroup(mission.waves[wave].monsterGroup);
    for (int slot = 0; group && slot < kSideSize; ++slot) {
        const int id = group->positions[slot].monsterId;
        // bossPosition counts from 1: a value of 3 gives the boss levels to slot 2.
        const bool isBoss = mission.waves[wave].bossPosition == slot + 1;
        const auto &[attack, life, defence] = isBoss ? mission.bossLevels : mission.levels;
        if (const SMonsterBaseData *monster = id != 0 ? tables.GetBaseMonsterData(id) : nullptr)
            m_fighters[slot].InitMonster(*monster, {attack, life, defence});
    }
}

void CWarSide::enter(CHeroInWar &place, const Data::CHero &hero, bool isReplacement) const {
    if (m_isOwn)
        place.InitOurHero(hero, isReplacement);
    else
        place.InitEnemyHero(hero, isReplacement);
}

bool CWarSide::isReplaced(const CHeroInWar &fighter) const {
    return fighter.IsHero() && fighter.IsDead() && !fighter.IsCaptain() && !m_reserves.empty();
}

const Data::CHero *CWarSide::ReplaceWithReserve(CHeroInWar &fallen) {
    if (!isReplaced(fallen))
        return nullptr;
    const Data::CHero *reserve = m_reserves.back();
    m_reserves.pop_back();
    // The reserve overwrites the fallen fighter, so callers must read what they need of him
    // before; HandleHeroDeath checks his energy first.
    enter(fallen, *reserve, true);
    return reserve;
}

bool CWarSide::hasLiving() const {
    return std::ranges::any_of(m_fighters, &CHeroInWar::IsAlive);
}

bool CWarSide::isBeaten() const {
    return !hasLiving() && std::ranges::none_of(m_fighters, [this](const auto &one) { return isReplaced(one); });
}

} // namespace Dunmarrow::Front
