/*
 * Runs the clock of an armature's movement and keeps the tweens of its bones in step with it.
 * play() picks the movement, starts the clock and a tween for each bone with a track, and has the
 * armature updated once. From then on update() moves the clock, then the tweens, then starts
 * movements of nested armatures and last calls the listeners. What happens on the way waits in
 * queues, so a handler can't change m_tweenList while it is being walked. That list holds plain
 * pointers: a bone that leaves has to be taken out with forgetBone().
 */
#include "extensions/Studio/Armature/animation/CCArmatureAnimation.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCLog.h"
#include "engine/base/CCString.h"
#include "engine/base/CCValues.h"
#include "engine/director/CCDirector.h"
#include "extensions/Studio/Armature/CCArmature.h"

#include <utility>

namespace orvel2d::extension {

// Starting from the director's present index lets an armature made after an all-stop run: made at
// 3, it stands still once the director is at 4, while one made then begins with 4.
CCArmatureAnimation::CCArmatureAnimation(CCArmature &armature)
    : m_armature(armature), m_stopIndex(CCDirector::sharedDirector()->getAnimationAllStopIndex()) {}

CCArmatureAnimation::~CCArmatureAnimation() = default;

// Movements

void CCArmatureAnimation::play(const std::string &name, int durationTo, int durationTween, int loop, int tweenEasing) {
    CCMovementData *movement = m_animationData ? m_animationData->getMovement(name) : nullptr;
    if (!movement)
        return CCLogError("The armature %s has no movement %s", m_armature.getName().c_str(), name.c_str());
    if (durationTo == -1)
        durationTo = movement->durationTo;
    if (durationTween == -1)
        durationTween = movement->durationTween;
    // Comes after the step for -1, so a 0 from the caller and a 0 in the data both mean the
    // movement's own length: with a duration of 30 it is played in 30 frames.
    if (durationTween == 0)
        durationTween = movement->duration;
    if (tweenEasing == kTweenUnset)
        tweenEasing = movement->tweenEasing;
    const bool loops = loop < 0 ? movement->loop : loop != 0;

    m_movementData = movement;
    // A movement played directly ends a running list; updateMovementList() sets the flag again
    // after its own call.
    m_onMovementList = false;
    // Has to be set before the loop, where passSpeedOn() reads it. Speed 2 and a movement scale of
    // 0.5 give 1.
    m_processScale = m_speedScale * movement->scale;
    CCProcessBase::play(movement->duration, durationTo, durationTween, loops, tweenEasing);
    m_tweenList.clear();
    for (CCDictElement *element : *m_armature.getBoneDic()) {
        auto &bone = *static_cast<CCBone *>(element->getObject());
        CCMovementBoneData *track = movement->getMovementBoneData(bone.getName());
        if (track && !track->frameList.empty()) {
            m_tweenList.push_back(bone.getTween());
            passSpeedOn(bone);
            bone.getTween()->play(track, movement->duration, durationTo, durationTween, loops, tweenEasing);
        } else if (!bone.isIgnoreMovementBoneData()) {
            // No track, or an empty one: the bone shows nothing, and its tween stops, since it
            // isn't in the new list and would get no further updates from here.
            bone.changeDisplayWithIndex(-1, false);
            bone.getTween()->stop();
        }
    }
    m_armature.update(0); // the first pose shows at once
}

void CCArmatureAnimation::playWithIndex(int index, int durationTo, int durationTween, int loop, int tweenEasing) {
    const int count = m_animationData ? int(m_animationData->movementNames.size()) : 0;
    if (index < 0 || index >= count) {
        CCLogError("Assertion failed: (%s), function %s, file %s, line %d.",
                   "(animationIndex > -1) && ((unsigned int)animationIndex < movName.size())", "playWithIndex",
                   "extensions/Studio/Armature/animation/CCArmatureAnimation", 273);
        return;
    }
    play(m_animationData->movementNames[index], durationTo, durationTween, loop, tweenEasing);
}

void CCArmatureAnimation::playWithNames(const std::vector<std::string> &names, int durationTo, bool loop) {
    m_movementList = names;
    // Unknown names go at once: play() would start nothing for them, so no end would come to move
    // the list on.
    std::erase_if(m_movementList,
                  [this](const std::string &name) { return !m_animationData || !m_animationData->getMovement(name); });
    m_movementListLoop = loop;
    m_movementListDurationTo = durationTo;
    m_movementIndex = 0;
    m_onMovementList = true;
    updateMovementList();
}

void CCArmatureAnimation::playWithIndexes(const std::vector<int> &indexes, int durationTo, bool loop) {
    std::vector<std::string> names;
    // Indexes outside the movements are skipped; the others keep their order, repeats included.
    for (int index : indexes)
        if (m_animationData && index >= 0 && index < std::ssize(m_animationData->movementNames))
            names.push_back(m_animationData->movementNames[index]);
    playWithNames(names, durationTo, loop);
}

void CCArmatureAnimation::playWithArray(CCArray *names, int durationTo, bool loop) {
    std::vector<std::string> list;
    if (names)
        for (CCString *name : names->as<CCString>())
            list.push_back(name->str());
    playWithNames(list, durationTo, loop);
}

void CCArmatureAnimation::playWithIndexArray(CCArray *indexes, int durationTo, bool loop) {
    std::vector<int> list;
    if (indexes)
        for (CCInteger *index : indexes->as<CCInteger>())
            list.push_back(index->getValue());
    playWithIndexes(list, durationTo, loop);
}

void CCArmatureAnimation::updateMovementList() {
    // After the last name of a list without loop nothing more starts, and the last movement stays
    // at its end.
    if (!m_onMovementList || m_movementIndex >= m_movementList.size())
        return;
    // play() updates the armature, which can call handlers, and one of them may drop the last
    // other reference. The flag below is still written after that.
    const StrongRef<CCArmature> kept = &m_armature;
    // A copy, as a handler may put another list in place of this one. The index moves on before
    // play(): with three looping names it goes 1, 2, 0.
    const std::string name = m_movementList[m_movementIndex++];
    if (m_movementListLoop && m_movementIndex == m_movementList.size())
        m_movementIndex = 0;
    // Played once, whatever the movement says: only a movement that completes brings
    // updateHandler() back here.
    play(name, m_movementListDurationTo, -1, 0);
    m_onMovementList = true;
}

void CCArmatureAnimation::gotoAndPlay(float frameIndex) {
    if (frameIndex < 0 || frameIndex >= m_rawDuration)
        return;
    const StrongRef<CCArmature> kept = &m_armature;
    // Key frames passed in the jump aren't told. The old value is put back at the end, not false,
    // so a jump made from within a frame handler leaves events ignored until that handler is done.
    const bool wasIgnored = std::exchange(m_ignoreFrameEvent, true);
    gotoFrame(frameIndex);
    for (CCTween *tween : m_tweenList)
        tween->gotoAndPlay(frameIndex);
    m_armature.update(0);
    m_ignoreFrameEvent = wasIgnored;
}

void CCArmatureAnimation::gotoAndPause(float frameIndex) {
    const StrongRef<CCArmature> kept = &m_armature;
    // The jump sets the clock and the tweens running, so the pause has to follow it.
    gotoAndPlay(frameIndex);
    pause();
}

void CCArmatureAnimation::setCurrentPercent(float percent) {
    const StrongRef<CCArmature> kept = &m_armature;
    // The base calls gotoAndPlay() and perhaps pause(), which are the ones of this class, so the
    // tweens follow without a loop here. The armature is held because the base goes on after the
    // jump.
    CCProcessBase::setCurrentPercent(percent);
}

// The methods passed in are virtual, so a tween's own override runs even though the pointer names
// the base.
template <class... Values>
void CCArmatureAnimation::tellTweens(void (CCProcessBase::*act)(Values...), Values... values) {
    for (CCTween *tween : m_tweenList)
        (tween->*act)(values...);
}

void CCArmatureAnimation::pause() {
    CCProcessBase::pause();
    tellTweens(&CCProcessBase::pause);
}

void CCArmatureAnimation::resume() {
    CCProcessBase::resume();
    tellTweens(&CCProcessBase::resume);
}

void CCArmatureAnimation::stop() {
    CCProcessBase::stop();
    tellTweens(&CCProcessBase::stop);
    // Emptied only after the tweens were told. Until the next play() no call reaches them through
    // the list.
    m_tweenList.clear();
}

void CCArmatureAnimation::setIsComplete(bool isComplete) {
    CCProcessBase::setIsComplete(isComplete);
    tellTweens(&CCProcessBase::setIsComplete, isComplete);
}

void CCArmatureAnimation::setRawDuration(int frames) {
    CCProcessBase::setRawDuration(frames);
    tellTweens(&CCProcessBase::setRawDuration, frames);
}

void CCArmatureAnimation::setLoopType(LoopType loopType) {
    CCProcessBase::setLoopType(loopType);
    tellTweens(&CCProcessBase::setLoopType, loopType);
}

void CCArmatureAnimation::setTweenEasing(int tweenEasing) {
    CCProcessBase::setTweenEasing(tweenEasing);
    tellTweens(&CCProcessBase::setTweenEasing, tweenEasing);
}

void CCArmatureAnimation::forgetBone(CCBone &bone) {
    std::erase(m_tweenList, bone.getTween());
}

void CCArmatureAnimation::setSpeedScale(float scale) {
    if (scale == m_speedScale)
        return;
    m_speedScale = scale;
    m_processScale = scale * getMovementScale();
    // Goes over all bones, not just m_tweenList: one that takes no part may still show an armature
    // that needs the new speed.
    for (CCDictElement *element : *m_armature.getBoneDic())
        passSpeedOn(*static_cast<CCBone *>(element->getObject()));
}

void CCArmatureAnimation::passSpeedOn(CCBone &bone) {
    bone.getTween()->setProcessScale(m_processScale);
    // The whole product becomes the child's speed, and the child multiplies it by the scale of its
    // own movement: 2 × 0.5 here and 1.5 there give 1.5. It goes on down through armatures nested
    // deeper.
    if (CCArmature *child = bone.getChildArmature())
        child->getAnimation()->setSpeedScale(m_processScale);
}

float CCArmatureAnimation::GetMovementTotalTime(const std::string &name) const {
    const CCMovementData *movement = m_animationData ? m_animationData->getMovement(name) : nullptr;
    return movement ? movement->seconds() : 0;
}

// Time

void CCArmatureAnimation::update(float dt) {
    if (m_stopIndex < CCDirector::sharedDirector()->getAnimationAllStopIndex())
        return;
    // The tweens below are updated even if the clock took no step, because each has a clock of its
    // own and may still have its last step to make.
    if (advance(dt))
        updateHandler();
    // No handler runs in here: what the tweens have to tell waits in the queues.
    for (CCTween *tween : m_tweenList)
        tween->update(dt);
    // Before the listeners are called, so a handler finds the nested armatures already in their
    // new movement.
    startNestedMovements();
    tellEvents();
}

void CCArmatureAnimation::updateHandler() {
    if (!hasReachedEnd())
        return;
    // The way to the movement is over, and the movement proper begins.
    if (m_loopType < kLooping) {
        beginMovement();
        if (!hasReachedEnd()) // else it is over with the next step
            movementEvent(kMovementStart);
    } else if (m_loopType == kLooping) {
        movementEvent(kMovementLoopComplete);
    } else {
        complete();
        movementEvent(kMovementComplete);
        // Comes last: the event above has to take the old m_movementData with it, and play() has
        // to undo the end that complete() has set.
        updateMovementList();
    }
}

// Events

void CCArmatureAnimation::movementEvent(int type) {
    // Without a listener nothing is stored, so the queue can't grow unheard.
    if (m_movementListener.target())
        m_movementEventQueue.push({type, m_movementData});
}

void CCArmatureAnimation::frameEvent(CCBone &bone, CCFrameData &keyFrame, int currentFrameIndex) {
    if (!m_ignoreFrameEvent && m_frameListener.target())
        m_frameEventQueue.push({&bone, &keyFrame, currentFrameIndex});
}

// Unlike frameEvent() this doesn't look at m_ignoreFrameEvent: a nested movement starts after a
// jump too.
void CCArmatureAnimation::nestedMovement(CCBone &bone, CCFrameData &keyFrame) {
    m_nestedMovementQueue.push({&bone, &keyFrame, 0});
}

void CCArmatureAnimation::startNestedMovements() {
    while (!m_nestedMovementQueue.isEmpty()) {
        // The copy holds the bone and the key frame while play() runs. The bone may show no
        // armature any more by now.
        const FrameEvent start = m_nestedMovementQueue.pop();
        if (CCArmature *child = start.bone->getChildArmature())
            child->getAnimation()->play(start.keyFrame->movement);
    }
}

void CCArmatureAnimation::tellEvents() {
    if (m_frameEventQueue.isEmpty() && m_movementEventQueue.isEmpty())
        return;
    // A handler may take leave of its own object while more is waiting for that.
    const StrongRef<CCObject> frameTarget = m_frameListener.target(), movementTarget = m_movementListener.target();
    while (!m_frameEventQueue.isEmpty()) {
        const FrameEvent event = m_frameEventQueue.pop();
        // An earlier handler may have taken the bone out of the armature; its events are dropped.
        if (event.bone->getArmature() != &m_armature)
            continue;
        // A handler that plays a movement reaches key frames in the first update already. Ignoring
        // them keeps it from calling itself again and again.
        const bool wasIgnored = std::exchange(m_ignoreFrameEvent, true);
        m_frameListener.call(event.bone, event.keyFrame->event, event.keyFrame->frameIndex, event.currentFrameIndex);
        m_ignoreFrameEvent = wasIgnored;
    }
    while (!m_movementEventQueue.isEmpty()) {
        const MovementEvent event = m_movementEventQueue.pop();
        // The event holds its own movement, so the name is right even if another one plays by now.
        m_movementListener.call(&m_armature, event.type, event.movement->name);
    }
}

} // namespace orvel2d::extension
