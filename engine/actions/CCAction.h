#pragma once

#include "engine/base/CCObject.h"

namespace orvel2d {

class CCNode;

// Something that happens to a node over time. The action manager starts an action when a node runs it, steps it every
// frame and asks after each step whether it is done; only a done action is stopped, a removed one is just let go.
class CCAction : public CCObject {
public:
    CCObject *copyWithZone(CCZone *zone) override;
    void update(float progress) override {} // 0 to 1; an ease may overshoot
    virtual bool isDone() { return true; }
    virtual void startWithTarget(CCNode *target);
    virtual void stop() { m_target = nullptr; }
    virtual void step(float dt) {}

    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    CCNode *getTarget() const { return m_target; }
    void setTarget(CCNode *target) { m_target = target; }

protected:
    friend class CCActionManager;

    // The object that a copy goes into: the one that the zone names, or a new one of the class.
    template <class Action>
    static Action *copyDestination(CCZone *zone) {
        return zone && zone->object ? static_cast<Action *>(zone->object) : new Action();
    }

    CCNode *m_startTarget = nullptr; // still set after `stop`: the manager files the action under it
    CCNode *m_target = nullptr;      // null unless running
    int m_tag = -1;                  // -1: none
};

// An action with an end, which sequences can therefore line up.
class CCFiniteTimeAction : public CCAction {
public:
    // The action that undoes this one, or null where there is none.
    virtual CCFiniteTimeAction *reverse() { return nullptr; }

    float getDuration() const { return m_duration; }
    void setDuration(float seconds) { m_duration = seconds; }

protected:
    // What a class's copyWithZone does: the copy gets the tag, the duration and the fields named here, which are those
    // that `create` sets; what a start sets is left out.
    template <class Action, class... Fields>
    static Action *copyAction(const Action &source, CCZone *zone, Fields... fields) {
        Action *copy = copyDestination<Action>(zone);
        copy->setTag(source.getTag());
        copy->setDuration(source.getDuration());
        ((copy->*fields = source.*fields), ...);
        return copy;
    }

    float m_duration = 0;
};

} // namespace orvel2d
