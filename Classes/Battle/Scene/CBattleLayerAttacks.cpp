// An attack, from the attacker's first movement to the number over its target.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionProperties.h"
#include "platform/Chance.h"

using namespace orvel2d;
using orvel2d::extension::CCArmature;
namespace Chance = platform::Chance;

namespace Dunmarrow::Battle {

using Front::CWarFront;

// True for about 30 calls in 100. Each call draws anew, so ShowTapAttack asks once and lets the
// shout and the monster's cry stand or fall together.
static bool isHeard() {
    constexpr int kPercentOfCries = 30;
    return Chance::below(100) < kPercentOfCries;
}

// The sign of the slot tells the side: above 0 is the own one, below it the enemy's.
static int GetCastEffectId(Action action, int slot) {
    if (slot > 0)
        return action == Ultimate ? OwnGreatCastEffect : OwnCastEffect;
    return action == Ultimate ? EnemyGreatCastEffect : EnemyCastEffect;
}

// Effects on the field

CCArmature *CBattleLayer::addEffect(int effectId, Looping loop, const CCPoint &place) {
    return addSkillEffect(m_layout, effectId, loop, place, EffectDepth);
}

void CBattleLayer::OnEffectDoneAfter(CCNode *effect, float seconds) {
    callAfter(effect, seconds, [effect] { effect->removeFromParentAndCleanup(true); });
}

// Gives the effect's length so that a caller can time what follows. Without an effect it gives 0,
// and what waits on it, such as the crown in ShowCaptainChange, comes with no delay.
float CBattleLayer::PlayEffectAtFighter(int slot, int effectId) {
    CCArmature *effect = addEffect(effectId, AsDrawn, GetFighterCenter(slot));
    if (!effect)
        return 0;
    OnEffectDoneAfter(effect, effect->GetArmatureTotalTime());
    return effect->GetArmatureTotalTime();
}

// Attacks and skills

void CBattleLayer::QueueAttackEffect(const strAttackEffectEvent &event) {
    const auto &[slot, targets, secondTargets, action] = event.attack;
    CBattleHeroNode &attacker = GetFighterNode(slot);
    const bool isGreat = attacker.IsMonsterBoss() && action == Ultimate;
    const float movement = attacker.PlayAction(isGreat ? CBattleHeroNode::GreatAttack : CBattleHeroNode::Attack);
    // A plain blow lands halfway through the movement: 0.8 s of movement gives a delay of 0.4 s. A
    // skill that isn't chanted waits for what PlayHitEffect returns for its cast effect instead.
    float delay = movement / 2;
    if (action > NormalAttack && !CWarFront::getInstance().GetHeroInWar(slot)->IsChantedSkill(action))
        delay = attacker.PlayHitEffect(GetCastEffectId(action, slot));
    // With no movement there is no strike to time and no step to take. The record below is pushed
    // all the same, so the attack goes on without the attacker's animation.
    if (movement > 0) {
        attacker.StrikeAfter(delay);
        // Slot 3 against -2 without an effect steps up to its target; slot 3 against 5 stays, as
        // both are on one side. The check for an empty list has to come before targets[0].
        const bool isHandToHand = event.effectId == 0 && !targets.empty() && (targets[0] > 0) != (slot > 0);
        if (isHandToHand)
            attacker.StepUpTo(GetFighterNode(targets[0]), aimAt(slot, targets[0]), delay);
    }
    // The flight travels in displayValue as a plain number, and ShowAttackEffect and ShowHitEffect
    // turn such a number back into a Flight.
    CBattleLayerData::getInstance().pushAttackEffectUIEvent({.attack = event.attack,
                                                             .effectId = event.effectId,
                                                             .displayValue = flightOf(event.effectId),
                                                             .speed = event.speed,
                                                             .firstDelay = delay,
                                                             .isFirstPhase = true});
}

// Gives 0 when the attacker is gone or no target is left. The flight's time comes from the effect
// and the attacker's row, not from the target, so the last target's value can stand for them all.
float CBattleLayer::ShowAttackEffect(const strAttackEffectUIEvent &record) {
    const Flight flight = Flight(record.displayValue);
    float seconds = 0;
    if (!GetFighterNode(record.attack.attacker).IsLive())
        return seconds;
    for (const int target : record.attack.targets) {
        if (!GetFighterNode(target).IsLive())
            continue;
        seconds = PlayFlightEffect(record.effectId, flight, record.attack.attacker, target);
        if (flight == FullScreenFlight)
            break; // one fills the stage
    }
    return seconds;
}

// The own side strikes a boss at a point that depends on the attacker's slot; all other attacks go
// to the target's centre. ShowDamageNumber picks the boss's point by the same rule, so the number
// rises where the blow lands.
CCPoint CBattleLayer::aimAt(int source, int target) {
    return GetFighterNode(target).IsMonsterBoss() && source > 0 ? GetBossHitPoint(source) : GetFighterCenter(target);
}

// Each gives the seconds until it hits. Those who cast the same at the same time share it: two would hide the field.
// One that strikes only half of it has a second movement for the enemy.
float CBattleLayer::fillStage(int effectId, int source) {
    constexpr int kTags = 6000;
    constexpr char kOfTheEnemy[] = "enemy";
    constexpr float kHeight = 0.7f; // of its length; the rest is its fading
    // The tag marks an effect that can still be shared: effect 42 is found under 6042. If one is
    // there, nothing new is added and the caster only gets the time.
    auto *effect = static_cast<CCArmature *>(m_layout->getNodeByTag(kTags + effectId));
    if (!effect && (effect = addEffect(effectId, Once, kFieldCentre))) {
        if (source < 0 && effect->getAnimation()->GetMovementTotalTime(kOfTheEnemy) > 0)
            effect->getAnimation()->play(kOfTheEnemy, -1, -1, Once);
        effect->setTag(kTags + effectId);
        // Sharing ends at half the length. An effect of 2 s can be joined for 1 s, gives 1.4 s as
        // its time to hit, and is removed after 2 s. A cast after the first second finds no tag
        // and starts its own.
        callAfter(effect, effect->GetArmatureTotalTime() / 2, [effect] { effect->setTag(kCCNodeTagInvalid); });
        OnEffectDoneAfter(effect, effect->GetArmatureTotalTime());
    }
    return effect ? effect->GetArmatureTotalTime() * kHeight : 0;
}

float CBattleLayer::PlayFlightEffect(int effectId, Flight flight, int source, int target) {
    constexpr float kUnseenFlight = 0.6f, kFromFront = 0.3f, kFromBehind = 0.4f;
    // A flight outside this range has nothing to draw. Its sound is played here and the hit comes
    // after a fixed 0.6 s.
    if (flight < MissileFlight || flight > CaptainBeamFlight) {
        playSkillEffectSound(effectId);
        return kUnseenFlight;
    }
    if (flight == FullScreenFlight)
        return fillStage(effectId, source);
    const CCPoint start = GetFighterCenter(source);
    CCArmature *effect = addEffect(effectId, AsDrawn, start);
    if (!effect)
        return 0;
    const float length = effect->GetArmatureTotalTime();
    // A captain's beam is turned to the place of the opposing captain, whichever target was passed
    // in.
    const CCPoint end = flight == CaptainBeamFlight ? GetHeroNodePoint(source > 0 ? kEnemyCaptain : kOwnCaptain)
                                                    : aimAt(source, target);
    const float rotation = GetFlightRotation(start, end);
    // At 0 the effect would stand as it is drawn, alike for both sides, so the enemy's is turned
    // half round. Other angles are used as they come.
    effect->setRotation(rotation == 0 && source < 0 ? 180 : rotation);
    // What isn't a missile stays at the attacker, turned towards its end point. It hits at half
    // its length and is removed at the full length.
    if (flight != MissileFlight) {
        OnEffectDoneAfter(effect, length);
        return length / 2;
    }
    // A missile's time depends on the attacker's row, not on the distance: 0.3 s from the front,
    // 0.4 s from behind. It is removed on arrival, however long its own animation is.
    const float seconds = isInBackRow(GetFighterNode(source).getHeroPos()) ? kFromBehind : kFromFront;
    effect->runAction(CCMoveTo::create(seconds, end));
    OnEffectDoneAfter(effect, seconds);
    return seconds;
}

// The own captain's ultimate: the stage darkens round him, and what fills it is at its height when he comes down.
void CBattleLayer::ShowMissileAttack(const strMissileAttackEvent &event) {
    constexpr float kLeadOfSpectacle = 0.85f;
    const int slot = event.attack.attacker;
    CBattleHeroNode &captain = GetFighterNode(slot);
    const float seconds = captain.PlayUltimateSkill(event.attack);
    if (seconds <= 0)
        return;
    // An ultimate of 2 s gathers for 1.15 s, and the last 0.85 s belong to the spectacle. One
    // shorter than 0.85 s has no gathering, as the time must not fall below 0.
    const float gathering = std::max(seconds - kLeadOfSpectacle, 0.0f);
    captain.PlayEffect(GetCastEffectId(Ultimate, slot));
    PushShadeEvent(slot, true, gathering);
    const int effectId = CWarFront::getInstance().GetHeroInWar(slot)->GetActionEffectId(Ultimate);
    if (flightOf(effectId) == FullScreenFlight)
        callAfter(this, gathering, [=, this] {
            // The war may have ended during the gathering, and then the stage is not filled any
            // more.
            if (CWarFront::getInstance().IsWarIng())
                fillStage(effectId, slot);
        });
}

// Chants

void CBattleLayer::ShowChantStart(const strChantStartEvent &event) {
    CBattleLayerData::getInstance().removeAttackEffectUIEvent(event.position);
    GetFighterNode(event.position).StartChant(GetCastEffectId(Ultimate, event.position), event.effectId);
}

// In the opening, the guide answers the enemy's first great chant with the captain's ultimate.
void CBattleLayer::SetChantPercent(int position, int percent) {
    constexpr int kThreat = 30;
    GetFighterNode(position).SetChantPercent(percent);
    // 30 percent is not enough, 31 is. Each later report above 30 calls teachUltimate again, so
    // that method has to bear repeated calls.
    if (position == kEnemyCaptain && percent > kThreat)
        teachUltimate();
}

// A captain's shots

static void PlayRoleShout() {
    // The row follows the own captain's gender, 0 or anything else; chance picks one of two shouts
    // in it.
    PushSoundEffectMsg(kShoutSounds[CBattleLayerData::getCaptainGender(kOwnCaptain) != 0][Chance::below(2)]);
}

void CBattleLayer::ShowTapAttack(const strReleaseShotEvent &event) {
    CBattleHeroNode &target = GetFighterNode(event.target);
    if (m_isCaptainChanging || !GetFighterNode(event.attacker).IsLive())
        return;
    // The blade's light comes before the check of the target, so the player's tap is answered even
    // when the target has just fallen.
    if (event.attacker > 0)
        PlayTapSwing(event.effectId, event.attacker);
    if (!target.IsLive())
        return;
    // The shot itself flies as ShotEffect; the event's own effect is just for the blade. Its
    // flight time goes into the record, so that the hit can wait for the missile.
    const float seconds = PlayFlightEffect(ShotEffect, MissileFlight, event.attacker, event.target);
    CBattleLayerData::getInstance().pushAttackEffectUIEvent(
        strAttackEffectUIEvent::shot(event.attacker, event.target, seconds));
    if (!target.IsMonster())
        return;
    target.PlayAction(CBattleHeroNode::Hurt); // the tap is answered before the shot is there
    if (isHeard()) {
        PlayRoleShout();
        PlayMonsterHurtSound(event.target);
    }
}

void CBattleLayer::PlayTapSwing(int effectId, int attacker) {
    // The counter runs from 0 to 9 and starts over. It picks both the light and, by its remainder,
    // the movement, so both are read before it moves on.
    const int swing = m_swingPool.swings % std::ssize(kSwings);
    CCArmature *&light = m_swingPool.lights[m_swingPool.swings];
    m_swingPool.swings = (m_swingPool.swings + 1) % std::ssize(m_swingPool.lights);
    GetFighterNode(attacker).PlaySwingAction(swing);
    // A light is made on its first turn and then kept, hidden between swings. If it can't be made,
    // its place stays empty and the next round tries again. The sound is asked for here only when
    // the light is already there.
    if (light)
        playSkillEffectSound(effectId);
    else
        light = addEffect(effectId, Once, {384, 500});
    if (!light)
        return;
    light->setScale(0.5f);
    light->setVisible(true);
    light->getAnimation()->play(kSwings[swing]);
    // What still runs on the light from its last turn is stopped first, or an old timer could hide
    // it in the middle of the new swing.
    light->stopAllActions();
    callAfter(light, light->GetArmatureTotalTime(), [light = light] { light->setVisible(false); });
}

// One mark serves all fighters: it is made at the first strike, then moved to the fighter and
// played again with a random swing. A new strike therefore takes it away from the one before.
void CBattleLayer::ShowStrikeMark(int position) {
    if (m_strikeMark)
        playSkillEffectSound(StrikeMarkEffect);
    else
        m_strikeMark = addSkillEffect(m_layout, StrikeMarkEffect, Once, CCPointZero, EffectDepth);
    if (!m_strikeMark)
        return;
    m_strikeMark->setPosition(GetFighterNode(position).getGroupPoint());
    m_strikeMark->getAnimation()->play(kSwings[Chance::below(std::size(kSwings))]);
}

// Hits

void CBattleLayer::ShowHitEffect(const strHitEffectEvent &event) {
    GetFighterNode(event.target).PlayAttackedEffect(event.effectId, Flight(event.displayValue), event.attacker);
    // What a fighter does to its own side shows its effect, but shakes nothing and draws no cry.
    if ((event.attacker > 0) == (event.target > 0))
        return;
    if (event.action == Ultimate)
        StartShake();
    if (isHeard())
        PlayMonsterHurtSound(event.target);
}

void CBattleLayer::PlayMonsterHurtSound(int slot) {
    const Hero::CHeroInWar *fighter = CWarFront::getInstance().GetHeroInWar(slot);
    if (fighter && fighter->IsMonster())
        PushSoundEffectMsg(fighter->getMonsterBase()->hurtSoundId);
}

void CBattleLayer::ShowDamageNumber(const strNumberEvent &event) {
    // An attacker who is gone has no side to come from, so the number is treated as not coming
    // from the left.
    const bool isFromTheLeft = GetFighterNode(event.attacker).IsLive() &&
                               GetFighterCenter(event.attacker).x < GetFighterCenter(event.target).x;
    const CBattleHeroNode &target = GetFighterNode(event.target);
    if (!target.IsLive())
        return;
    const bool isOnBoss = target.IsMonsterBoss() && event.attacker > 0;
    m_numbers.ShowFloatingNumber(m_layout, isOnBoss ? GetBossHitPoint(event.attacker) : target.getEffectPoint(),
                                 target.getStand(), event, isFromTheLeft);
}

} // namespace Dunmarrow::Battle
