/*
 * Keeps two lists of timers, for blows still to fall and for shades on the stage, and acts on each
 * entry when its time comes. RaiseHitEvents passes a single hit on at once but queues the blows of
 * a multiple one, and the update functions count the entries down by dt. Both lists belong to the
 * whole program and not to one war.
 */
#include "Classes/Battle/Rules/DelayedEvents.h"

#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/NetWork/GameEvents.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Dunmarrow::Battle {

namespace {

// One blow of several.
struct strMoreTimeAtk {
    int attacker;
    int target;
    int damage;
    int soundId;
    float delay;
};

struct strShadeEvent {
    int position;
    float timeLeft;
    bool isStartPending;
};

std::vector<strMoreTimeAtk> s_blows;
std::vector<strShadeEvent> s_shades;

void land(const strMoreTimeAtk &blow) {
    const Hero::CHeroInWar *target = Front::CWarFront::getInstance().GetHeroInWar(blow.target);
    // The target is looked up again when the blow lands, since he may have fallen after it was
    // queued. Then neither number, damage nor sound follows.
    if (!target || !target->IsAlive())
        return;
    PushNumberEvent(blow.attacker, blow.target, blow.damage, SkillNumber);
    PushDamageEvent(blow.attacker, blow.target, blow.damage);
    PushSoundEffectMsg(blow.soundId);
}

void setShade(int position, bool isOn) {
    if (CBattleStage *stage = CBattleStage::current())
        stage->SetFighterShade(position, isOn);
}

} // namespace

void RaiseHitEvents(int attacker, int target, int effectId, Action action, int damage, int hitCount, float critical) {
    if (hitCount == 1) {
        PushNumberEvent(attacker, target, damage, action == NormalAttack ? AttackNumber : SkillNumber, critical);
        PushDamageEvent(attacker, target, damage);
        return;
    }
    const SSkillEffectData *effect = CGameDataManager::getInstance().GetSkillEffectByID(effectId);
    // This must stay ahead of the divisions by hitCount below.
    if (!effect || hitCount < 1)
        return;
    // With 1.5 seconds and 3 hits the blows fall after 0.5, 1.0 and 1.5 seconds. Damage is divided
    // in whole numbers, at least 1 a blow: 100 becomes three times 33, and 2 becomes three times
    // 1.
    const float pause = effect->GetAnimationTime() / float(hitCount);
    for (int blow = 1; blow <= hitCount; ++blow)
        s_blows.push_back({attacker, target, std::max(damage / hitCount, 1), effect->soundId, pause * float(blow)});
}

void UpdateMoreTimeAtkList(float dt) {
    if (!Front::CWarFront::getInstance().IsWarStart())
        return ClearMoreTimeAtkList();
    for (strMoreTimeAtk &blow : s_blows) {
        blow.delay -= dt;
        if (blow.delay <= 0)
            land(blow);
    }
    // The same condition as for landing, so a blow that has landed is gone before the next step
    // and cannot land twice.
    std::erase_if(s_blows, [](const strMoreTimeAtk &blow) { return blow.delay <= 0; });
}

void ClearMoreTimeAtkList() {
    s_blows.clear();
}

void PushShadeEvent(int position, bool isStartPending, float time) {
    s_shades.push_back({position, time, isStartPending});
}

void UpdateShadeEventList(float dt) {
    for (auto shade = s_shades.begin(); shade != s_shades.end();) {
        // The step that switches a pending shade on takes nothing off its time. With 0.5 seconds
        // and steps of 0.25 it goes on in the first step and off in the third.
        const bool isStart = std::exchange(shade->isStartPending, false);
        if (!isStart)
            shade->timeLeft -= dt;
        const bool isEnd = !isStart && shade->timeLeft <= 0;
        if (isStart || isEnd)
            setShade(shade->position, isStart);
        shade = isEnd ? s_shades.erase(shade) : shade + 1;
    }
}

void ClearShadeEventList() {
    s_shades.clear();
}

} // namespace Dunmarrow::Battle
