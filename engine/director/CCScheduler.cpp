/*
 * Steps updates and timers. Each kind has its lists and a map from target to list entry, and the
 * two must change together. During a step an unscheduled update is only marked, and the entry
 * whose timers are being called stays in its list, so the running loops keep valid iterators.
 * Entries taken out move into a `Removed`, which releases their targets once lists and maps agree
 * again.
 */
#include "engine/director/CCScheduler.h"

namespace orvel2d {

CCTimer::CCTimer(SEL_SCHEDULE selector, CCObject *target, float interval, unsigned repeat, float delay)
    : m_target(target), m_selector(selector), m_interval(interval), m_delay(delay), m_repeat(repeat),
      m_runForever(repeat == kCCRepeatForever), m_useDelay(delay > 0) {}

void CCTimer::update(float dt) {
    // The first step drops its `dt`. With an interval of 0.5 and steps of 0.2 the clock goes 0,
    // 0.2, 0.4, 0.6; the selector is then called with 0.6 and the clock starts again at 0.
    if (m_elapsed < 0) {
        m_elapsed = 0;
        return;
    }
    m_elapsed += dt;
    const float due = m_useDelay ? m_delay : m_interval;
    if (m_elapsed < due)
        return;
    (m_target->*m_selector)(m_elapsed);
    // Only the delay hands its overshoot on.
    m_elapsed = m_useDelay ? m_elapsed - due : 0;
    // Cleared only after the line above has used it. With a delay of 1 and a clock at 1.2, 0.2 is
    // carried over, so an interval of 0.5 is due after another 0.3.
    m_useDelay = false;
    if (!m_runForever)
        ++m_timesExecuted;
}

CCScheduler::~CCScheduler() {
    // Done here, while the members are still whole, because releasing a target may call back into
    // the scheduler.
    unscheduleAll();
}

void CCScheduler::update(float dt) {
    if (m_stepping)
        return;
    // A call may drop the last outside reference to the scheduler. Declared before `removed`, this
    // one goes after it, so the targets are released while the scheduler still lives.
    StrongRef<CCScheduler> self(this);
    Removed removed;
    m_stepping = true;
    callUpdates(dt);
    callTimers(dt, removed);
    m_stepping = false;
    takeOutMarkedUpdates(removed);
}

void CCScheduler::callUpdates(float dt) {
    for (Updates &updates : m_updates) {
        for (auto it = updates.begin(); it != updates.end();) {
            Update &entry = *it++; // what is added right behind this one waits for the next step
            if (!entry.paused && !entry.removed)
                entry.target->update(dt);
        }
    }
}

void CCScheduler::callTimers(float dt, Removed &removed) {
    for (auto it = m_timers.begin(); it != m_timers.end();) {
        Timers &entry = *it;
        // Keeps `removeIfEmpty` from taking this entry out while its timers run. The pause flag is
        // read once for each target, so pausing it from one of its timers doesn't stop the others
        // in this step.
        m_currentTimers = &entry;
        if (!entry.paused) {
            for (m_timerIndex = 0; m_timerIndex < std::ssize(entry.timers); ++m_timerIndex) {
                // Holds the timer, which its own call may unschedule. For the same reason its
                // place is looked up again afterwards; if it has gone, `removeTimer` does nothing.
                StrongRef<CCTimer> timer = entry.timers[m_timerIndex];
                timer->update(dt);
                if (timer->isFinished())
                    removeTimer(entry, std::ranges::find(entry.timers, timer.get(), &StrongRef<CCTimer>::get));
            }
        }
        // Must be null before `removeIfEmpty`, which would otherwise keep the entry. Stepping on
        // only after the calls means that a target added during them is still reached in this
        // step.
        m_currentTimers = nullptr;
        ++it;
        removeIfEmpty(entry, removed);
    }
}

// Needs `m_stepping` to be false already, or `removeUpdate` would only mark the entries again.
void CCScheduler::takeOutMarkedUpdates(Removed &removed) {
    for (Updates &updates : m_updates) {
        for (auto it = updates.begin(); it != updates.end();) {
            Update &entry = *it++;
            if (entry.removed)
                removeUpdate(entry.target, removed);
        }
    }
}

void CCScheduler::scheduleSelector(SEL_SCHEDULE selector, CCObject *target, float interval, unsigned repeat,
                                   float delay, bool paused) {
    // `paused` counts only for a target without timers so far; one that has an entry keeps its
    // state.
    auto [found, isNew] = m_timersOf.try_emplace(target);
    if (isNew)
        found->second = m_timers.insert(m_timers.end(), {target, paused, {}});
    TimerList &timers = found->second->timers;
    const auto timer = std::ranges::find(timers, selector, &CCTimer::getSelector);
    if (timer != timers.end())
        (*timer)->setInterval(interval);
    else
        timers.push_back(StrongRef<CCTimer>::adopt(new CCTimer(selector, target, interval, repeat, delay)));
}

void CCScheduler::scheduleSelector(SEL_SCHEDULE selector, CCObject *target, float interval, bool paused) {
    scheduleSelector(selector, target, interval, kCCRepeatForever, 0, paused);
}

void CCScheduler::unscheduleSelector(SEL_SCHEDULE selector, CCObject *target) {
    const auto found = m_timersOf.find(target);
    if (found == m_timersOf.end())
        return;
    Removed removed;
    Timers &entry = *found->second;
    removeTimer(entry, std::ranges::find(entry.timers, selector, &CCTimer::getSelector));
    removeIfEmpty(entry, removed);
}

void CCScheduler::removeTimer(Timers &entry, TimerList::iterator timer) {
    if (timer == entry.timers.end())
        return;
    // Steps the running loop back when a timer at or before its place goes. Removing index 1 while
    // at 1 gives 0, and the loop's increment returns to 1, where the next timer now stands.
    if (&entry == m_currentTimers && m_timerIndex >= timer - entry.timers.begin())
        --m_timerIndex;
    entry.timers.erase(timer);
}

void CCScheduler::removeIfEmpty(Timers &entry, Removed &removed) {
    if (!entry.timers.empty() || &entry == m_currentTimers)
        return;
    const auto found = m_timersOf.find(entry.target);
    // Splicing moves the list node as it is, so the target isn't released before the caller's
    // `Removed` goes.
    removed.timers.splice(removed.timers.end(), m_timers, found->second);
    m_timersOf.erase(found);
}

CCScheduler::Updates &CCScheduler::updatesOf(int priority) {
    return m_updates[priority < 0 ? 0 : priority == 0 ? 1 : 2];
}

void CCScheduler::scheduleUpdateForTarget(CCObject *target, int priority, bool paused) {
    auto [found, isNew] = m_updateOf.try_emplace(target);
    // A known target keeps its priority and place. Clearing the mark revives an update that was
    // unscheduled earlier in the same step.
    if (!isNew) {
        found->second->paused = paused;
        found->second->removed = false;
        return;
    }
    Updates &updates = updatesOf(priority);
    // Inserts before the first higher priority, so equal ones run in the order they came: 2 goes
    // between 1 and 3, and a second 3 behind the first.
    const auto next = priority == 0 ? updates.end() : std::ranges::find_if(updates, [priority](const Update &entry) {
        return entry.priority > priority;
    });
    found->second = updates.insert(next, {target, priority, paused});
}

void CCScheduler::unscheduleUpdateForTarget(CCObject *target) {
    Removed removed;
    removeUpdate(target, removed);
}

void CCScheduler::removeUpdate(CCObject *target, Removed &removed) {
    const auto found = m_updateOf.find(target);
    if (found == m_updateOf.end())
        return;
    const auto entry = found->second;
    if (m_stepping) {
        entry->removed = true;
        return;
    }
    removed.updates.splice(removed.updates.end(), updatesOf(entry->priority), entry);
    m_updateOf.erase(found);
}

void CCScheduler::unscheduleAllForTarget(CCObject *target) {
    Removed removed;
    removeAll(target, removed);
}

void CCScheduler::removeAll(CCObject *target, Removed &removed) {
    if (const auto found = m_timersOf.find(target); found != m_timersOf.end()) {
        Timers &entry = *found->second;
        entry.timers.clear();
        removeIfEmpty(entry, removed);
    }
    removeUpdate(target, removed);
}

void CCScheduler::unscheduleAll() {
    unscheduleAllWithMinPriority(kPriorityLowest);
}

void CCScheduler::unscheduleAllWithMinPriority(int minPriority) {
    // Holds the targets until both loops are through, so that no destructor changes the lists
    // under them.
    Removed removed;
    for (auto it = m_timers.begin(); it != m_timers.end();) {
        Timers &entry = *it++;
        removeAll(entry.target, removed);
    }
    for (Updates &updates : m_updates) {
        for (auto it = updates.begin(); it != updates.end();) {
            Update &entry = *it++;
            if (entry.priority >= minPriority)
                removeUpdate(entry.target, removed);
        }
    }
}

void CCScheduler::pauseTarget(CCObject *target) {
    setPaused(target, true);
}

void CCScheduler::resumeTarget(CCObject *target) {
    setPaused(target, false);
}

void CCScheduler::setPaused(CCObject *target, bool paused) {
    if (const auto found = m_timersOf.find(target); found != m_timersOf.end())
        found->second->paused = paused;
    if (const auto found = m_updateOf.find(target); found != m_updateOf.end())
        found->second->paused = paused;
}

} // namespace orvel2d
