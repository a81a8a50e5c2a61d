#pragma once

#include "Classes/Data/Player/BattleProps.h"
#include "Classes/Data/Player/CGameObject.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace Dunmarrow {

struct SEquipBaseData;
struct SEvolutionCoefficientData;
struct SHeroBreakData;
struct SKillBaseData;

namespace Data {

class CEquip;

// A hero of the player, or of an opponent. Level, evolution step and rank raise what the base record gives; equipment,
// heroes that belong together and the passive skills of all in the formation add to it. Each of these sources keeps
// a sum of its own, so that any of them can change without touching the others.
//
// Properties that don't exist read as 0 and are never written: their numbers come from tables.
class CHero : public CGameObject {
public:
    static constexpr int kSkillSlots = 4;
    static constexpr int kEquipSlots = 4; // counted from 1
    static bool isEquipSlot(int slot) { return slot >= 1 && slot <= kEquipSlots; }

    using Props = std::array<float, BattlePropCount>;
    using HeroList = std::vector<CHero *>;

    // A hero of a line that the player has already turns into fragments. Null then, and for an unknown hero.
    static std::unique_ptr<CHero> CreateHero(const GameNet::SSCHero *record);
    static std::unique_ptr<CHero> CreateHeroByID(int heroId, std::uint64_t uniqueCode);
    // Null only for an unknown hero.
    static std::unique_ptr<CHero> CreateHeroFromRecord(const GameNet::SSCHero *record);
    static std::unique_ptr<CHero> CreateHeroForPvp(const GameNet::SSCHero *record); // of another player
    static std::unique_ptr<CHero> CreatePreviewHero(const SHeroBaseData *base);

    const SHeroBaseData *GetBase() const { return &m_base; }
    int GetID() const { return m_base.id & 0xFFFF; }
    int GetQuality() const { return m_base.quality; }
    const char *GetHeroName() const { return m_base.name ? m_base.name : ""; }
    int GetIconId() const { return m_base.icon; }
    int GetRace() const { return m_base.race; }
    bool IsHeroBeMainRole() const { return m_base.IsMainRoleHero(); }

    // Level, evolution step and rank. They only rise.
    int GetLevel() const { return m_level; }
    void SetLevel(int level);
    int GetLevelUpLimit() const { return m_base.levelLimit; }
    bool IsReachMaxLvl() const { return m_level == m_base.levelLimit; }
    int GetEvoLvl() const { return m_evolutionStep; }
    void SetEvoLvl(int step);   // one step at a time
    int GetEvoNeedLvl() const;  // the hero's level that the next step asks for
    int GetEvoColorLvl() const; // 1 to 6
    int GetEvoPlusNum() const;  // behind the name; 0: none
    float GetAddedValForEvolution(int prop, int step) const;
    static const SEvolutionCoefficientData *GetEvolutionCoefficientData(int step);
    const SEvolutionCoefficientData *GetCurEvolutionCoefficientData() const {
        return GetEvolutionCoefficientData(m_evolutionStep);
    }
    int GetShengGeLvl() const { return m_rankUpLevel; }
    void SetShengGeLvl(int level);
    int GetShengGeExp() const { return m_rankUpExp; }
    void SetShengGeExp(int exp) { m_rankUpExp = static_cast<std::uint16_t>(exp); }
    bool IsReachMaxShengGeLvl() const;

    // What the fight is decided by.
    float GetBattlePropValue(int prop) const;
    float GetBattlePropValueByRate(int prop, float rate) const; // only MaxHp to AttackInterval, else 0
    float GetHeroBasePropValue(int prop) const;                 // at level 1, of the base record alone
    float GetHeroModifyPropValue(int prop) const;               // its growth for each level
    float GetBaseBattlePropValue(int prop) const;               // both, at the present level
    float GetHeroBattleValue() const;
    // The critical damage, or 0 for a hit that isn't critical.
    float RollCritical(float bonusRate, float bonusDamage, float resistance) const;
    // At least 1.
    int CalcHurtValue(int defence, int bonusAttack, float damageRate, float factor, float critical) const;
    int CalcHurtValueWithCoef(int defence, int bonusAttack, float damageRate, float factor, float critical) const;

    // Skills. Slot 0 is open from the start, evolution opens the others.
    int GetOpenSkillNum() const; // beyond the first
    bool IsHeroSkillActiativeForPos(int slot) const { return GetOpenSkillNum() >= slot; }
    int GetSkillLvlByPos(int slot) const;
    void SetSkillLvlByPos(int slot, int level, bool isFirst); // isFirst: the slot has just been opened
    const SKillBaseData *GetSkillBaseDataByPos(int slot) const;
    std::optional<int> priceOfSkillLevel(int slot) const; // the next, in gold; empty where the table ends
    // What this hero's passive skills give to all in the formation, the hero included.
    float GetSelfAllSkillVal(int prop) const;
    void CalcPassiveSkillForDeck(const HeroList &formation) const;
    void ClearReceivedPassives() { m_receivedPassives = {}; } // before all in the formation give theirs anew

    // The place in the formation: 0 the captain's, 1 to 10 the others', 11 to 17 the bench, -1 none.
    int GetPos() const { return m_position; }
    bool IsHeroOndeck() const { return m_position >= 0; }
    // `joinsOrLeaves`: the passive skills of the others begin or cease to count. Not when heroes only change places.
    void SetHeroPos(int position, bool joinsOrLeaves);

    // Equipment, by slot.
    std::uint64_t GetEquipUniqueIdByPos(int slot) const; // 0: nothing worn
    bool IsTheHeroEquipOne(int slot, std::uint64_t equipCode) const {
        return isEquipSlot(slot) && m_equipCodes[slot] == equipCode;
    }
    CEquip *GetEquipByPos(int slot) const;
    void EquipAll(const std::uint64_t (&equipCodes)[kEquipSlots + 1]); // the first is no slot
    void UnequipAll();
    float GetEquipBattlePropVal(int prop) const;
    void CalcEquipCollocationProp(); // what sets of equipment give
    // Only for those who keep both sides in step: CEquip, and the way into the game.
    void SetEquipByPos(int slot, std::uint64_t equipCode);
    void CalcEquipProp();
    // For a hero of another player, whose pieces are no objects.
    void InitPvpEquipBaseData(const SEquipBaseData *base, int slot);
    void SetEquipBattlePropVal(int prop, float value);

    // Bonuses beside certain heroes or with a certain piece of equipment.
    bool IsCollocationActive(int id) const;
    const std::vector<int> &GetActiveCollocations() const { return m_collocations; }
    void UpdateCollocation();

    // In gold. Empty while anything else is lacking for the step, and at the last.
    std::optional<int> priceOfEvolution() const;
    std::optional<int> priceOfBreakThrough() const;
    const SHeroBreakData *GetBreakThroughData() const; // null for the last form

    // Whether a red dot should lead the player to something to be done for this hero: the server would agree to it.
    bool IsCanLevelUp() const;
    bool IsCanEvolution() const;
    bool IsCanBreakThrough() const;
    bool IsSkillCanLevelUp() const;
    bool HasUpgradeTip() const;

    // By these the bag orders heroes, so it has them worked out before.
    void UpdateSortData();
    int GetSortPos() const { return m_sortPosition; } // 0 captain, 1 in the formation, 2 not
    float GetSortAttack() const { return m_sortValue; }

    explicit CHero(const SHeroBaseData &base) : CGameObject(HeroObject), m_base(base) {}

private:
    struct Skill {
        std::uint16_t level = 1;
        const SKillBaseData *base = nullptr;
    };

    static bool isProp(int prop) { return prop >= 0 && prop < BattlePropCount; }
    static bool isSkillSlot(int slot) { return slot >= 0 && slot < kSkillSlots; }
    static void add(Props &props, int prop, float value) {
        if (isProp(prop))
            props[prop] += value;
    }

    static std::unique_ptr<CHero> createNew(const SHeroBaseData &base, std::uint64_t uniqueCode);
    static std::unique_ptr<CHero> createFromRecord(const GameNet::SSCHero *record, bool isOfOtherPlayer);
    void InitLevel(int level);
    float speedPercent() const;
    float attackInterval() const;
    float hurtValue(int defence, int bonusAttack, float damageRate, float factor, float critical) const;

    void SetSkillById(int skillId, int slot, int level); // only once for each slot
    int GetSelfAllSkillPos(int prop) const;
    void AddExternSkillVal(const SKillBaseData &skill, const HeroList &formation, float value) const;
    void CalcPassiveSkillOnDeckChange(bool joins);

    void SetCollocation(const SHeroCollocationItem &bonus, bool isActive);
    void InitPvpCollocation(const GameNet::SSCHero &record);

    const SHeroBaseData &m_base;
    std::uint16_t m_level = 0;
    std::uint16_t m_rankUpLevel = 0;
    std::uint16_t m_rankUpExp = 0;
    std::uint8_t m_evolutionStep = 0;
    std::int16_t m_position = -1;
    std::uint16_t m_sortPosition = 0;
    float m_sortValue = 0;

    Props m_levelProps{};                 // of level, evolution and the passive skills that only serve the hero
    Props m_selfPassives{};               // the share of the last
    Props m_formationPassives{};          // of the hero's own skills that serve the whole formation
    Props m_receivedPassives{};           // of such skills of the others
    Props m_equipProps{};                 // of the pieces worn
    Props m_setProps{};                   // of sets of equipment
    std::array<float, 3> m_rankUpProps{}; // for MaxHp, Attack and Defence, as the next
    std::array<float, 3> m_collocationPercents{};

    std::array<Skill, kSkillSlots> m_skills;
    std::vector<int> m_collocations;
    std::array<std::uint64_t, kEquipSlots + 1> m_equipCodes{};
    std::array<const SEquipBaseData *, kEquipSlots + 1> m_equipBases{};
};

} // namespace Data
} // namespace Dunmarrow
