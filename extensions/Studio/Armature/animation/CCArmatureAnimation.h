#pragma once

#include "engine/base/StrongRef.h"
#include "extensions/Studio/Armature/animation/CCProcessBase.h"
#include "extensions/Studio/Armature/animation/CCTweenFunction.h"
#include "extensions/Studio/Armature/data/CCAnimationData.h"
#include "extensions/Studio/GUI/Listener.h"

#include <string>
#include <vector>

namespace orvel2d {
class CCArray;
}

namespace orvel2d::extension {

class CCArmature;
class CCBone;
class CCTween;

// The bones have reached the movement; it is over; it is over and begins again.
enum MovementEventType : int { kMovementStart, kMovementComplete, kMovementLoopComplete };

// (the armature, a MovementEventType, the name of the movement)
using SEL_MovementEvent = void (CCObject::*)(CCArmature *, int, const std::string &);
// (the bone, the name of the event, the frame it belongs to, the frame that was reached)
using SEL_FrameEvent = void (CCObject::*)(CCBone *, const std::string &, int, int);
#define movementevent_selector(FUNCTION) static_cast<orvel2d::extension::SEL_MovementEvent>(&FUNCTION)
#define frameevent_selector(FUNCTION) static_cast<orvel2d::extension::SEL_FrameEvent>(&FUNCTION)

// Events on their way to whoever listens, the oldest first. The memory stays for the next ones.
template <class Event>
class EventQueue {
public:
    bool isEmpty() const { return m_events.empty(); }
    void push(Event event) { m_events.push_back(std::move(event)); }
    Event pop() {
        Event event = std::move(m_events[m_first++]);
        if (m_first == m_events.size()) {
            m_events.clear();
            m_first = 0;
        }
        return event;
    }

private:
    std::vector<Event> m_events;
    std::size_t m_first = 0;
};

// Plays the movements of an armature:
//     armature->getAnimation()->play("gongji");
// It runs a clock for the movement and a tween for each bone that takes part. Who listens is told of key frames and of
// the movement's start and end once all bones have moved, of key frames first; he may play something else then, or
// remove the armature.
class CCArmatureAnimation final : public CCProcessBase {
public:
    explicit CCArmatureAnimation(CCArmature &armature);
    ~CCArmatureAnimation();

    // How many frames the bones take to reach the movement (durationTo) and in how many it is played (durationTween),
    // whether it begins again, and its easing: what is left out is as the movement says. An unknown one changes
    // nothing.
    void play(const std::string &name, int durationTo = -1, int durationTween = -1, int loop = -1,
              int tweenEasing = kTweenUnset);
    void playWithIndex(int index, int durationTo = -1, int durationTween = -1, int loop = -1,
                       int tweenEasing = kTweenUnset);
    void playByIndex(int index, int durationTo = -1, int durationTween = -1, int loop = -1,
                     int tweenEasing = kTweenUnset) {
        playWithIndex(index, durationTo, durationTween, loop, tweenEasing);
    }
    // One after the other, each of them once; with `loop` again from the first.
    void playWithNames(const std::vector<std::string> &names, int durationTo = -1, bool loop = true);
    void playWithIndexes(const std::vector<int> &indexes, int durationTo = -1, bool loop = true);
    void playWithArray(CCArray *names, int durationTo = -1, bool loop = true);        // of CCString
    void playWithIndexArray(CCArray *indexes, int durationTo = -1, bool loop = true); // of CCInteger

    void gotoAndPlay(float frameIndex) override; // outside the movement nothing happens
    void gotoAndPause(float frameIndex);
    void update(float dt);

    // The bones go along with all of these.
    void pause() override;
    void resume() override;
    void stop() override;
    void setIsComplete(bool isComplete) override;
    void setCurrentPercent(float percent) override;
    void setRawDuration(int frames) override;
    void setLoopType(LoopType loopType) override;
    void setTweenEasing(int tweenEasing) override;

    void setSpeedScale(float scale); // below 0: backwards
    float getSpeedScale() const { return m_speedScale; }
    void setAnimationScale(float scale) { setSpeedScale(scale); }
    float getAnimationScale() const { return m_speedScale; }
    // While the director's all-stop index is above this one, the armature stands still.
    void setAnimationAllStopIndex(int index) { m_stopIndex = index; }

    int getFrameCount() const { return m_rawDuration; } // of the current movement
    float getMovementScale() const { return m_movementData ? m_movementData->scale : 1; }
    float GetMovementTotalTime(const std::string &name) const; // seconds; 0 for an unknown movement

    // A null target hears nothing.
    void setMovementEventCallFunc(CCObject *target, SEL_MovementEvent selector) {
        m_movementListener.set(target, selector);
    }
    void setFrameEventCallFunc(CCObject *target, SEL_FrameEvent selector) { m_frameListener.set(target, selector); }
    bool isIgnoreFrameEvent() const { return m_ignoreFrameEvent; } // during a jump, and while a key frame is told
    // From the tweens
    void frameEvent(CCBone &bone, CCFrameData &keyFrame, int currentFrameIndex);
    void nestedMovement(CCBone &bone, CCFrameData &keyFrame);

    CCAnimationData *getAnimationData() const { return m_animationData; }
    void setAnimationData(CCAnimationData *data) { m_animationData = data; }
    CCObject *getUserObject() const { return m_userObject; }
    void setUserObject(CCObject *object) { m_userObject = object; }
    void forgetBone(CCBone &bone); // it has left the armature

private:
    struct MovementEvent {
        int type;
        StrongRef<CCMovementData> movement;
    };
    struct FrameEvent {
        StrongRef<CCBone> bone;
        StrongRef<CCFrameData> keyFrame;
        int currentFrameIndex;
    };

    template <class... Values>
    void tellTweens(void (CCProcessBase::*act)(Values...), Values... values);
    void updateHandler();
    void updateMovementList();
    void passSpeedOn(CCBone &bone);
    void movementEvent(int type);
    void startNestedMovements();
    void tellEvents();

    CCArmature &m_armature;
    std::vector<CCTween *> m_tweenList; // of the bones that take part
    float m_speedScale = 1;
    int m_stopIndex;
    bool m_ignoreFrameEvent = false;
    StrongRef<CCMovementData> m_movementData;
    StrongRef<CCAnimationData> m_animationData;

    // A list that is being played
    bool m_onMovementList = false;
    bool m_movementListLoop = false;
    int m_movementListDurationTo = -1;
    std::size_t m_movementIndex = 0; // the next one
    std::vector<std::string> m_movementList;

    EventQueue<FrameEvent> m_nestedMovementQueue;
    EventQueue<FrameEvent> m_frameEventQueue;
    EventQueue<MovementEvent> m_movementEventQueue;
    ui::Listener<CCArmature *, int, const std::string &> m_movementListener;
    ui::Listener<CCBone *, const std::string &, int, int> m_frameListener;
    StrongRef<CCObject> m_userObject;
};

} // namespace orvel2d::extension
