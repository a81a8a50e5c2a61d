/*
 * Packs what happens in a war into heap-allocated event records and hands them to PushBaseEvent.
 * Nearly all go through one template, which fills a record from its arguments in field order. A
 * few functions decide first: damage and energy are dropped unless the war is running, an armed
 * ultimate can become an action instead of an icon, and a damage number can bring a gold drop with
 * it.
 */
#include "Classes/Battle/Rules/WarEvents.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Data/Player/PlayState.h"

namespace Dunmarrow::Battle {

template <class Event, class... Fields>
static void raise(const Fields &...fields) {
    // The empty braces build the base, whose constructor sets the event type; the rest fill the
    // fields in the order of their declaration. Two ints in the wrong order would still compile,
    // so the arguments must follow the struct.
    PushBaseEvent(new Event{{}, fields...});
}

static bool isWarRunning() {
    return Front::CWarFront::getInstance().IsWarStart();
}

void PushFighterEnterEvent(bool isReplacement, int position, int iconId, int race) {
    raise<strFighterEnterEvent>(isReplacement, position, iconId, race);
}

void PushDeathEvent(int position) {
    raise<strDeathEvent>(position);
}

void PushRemoveFighterEvent(int position) {
    raise<strRemoveFighterEvent>(position);
}

void PushMonsterDeathEvent(int position, int soundId) {
    raise<strMonsterDeathEvent>(position, soundId);
}

void PushNextWaveEvent() {
    // This type is EventOf itself, which has a constructor and no fields to fill, so it is made
    // without the template.
    PushBaseEvent(new strNextWaveEvent);
}

void PushPvpMinuteEvent(int minutes) {
    raise<strPvpMinuteEvent>(minutes);
}

void PushWarOverEvent(bool isWon) {
    raise<strWarOverEvent>(isWon);
}

void PushHeroActionEvent(int position, Action action, Grade grade) {
    raise<strHeroActionEvent>(position, action, grade);
}

void PushMonsterActionEvent(int position, Action action) {
    raise<strMonsterActionEvent>(position, action);
}

void PushChantStartEvent(int position, int effectId, float duration) {
    raise<strChantStartEvent>(position, effectId, duration);
}

void PushChantPercentEvent(int position, int percent) {
    raise<strChantPercentEvent>(position, percent);
}

void PushChantBreakEvent(int position) {
    raise<strChantBreakEvent>(position);
}

void PushChantDoneEvent(const strAttack &attack, int effectId) {
    // The attack is copied into the record with its target lists, so later changes to the caller's
    // attack don't reach the event.
    raise<strChantDoneEvent>(attack, effectId);
}

void PushAttackEffectEvent(const strAttack &attack, int effectId, float speed) {
    raise<strAttackEffectEvent>(attack, effectId, speed);
}

void PushMissileAttackEvent(const strAttack &attack) {
    raise<strMissileAttackEvent>(attack);
}

void PushSkillHitEvent(const strAttack &attack, int displayValue) {
    raise<strSkillHitEvent>(attack, displayValue);
}

void PushAutoReleaseEvent() {
    PushBaseEvent(new strAutoReleaseEvent);
}

void PushReleaseShotEvent(int effectId, int attacker, int target) {
    raise<strReleaseShotEvent>(effectId, attacker, target);
}

void PushReleaseFlashEvent(int target) {
    raise<strReleaseFlashEvent>(target);
}

void PushMaxSkillStateEvent(int position, int iconId, UltimateState state) {
    // For position -3, armed asks for the ultimate at once, without a grade, and spent raises
    // nothing. An own fighter in a server battle skips the icon when armed, but spent still goes
    // out as an icon event.
    if (state == UltimateArmed && (isEnemyPosition(position) || isServerBattle()))
        PushHeroActionEvent(position, Ultimate);
    else if (!isEnemyPosition(position))
        raise<strMaxSkillStateEvent>(position, iconId, state);
}

void PushUltimateReadyEvent(int position, bool isGranted) {
    raise<strUltimateReadyEvent>(position, isGranted);
}

void PushUltimateUnavailableEvent(int position, bool isIconEnabled) {
    raise<strUltimateUnavailableEvent>(position, isIconEnabled);
}

void PushDamageEvent(int attacker, int target, int damage) {
    // Tested when the hit is raised, not when it is handled.
    if (isWarRunning())
        raise<strDamageEvent>(attacker, target, damage);
}

void PushHitEffectEvent(int attacker, int target, int effectId, Action action, int displayValue) {
    raise<strHitEffectEvent>(attacker, target, effectId, action, displayValue);
}

void PushNumberEvent(int attacker, int target, int value, NumberKind kind, float critical) {
    raise<strNumberEvent>(attacker, target, value, kind, critical);
    // Healing an enemy brings no gold. The full value is passed on, since the halving is done in
    // PushGoldDropEvent.
    if (isEnemyPosition(target) && kind != HealNumber && IsEventCopyChallenge(g_nCurActivityId))
        PushGoldDropEvent(value);
}

void PushBlockEvent(int position) {
    raise<strBlockEvent>(position);
}

void PushGoldDropEvent(int amount) {
    // Whole-number division: 75 gives 37, and 1 still raises an event, with 0 gold.
    raise<strGoldDropEvent>(amount / 2);
}

void PushEnergyPercentEvent(int position, int percent) {
    if (isWarRunning())
        raise<strEnergyPercentEvent>(position, percent);
}

void PushHpPercentEvent(int position, int percent) {
    raise<strHpPercentEvent>(position, percent);
}

void PushShieldPercentEvent(int position, int percent) {
    raise<strShieldPercentEvent>(position, percent);
}

void PushAddBuffEvent(int position, BuffKind kind, float value, float duration) {
    // The time elapsed is left out and so starts at 0; the sign of the value makes the buff
    // positive or negative.
    raise<strAddBuffEvent>(position, buff::strBuff{kind, value, duration});
}

void PushBuffIconEvent(int position, BuffKind kind, bool isPositive, bool isLasting, BuffChange change) {
    raise<strBuffIconEvent>(position, kind, isPositive, isLasting, change);
}

void PushPassiveSkillEvent(int position, int skillSlot, bool isRemoved) {
    raise<strPassiveSkillEvent>(position, skillSlot, isRemoved);
}

} // namespace Dunmarrow::Battle
