// Buffs, which change a fighter for a while, and passive skills, which change it for the whole battle.

#include "Classes/Battle/Rules/CHeroInWar.h"
#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Tables/SkillTables.h"

#include <algorithm>

namespace Dunmarrow::Hero {

using namespace Battle;
using buff::strBuff;

namespace {

// A buff that works in ticks: UpdatePeriodicBuffs applies the sum of its stacks once in each
// period.
struct PeriodicBuff {
    BuffKind kind;
    float period; // seconds
};
constexpr PeriodicBuff kPeriodicBuffs[] = {{Buff_RestoreHP_Inc, 1}, {Buff_HurtHP_Inc, 1}, {Buff_CallGhost_Inc, 0.2f}};

// These have no negative form, whose sign would have to be taken away.
constexpr BuffKind kOnlyPositive[] = {Buff_RestoreHP_Inc, Buff_ShieldHP_Inc,   Buff_CallGhost_Inc,
                                      Buff_HurtHP_Inc,    Buff_DizzyPower_Inc, Buff_SilentPower_Inc};

// Rage is turned into energy at once by AddBuff, so it never gets into the list or the sums.
bool isHeld(BuffKind kind) {
    return kind != Buff_None && kind != Buff_RageVary;
}

bool hasLastingSign(BuffKind kind) {
    return isHeld(kind) && BuffShowStatus[kind] != 0;
}

} // namespace

void CHeroInWar::AddBuff(const strBuff &buff) {
    // A value of 0 has no sign to count it under, and a kind out of range would reach past the end
    // of m_buffSums.
    if (buff.value == 0 || buff.kind < 0 || buff.kind >= BuffKindCount)
        return;
    PushBuffIconEvent(m_position, buff.kind, buff.value > 0, hasLastingSign(buff.kind), BuffAdded);
    if (buff.kind == Buff_RageVary)
        AddEnergy(wholeOf(buff.value));
    if (!isHeld(buff.kind))
        return;
    // The list and the sums have to change together: whatever is counted in here is counted out by
    // UpdateBuffs when the entry expires.
    m_buffs.push_back(buff);
    CountBuff(buff, 1);
}

void CHeroInWar::UpdateBuffs(float dt) {
    for (auto buff = m_buffs.begin(); buff != m_buffs.end();) {
        if (!buff->IsExpired()) {
            buff++->elapsed += dt;
            continue;
        }
        // The order matters: the stacks must be counted down before the icon is judged by them,
        // and both calls still need the entry that is erased next.
        CountBuff(*buff, -1);
        PushBuffIconRemoved(buff->kind);
        buff = m_buffs.erase(buff);
    }
}

// One stack more, or one less.
void CHeroInWar::CountBuff(const strBuff &buff, int change) {
    BuffSum &sum = m_buffSums[buff.kind];
    const bool isOnOrOff = buff.kind == Buff_DizzyPower_Inc || buff.kind == Buff_SilentPower_Inc;
    (buff.value > 0 ? sum.positiveStacks : sum.negativeStacks) += change;
    // Dizziness and silence count stacks, not strength: two with values 0.3 and 0.8 sum up to 2,
    // and to 1 when either ends. Other kinds add up their values.
    sum.value += float(change) * (isOnOrOff ? 1 : buff.value);

    const bool isFirst = change > 0 && sum.positiveStacks == 1;
    const bool wasLast = change < 0 && sum.positiveStacks == 0;
    // The first tick comes a whole period after the first stack. A second stack joins the running
    // period and doesn't delay it.
    if (isFirst || wasLast)
        sum.tickTimer = 0;
    // m_attackInterval is worked out from this sum and kept, so it has to follow each change.
    if (buff.kind == Buff_AttackSpeedVary)
        UpdateAttackInterval();
    else if (buff.kind == Buff_SilentPower_Inc)
        m_smallSkillTimer = 0;
    else if (buff.kind == Buff_BloodFury_Inc && wasLast)
        m_bloodFuryRatio = 0;
}

void CHeroInWar::PushBuffIconRemoved(BuffKind kind) const {
    if (!hasLastingSign(kind))
        return;
    // When no stack of either sign is left, both signs are taken away. A kind that is only
    // positive passes the first test alone, since ClearAllBuffs starts its negative count at -1.
    if (m_buffSums[kind].positiveStacks == 0)
        PushBuffIconEvent(m_position, kind, true, false, BuffRemoved);
    if (m_buffSums[kind].negativeStacks == 0)
        PushBuffIconEvent(m_position, kind, false, false, BuffRemoved);
}

void CHeroInWar::ClearAllBuffs() {
    m_buffs.clear();
    // This zeroes the negative counts too, so the -1 of the kinds without a negative form has to
    // be put back after it.
    m_buffSums = {};
    for (const BuffKind kind : kOnlyPositive)
        m_buffSums[kind].negativeStacks = -1;
    m_bloodFuryRatio = 0;
}

void CHeroInWar::UpdatePeriodicBuffs(float dt) {
    for (const auto &[kind, period] : kPeriodicBuffs) {
        if (!HasBuff(kind))
            continue;
        BuffSum &sum = m_buffSums[kind];
        sum.tickTimer += dt;
        if (sum.tickTimer <= period)
            continue;
        // The surplus is kept, so uneven frames don't slow the ticks: with a period of 0.2, a
        // timer of 0.25 goes on from 0.05. One call gives at most one tick for a kind.
        sum.tickTimer -= period;
        const int amount = wholeOf(sum.value);
        const bool heals = kind == Buff_RestoreHP_Inc;
        if (heals)
            Heal(amount);
        else
            AddHurt(amount);
        PushNumberEvent(kNobody, m_position, amount, heals ? HealNumber : AttackNumber);
    }
}

// Passive skills

TargetKind CHeroInWar::GetSkillTargetKind(int slot) const {
    const SKillBaseData *skill = skillInSlot(slot).base;
    return skill ? TargetKind(skill->target) : TargetNone;
}

// The skill and its level are this fighter's, the changed property is the target's. The sign
// decides whether the value is put on or taken off; the dead are left as they are.
void CHeroInWar::changePassiveProp(int slot, CHeroInWar &target, float sign) const {
    const auto &[skill, level] = skillInSlot(slot);
    if (target.IsAlive() && skill && skill->passiveProperty >= 0 && skill->passiveProperty < BattlePropCount)
        target.ApplyExtraProp(skill->passiveProperty, sign * skill->passiveValue.GetLevelValue(level));
}

// More life is there at once; less only lowers the limit, and kills nobody.
void CHeroInWar::ApplyExtraProp(int prop, float added) {
    m_extraProps[prop] += added;
    // The base interval is kept as a finished value, so it must be worked out again from the new
    // sum.
    if (prop == AttackInterval)
        UpdateBaseInterval();
    if (prop != MaxHp)
        return;
    m_maxHp = std::max(wholeOf(float(wholeOf(m_props[MaxHp])) + m_extraProps[MaxHp]), 1);
    // With 400 of 1000 life, an added 200 gives 600 of 1200; taking it off again leaves 600 of
    // 1000. The limit is at least 1, which keeps the bounds of the clamp in order.
    m_hp = std::clamp(added > 0 ? wholeOf(float(m_hp) + added) : m_hp, 1, m_maxHp);
}

} // namespace Dunmarrow::Hero
