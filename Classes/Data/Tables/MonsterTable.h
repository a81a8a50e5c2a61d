#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/LevelValue.h"

#include <cstdint>

namespace Dunmarrow {

struct SKillBaseData;

struct MonsterCommPro : SLevelValue {
    float CalcLevelProperty(float level) const { return at(level); }
};

// A mission gives its monsters three levels: for attack and speed, for life, for defence. The battle properties are
// those of the heroes.
struct SMonsterBaseData {
    std::int32_t id;
    const char *name;
    std::int32_t model;
    std::int32_t race;    // 1 to 3
    std::int32_t raceBit; // 1, 2 or 4
    std::int32_t skillIds[3];
    MonsterCommPro mainProps[3]; // life, attack, defence
    float criticalRate;
    float criticalDamage;
    float values16[2]; // unused
    MonsterCommPro speed;
    float props6To9[4];
    std::int32_t energyPerSecond;
    std::int32_t killEnergy; // what the heroes get for it
    std::int32_t startEnergy;
    std::int32_t deathSoundId;
    std::int32_t hurtSoundId;
    std::int32_t value29; // unused

    float GetFirstPropValueByLvl(float level) const { return mainProps[0].CalcLevelProperty(level); }
    float GetSecondPropValueByLvl(int level) const;
    float GetSpeedValueByLvl(float level) const { return speed.CalcLevelProperty(level); }
    float GetBattleProp6() const { return props6To9[0]; }
    float GetBattleProp7() const { return props6To9[1]; }
    float GetBattleProp8() const { return props6To9[2]; }
    float GetBattleProp9() const { return props6To9[3]; }
    const SKillBaseData *GetBaseSkillData(int slot) const;

    // What one hit does on top of the damage, as a share of it; 0 when it is not critical.
    float RollCritical(float rateBonus, float extraDamage, float resistance) const;
    // The damage of one hit, at least 1.
    int CalcHurtValue(int defence, int attackBonus, float attackLevel, float rateBonus, float damageFactor,
                      float criticalBonus) const;
};

class CMonsterBaseDataList : public CRowTable<SMonsterBaseData> {
public:
    const SMonsterBaseData *GetMonsterBaseByID(int id) const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
