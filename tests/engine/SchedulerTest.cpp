/*
 * Checks in which order and how often the scheduler calls its targets, and that callbacks may
 * change its registrations while a step is running. Targets carry replaceable functions, which by
 * default write the target's name into a log. A step clears the log, advances the scheduler once
 * and returns what was written. As the first step after scheduling only starts a timer's clock,
 * many tests take one step before they compare. Reference counts at the end show whether the
 * scheduler has let its targets go.
 */
#include "engine/director/CCScheduler.h"

#include "tests/support/Allocations.h"

#include <climits>
#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Does what the test tells it, from inside the scheduler's calls.
class Target : public CCObject {
public:
    ~Target() override {
        if (onDestruction)
            onDestruction();
    }
    void update(float dt) override { onUpdate(dt); }
    void tick(float dt) { onTick(dt); }
    void tock(float dt) { onTock(dt); }

    std::function<void(float)> onUpdate, onTick, onTock;
    // Runs while the target is being destroyed, so it may enter the scheduler in the middle of an
    // unschedule call.
    std::function<void()> onDestruction;
};

constexpr SEL_SCHEDULE kTick = schedule_selector(Target::tick);
constexpr SEL_SCHEDULE kTock = schedule_selector(Target::tock);

class SchedulerTest : public testing::Test {
protected:
    // A target that adds its name to the log whenever it is called.
    StrongRef<Target> target(const std::string &name) {
        auto result = StrongRef<Target>::adopt(new Target);
        result->onUpdate = result->onTick = result->onTock = [this, name](float) { log.push_back(name); };
        return result;
    }
    std::vector<std::string> step(float dt = 0.25f) {
        log.clear();
        scheduler->update(dt);
        return log;
    }

    StrongRef<CCScheduler> scheduler = StrongRef<CCScheduler>::adopt(new CCScheduler);
    std::vector<std::string> log;
};

TEST_F(SchedulerTest, callsUpdatesByPriorityThenTimers) {
    const auto timed = target("timer");
    scheduler->scheduleSelector(kTick, timed, 0, false);
    const std::pair<const char *, int> registrations[] = {{"0", 0},   {"5", 5},   {"5 again", 5},      {"3", 3},
                                                          {"-1", -1}, {"-9", -9}, {"lowest", INT_MIN}, {"0 again", 0}};
    std::vector<StrongRef<Target>> targets;
    for (const auto &[name, priority] : registrations) {
        targets.push_back(target(name));
        scheduler->scheduleUpdateForTarget(targets.back(), priority, false);
    }
    step();
    // Lower priorities come first, and equal ones keep the order in which they were registered.
    // The timer comes last although it was scheduled before the updates.
    EXPECT_THAT(step(), ElementsAre("lowest", "-9", "-1", "0", "0 again", "3", "5", "5 again", "timer"));

    // Removes the updates from priority 0 upwards, and the timer along with them.
    scheduler->unscheduleAllWithMinPriority(0);
    EXPECT_THAT(step(), ElementsAre("lowest", "-9", "-1"));
}

struct TimerCase {
    const char *name;
    float interval;
    // Calls after the first one: 2 means three calls in all.
    unsigned repeat;
    float delay;
    float dt;
    std::vector<std::pair<int, float>> calls; // the step, from 1, and the time that is handed over
};

class TimerTest : public SchedulerTest, public testing::WithParamInterface<TimerCase> {};

// An overshoot is dropped between plain intervals: with 0.5 and steps of 0.375, the timer fires at
// 0.75 in step 3 and starts from 0, so step 5 is next. After a delay it is handed on: 0.75 passes
// a delay of 0.625 in step 4, the remaining 0.125 counts, and step 6 reaches 0.625.
TEST_P(TimerTest, firesOnTime) {
    const auto &[name, interval, repeat, delay, dt, expected] = GetParam();
    const auto timed = target("");
    std::vector<std::pair<int, float>> calls;
    int count = 1;
    timed->onTick = [&](float elapsed) { calls.emplace_back(count, elapsed); };
    scheduler->scheduleSelector(kTick, timed, interval, repeat, delay, false);
    // The counter lives outside the loop because the callback reads it to note the current step.
    for (; count <= 9; ++count)
        scheduler->update(dt);
    EXPECT_EQ(calls, expected);
    EXPECT_EQ(timed->retainCount(), repeat == kCCRepeatForever ? 2u : 1u) << "a finished timer lets its target go";
}

// The first step after scheduling only starts the clock.
INSTANTIATE_TEST_SUITE_P(
    Timers, TimerTest,
    testing::Values(
        TimerCase{"everyStep", 0, 2, 0, 0.25f, {{2, 0.25f}, {3, 0.25f}, {4, 0.25f}}},
        TimerCase{
            "overshootIsDropped", 0.5f, kCCRepeatForever, 0, 0.375f, {{3, 0.75f}, {5, 0.75f}, {7, 0.75f}, {9, 0.75f}}},
        TimerCase{"delayHandsOvershootOn", 0.5f, 1, 0.625f, 0.25f, {{4, 0.75f}, {6, 0.625f}}},
        TimerCase{"delayedForEver", 0.75f, kCCRepeatForever, 1, 0.25f, {{5, 1}, {8, 0.75f}}},
        TimerCase{"onceAStepHoweverLong", 1, 1, 0, 60, {{2, 60}, {3, 60}}}),
    [](const auto &info) { return info.param.name; });

TEST_F(SchedulerTest, schedulingAgainOnlyChangesTheInterval) {
    const auto timed = target("tick");
    scheduler->scheduleSelector(kTick, timed, 10, 0, 0, false);
    step();
    step();
    scheduler->scheduleSelector(kTick, timed, 0.5f, kCCRepeatForever, 9, false);
    // The clock was not set back: 0.25 from before and 0.25 now reach the new interval of 0.5. The
    // new delay and repeat are ignored, so this single call finishes the timer and the next step
    // is silent.
    EXPECT_THAT(step(), ElementsAre("tick"));
    EXPECT_THAT(step(10), IsEmpty());
}

TEST_F(SchedulerTest, pausedTargetsWait) {
    const auto both = target("called"), none = target("none");
    scheduler->scheduleUpdateForTarget(both, 0, true);
    scheduler->scheduleSelector(kTick, both, 0, true);
    // This target was not scheduled at all, and pausing it must do no harm.
    scheduler->pauseTarget(none);
    EXPECT_THAT(step(), IsEmpty());
    scheduler->resumeTarget(both);
    step();
    EXPECT_THAT(step(), ElementsAre("called", "called"));
    scheduler->pauseTarget(both);
    EXPECT_THAT(step(), IsEmpty());
}

TEST_F(SchedulerTest, updateMayUnscheduleAndScheduleItself) {
    const auto first = target("first"), second = target("second");
    scheduler->scheduleUpdateForTarget(first, 1, false);
    scheduler->scheduleUpdateForTarget(second, 1, false);
    first->onUpdate = [&](float) {
        log.push_back("first");
        scheduler->unscheduleUpdateForTarget(first);
        scheduler->scheduleUpdateForTarget(first, 7, false);
    };
    step();
    EXPECT_THAT(step(), ElementsAre("first", "second")) << "it keeps its place";

    // The second target's turn in this step is still to come. It must be skipped and released.
    first->onUpdate = [&](float) { scheduler->unscheduleUpdateForTarget(second); };
    EXPECT_THAT(step(), IsEmpty());
    EXPECT_EQ(second->retainCount(), 1u);
}

TEST_F(SchedulerTest, timerMayUnscheduleItselfAndItsNeighbours) {
    const auto timed = target("tick"), next = target("next");
    timed->onTock = [&](float) { log.push_back("tock"); };
    scheduler->scheduleSelector(kTick, timed, 0, false);
    scheduler->scheduleSelector(kTock, timed, 0, false);
    scheduler->scheduleSelector(kTick, next, 0, false);
    step();
    // Removing the running timer shifts those behind it, yet neither its neighbour nor the next
    // target may be skipped.
    timed->onTick = [&](float) { scheduler->unscheduleSelector(kTick, timed); };
    EXPECT_THAT(step(), ElementsAre("tock", "next"));
    timed->onTock = [&](float) {
        scheduler->unscheduleAllForTarget(timed);
        scheduler->unscheduleAllForTarget(next);
    };
    EXPECT_THAT(step(), IsEmpty());
    EXPECT_EQ(timed->retainCount(), 1u);
    EXPECT_EQ(next->retainCount(), 1u);
}

TEST_F(SchedulerTest, lastCallMayScheduleTheSameSelectorAnew) {
    const auto timed = target("");
    scheduler->scheduleSelector(kTick, timed, 0, 0, 0, false);
    timed->onTick = [&](float) {
        log.push_back("tick");
        // The running timer is on its last call. Finishing it must not remove the one scheduled
        // here, which needs a step to start its clock and fires in the step after.
        scheduler->unscheduleSelector(kTick, timed);
        scheduler->scheduleSelector(kTick, timed, 0, 0, 0, false);
    };
    step();
    EXPECT_THAT(step(), ElementsAre("tick"));
    step();
    EXPECT_THAT(step(), ElementsAre("tick"));
}

// Screens take their neighbours along when they go, from whichever call they go in.
TEST_F(SchedulerTest, targetsMayTakeOthersAlongWhenTheyDie) {
    for (const bool insideStep : {false, true}) {
        // Plain pointers that own nothing: once the loop is through, the scheduler holds the last
        // references. A target may already be gone when its pointer is used to unschedule it, so
        // the scheduler may compare the pointer but not follow it.
        std::vector<Target *> targets;
        int alive = 20;
        for (int i = 0; i < 20; ++i) {
            const auto each = target("");
            each->onDestruction = [&, i] {
                --alive;
                // Following the neighbour at i + 1 alone reaches all twenty. The one at i + 7
                // makes the calls nest and meet targets that are already ending.
                scheduler->unscheduleAllForTarget(targets[(i + 1) % 20]);
                scheduler->unscheduleAllForTarget(targets[(i + 7) % 20]);
            };
            scheduler->scheduleUpdateForTarget(each, i % 3 - 1, false);
            scheduler->scheduleSelector(kTick, each, 0, false);
            targets.push_back(each);
        }
        step();
        if (insideStep) {
            targets[4]->onTick = [&](float) { scheduler->unscheduleAllForTarget(targets[4]); };
            step();
        } else {
            scheduler->unscheduleAllForTarget(targets[4]);
        }
        EXPECT_EQ(alive, 0) << "inside a step: " << insideStep;
    }
}

TEST_F(SchedulerTest, aStepAllocatesNothing) {
    const auto busy = target("");
    int calls = 0;
    busy->onUpdate = busy->onTick = [&](float) { ++calls; };
    scheduler->scheduleUpdateForTarget(busy, 0, false);
    scheduler->scheduleSelector(kTick, busy, 0, false);
    const std::size_t before = allocationCount();
    // Calls the scheduler directly, since the log behind the step helper would allocate by itself.
    for (int i = 0; i < 10; ++i)
        scheduler->update(0.25f);
    EXPECT_EQ(allocationCount(), before);
    // Ten updates and nine timer calls, as the timer's first step only starts its clock.
    EXPECT_EQ(calls, 19);
    std::string(100, ' ');
    EXPECT_EQ(allocationCount(), before + 1) << "the count counts";
}

TEST_F(SchedulerTest, mayBeReplacedInsideItsStep) {
    const auto last = target("last");
    const auto first = target("first");
    // Drops the test's reference in the middle of the step. The scheduler has to stay alive until
    // the step is over, call the remaining target and then release both.
    first->onUpdate = [&](float) { scheduler = nullptr; };
    scheduler->scheduleUpdateForTarget(first, 0, false);
    scheduler->scheduleUpdateForTarget(last, 0, false);
    EXPECT_THAT(step(), ElementsAre("last"));
    EXPECT_EQ(last->retainCount(), 1u);
}

} // namespace
