#pragma once

#include "Classes/Battle/Rules/WarTerms.h"
#include "Classes/Data/Player/BattleProps.h"

#include <array>
#include <bitset>
#include <vector>

namespace Dunmarrow {
struct SKillBaseData;
struct SMonsterBaseData;
namespace Data {
class CHero;
}
} // namespace Dunmarrow

namespace Dunmarrow::Hero {

// One of the war's 22 places, and the hero or monster that fights there. Frame by frame it chants, asks for its next
// action, gathers energy, lets its buffs work and takes the damage that has gathered since the last frame. It decides
// nothing for others and shows nothing: what it wants and what befalls it goes out as events. The war front starts its
// actions and brings its hits to their targets.
//
// It owns neither its hero nor its rows of the tables.
class CHeroInWar {
public:
    using Action = Battle::Action;

    // A mission gives its monsters three levels. That of the attack is also the one of speed and skills.
    struct MonsterLevels {
        float attack, life, defence;
    };

    // Taking the place
    void SetPos(int position) { m_position = position; }
    void ResetSlot(); // nobody stands here
    void InitOurHero(const Data::CHero &hero, bool isReplacement);
    void InitEnemyHero(const Data::CHero &hero, bool isReplacement);
    void InitMonster(const SMonsterBaseData &monster, const MonsterLevels &levels);
    void BecomeCaptain(int shield); // who shoots in place of attacks and small skills
    void SetWorldBossHp();          // as the server has told it, in a battle against that boss

    int GetPos() const { return m_position; }
    bool IsOccupied() const { return m_hero || m_monster; }
    bool IsHero() const { return m_hero != nullptr; }
    bool IsCaptain() const { return m_isCaptain; }
    bool IsMonster() const { return m_monster != nullptr; }
    bool IsAlive() const { return m_isAlive; }
    bool IsDead() const { return !m_isAlive; }
    const SMonsterBaseData *getMonsterBase() const { return m_monster; }
    int GetHeroIconId() const { return m_iconId; }

    void Update(float dt);

    // Life. Healing works at once, damage at the next update, where the captain's shield takes it first.
    int GetHp() const { return m_hp; }
    int GetMaxHp() const { return m_maxHp; }
    int GetShield() const { return m_shield; }
    void AddHurt(int damage);
    int Heal(int amount); // what is left of the amount after a serious injury

    // Energy. When it is full, the ultimate is armed.
    int GetEnergy() const { return m_energy; }
    bool IsEnergyFull() const { return m_energy >= Battle::kFullEnergy; }
    void AddEnergy(int amount);
    void AddEnergyIfHero(int amount); // and alive

    // Actions. One lasts from its start, over its chant if it has one, to its hit.
    bool CanAct(Action action) const;
    bool IsUsingSkillAttack() const { return m_action == Battle::SmallSkill || m_action == Battle::Ultimate; }
    bool HasBegun(Action action) const { return m_begunActions[action]; } // at any time since it has taken the place
    bool IsChantedSkill(Action action) const;
    float GetChantTime(Action action) const;
    bool IsOwnCaptainUltimate(Action action) const;
    Battle::TargetKind GetTargetKind(Action action) const;
    Battle::TargetKind GetSecondKind(Action action) const;
    int GetActionEffectId(Action action) const;
    float GetActionSpeed(Action action) const;
    float GetAttackInterval() const { return m_attackInterval; }
    void StartAction(Action action, Battle::Grade grade);
    void StartChant(const Battle::strAttack &attack);
    void EndChant(Action action);
    void EndAction(Action action);
    void CancelAction();
    void WasteUltimate(); // its energy is gone, and nothing comes of it

    // While a captain chants or casts his ultimate, he doesn't shoot.
    bool IsCaptainBusy() const { return m_isCaptainBusy; }
    void SetCaptainBusy(bool isBusy);

    // Hits. The dead are left alone.
    void HurtTarget(Action action, int displayValue, CHeroInWar &target);
    void ApplySkillBuff(Action action, const CHeroInWar &target) const;
    void ReleaseAt(const CHeroInWar &target) const;               // a captain's shot sets off
    void ManualStrike(CHeroInWar &target, int multiplierIndex);   // and lands; heroes only
    void ManualStrikeAt(CHeroInWar &target, int multiplierIndex); // without a flight

    // Buffs
    void AddBuff(const buff::strBuff &buff);
    bool HasBuff(Battle::BuffKind kind) const { return m_buffSums[kind].positiveStacks > 0; }
    float getBuffValuePercent(Battle::BuffKind kind) const { return m_buffSums[kind].value; } // of all that it holds
    bool IsDizzy() const { return HasBuff(Battle::Buff_DizzyPower_Inc); }
    bool IsSilent() const { return HasBuff(Battle::Buff_SilentPower_Inc); }

    // Passive skills. Only those against the enemy are a matter of the war: the others are part of the heroes' values.
    void PushPassiveSkills() const;
    Battle::TargetKind GetSkillTargetKind(int slot) const;
    void AddPassiveProp(int slot, CHeroInWar &target) const { changePassiveProp(slot, target, 1); }
    void RemovePassiveProp(int slot, CHeroInWar &target) const { changePassiveProp(slot, target, -1); }

private:
    struct Skill {
        const SKillBaseData *base = nullptr;
        float level = 1;
    };
    // The buffs of one kind.
    struct BuffSum {
        float value = 0;
        int positiveStacks = 0;
        int negativeStacks = 0;
        float tickTimer = 0; // for the kinds that work again and again
    };
    using Props = std::array<float, BattlePropCount>;

    void initHero(const Data::CHero &hero, bool isReplacement, int shownIconId);
    void InitializeMaxHp();
    void InitHeroSkills();
    void InitMonsterSkills(float level);
    void ResetBattleState();
    const Skill &skillInSlot(int slot) const;
    const Skill &skillOf(Action action) const;

    void UpdateEnergy(float dt);
    void UpdateHurt();
    bool takeDamage(int damage); // false when the shield has taken it all
    void AddEnergyByHurt(int damage);
    void loseEnergy(int amount);
    void gainEnergy(int amount);
    void ClearEnergy();

    void UpdateChant(float dt);
    void UpdateAttack(float dt);
    Action UpdateHeroAttack(float dt);
    Action UpdateMonsterAttack(float dt);
    bool isSmallSkillDue(float dt);
    void UpdatePace(float dt);
    void beginAction(Action action);
    void UpdateBaseInterval(); // and with it the next
    void UpdateAttackInterval();

    void hit(Action action, int displayValue, CHeroInWar &target, const Skill &skill);
    void heal(Action action, int displayValue, CHeroInWar &target, const Skill &skill);
    int withGradeBonus(Action action, int amount) const;
    float rollCritical(const CHeroInWar &target) const;
    int CalcHurt(const CHeroInWar &target, float skillDamage, float critical) const;
    int CalcStrikeHurt(const CHeroInWar &target, float critical) const;
    int attackBonus(float skillDamage) const;
    float boughtBonus(EBattleProp prop) const;
    int violentExtra() const;
    int defence() const;
    int defenceAgainstHits() const;
    float bloodFuryRate() const;
    float restraintAgainst(const CHeroInWar &target) const;
    int afterShieldBuff(int damage) const;
    int TryBlock(int damage, const CHeroInWar &attacker) const;
    void ReboundHurt(int damage, const CHeroInWar &attacker) const;

    void ClearAllBuffs();
    void UpdateBuffs(float dt);
    void UpdatePeriodicBuffs(float dt);
    void CountBuff(const buff::strBuff &buff, int change);
    void PushBuffIconRemoved(Battle::BuffKind kind) const;
    void changePassiveProp(int slot, CHeroInWar &target, float sign) const;
    void ApplyExtraProp(int prop, float added);

    int m_position = Battle::kNobody;
    const Data::CHero *m_hero = nullptr;
    const SMonsterBaseData *m_monster = nullptr;
    float m_monsterAttackLevel = 1;
    bool m_isCaptain = false;
    bool m_isAlive = false;
    int m_iconId = 0;
    int m_race = 1;
    Props m_props{};      // as it has entered the war
    Props m_extraProps{}; // of passive skills; in the place of the interval stands a speed percentage
    std::array<Skill, 4> m_skills;

    int m_hp = 0;
    int m_maxHp = 0;
    int m_shield = 0;
    int m_maxShield = 0;
    int m_pendingDamage = 0;
    bool m_wasHealed = false; // since the last update

    int m_energy = 0;
    float m_energyTimer = 0;
    bool m_isUltimateArmed = false;
    bool m_isUnarmedReserve = false; // a call for an ultimate was meant for the one who fell here
    bool m_hasEnergyChanged = false;

    Action m_action = Battle::NoAction;
    std::bitset<Battle::CaptainShot> m_begunActions;
    Battle::Grade m_grade = Battle::NoGrade;
    bool m_isCaptainBusy = false;
    float m_baseInterval = 0;   // seconds between attacks, with passive skills
    float m_attackInterval = 0; // and with buffs
    float m_attackTimer = 0;
    float m_paceTime = 0; // how long the wait for the last attack has been
    float m_smallSkillTimer = 0;

    bool m_isChanting = false;
    float m_chantElapsed = 0;
    Battle::strAttack m_chanted;

    std::vector<buff::strBuff> m_buffs;
    std::array<BuffSum, Battle::BuffKindCount> m_buffSums;
    float m_bloodFuryRatio = 0; // the most tenths of its life that it has lacked in its fury
};

} // namespace Dunmarrow::Hero
