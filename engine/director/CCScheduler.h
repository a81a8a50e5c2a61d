#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <array>
#include <cstddef>
#include <list>
#include <unordered_map>
#include <vector>

namespace orvel2d {

inline constexpr unsigned kCCRepeatForever = 4294967294u;

// Calls one member function of an object at an interval: for ever, or `repeat` times after the first.
class CCTimer : public CCObject {
public:
    CCTimer(SEL_SCHEDULE selector, CCObject *target, float interval, unsigned repeat, float delay);

    void update(float dt) override;
    bool isFinished() const { return !m_runForever && m_timesExecuted > m_repeat; }

    SEL_SCHEDULE getSelector() const { return m_selector; }
    float getInterval() const { return m_interval; }
    void setInterval(float interval) { m_interval = interval; }

private:
    CCObject *m_target; // kept by the scheduler
    SEL_SCHEDULE m_selector;
    float m_elapsed = -1; // below 0 until the first step, which only starts the clock
    float m_interval;
    float m_delay;
    unsigned m_repeat;
    unsigned m_timesExecuted = 0;
    bool m_runForever;
    bool m_useDelay;
};

// Everything that happens over time hangs here. The director steps it once a frame; a step calls `update` of the
// registered targets by priority, lowest first, and then the timers. A target is kept until its last registration goes,
// and anything may be scheduled or unscheduled from inside a call.
class CCScheduler : public CCObject {
public:
    static constexpr int kPriorityLowest = -2147483647 - 1; // runs first

    ~CCScheduler() override;

    void update(float dt) override; // one step

    // A selector that is scheduled already only takes the new interval.
    void scheduleSelector(SEL_SCHEDULE selector, CCObject *target, float interval, unsigned repeat, float delay,
                          bool paused);
    void scheduleSelector(SEL_SCHEDULE selector, CCObject *target, float interval, bool paused);
    void unscheduleSelector(SEL_SCHEDULE selector, CCObject *target);

    void scheduleUpdateForTarget(CCObject *target, int priority, bool paused);
    void unscheduleUpdateForTarget(CCObject *target);

    void unscheduleAllForTarget(CCObject *target);
    void unscheduleAll();
    // All timers go, and the updates from this priority on.
    void unscheduleAllWithMinPriority(int minPriority);

    void pauseTarget(CCObject *target);
    void resumeTarget(CCObject *target);

private:
    struct Update {
        StrongRef<CCObject> target;
        int priority;
        bool paused;
        bool removed = false; // unscheduled during a step, which takes it out at its end
    };
    using TimerList = std::vector<StrongRef<CCTimer>>;
    struct Timers {
        StrongRef<CCObject> target;
        bool paused;
        TimerList timers;
    };
    using Updates = std::list<Update>;
    using TimerTable = std::list<Timers>;

    // What an operation took out. The targets are released when this goes, as the operation's last act, because their
    // destruction may call the scheduler again.
    struct Removed {
        Updates updates;
        TimerTable timers;
    };

    void callUpdates(float dt);
    void callTimers(float dt, Removed &removed);
    void takeOutMarkedUpdates(Removed &removed);
    Updates &updatesOf(int priority);
    void removeUpdate(CCObject *target, Removed &removed);
    void removeTimer(Timers &entry, TimerList::iterator timer);
    void removeIfEmpty(Timers &entry, Removed &removed);
    void removeAll(CCObject *target, Removed &removed);
    void setPaused(CCObject *target, bool paused);

    std::array<Updates, 3> m_updates; // priorities below, at and above 0
    TimerTable m_timers;              // in the order in which the targets came
    std::unordered_map<CCObject *, Updates::iterator> m_updateOf;
    std::unordered_map<CCObject *, TimerTable::iterator> m_timersOf;
    bool m_stepping = false;
    Timers *m_currentTimers = nullptr; // those being called, which stay in the table until they are through
    std::ptrdiff_t m_timerIndex = 0;
};

} // namespace orvel2d
