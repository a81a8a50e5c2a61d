/*
 * Turns frame times into a progress from 0 to 1 and builds larger actions out of smaller ones.
 * Sequences and spawns hold exactly two actions, so longer lists become nested pairs. A pair is
 * stepped as a whole and drives its halves through update alone, while CCRepeatForever steps its
 * inner action and restarts it when it is done. Durations are added up or compared when a pair is
 * made, so the parts need their final length before that.
 */
#include "engine/actions/CCActionInterval.h"

#include "engine/base/CCArray.h"

#include <cfloat>

namespace orvel2d {

bool CCActionInterval::initWithDuration(float seconds) {
    // A length of 0 becomes a tiny positive one, because a sequence divides by its duration.
    m_duration = seconds == 0 ? FLT_EPSILON : seconds;
    m_elapsed = 0;
    m_firstTick = true;
    return true;
}

CCObject *CCActionInterval::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone);
}

void CCActionInterval::startWithTarget(CCNode *target) {
    CCFiniteTimeAction::startWithTarget(target);
    m_elapsed = 0;
    m_firstTick = true;
}

void CCActionInterval::step(float dt) {
    // The first step counts as time 0 whatever dt is: with 1 second and steps of 0.5 the progress
    // goes 0, 0.5, 1. The elapsed time isn't capped at the duration, which CCRepeatForever relies
    // on.
    m_elapsed = m_firstTick ? 0 : m_elapsed + dt;
    m_firstTick = false;
    // A duration of 0 can still come in through setDuration, hence the max.
    const float progress = m_elapsed / std::max(m_duration, FLT_EPSILON);
    update(progress < 1 ? std::max(progress, 0.f) : 1);
}

ExtraAction *ExtraAction::create() {
    auto *action = new ExtraAction();
    action->autorelease();
    return action;
}

template <class Pair>
Pair *CCActionPair<Pair>::createWithVariableList(CCFiniteTimeAction *first,
                                                 std::span<CCFiniteTimeAction *const> further) {
    if (!first)
        return nullptr;
    // Pairs nest to the left: a, b, c becomes ((a, b), c). The first null ends the list, and a
    // single action is paired with an ExtraAction, since a pair needs two.
    Pair *chain = nullptr;
    for (CCFiniteTimeAction *next : further) {
        if (!next)
            break;
        chain = createWithTwoActions(chain ? chain : first, next);
    }
    return chain ? chain : createWithTwoActions(first, ExtraAction::create());
}

template <class Pair>
Pair *CCActionPair<Pair>::create(CCArray *actions) {
    std::vector<CCFiniteTimeAction *> list;
    for (auto *action : actions->as<CCFiniteTimeAction>())
        list.push_back(action);
    // Dropping the first element needs a list that has one, so the empty list is caught before.
    return list.empty() ? nullptr : createWithVariableList(list.front(), std::span(list).subspan(1));
}

template <class Pair>
Pair *CCActionPair<Pair>::createWithTwoActions(CCFiniteTimeAction *one, CCFiniteTimeAction *two) {
    // The reverse methods rely on the null here: if either half has no reverse, the pair has none.
    return one && two ? createWith<Pair>(&Pair::initWithTwoActions, one, two) : nullptr;
}

template <class Pair>
CCObject *CCActionPair<Pair>::copyWithZone(CCZone *zone) {
    Pair *copy = copyAction(static_cast<Pair &>(*this), zone);
    // The copy needs halves of its own, because running an action changes it. The references
    // adopted here are released at the end, after initWithTwoActions has stored its own and worked
    // out the duration anew.
    const auto one = StrongRef<CCObject>::adopt(m_actions[0]->copy());
    const auto two = StrongRef<CCObject>::adopt(m_actions[1]->copy());
    copy->initWithTwoActions(static_cast<CCFiniteTimeAction *>(one.get()),
                             static_cast<CCFiniteTimeAction *>(two.get()));
    return copy;
}

// The bodies of the template are in a source file, so other files can link only to the pairs
// instantiated here.
template class CCActionPair<CCSequence>;
template class CCActionPair<CCSpawn>;

bool CCSequence::initWithTwoActions(CCFiniteTimeAction *first, CCFiniteTimeAction *second) {
    m_actions[0] = first;
    m_actions[1] = second;
    return initWithDuration(first->getDuration() + second->getDuration());
}

void CCSequence::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    // The share of the first action: 1 second and 3 seconds give 0.25. Neither half is started
    // yet, which the -1 records; update starts each when its turn comes.
    m_split = m_actions[0]->getDuration() / m_duration;
    m_last = -1;
}

void CCSequence::stop() {
    // Only the half that began last can still be running; update stopped the other one at the
    // change.
    if (m_last != -1)
        m_actions[m_last]->stop();
    CCActionInterval::stop();
}

void CCSequence::update(float progress) {
    const int found = progress < m_split ? 0 : 1;
    // Progress within the half: with a split of 0.25, 0.625 gives 0.375 / 0.75 = 0.5. A half
    // without length gets 1, which also avoids a division by 0.
    float inner = 1;
    if (found == 0)
        inner = m_split == 0 ? 1 : progress / m_split;
    else if (m_split != 1)
        inner = (progress - m_split) / (1 - m_split);

    if (found == 1 && m_last != 1) { // the first ends, even if it never had a frame of its own
        // A long frame or a first half without length can pass it by; starting it here means that
        // a call at the front is still made.
        if (m_last == -1)
            m_actions[0]->startWithTarget(m_target);
        m_actions[0]->update(1);
        m_actions[0]->stop();
    } else if (found == 0 && m_last == 1) { // an ease leads backwards
        m_actions[1]->update(0);
        m_actions[1]->stop();
    }

    CCFiniteTimeAction &action = *m_actions[found];
    // An instant action is always done, so without this check a call in the second half would be
    // made again at each update.
    if (found == m_last && action.isDone())
        return;
    if (found != m_last)
        action.startWithTarget(m_target);
    action.update(inner);
    m_last = found;
}

CCActionInterval *CCSequence::reverse() {
    // The halves change places as well as being reversed themselves.
    return createWithTwoActions(m_actions[1]->reverse(), m_actions[0]->reverse());
}

bool CCSpawn::initWithTwoActions(CCFiniteTimeAction *one, CCFiniteTimeAction *two) {
    const float difference = one->getDuration() - two->getDuration();
    initWithDuration(std::max(one->getDuration(), two->getDuration()));
    // The shorter action is followed by a delay, so that one progress fits both: with 1 and 3
    // seconds the delay is 2.
    if (difference > 0)
        two = CCSequence::createWithTwoActions(two, CCDelayTime::create(difference));
    else if (difference < 0)
        one = CCSequence::createWithTwoActions(one, CCDelayTime::create(-difference));
    m_actions[0] = one;
    m_actions[1] = two;
    return true;
}

void CCSpawn::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    for (const auto &action : m_actions)
        action->startWithTarget(target);
}

void CCSpawn::stop() {
    for (const auto &action : m_actions)
        action->stop();
    CCActionInterval::stop();
}

void CCSpawn::update(float progress) {
    for (const auto &action : m_actions)
        action->update(progress);
}

CCActionInterval *CCSpawn::reverse() {
    // A half with a delay behind it is a sequence, so its reverse waits first and the shorter
    // action ends together with the longer one.
    return createWithTwoActions(m_actions[0]->reverse(), m_actions[1]->reverse());
}

CCRepeatForever *CCRepeatForever::create(CCActionInterval *inner) {
    return createWith<CCRepeatForever>(&CCRepeatForever::initWithAction, inner);
}

bool CCRepeatForever::initWithAction(CCActionInterval *inner) {
    m_inner = inner;
    // Sets no duration, since step goes by the time of the inner action.
    return true;
}

CCObject *CCRepeatForever::copyWithZone(CCZone *zone) {
    CCRepeatForever *copy = copyAction(*this, zone);
    copy->m_inner = StrongRef<CCActionInterval>::adopt(static_cast<CCActionInterval *>(m_inner->copy()));
    return copy;
}

void CCRepeatForever::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    m_inner->startWithTarget(target);
}

// What a round took too long counts for the next one.
void CCRepeatForever::step(float dt) {
    m_inner->step(dt);
    if (!m_inner->isDone())
        return;
    // With a duration of 1 and 1.2 elapsed, the next round begins at 0.2. The inner action is
    // started again without being stopped.
    const float overrun = m_inner->getElapsed() - m_inner->getDuration();
    m_inner->startWithTarget(m_target);
    // Uses up the first step, which ignores its dt; without it the overrun would be lost.
    m_inner->step(0);
    m_inner->step(overrun);
}

CCActionInterval *CCRepeatForever::reverse() {
    CCActionInterval *inner = m_inner->reverse();
    return inner ? create(inner) : nullptr;
}

CCDelayTime *CCDelayTime::create(float seconds) {
    return createWith<CCDelayTime>(&CCDelayTime::initWithDuration, seconds);
}

CCObject *CCDelayTime::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone);
}

CCActionInterval *CCDelayTime::reverse() {
    // Waiting is the same in both directions.
    return create(m_duration);
}

} // namespace orvel2d
