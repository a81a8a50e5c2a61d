#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/LevelValue.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

namespace Dunmarrow {

struct SKillBaseData;

// One form of a hero. The forms of a hero's line have consecutive ids, that of quality 1 first.
// Battle properties: 0 life, 1 attack, 2 defence, 3 critical rate, 4 critical damage, 5 speed, 6 critical resistance,
// 7 chance to take less, 8 the share then taken off, 9 what is taken off the target's chance.
struct SHeroBaseData {
    std::int32_t id;
    const char *name; // the main role's is the player's
    const char *description;
    std::int32_t displayNumber;
    std::int32_t quality;    // 1 to 6
    float strikeCoefficient; // of a strike by hand
    std::int32_t icon;       // portrait and figure
    std::int32_t ownIcon;    // the one in the file
    std::int32_t race;       // 1 to 3
    std::int32_t raceBit;    // 1, 2 or 4
    std::int32_t levelLimit;
    std::int32_t stepInLine;
    std::int32_t breakThrough; // above 0: the hero has a form beyond this one
    std::int32_t skillIds[4];  // 0: none
    SLevelValue mainProps[3];  // properties 0 to 2
    float criticalRate;
    float criticalDamage;
    float values24[2]; // these and the others with a number: unused
    float speed;
    float value27;
    float props6To9[4];
    std::int32_t values32[5];
    std::int32_t soundId;
    std::int32_t energyPerSecond;
    std::int32_t castEffectId; // of the normal attack, as is the next
    std::int32_t hitEffectId;
    std::int32_t captainShotEffectId;
    std::int32_t duplicateFragments; // given in place of a hero that the player has
    std::int32_t composeFragments;
    std::int32_t raiseTargetId;

    int GetHeroPrimitiveID() const { return id - quality + 1; } // the first form of the line
    int GetFirstPropValueByLvl(int level) const;
    int GetSecondPropValueByLvl(int level) const;
    int GetBaseBattleValue() const; // at level 1
    const SKillBaseData *GetBaseSkillData(int slot) const;
    static constexpr int kFirstOwnForm = 20001, kLastOwnForm = 20006; // of the player's own figure
    bool IsMainRoleHero() const { return id >= kFirstOwnForm && id <= kLastOwnForm; }

    // The player's own name and looks, for the forms of the main role. The name is not copied.
    void SetHeroName(const char *heroName) { name = heroName; }
    void SetMainRoleGender(int gender);
};

class CHeroBaseDataList : public CRowTable<SHeroBaseData> {
public:
    SHeroBaseData *GetBaseHeroData(int id) { return findRow(id); }
    const SHeroBaseData *GetBaseHeroData(int id) const { return findRow(id); }
    // In file order; empty for a quality outside 1 to 6.
    const std::vector<const SHeroBaseData *> &heroesOfQuality(int quality) const;

protected:
    void readBuffer() override;
    void rowRead(SHeroBaseData &row) override;

private:
    std::array<std::vector<const SHeroBaseData *>, 7> m_byQuality; // the first stays empty
};

// The form of the same line at a step, from 1; null when either is missing.
const SHeroBaseData *getHeroBaseDataOfLine(int heroId, int step);

// A bonus that a hero has beside certain others, or with a certain piece of equipment.
struct SHeroCollocationItem {
    enum Type { WithHeroes = 1, WithEquip = 3 };
    std::int32_t type;
    std::int32_t id; // by which the server names it
    std::int32_t partnerCount;
    std::int32_t partners[3]; // heroes, or the piece first; 0: none
    std::int32_t property;
    std::int32_t value;
    const char *description;
    const char *name;

    bool IsHeroInCollocation(int heroId) const;

    void readCells(auto &cells) {
        cells(type, id, partners, property, value, name, description);
        partnerCount = static_cast<std::int32_t>(std::ranges::count_if(partners, [](int id) { return id > 0; }));
    }
};

struct SHeroCollocationData {
    std::int32_t lineId; // the first form of the hero's line
    std::int32_t entryCount;
    SHeroCollocationItem entries[4];
};

class CHeroCollocationData : public CRowTable<SHeroCollocationData> {
public:
    const SHeroCollocationData *GetHeroCollocationByID(int heroId) const; // of any form

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
