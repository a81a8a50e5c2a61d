#pragma once

#include "engine/actions/CCAction.h"
#include "engine/base/StrongRef.h"

#include <array>
#include <span>

namespace orvel2d {

class CCArray;

// An action that lasts: it turns the frame's seconds into a progress from 0 to 1 and hands that to `update`. The first
// step after a start always reports 0, so that a slow frame before it costs nothing of the movement.
class CCActionInterval : public CCFiniteTimeAction {
public:
    bool initWithDuration(float seconds); // 0 is kept as FLT_EPSILON: such an action takes two steps
    float getElapsed() const { return m_elapsed; }

    CCObject *copyWithZone(CCZone *zone) override;
    bool isDone() override { return m_elapsed >= m_duration; }
    void startWithTarget(CCNode *target) override;
    void step(float dt) override;
    CCActionInterval *reverse() override { return nullptr; }

protected:
    float m_elapsed = 0; // since the first step
    bool m_firstTick = true;
};

// Fills the second place of a sequence or spawn that was made of one action.
class ExtraAction : public CCFiniteTimeAction {
public:
    static ExtraAction *create();

    CCObject *copyWithZone(CCZone *) override { return new ExtraAction(); }
    CCFiniteTimeAction *reverse() override { return create(); }
};

// What sequences and spawns share: two actions, and a `create` for any number of them, which nests pairs: ((a, b), c).
template <class Pair>
class CCActionPair : public CCActionInterval {
public:
    // The list ends with its last action or at a null; without a first action there is no pair.
    template <class... Further>
    static Pair *create(CCFiniteTimeAction *first, Further... further) {
        const std::array<CCFiniteTimeAction *, sizeof...(Further)> list{further...};
        return createWithVariableList(first, list);
    }
    static Pair *createWithVariableList(CCFiniteTimeAction *first, std::span<CCFiniteTimeAction *const> further);
    static Pair *create(CCArray *actions);
    static Pair *createWithTwoActions(CCFiniteTimeAction *one, CCFiniteTimeAction *two); // null unless both are there

    CCObject *copyWithZone(CCZone *zone) override;

protected:
    StrongRef<CCFiniteTimeAction> m_actions[2];
};

// Two actions, one after the other.
class CCSequence : public CCActionPair<CCSequence> {
public:
    bool initWithTwoActions(CCFiniteTimeAction *first, CCFiniteTimeAction *second);

    void startWithTarget(CCNode *target) override;
    void stop() override;
    void update(float progress) override;
    CCActionInterval *reverse() override;

private:
    float m_split = 0; // the first action's share of the time
    int m_last = -1;   // the action updated last, -1 before the first update
};

// Two actions at once. The shorter one is followed by a delay, so that both take the same time.
class CCSpawn : public CCActionPair<CCSpawn> {
public:
    bool initWithTwoActions(CCFiniteTimeAction *one, CCFiniteTimeAction *two);

    void startWithTarget(CCNode *target) override;
    void stop() override;
    void update(float progress) override;
    CCActionInterval *reverse() override;
};

// Runs an action again and again until it is removed. The node runs it itself: inside a sequence or a spawn, which only
// pass on progress, it would stand still.
class CCRepeatForever : public CCActionInterval {
public:
    static CCRepeatForever *create(CCActionInterval *inner);
    bool initWithAction(CCActionInterval *inner);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void step(float dt) override;
    bool isDone() override { return false; }
    CCActionInterval *reverse() override;

private:
    StrongRef<CCActionInterval> m_inner;
};

class CCDelayTime : public CCActionInterval {
public:
    static CCDelayTime *create(float seconds);

    CCObject *copyWithZone(CCZone *zone) override;
    CCActionInterval *reverse() override;
};

} // namespace orvel2d
