// How a fighter takes its place, and its life and energy.

#include "Classes/Battle/Rules/CHeroInWar.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Battle/Rules/formulas.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/SkillTables.h"

#include <cstdlib>
#include <iterator>
#include <utility>

namespace Dunmarrow::Hero {

using namespace Battle;

// A hero's skills are its ultimate, its small skill and two passive ones; a monster has one for each action.
constexpr int kHeroUltimateSlot = 0, kSmallSkillSlot = 1, kFirstPassiveSlot = 2;

// Everything but the position goes back to its default, so this has to run before a new occupant's
// values are set.
void CHeroInWar::ResetSlot() {
    const int position = m_position;
    *this = {};
    m_position = position;
    ClearAllBuffs();
}

void CHeroInWar::InitOurHero(const Data::CHero &hero, bool isReplacement) {
    initHero(hero, isReplacement, hero.GetIconId());
}

// The row of the main role has the looks of this player, not of the opponent.
void CHeroInWar::InitEnemyHero(const Data::CHero &hero, bool isReplacement) {
    constexpr int kFirstRolePortrait = 5;
    const int opponent = kFirstRolePortrait + CCompetitionRankData::getInstance().getChallangeCaptainSex();
    initHero(hero, isReplacement, hero.IsHeroBeMainRole() ? opponent : hero.GetIconId());
}

// In the crazy adventure, what the player has bought on the way counts too.
static float propInBattle(const Data::CHero &hero, int prop) {
    if (!IsCrazyAdventureBattle())
        return hero.GetBattlePropValue(prop);
    const int percent = CCrazyAdventureData::getInstance().getCrazyAdventureAddBuff(prop);
    // A bought bonus of 15 percent is passed on as the rate 0.15.
    return hero.GetBattlePropValueByRate(prop, float(percent) / 100);
}

void CHeroInWar::initHero(const Data::CHero &hero, bool isReplacement, int shownIconId) {
    ResetSlot();
    m_hero = &hero;
    m_isUnarmedReserve = isReplacement;
    // The hero's own icon is kept for the ultimate's events; shownIconId goes only into the enter
    // event, and may differ for an opponent's main role.
    m_iconId = hero.GetIconId();
    m_race = hero.GetRace();
    for (int prop = MaxHp; prop <= BlockBreak; ++prop)
        m_props[prop] = propInBattle(hero, prop);
    // Life and interval are derived from m_props, so the loop above has to come first.
    ResetBattleState();
    // The energy is set directly, so the ultimate isn't armed yet. The next gain finds the bar
    // full, arms it and announces it.
    if (IsFestivalChallengeBattle())
        m_energy = kFullEnergy;
    InitHeroSkills();
    PushPassiveSkills();
    PushFighterEnterEvent(isReplacement, m_position, shownIconId, m_race);
}

void CHeroInWar::InitMonster(const SMonsterBaseData &monster, const MonsterLevels &levels) {
    ResetSlot();
    m_monster = &monster;
    m_monsterAttackLevel = levels.attack;
    m_race = monster.race;
    m_props[MaxHp] = monster.GetFirstPropValueByLvl(levels.life);
    m_props[Defence] = monster.mainProps[Defence].CalcLevelProperty(levels.defence);
    m_props[AttackInterval] = monster.GetSpeedValueByLvl(levels.attack);
    m_props[CriticalResistance] = monster.GetBattleProp6();
    m_props[BlockRate] = monster.GetBattleProp7();
    m_props[BlockReduction] = monster.GetBattleProp8();
    m_props[BlockBreak] = monster.GetBattleProp9();
    ResetBattleState();
    InitMonsterSkills(levels.attack);
    PushFighterEnterEvent(false, m_position, monster.model, m_race);
    // The boss enters with the life the server has told, while m_maxHp keeps the value from the
    // table. The percentage is therefore that of a boss already worn down.
    if (IsKillBossBattle()) {
        SetWorldBossHp();
        PushHpPercentEvent(m_position, calculatePercent(m_hp, m_maxHp));
    }
    AddEnergy(monster.startEnergy);
}

void CHeroInWar::ResetBattleState() {
    m_isAlive = true;
    InitializeMaxHp();
    UpdateBaseInterval();
}

void CHeroInWar::InitializeMaxHp() {
    m_hp = m_maxHp = wholeOf(m_props[MaxHp]);
}

// A hero attacks at once, and waits for its turn with the small skill.
void CHeroInWar::InitHeroSkills() {
    // The loop ends at the first slot that isn't active, so later slots stay empty too. A passive
    // skill is kept only if it is aimed at all enemies.
    for (int slot = 0; slot < std::ssize(m_skills) && m_hero->IsHeroSkillActiativeForPos(slot); ++slot) {
        const SKillBaseData *skill = m_hero->GetSkillBaseDataByPos(slot);
        if (skill && (slot < kFirstPassiveSlot || skill->target == TargetAllEnemies))
            m_skills[slot] = {skill, float(m_hero->GetSkillLvlByPos(slot))};
    }
    m_attackTimer = m_attackInterval;
    // The timer starts short of the cooldown by the opening wait: a cooldown of 10 with a wait of
    // 4 starts it at 6. Places 3 and -3 both pass 2, so the two sides are treated alike.
    if (const SKillBaseData *smallSkill = skillOf(SmallSkill).base)
        m_smallSkillTimer = smallSkill->coolDown - Front::CalculateFixedStartCDs(std::abs(m_position) - 1);
}

// A monster opens with its small skill.
void CHeroInWar::InitMonsterSkills(float level) {
    for (int slot = 0; slot < std::ssize(m_monster->skillIds); ++slot)
        m_skills[slot] = {m_monster->GetBaseSkillData(slot), level};
    if (const SKillBaseData *smallSkill = skillOf(SmallSkill).base)
        m_smallSkillTimer = smallSkill->coolDown;
}

// A slot out of range yields an empty skill whose base is null, so callers test base and not the
// slot. It is static because a reference to it is returned.
const CHeroInWar::Skill &CHeroInWar::skillInSlot(int slot) const {
    static constexpr Skill kNoSkill;
    return slot >= 0 && slot < std::ssize(m_skills) ? m_skills[slot] : kNoSkill;
}

// A monster's slots follow the order of the actions from NormalAttack on. A hero's normal attack
// has no slot, so it gets the empty skill.
const CHeroInWar::Skill &CHeroInWar::skillOf(Action action) const {
    if (IsMonster())
        return skillInSlot(action - NormalAttack);
    return skillInSlot(action == Ultimate ? kHeroUltimateSlot : action == SmallSkill ? kSmallSkillSlot : -1);
}

void CHeroInWar::PushPassiveSkills() const {
    for (int slot = kFirstPassiveSlot; IsHero() && slot < std::ssize(m_skills); ++slot)
        if (m_skills[slot].base)
            PushPassiveSkillEvent(m_position, slot);
}

void CHeroInWar::BecomeCaptain(int shield) {
    m_isCaptain = IsHero();
    m_shield = m_maxShield = shield;
}

void CHeroInWar::SetWorldBossHp() {
    if (IsKillBossBattle())
        m_hp = CBattleLayerData::getInstance().getWorldBossHp();
}

// UpdateHurt comes after the steps that act, so damage added during them is taken in this same
// frame. Death is tested only on entry, so UpdatePace still runs in the frame of death.
void CHeroInWar::Update(float dt) {
    if (IsDead())
        return;
    UpdateChant(dt);
    UpdateAttack(dt);
    UpdateEnergy(dt);
    UpdateBuffs(dt);
    UpdatePeriodicBuffs(dt);
    UpdateHurt();
    UpdatePace(dt);
}

// Life

void CHeroInWar::AddHurt(int damage) {
    // Added up in 64 bits and fitted back, so many large hits can't overflow the sum.
    m_pendingDamage = fit<int>(std::int64_t{m_pendingDamage} + damage);
    // Counts lost life in tenths of the maximum: 650 left of 1000 gives 3.5. The highest ratio
    // stays, even after healing, and the damage just added isn't part of it yet.
    if (HasBuff(Buff_BloodFury_Inc) && m_maxHp > 0)
        m_bloodFuryRatio = std::max(m_bloodFuryRatio, (float(m_maxHp) - float(m_hp)) / (float(m_maxHp) * 0.1f));
}

// An injury of 0.3 turns 100 into 70. The result is that 70 even if the maximum cuts off part of
// it, so it isn't always the life really gained.
int CHeroInWar::Heal(int amount) {
    if (HasBuff(Buff_SeriousInjury_Inc))
        amount = wholeOf(float(amount) * std::max(1 - getBuffValuePercent(Buff_SeriousInjury_Inc), 0.0f));
    m_hp = std::min(fit<int>(std::int64_t{m_hp} + amount), m_maxHp);
    m_wasHealed |= amount != 0;
    return amount;
}

void CHeroInWar::UpdateHurt() {
    // However often the energy has changed since the last update, one event goes out.
    if (std::exchange(m_hasEnergyChanged, false))
        PushEnergyPercentEvent(m_position, calculatePercent(m_energy, kFullEnergy));
    const int damage = std::exchange(m_pendingDamage, 0);
    const bool wasHealed = std::exchange(m_wasHealed, false);
    if (damage == 0 && !wasHealed)
        return;
    // A hit that the shield takes whole moves no life, so it sends no life event unless there was
    // healing as well.
    const bool isWounded = damage > 0 && takeDamage(damage);
    if (isWounded || wasHealed)
        PushHpPercentEvent(m_position, calculatePercent(m_hp, m_maxHp));
    if (m_hp > 0)
        return;
    ClearAllBuffs();
    m_isAlive = false;
    PushDeathEvent(m_position);
}

bool CHeroInWar::takeDamage(int damage) {
    // Energy is reckoned from the full damage, before the shield takes its part, and while m_hp
    // still shows the life before the hit; a deadly blow gives energy too.
    AddEnergyByHurt(damage);
    if (m_shield > 0) {
        // A shield of 30 against 100 damage falls to 0 and lets 70 through to the life.
        const int shielded = std::min(damage, m_shield);
        m_shield -= shielded;
        damage -= shielded;
        PushShieldPercentEvent(m_position, calculatePercent(m_shield, m_maxShield));
    }
    m_hp = fit<int>(std::int64_t{m_hp} - damage);
    return damage > 0;
}

// Energy

void CHeroInWar::UpdateEnergy(float dt) {
    m_energyTimer += dt;
    if (m_energyTimer <= 1)
        return;
    // Subtracting a second, not setting to zero, keeps the remainder: 1.02 goes on from 0.02. A
    // single update grants one portion at most, however long dt is.
    m_energyTimer -= 1;
    AddEnergy(IsHero() ? m_hero->GetBase()->energyPerSecond : m_monster->energyPerSecond);
}

void CHeroInWar::AddEnergy(int amount) {
    // The limits make the negation below and the sums in both helpers free of overflow, even for
    // extreme amounts.
    amount = std::clamp(amount, -kFullEnergy, kFullEnergy);
    if (amount < 0)
        loseEnergy(-amount);
    else if (amount > 0)
        gainEnergy(amount);
}

void CHeroInWar::AddEnergyIfHero(int amount) {
    if (IsHero() && IsAlive())
        AddEnergy(amount);
}

void CHeroInWar::AddEnergyByHurt(int damage) {
    if (IsHero() && m_hp > 0)
        AddEnergy(energyForWound(damage, wholeOf(m_props[MaxHp]), m_isCaptain));
}

void CHeroInWar::loseEnergy(int amount) {
    if (m_energy == 0)
        return;
    m_energy = std::max(m_energy - amount, 0);
    m_hasEnergyChanged = true;
    // Any loss disarms the ultimate, since the bar is no longer full. The exchange makes sure that
    // this is announced once and not for each further loss.
    if (std::exchange(m_isUltimateArmed, false) && IsHero())
        PushMaxSkillStateEvent(m_position, m_iconId, UltimateSpent);
}

// An armed ultimate without an icon is announced anew, so one that was hindered is tried again.
void CHeroInWar::gainEnergy(int amount) {
    constexpr int kHeldBackEnergy = 900;
    // While the icon is up, further energy changes nothing and isn't announced.
    if (m_isUltimateArmed && CBattleLayerData::getInstance().hasMaxSkillIcon(m_position))
        return;
    m_energy = std::min(m_energy + amount, kFullEnergy);
    m_hasEnergyChanged = true;
    // Before that step of the guide a monster's full bar is set back to 900. This must precede the
    // arming below, which reads the energy again.
    if (IsEnergyFull() && IsMonster() && g_GuideId < kThreatStep)
        m_energy = kHeldBackEnergy;
    m_isUltimateArmed = IsEnergyFull();
    if (m_isUltimateArmed && IsHero() && IsAlive()) {
        m_isUnarmedReserve = false;
        PushEnergyPercentEvent(m_position, 100);
        PushMaxSkillStateEvent(m_position, m_iconId, UltimateArmed);
    }
}

// Sends its event at once instead of marking a change for the next update, and reports the bar as
// 1 percent although the energy is 0.
void CHeroInWar::ClearEnergy() {
    constexpr int kEmptyBar = 1;
    m_energy = 0;
    m_isUltimateArmed = false;
    PushEnergyPercentEvent(m_position, kEmptyBar);
    if (IsHero())
        PushMaxSkillStateEvent(m_position, m_iconId, UltimateSpent);
}

} // namespace Dunmarrow::Hero
