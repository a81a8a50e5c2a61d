// How a fighter moves, and what is shown on it.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/CBattleHeroNode.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionEase.h"
#include "engine/actions/CCActionProperties.h"

#include <algorithm>

using namespace orvel2d;
using orvel2d::extension::CCArmature;

namespace Dunmarrow::Battle {

// What runs on a body. A new action takes the place of the last one of its kind.
enum BodyAction { PaceAction = 1, ScaleAction };
// StepAction marks a fighter on its way to another, AwaitAction one that is being approached and
// must stay. Tags count per node, so they may equal those of the body.
enum StandAction { StepAction = 1, AwaitAction };

static constexpr int kEffectDepth = 3; // on the stand
// Indexed by Movement, so the order must be that of the enum.
static constexpr const char *kMovements[] = {"huxi", "gongji", "gongji2", "souji"};

// Needs a body. Pace and scale have different tags, so a squashed figure still goes back to
// breathing in time.
void CBattleHeroNode::runOnBody(int tag, CCAction *action) {
    m_body->stopActionByTag(tag);
    action->setTag(tag);
    m_body->runAction(action);
}

// Movements

float CBattleHeroNode::play(const char *movement) {
    extension::CCArmatureAnimation &animation = *m_body->getAnimation();
    // A figure that lacks the movement goes on with what it is doing, and the 0 tells the caller
    // so.
    if (!animation.getAnimationData()->getMovement(movement))
        return 0;
    // A pending return to breathing belongs to the former movement and would cut this one short.
    m_body->stopActionByTag(PaceAction);
    // StrikeAfter may have left the figure slowed down.
    animation.setSpeedScale(1);
    animation.play(movement);
    return animation.GetMovementTotalTime(movement);
}

void CBattleHeroNode::breatheAfter(float seconds) {
    // This is where an attack ends for the rules too: until m_movement is Breathing again,
    // PlayAction refuses. Play stops the pace action, so this must be called after it.
    runOnBody(PaceAction, CCSequence::create(CCDelayTime::create(seconds), callAction([this] {
                                                 m_movement = Breathing;
                                                 play(kMovements[Breathing]);
                                             })));
}

float CBattleHeroNode::PlayAction(Movement movement) {
    // An attack shuts out all other actions until it is over, while a Hurt can be cut short by an
    // attack.
    if (!canMove() || IsAttacking() || isCaptain())
        return 0;
    const float seconds = play(kMovements[movement]);
    // The movement is noted only if it really plays. Otherwise an attack that the figure lacks
    // would block the fighter with nothing to end it.
    if (seconds > 0) {
        m_movement = movement;
        breatheAfter(seconds);
    }
    return seconds;
}

// The blow falls in the middle of the movement.
void CBattleHeroNode::StrikeAfter(float seconds) {
    const float half = canMove() ? m_body->GetArmatureTotalTime() / 2 : 0;
    // An attack is only ever slowed down. If the blow is due sooner than the middle, the movement
    // keeps its pace.
    if (half <= 0 || seconds <= half)
        return;
    // With a movement of 1 second and the blow due at 0.8, the first half runs at 0.5 / 0.8 =
    // 0.625 of its speed. The second half then takes its usual 0.5, so the whole lasts 1.3
    // seconds.
    m_body->getAnimation()->setSpeedScale(half / seconds);
    // Takes the place of the return that PlayAction had set, which would come too early for the
    // longer movement.
    runOnBody(PaceAction, CCSequence::create(CCDelayTime::create(seconds), callAction([this, half] {
                                                 m_body->getAnimation()->setSpeedScale(1);
                                                 breatheAfter(half);
                                             })));
}

void CBattleHeroNode::StepUpTo(CBattleHeroNode &target, const CCPoint &aim, float seconds) {
    constexpr float kThere = 0.24f, kEarly = 0.05f, kStay = 0.2f, kBack = 0.24f;
    constexpr float kReach = 78, kWidth = 110, kNearer = 26;
    // A boss never steps, nor does one who is awaited or whose target is already on its way.
    if (!canMove() || m_isBoss || m_stand->getActionByTag(AwaitAction) || !target.canMove() ||
        target.m_stand->getActionByTag(StepAction))
        return;
    // Holds the target in its place until the blow, as its own StepUpTo finds this action and
    // returns.
    target.m_stand->runAction(CCDelayTime::create(seconds))->setTag(AwaitAction);
    // Figures look to the left, so an unturned one stops 78 to the right of its aim and a turned
    // one 78 to the left. Own fighters stop 26 lower than it, enemies 26 higher.
    const CCPoint beside = keptOnField(aim + CCPoint(m_facing * kReach, m_slot > 0 ? -kNearer : kNearer), kWidth);
    m_stand->stopAllActions();
    // For a blow at 1 second it waits 0.71 and moves 0.24, and so is there 0.05 early. It stays
    // 0.2 and needs 0.24 to return. Below 0.29 it sets out at once and arrives late.
    CCAction *step =
        CCSequence::create(CCDelayTime::create(std::max(seconds - kThere - kEarly, 0.0f)),
                           CCEaseSineInOut::create(CCMoveTo::create(kThere, beside - GetBodyCenterPoint())),
                           CCDelayTime::create(kStay), CCEaseSineInOut::create(CCMoveTo::create(kBack, CCPointZero)));
    m_stand->runAction(step)->setTag(StepAction);
}

void CBattleHeroNode::PlaySwingAction(int index) {
    // A swing leaves m_movement as it is, so another swing or an ultimate can cut in.
    if (canMove() && !IsAttacking())
        breatheAfter(play(kSwings[index]));
}

float CBattleHeroNode::PlayUltimateSkill(const strAttack &attack) {
    const float seconds = canMove() ? play(attack.attacker == kOwnCaptain ? "jn01" : "jn02") : 0;
    // Holds its own copy of the attack, because it may run long after the caller's has gone.
    const auto hit = [attack] {
        Front::CWarFront &war = Front::CWarFront::getInstance();
        war.getSelfCaptain()->SetCaptainBusy(false);
        PushSkillHitEvent(attack, NoFlight);
        if (attack.attacker == kOwnCaptain && isGuideStep(kLastWordsStep))
            CBattleLayerData::getInstance().setGuidTime(1);
    };
    // Without a movement the hit comes at once; otherwise the captain would stay busy and the blow
    // would never fall.
    if (seconds <= 0) {
        hit();
        return 0;
    }
    // Keeps other actions from cutting in before the hit.
    m_movement = GreatAttack;
    callAfter(m_group, seconds, hit);
    breatheAfter(seconds);
    PushSoundEffectMsg(kStrikeSound);
    PushSoundEffectMsg(CBattleLayerData::getCaptainGender(attack.attacker) != 0 ? kHerCrySound : kHisCrySound);
    return seconds;
}

void CBattleHeroNode::PlayDeadAction() {
    if (!canMove())
        return;
    // Play stops the pace only if the figure has the movement. A figure without "dead" would
    // otherwise start to breathe again.
    m_body->stopActionByTag(PaceAction);
    play("dead");
}

// Like a card that was lying flat.
void CBattleHeroNode::popUp() {
    if (!m_body)
        return;
    // Only the height starts at a tenth. The width has its full size and its sign at once, so a
    // turned figure doesn't flip as it rises.
    m_body->setScaleY(0.1f * m_scale);
    runOnBody(ScaleAction, CCEaseBackOut::create(CCScaleTo::create(0.3f, m_facing * m_scale, m_scale)));
}

void CBattleHeroNode::PlayHitShake() {
    // At scale 0.8 the figure shrinks to 0.75 and returns. The way back leads to m_scale and not
    // to the size it had when hit, so quick hits don't make it smaller and smaller.
    const float squashed = m_scale - 0.05f;
    if (canMove())
        runOnBody(ScaleAction,
                  CCSequence::create(CCScaleTo::create(0.1f, m_facing * squashed, squashed), CCDelayTime::create(0.2f),
                                     CCScaleTo::create(0.1f, m_facing * m_scale, m_scale)));
}

// Effects

CCArmature *CBattleHeroNode::CreateEffectArmature(int effectId, Looping loop) {
    // Null when nobody stands here; the callers hand that on to removeAtEnd as it is.
    return IsLive() ? addSkillEffect(m_stand, effectId, loop, m_topPoint, kEffectDepth) : nullptr;
}

void CBattleHeroNode::PlayEffect(int effectId) {
    removeAtEnd(CreateEffectArmature(effectId, Once));
}

float CBattleHeroNode::PlayHitEffect(int effectId) {
    PlayHitShake();
    return removeAtEnd(CreateEffectArmature(effectId, Once));
}

void CBattleHeroNode::PlayAttackedEffect(int effectId, Flight flight, int attacker) {
    CCArmature *effect = CreateEffectArmature(effectId, Once);
    // A missile from the own side hits a boss at a place that depends on the attacker, and not at
    // the usual effect point.
    if (effect && flight == MissileFlight && m_isBoss && attacker > 0)
        effect->setPosition(GetBossHitOffset(attacker));
    removeAtEnd(effect);
    // Sides are told by sign: attacker 3 makes slot -2 reel, but not slot 5. PlayAction still
    // refuses during an attack.
    if ((attacker > 0) != (m_slot > 0)) // nobody reels under a friend's help
        PlayAction(Hurt);
}

// Buffs

void CBattleHeroNode::ShowBuffEffect(const strBuffIconEvent &event) {
    if (!IsLive() || m_isLeaving)
        return;
    // A sign is known by its kind and by whether it is positive. Whether it lasts doesn't count.
    const auto isItsSign = [&event](const BuffSign &sign) {
        return sign.kind == event.kind && sign.isPositive == event.isPositive;
    };
    for (const BuffSign &sign : m_buffSigns)
        if (event.change == BuffRemoved && isItsSign(sign))
            sign.picture->removeFromParentAndCleanup(true);
    // Sweeps out the signs just removed and also those whose picture has played once and left the
    // stand. The strong reference keeps such a picture readable until then.
    std::erase_if(m_buffSigns, [](const BuffSign &sign) { return !sign.picture->getParent(); });
    // A sign that is already shown isn't doubled or restarted.
    if (event.change == BuffAdded && std::ranges::none_of(m_buffSigns, isItsSign))
        if (CCArmature *picture = CreateBuffArmature(event))
            m_buffSigns.push_back({event.kind, event.isPositive, event.isLasting, picture});
    arrangeBuffSigns();
}

CCArmature *CBattleHeroNode::CreateBuffArmature(const strBuffIconEvent &event) {
    constexpr int kFirstBuffEffect = 300;
    const int effectId = kFirstBuffEffect + event.kind;
    // Numbers 0 to 3, and the file counts from 1: a lasting, negative buff of kind 5 has effect
    // 305 and variant 3, hence jntx_a_305_4.
    const int variant = (event.isLasting ? 1 : 0) + (event.isPositive ? 0 : 2);
    CBattleLayerData::getInstance().addBuffEffect(effectId, variant);
    CCArmature *picture =
        createArmatureAndPlayDefaultByName(formatString("jntx_a_%03d_%d", effectId, variant + 1), AsDrawn);
    if (!picture)
        return nullptr;
    picture->setPosition(m_topPoint);
    m_stand->addChild(picture, kEffectDepth);
    // A lasting picture stays until its buff is removed. The others leave by themselves, and the
    // next event sweeps their entry out.
    if (event.isLasting)
        picture->setScale(0.8f);
    else
        removeAtEnd(picture);
    return picture;
}

// Those that last stand side by side: over the head, or under a boss's bars.
void CBattleHeroNode::arrangeBuffSigns() {
    constexpr float kApart = 30;
    const int perRow = m_isBoss ? 10 : 3;
    // The count is needed beforehand, since each row is centred by its own length.
    const int count = int(std::ranges::count_if(m_buffSigns, &BuffSign::isLasting));
    const CCPoint first(m_topPoint.x, m_isBoss ? -62 : m_bodyPoint.y + m_bodyHeight + 6);
    int index = 0;
    for (const BuffSign &sign : m_buffSigns) {
        if (!sign.isLasting)
            continue;
        const int row = index / perRow, column = index % perRow, inRow = std::min(count - row * perRow, perRow);
        // Four signs on a hero give a row at -30, 0 and 30 and a second one, 30 higher, with a
        // single sign in the middle at 0.
        sign.picture->setPosition(first + CCPoint(float(column) - float(inRow - 1) / 2, float(row)) * kApart);
        ++index;
    }
}

void CBattleHeroNode::RemoveBuffEffects() {
    for (const BuffSign &sign : std::exchange(m_buffSigns, {}))
        sign.picture->removeFromParentAndCleanup(true);
}

} // namespace Dunmarrow::Battle
