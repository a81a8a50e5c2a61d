// When a fighter wants to act, and the way of an action from its start to its end.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CHeroInWar.h"
#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Battle/Rules/formulas.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/SkillTables.h"

#include <utility>

namespace Dunmarrow::Hero {

using namespace Battle;

// What an action is like

bool CHeroInWar::CanAct(Action action) const {
    if (action == Ultimate && m_isUnarmedReserve)
        return false;
    const bool isSkill = action == SmallSkill || action == Ultimate;
    // The last test relies on the order of the Action enum: an action may displace only one that
    // ranks below it. A second normal attack can't cut into the first, and nothing of equal or
    // lower rank breaks into an ultimate.
    return IsAlive() && !IsDizzy() && !(isSkill && IsSilent()) && m_action < action;
}

bool CHeroInWar::IsChantedSkill(Action action) const {
    constexpr int kChanted = 2;
    const SKillBaseData *skill = skillOf(action).base;
    return skill && skill->chantType == kChanted;
}

float CHeroInWar::GetChantTime(Action action) const {
    const SKillBaseData *skill = skillOf(action).base;
    return skill ? skill->chantTime : 0;
}

bool CHeroInWar::IsOwnCaptainUltimate(Action action) const {
    return action == Ultimate && IsCaptain() && isOwnPosition(m_position);
}

TargetKind CHeroInWar::GetTargetKind(Action action) const {
    // A hero's normal attack has no skill row to name its target, so the kind is fixed here. A
    // monster's normal attack is looked up like a skill.
    if (IsHero() && action == NormalAttack)
        return TargetRandomFrontEnemy;
    const SKillBaseData *skill = skillOf(action).base;
    return skill ? TargetKind(skill->target) : TargetNone;
}

TargetKind CHeroInWar::GetSecondKind(Action action) const {
    const SKillBaseData *skill = skillOf(action).base;
    return skill ? TargetKind(skill->secondTarget) : TargetNone;
}

int CHeroInWar::GetActionEffectId(Action action) const {
    if (IsHero() && action == NormalAttack)
        return m_hero->GetBase()->castEffectId;
    const SKillBaseData *skill = skillOf(action).base;
    // The first effect belongs to the action itself; the second, effectIds[1], is used by hit()
    // and heal() at the target.
    return skill ? skill->effectIds[0] : 0;
}

// With the normal tap state, a hero's attack is measured against the time really waited: an
// interval of 2 after a pace time of 1 gives 2, and a longer wait never gives less than 1.
// Otherwise it is the present interval over the base one, so 1.5 over 2 gives 0.75.
float CHeroInWar::GetActionSpeed(Action action) const {
    const bool isByHand = isClientBattle() && CBattleLayerData::getInstance().isTapStateNormal();
    if (isByHand && IsHero() && action == NormalAttack && m_paceTime != 0)
        return std::max(m_attackInterval / m_paceTime, 1.0f);
    return m_baseInterval > 0 ? m_attackInterval / m_baseInterval : 1;
}

void CHeroInWar::UpdateBaseInterval() {
    m_baseInterval = intervalAtSpeed(m_props[AttackInterval], m_extraProps[AttackInterval]);
    // The attack interval is derived from the base one and would be stale without this call.
    UpdateAttackInterval();
}

void CHeroInWar::UpdateAttackInterval() {
    constexpr float kShortestByBuffs = 0.1f;
    const float haste = getBuffValuePercent(Buff_AttackSpeedVary);
    m_attackInterval = intervalAtSpeed(m_baseInterval, haste);
    if (haste > 0)
        m_attackInterval = std::max(m_attackInterval, kShortestByBuffs);
}

// Asking for an action. The wish is repeated every frame until the war front grants it.

void CHeroInWar::UpdateAttack(float dt) {
    // The waits advance inside the two methods called below, so they stand still for a fighter
    // that is stopped here.
    if (IsCaptain() || IsDizzy() || IsUsingSkillAttack() || m_isChanting)
        return;
    const Action wish = IsHero() ? UpdateHeroAttack(dt) : UpdateMonsterAttack(dt);
    if (wish == NoAction)
        return;
    if (IsHero())
        PushHeroActionEvent(m_position, wish);
    else
        PushMonsterActionEvent(m_position, wish);
}

// A hero's wait for the next attack begins when the last one has hit. Its ultimate is the player's matter.
Action CHeroInWar::UpdateHeroAttack(float dt) {
    // Asked first and in every frame, because the call also advances the skill's timer. That timer
    // runs on during a normal attack, while the attack timer below does not.
    if (isSmallSkillDue(dt))
        return SmallSkill;
    if (m_action != NoAction)
        return NoAction;
    m_attackTimer += dt;
    return m_attackTimer > m_attackInterval ? NormalAttack : NoAction;
}

Action CHeroInWar::UpdateMonsterAttack(float dt) {
    // While this holds, the method returns before either timer is advanced.
    if (IsEnergyFull() && skillOf(Ultimate).base && !IsSilent())
        return Ultimate;
    if (isSmallSkillDue(dt))
        return SmallSkill;
    m_attackTimer += dt;
    return m_action == NoAction && m_attackTimer > m_attackInterval ? NormalAttack : NoAction;
}

// Adds dt as a side effect, so it may be called only once a frame. The timer runs on during
// silence, but CountBuff sets it to 0 when a silence comes or goes, so a whole coolDown has to
// pass afterwards.
bool CHeroInWar::isSmallSkillDue(float dt) {
    m_smallSkillTimer += dt;
    const SKillBaseData *skill = skillOf(SmallSkill).base;
    return skill && !IsSilent() && m_smallSkillTimer > skill->coolDown;
}

void CHeroInWar::UpdatePace(float dt) {
    if (m_attackTimer <= m_attackInterval)
        m_paceTime += dt;
}

// From the start to the end. An action that was interrupted may still hit, but it doesn't end the one that came after.

void CHeroInWar::beginAction(Action action) {
    // The flag is read and cleared in one step, so a break is told only if a chant was really
    // under way.
    if (std::exchange(m_isChanting, false))
        PushChantBreakEvent(m_position);
    m_action = action;
    m_begunActions.set(action);
    if (action == NormalAttack)
        m_attackTimer = 0;
    else if (action == SmallSkill)
        m_smallSkillTimer = 0;
    else if (action == Ultimate)
        ClearEnergy();
}

void CHeroInWar::StartAction(Action action, Grade grade) {
    beginAction(action);
    if (action == Ultimate)
        m_grade = grade;
}

void CHeroInWar::StartChant(const strAttack &attack) {
    // Has to come before the flag is set, or beginAction would take the new chant for an old one
    // and break it.
    beginAction(attack.action);
    m_isChanting = true;
    m_chantElapsed = 0;
    m_chanted = attack;
}

void CHeroInWar::UpdateChant(float dt) {
    constexpr float kAnnounced = -60; // so that the end is told only once
    if (!m_isChanting)
        return;
    // CancelAction also sets the waits back and frees the captain, so nothing of the chant is left
    // over.
    if (IsDizzy() || IsSilent())
        return CancelAction();
    const float chantTime = GetChantTime(m_chanted.action);
    m_chantElapsed += dt;
    PushChantPercentEvent(m_position, calculatePercent(m_chantElapsed, chantTime));
    if (m_chantElapsed < chantTime)
        return;
    // The chant stays on until EndChant. With a chant time of 3, the timer would need another 63
    // seconds to get here again.
    m_chantElapsed = kAnnounced;
    PushChantDoneEvent(m_chanted, GetActionEffectId(m_chanted.action));
    SetCaptainBusy(false);
}

void CHeroInWar::EndChant(Action action) {
    // A late end of an earlier action must not stop the chant of a newer one.
    if (action == m_action)
        m_isChanting = false;
}

void CHeroInWar::EndAction(Action action) {
    // The waits begin anew even for an action that was interrupted, as this comes before the test
    // below. An ultimate also sets back the small skill's wait.
    if (action == NormalAttack)
        m_attackTimer = m_paceTime = 0;
    else
        m_smallSkillTimer = 0;
    // A normal attack that ends during an ultimate leaves the ultimate in place. A chanted action
    // needs EndChant first, otherwise it stays the current one.
    if (action < m_action || m_isChanting)
        return;
    m_action = NoAction;
    m_grade = NoGrade;
}

void CHeroInWar::CancelAction() {
    m_action = NoAction;
    m_isChanting = false;
    m_attackTimer = m_smallSkillTimer = m_paceTime = 0;
    PushChantBreakEvent(m_position);
    SetCaptainBusy(false);
}

void CHeroInWar::WasteUltimate() {
    if (m_isUnarmedReserve)
        return;
    if (m_action == Ultimate)
        return ClearEnergy(); // the one that is under way goes on
    // Started and ended at once: the start empties the energy and breaks a chant, the end leaves
    // the fighter idle and without a grade.
    StartAction(Ultimate, NoGrade);
    EndAction(Ultimate);
}

// No movement of the arena's other captain would set him free again.
void CHeroInWar::SetCaptainBusy(bool isBusy) {
    m_isCaptainBusy = isBusy && IsCaptain() && !(isEnemyPosition(m_position) && isServerBattle());
}

} // namespace Dunmarrow::Hero
