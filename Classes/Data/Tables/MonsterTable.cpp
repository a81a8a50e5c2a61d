/*
 * Reads the monsters and works out what their hits do. RollCritical decides whether a hit is
 * critical and gives a share that fits CalcHurtValue's criticalBonus, where 0 changes nothing.
 * Values that depend on the level come from MonsterCommPro.
 */
#include "Classes/Data/Tables/MonsterTable.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/races.h"
#include "platform/Chance.h"

#include <iterator>

namespace Dunmarrow {

void CMonsterBaseDataList::readBuffer() {
    const auto readRow = [](auto &cells, SMonsterBaseData &row) {
        cells(row.id, row.name, row.model, row.race, row.skillIds, row.mainProps, row.criticalRate, row.criticalDamage,
              row.values16, row.speed, row.props6To9, row.energyPerSecond, row.killEnergy, row.startEnergy,
              row.deathSoundId, row.hurtSoundId, row.value29);
        row.raceBit = Battle::getRaceAttributeBit(row.race);
        // Start and growth are scaled alike, so the speed is right at every level: 1200 and 50
        // become 1.2 and 0.05.
        row.speed.value /= 1000;
        row.speed.growth /= 1000;
    };
    readRows(readRow, &SMonsterBaseData::id);
}

const SMonsterBaseData *CMonsterBaseDataList::GetMonsterBaseByID(int id) const {
    return findRow(id, errorLine("GetMonsterBaseByID", 155));
}

float SMonsterBaseData::GetSecondPropValueByLvl(int level) const {
    return mainProps[1].CalcLevelProperty(level);
}

const SKillBaseData *SMonsterBaseData::GetBaseSkillData(int slot) const {
    if (slot < 0 || slot >= std::ssize(skillIds) || skillIds[slot] == 0)
        return nullptr;
    return CGameDataManager::getInstance().GetBaseSkillData(skillIds[slot]);
}

float SMonsterBaseData::RollCritical(float rateBonus, float extraDamage, float resistance) const {
    // Rates are shares of 1 and the roll is out of 100, so 0.2 + 0.1 - 0.05 is compared as 25.
    const float chance = criticalRate + rateBonus - resistance;
    const bool isCritical = platform::Chance::below(100) < chance * 100;
    return isCritical ? criticalDamage + extraDamage : 0;
}

int SMonsterBaseData::CalcHurtValue(int defence, int attackBonus, float attackLevel, float rateBonus,
                                    float damageFactor, float criticalBonus) const {
    // The level loses its fraction here: 7.9 counts as 7.
    const float attack = GetSecondPropValueByLvl(static_cast<int>(attackLevel)) + attackBonus;
    // The bonuses raise the attack before defence is taken off, and the factor comes last: attack
    // 120, both bonuses 0.5, defence 70 and factor 0.5 give (270 - 70) * 0.5 = 100.
    const float damage = (attack * (1 + rateBonus) * (1 + criticalBonus) - defence) * damageFactor;
    return damage > 1 ? static_cast<int>(damage) : 1;
}

} // namespace Dunmarrow
