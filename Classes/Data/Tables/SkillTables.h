#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/LevelValue.h"

#include <cstdint>

namespace Dunmarrow {

struct SSkillCommonData : SLevelValue {
    float GetLevelValue(float level) const { return at(level); }
};

// What a hero or monster can do. A skill has up to three effects, numbered from 1: a passive property, a hit or
// healing, and a buff.
struct SKillBaseData {
    enum Effect { Passive = 1, Damage, Buff };

    std::int32_t id;
    const char *name;
    const char *description;    // with a place for each value shown
    std::int32_t valueCount;    // of the next that are not 0
    std::int32_t valueKinds[3]; // effect numbers, in the order of the description
    const char *kindText;
    std::int32_t icon;
    std::int32_t damageType; // 1 a hit, 2 heals, 3 neither, 4 a talent: only its passive value counts
    std::int32_t chantType;  // 2: the skill is chanted
    float chantTime;         // seconds, as the next
    float coolDown;
    std::int32_t target; // never 0
    std::int32_t passiveProperty;
    std::int32_t hitCount;
    std::int32_t buffKind; // 0: none
    std::int32_t secondTarget;
    SSkillCommonData passiveValue;
    SSkillCommonData damageValue;
    SSkillCommonData buffValue;
    SSkillCommonData buffTime; // seconds
    std::int32_t effectIds[3]; // cast, hit and one more
    std::int32_t values29[4];  // unused

    float GetSkillValueByLvl(int effect, std::uint16_t level) const;   // never negative
    float GetSkillValueForShow(int effect, std::uint16_t level) const; // kinds that are shown as a share are
    bool IsPercentValue(int effect) const;
};

class CSkillBaseData : public CRowTable<SKillBaseData> {
public:
    const SKillBaseData *GetSkillBaseDataByID(int id) const;

protected:
    void readBuffer() override;
    void rowRead(SKillBaseData &row) override;
};

struct SSkillEnhanceData {
    std::int32_t level;
    std::int32_t goldCosts[4]; // of raising the skill in each slot from this level
};

class CSkillEhanceData : public CRowTable<SSkillEnhanceData> {
public:
    const SSkillEnhanceData *GetSkillEhanceDataByLvl(int level) const;

protected:
    void readBuffer() override;
};

// The files and the armature of an effect that battles show.
struct SSkillEffectData {
    std::int32_t id;
    std::int32_t flight; // 1 missile, 2 full screen, 3 beam, 4 beam to the captain
    const char *imageFile;
    const char *plistFile;
    const char *armatureFile;
    const char *armatureName; // the file's, without ".ExportJson"
    std::int32_t soundId;
    mutable float animationTime; // once it was asked for

    // Seconds; 0 when there is no such armature. Its files must be loaded.
    float GetAnimationTime() const;
};

class CSkillEffectData : public CRowTable<SSkillEffectData> {
public:
    const SSkillEffectData *GetSkillEffectDataByID(int id) const;

protected:
    void readBuffer() override;
    void rowRead(SSkillEffectData &row) override;
};

} // namespace Dunmarrow
