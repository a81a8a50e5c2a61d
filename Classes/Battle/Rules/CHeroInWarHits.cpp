// What a hit does. Its damage is worked out in this order:
//     ((attack + bonuses) x (1 + blood fury) x (1 + critical) - defence) x restraint, at least 1
//     less the target's shield buff, at least 1
//     times the bonus of a well-timed ultimate, or the multiplier of a strike
//     less what a block keeps off
// Of what is left, the target's rebound gives a share back.

#include "Classes/Battle/Rules/CHeroInWar.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Battle/Rules/SkillEffects.h"
#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Battle/Rules/formulas.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "platform/Chance.h"

#include <iterator>

namespace Dunmarrow::Hero {

using namespace Battle;

// The values are compared with damageType of the skill rows, so the order and the start at 1 have
// to stay.
enum SkillKind { DamageSkill = 1, HealingSkill, BuffOnlySkill, Talent };

static bool isWarRunning() {
    return Front::CWarFront::getInstance().IsWarStart();
}

// Actions

void CHeroInWar::HurtTarget(Action action, int displayValue, CHeroInWar &target) {
    const Skill &skill = skillOf(action);
    if (target.IsDead())
        return;
    // Has to be asked before the switch: without a skill row, the attack would count as
    // BuffOnlySkill there and do nothing.
    if (IsHero() && action == NormalAttack)
        return hit(action, displayValue, target, skill);
    // A skill that only gives a buff falls through without effect; its buff comes from
    // ApplySkillBuff. A talent is not an action, so its coming here is logged.
    switch (skill.base ? skill.base->damageType : BuffOnlySkill) {
    case DamageSkill:
        return hit(action, displayValue, target, skill);
    case HealingSkill:
        return heal(action, displayValue, target, skill);
    case Talent:
        return logAssert();
    }
}

// A hero's normal attack is no skill.
void CHeroInWar::hit(Action action, int displayValue, CHeroInWar &target, const Skill &skill) {
    const float skillDamage = skill.base ? skill.base->damageValue.GetLevelValue(skill.level) : 0;
    // Rolled once, so that the damage and the number shown agree on whether the hit was critical.
    const float critical = rollCritical(target);
    int damage = target.afterShieldBuff(CalcHurt(target, skillDamage, critical));
    // An example for an ultimate: 500 from CalcHurt less a shield of 100 is 400, a grade bonus of
    // 0.5 makes it 600, and a block that keeps off 0.3 leaves 420. A rebound of 0.1 then returns
    // 42, if the target has more than 420 life.
    damage = target.TryBlock(withGradeBonus(action, damage), *this);
    target.ReboundHurt(damage, *this);

    const int effectId = skill.base ? skill.base->effectIds[1] : m_hero->GetBase()->hitEffectId;
    const int hitCount = skill.base ? skill.base->hitCount : 1;
    RaiseHitEvents(m_position, target.m_position, effectId, action, damage, hitCount, critical);
    PushHitEffectEvent(m_position, target.m_position, effectId, action, displayValue);
}

void CHeroInWar::heal(Action action, int displayValue, CHeroInWar &target, const Skill &skill) {
    const int amount = withGradeBonus(action, wholeOf(skill.base->damageValue.GetLevelValue(skill.level)));
    PushHitEffectEvent(m_position, target.m_position, skill.base->effectIds[1], action, displayValue);
    // The number shown is what Heal returns, not the amount that was asked for.
    PushNumberEvent(m_position, target.m_position, target.Heal(amount), HealNumber);
}

// Separate from the damage, so a skill of any kind can carry a buff. The buff is sent as an event;
// value and time both follow the skill's level.
void CHeroInWar::ApplySkillBuff(Action action, const CHeroInWar &target) const {
    const auto &[skill, level] = skillOf(action);
    if (target.IsDead() || !skill || skill->buffKind == Buff_None)
        return;
    PushAddBuffEvent(target.m_position, BuffKind(skill->buffKind), skill->buffValue.GetLevelValue(level),
                     skill->buffTime.GetLevelValue(level));
}

// Shots and strikes

void CHeroInWar::ReleaseAt(const CHeroInWar &target) const {
    if (IsHero() && !IsDizzy() && !IsCaptainBusy() && target.IsAlive() && isWarRunning())
        PushReleaseShotEvent(m_hero->GetBase()->captainShotEffectId, m_position, target.m_position);
}

void CHeroInWar::ManualStrike(CHeroInWar &target, int multiplierIndex) {
    constexpr int kMultipliers[] = {1, 7, 10, 20};
    // Also guards what follows: CalcStrikeHurt works through m_hero, and the index goes straight
    // into the table.
    if (!IsHero() || target.IsDead() || multiplierIndex < 0 || multiplierIndex >= std::ssize(kMultipliers))
        return;
    const float critical = rollCritical(target);
    int damage = target.afterShieldBuff(CalcStrikeHurt(target, critical));
    // Multiplied in 64 bits, because 200000000 times 20 would overflow an int. The block comes
    // after the multiplier and so takes its share of the whole strike.
    damage = target.TryBlock(fit<int>(std::int64_t{damage} * kMultipliers[multiplierIndex]), *this);
    target.ReboundHurt(damage, *this);

    // A multiplier above 1 is shown as heavy even without a critical hit.
    const NumberKind kind = critical > 0 || multiplierIndex != 0 ? HeavyStrikeNumber : StrikeNumber;
    PushNumberEvent(m_position, target.m_position, damage, kind, critical);
    PushDamageEvent(m_position, target.m_position, damage);
    PushHitEffectEvent(m_position, target.m_position, StrikeEffect, CaptainShot, MissileFlight);
}

void CHeroInWar::ManualStrikeAt(CHeroInWar &target, int multiplierIndex) {
    // ManualStrike itself doesn't ask about dizziness or a running war, so both are tested here.
    if (IsDizzy() || target.IsDead() || !isWarRunning())
        return;
    ManualStrike(target, multiplierIndex);
    PushReleaseFlashEvent(target.m_position);
}

// The attacker's share in the damage

// What a critical hit adds, as a share; 0 for a plain one.
float CHeroInWar::rollCritical(const CHeroInWar &target) const {
    const float rate = getBuffValuePercent(Buff_CriticalPowerVary) + m_extraProps[CriticalRate];
    const float damage = m_extraProps[CriticalDamage];
    const float resistance = target.m_props[CriticalResistance];
    if (IsMonster())
        return m_monster->RollCritical(rate, damage, resistance);
    // Only a hero needs the bought shares added, since m_hero rolls by its own values.
    return m_hero->RollCritical(rate + boughtBonus(CriticalRate), damage + boughtBonus(CriticalDamage), resistance);
}

int CHeroInWar::CalcHurt(const CHeroInWar &target, float skillDamage, float critical) const {
    // The bonus holds only what comes on top; the basic attack is added by the hero or the monster
    // itself.
    const int against = target.defenceAgainstHits(), bonus = attackBonus(skillDamage);
    const float restraint = restraintAgainst(target);
    if (IsMonster())
        return m_monster->CalcHurtValue(against, bonus, m_monsterAttackLevel, bloodFuryRate(), restraint, critical);
    return m_hero->CalcHurtValue(against, bonus, bloodFuryRate(), restraint, critical);
}

// For heroes only, as m_hero is used without a test. No skill damage goes in, but buffs, blood
// fury and restraint count as in CalcHurt.
int CHeroInWar::CalcStrikeHurt(const CHeroInWar &target, float critical) const {
    return m_hero->CalcHurtValueWithCoef(target.defenceAgainstHits(), attackBonus(0), bloodFuryRate(),
                                         restraintAgainst(target), critical);
}

int CHeroInWar::attackBonus(float skillDamage) const {
    const float bonus = getBuffValuePercent(Buff_AttackPowerVary) + m_extraProps[Attack] + boughtBonus(Attack);
    // Added in 64 bits, so that two large parts can't overflow before fit brings the sum back to
    // an int.
    return fit<int>(std::int64_t{wholeOf(bonus + skillDamage)} + violentExtra());
}

// A hero works out its hits by its own values, and doesn't know what the crazy adventure adds to them.
float CHeroInWar::boughtBonus(EBattleProp prop) const {
    // If the fighter's property is 1200 and the hero's own value 1000, the 200 between them is
    // what was bought. Passing on the whole 1200 would count the hero's share twice.
    return IsHero() ? m_props[prop] - m_hero->GetBattlePropValue(prop) : 0;
}

int CHeroInWar::violentExtra() const {
    // Turns defence into attack: a defence of 400 and a buff of 0.5 add 200. The price is paid in
    // defenceAgainstHits.
    return HasBuff(Buff_Violent_Inc) ? wholeOf(float(defence()) * getBuffValuePercent(Buff_Violent_Inc)) : 0;
}

float CHeroInWar::bloodFuryRate() const {
    // The buff gives the full rate and m_bloodFuryRatio the part of it in force: 0.4 at a ratio of
    // 0.5 is 0.2.
    return HasBuff(Buff_BloodFury_Inc) ? getBuffValuePercent(Buff_BloodFury_Inc) * m_bloodFuryRatio : 0;
}

float CHeroInWar::restraintAgainst(const CHeroInWar &target) const {
    const float factor = GetRestraintFactor(m_race, target.m_race);
    // An exact comparison of floats, which holds only while GetRestraintFactor returns the
    // constant itself. Exposure counts for nothing unless the attacker's race has the upper hand;
    // a value of 0.2 then makes the factor 1.2 times as large.
    const bool isExposed = factor == kUpperHand && target.HasBuff(Buff_Expose_Inc);
    return isExposed ? factor * (1 + target.getBuffValuePercent(Buff_Expose_Inc)) : factor;
}

int CHeroInWar::withGradeBonus(Action action, int amount) const {
    const float bonus = action == Ultimate ? gradeBonus(m_grade) : 0;
    // Without a bonus the amount is returned as it is, since a float can't hold every whole number
    // above 16777216.
    return bonus > 0 ? wholeOf(float(amount) * (1 + bonus)) : amount;
}

// The target's share

int CHeroInWar::defence() const {
    // Buffs may lower the sum below zero, and a negative defence would add to the damage.
    return std::max(wholeOf(m_props[Defence] + getBuffValuePercent(Buff_DefencePowerVary) + m_extraProps[Defence]), 0);
}

int CHeroInWar::defenceAgainstHits() const {
    // Under this buff the defence serves the attack, in violentExtra, and no longer protects.
    return HasBuff(Buff_Violent_Inc) ? 0 : defence();
}

int CHeroInWar::afterShieldBuff(int damage) const {
    if (!HasBuff(Buff_ShieldHP_Inc))
        return damage;
    // Despite the name of the getter, the value is taken off as a plain amount: 500 less 120 is
    // 380, and 50 less 120 is still 1. The shield isn't used up by the hit.
    return std::max(wholeOf(float(damage) - getBuffValuePercent(Buff_ShieldHP_Inc)), 1);
}

int CHeroInWar::TryBlock(int damage, const CHeroInWar &attacker) const {
    constexpr int kSteps = 10000;
    const float rating = m_props[BlockRate] + getBuffValuePercent(Buff_BlockRating_Change);
    const float broken = attacker.m_props[BlockBreak] + attacker.getBuffValuePercent(Buff_DamageRate_Change);
    // A rating of 0.35 against a break of 0.10 leaves 2500 of 10000 steps, so one hit in four is
    // blocked. If the break is as high as the rating or higher, no hit is.
    if (float(platform::Chance::below(kSteps)) >= (rating - broken) * kSteps)
        return damage;
    PushBlockEvent(m_position);
    const float keptOff = m_props[BlockReduction] + getBuffValuePercent(Buff_BlockValue_Change);
    // Unlike the shield, a block may keep off everything, so 0 is allowed here.
    return std::max(wholeOf(float(damage) * (1 - keptOff)), 0);
}

// A deadly hit is not given back.
void CHeroInWar::ReboundHurt(int damage, const CHeroInWar &attacker) const {
    // Compared with the life before this hit is taken off, so the damage must be the final one,
    // after the block.
    if (!HasBuff(Buff_Rebound_Inc) || damage >= m_hp)
        return;
    // A small hit still returns something: 7 at a share of 0.1 would be less than 1. The share is
    // not put through the attacker's own shield, block or rebound here.
    const int returned = std::max(wholeOf(float(damage) * getBuffValuePercent(Buff_Rebound_Inc)), 1);
    PushNumberEvent(m_position, attacker.m_position, returned, SkillNumber);
    PushDamageEvent(m_position, attacker.m_position, returned);
}

} // namespace Dunmarrow::Hero
