/*
 * Sends touches through a CCTouchDispatcher to delegates that write each call into a shared log,
 * and compares the log with the expected order. Targeted delegates are asked about one touch at a
 * time and may claim it, while standard ones get a whole set, whose size is logged too. A delegate
 * can also be given something to do inside its next call. The later tests use that to change, nest
 * or release the dispatcher in the middle of an event, and then look at who still hears that event
 * and who hears the next.
 */
#include "engine/input/CCTouchDispatcher.h"

#include "engine/base/CCAutoreleasePool.h"
#include "engine/base/CCSet.h"
#include "engine/input/CCTouch.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Log = std::vector<std::string>;

// Can be added as either kind of delegate, and the log shows which it was: calls with a set end in
// the number of touches. It keeps a reference to the log, which has to outlive its calls.
class Delegate : public CCObject, public CCTouchDelegate {
public:
    Delegate(Log &log, std::string name) : m_log(log), m_name(std::move(name)) {}
    ~Delegate() override {
        if (onDestruction)
            onDestruction();
    }

    bool ccTouchBegan(CCTouch *, CCEvent *) override {
        call("began");
        return claims;
    }
    void ccTouchMoved(CCTouch *, CCEvent *) override { call("moved"); }
    void ccTouchEnded(CCTouch *, CCEvent *) override { call("ended"); }
    void ccTouchCancelled(CCTouch *, CCEvent *) override { call("cancelled"); }
    void ccTouchesBegan(CCSet *touches, CCEvent *) override { call("began", touches); }
    void ccTouchesMoved(CCSet *touches, CCEvent *) override { call("moved", touches); }
    void ccTouchesEnded(CCSet *touches, CCEvent *) override { call("ended", touches); }
    void ccTouchesCancelled(CCSet *touches, CCEvent *) override { call("cancelled", touches); }

    // The answer to ccTouchBegan. It matters for targeted delegates only, as the calls with sets
    // return nothing.
    bool claims = false;
    std::function<void()> onCall; // with the next call only
    std::function<void()> onDestruction;

private:
    void call(const std::string &phase, const CCSet *touches = nullptr) {
        m_log.push_back(m_name + " " + phase + (touches ? " " + std::to_string(touches->count()) : ""));
        // The action is taken out before it runs, so an event that it starts itself reaches this
        // delegate without starting it again. The call is logged first, which keeps the log in the
        // order of the calls.
        if (const auto act = std::exchange(onCall, nullptr))
            act();
    }

    Log &m_log;
    std::string m_name;
};

class TouchDispatcherTest : public testing::Test {
protected:
    TouchDispatcherTest() {
        dispatcher->init();
        for (int i = 0; i < 2; ++i)
            touches->addObject(StrongRef<CCTouch>::adopt(new CCTouch));
        // Shares its touch with the larger set, so a touch that began in one can move or end
        // through the other.
        oneTouch->addObject(*touches->begin());
    }

    StrongRef<Delegate> delegate(const std::string &name, bool claims = false) {
        auto result = StrongRef<Delegate>::adopt(new Delegate(log, name));
        result->claims = claims;
        return result;
    }
    Log began(CCSet *set = nullptr) {
        log.clear();
        // The extra reference keeps the dispatcher alive until the event is over, whatever the
        // delegates do with the member.
        StrongRef<CCTouchDispatcher>(dispatcher)->touchesBegan(set ? set : oneTouch.get(), nullptr);
        return log;
    }

    CCThreadAutoreleasePool pool;
    StrongRef<CCTouchDispatcher> dispatcher = StrongRef<CCTouchDispatcher>::adopt(new CCTouchDispatcher);
    StrongRef<CCSet> touches = StrongRef<CCSet>::adopt(new CCSet);
    StrongRef<CCSet> oneTouch = StrongRef<CCSet>::adopt(new CCSet);
    // Declared last and therefore destroyed first, so an action on destruction must not write to
    // it.
    Log log;
};

TEST_F(TouchDispatcherTest, lowerPrioritiesComeFirstAndAmongEqualsTheLastAdded) {
    const auto a = delegate("a"), b = delegate("b"), menu = delegate("menu"), all = delegate("all");
    dispatcher->addStandardDelegate(all, -500);
    dispatcher->addTargetedDelegate(a, 0, false);
    dispatcher->addTargetedDelegate(b, 0, false);
    dispatcher->addTargetedDelegate(menu, -128, false);
    dispatcher->addTargetedDelegate(a, -999, false); // is there already
    // The standard delegate comes last in spite of its -500, since the targeted ones are served
    // first. Adding a again changes nothing: with -999 it would have come before the menu.
    EXPECT_THAT(began(), ElementsAre("menu began", "b began", "a began", "all began 1"));

    dispatcher->setDispatchEvents(false);
    EXPECT_THAT(began(), IsEmpty());
}

TEST_F(TouchDispatcherTest, claimsAndSwallowing) {
    const auto deaf = delegate("deaf"), claiming = delegate("claiming", true),
               swallowing = delegate("swallowing", true), late = delegate("late", true), all = delegate("all");
    // Swallowing needs a claim: deaf asks for it but doesn't claim, so the touch goes on. The next
    // one claims without swallowing, and it goes on again. The third does both, and neither late
    // nor the standard delegate hears of the touch.
    dispatcher->addTargetedDelegate(deaf, 1, true);
    dispatcher->addTargetedDelegate(claiming, 2, false);
    dispatcher->addTargetedDelegate(swallowing, 3, true);
    dispatcher->addTargetedDelegate(late, 4, true);
    dispatcher->addStandardDelegate(all, 0);
    EXPECT_THAT(began(), ElementsAre("deaf began", "claiming began", "swallowing began"));

    log.clear();
    // The first touch goes to the two that claimed it and is kept from the standard delegate,
    // whose set holds just the second one.
    dispatcher->touchesMoved(touches, nullptr); // the second finger is nobody's
    EXPECT_THAT(log, ElementsAre("claiming moved", "swallowing moved", "all moved 1"));

    log.clear();
    dispatcher->touchesEnded(oneTouch, nullptr);
    // With the claims gone, nobody swallows the touch any more, and the standard delegate gets it.
    dispatcher->touchesCancelled(oneTouch, nullptr); // the claims ended with the touch
    EXPECT_THAT(log, ElementsAre("claiming ended", "swallowing ended", "all cancelled 1"));

    // Without standard delegates the swallowed touch stays in the caller's set.
    dispatcher->removeDelegate(all);
    // Two touches, each offered to deaf, claiming and swallowing, make six calls.
    EXPECT_EQ(began(touches).size(), 6u);
    EXPECT_EQ(touches->count(), 2u);
}

// What a delegate does during an event, and who gets the next one.
TEST_F(TouchDispatcherTest, changesDuringAnEventTakeEffectAfterIt) {
    const auto acting = delegate("acting"), old = delegate("old"), fresh = delegate("fresh");
    const auto remove = [&](const auto &who) { return [&] { dispatcher->removeDelegate(who); }; };
    const auto add = [&](const auto &who, int priority) {
        // The priority is copied because the parameter is gone by the time the step runs.
        return [&, priority] { dispatcher->addTargetedDelegate(who, priority, false); };
    };
    const auto addStandard = [&](const auto &who) { return [&] { dispatcher->addStandardDelegate(who, 0); }; };
    const auto removeAll = [&] { dispatcher->removeAllDelegates(); };
    // The steps run while acting is called, and next is what the following event has to log.
    // Removing and adding the same delegate as the same kind cancel out: old keeps its 2, as with
    // -9 it would come before acting. As another kind it is really exchanged. Removing all also
    // drops what is added after it in the same event.
    const struct {
        const char *name;
        std::vector<std::function<void()>> steps;
        Log next;
    } cases[] = {
        {"removes itself", {remove(acting)}, {"old began"}},
        {"removes another", {remove(old)}, {"acting began"}},
        {"adds", {add(fresh, -1)}, {"fresh began", "acting began", "old began"}},
        {"adds and removes", {add(fresh, -1), remove(fresh)}, {"acting began", "old began"}},
        {"removes what isn't there, then adds it",
         {remove(fresh), add(fresh, 9)},
         {"acting began", "old began", "fresh began"}},
        {"removes and adds again", {remove(old), add(old, -9)}, {"acting began", "old began"}},
        {"removes, adds and removes", {remove(old), add(old, -9), remove(old)}, {"acting began"}},
        {"adds what is there, then removes it", {add(old, 0), remove(old)}, {"acting began"}},
        {"changes the kind", {remove(old), addStandard(old)}, {"acting began", "old began 1"}},
        {"removes all and adds", {removeAll, add(fresh, 0)}, {}},
    };
    for (const auto &[name, steps, next] : cases) {
        dispatcher->removeAllDelegates();
        dispatcher->addTargetedDelegate(acting, 1, false);
        dispatcher->addTargetedDelegate(old, 2, false);
        acting->onCall = [&steps = steps] {
            for (const auto &step : steps)
                step();
        };
        // Whatever the steps do, the running event still reaches both. They are used up by then,
        // so the second event shows their result undisturbed.
        EXPECT_THAT(began(), ElementsAre("acting began", "old began")) << name;
        EXPECT_EQ(began(), next) << name;
    }
}

// A screen that goes inside a touch is released after the event, and takes its parts along.
TEST_F(TouchDispatcherTest, delegatesMayDieAndTakeOthersAlong) {
    for (const bool all : {false, true}) {
        std::vector<Delegate *> delegates;
        int alive = 12;
        // Takes up what is autoreleased while the delegates are added. Once it is emptied and the
        // local references are gone, the dispatcher alone decides how long they live.
        std::optional<CCThreadAutoreleasePool> setup(std::in_place);
        for (int i = 0; i < 12; ++i) {
            const auto each = delegate("");
            // Each one that dies removes two others. The steps of one lead round all twelve and
            // back to the start, so removeDelegate is also called for delegates that are already
            // gone and has to manage with the bare address.
            each->onDestruction = [&, i] {
                --alive;
                dispatcher->removeDelegate(delegates[(i + 1) % 12]);
                dispatcher->removeDelegate(delegates[(i + 5) % 12]);
            };
            // Four of the twelve become standard delegates and eight targeted ones, spread over
            // two priorities, so that the deaths go back and forth between the lists.
            if (i % 3)
                dispatcher->addTargetedDelegate(each, i % 2, false);
            else
                dispatcher->addStandardDelegate(each, 0);
            delegates.push_back(each);
        }
        setup.reset();
        delegates[4]->onCall = [&] {
            all ? dispatcher->removeAllDelegates() : dispatcher->removeDelegate(delegates[4]);
        };
        // All twelve still get the event in which number 4 acts, and all are gone when it is over,
        // whether one was removed or all.
        EXPECT_EQ(began().size(), 12u);
        EXPECT_EQ(alive, 0) << "all at once: " << all;
    }
}

TEST_F(TouchDispatcherTest, anEventInsideAnEventChangesNoListThatIsWalked) {
    const auto acting = delegate("acting"), next = delegate("next");
    dispatcher->addTargetedDelegate(acting, 1, false);
    dispatcher->addTargetedDelegate(next, 2, false);
    // The removals wait for the end of the outermost event. The inner one therefore still reaches
    // both delegates, and the outer one then goes on to next, which makes four calls.
    acting->onCall = [&] {
        dispatcher->removeDelegate(acting);
        dispatcher->removeDelegate(next);
        dispatcher->touchesBegan(oneTouch, nullptr);
    };
    EXPECT_THAT(began(), ElementsAre("acting began", "acting began", "next began", "next began"));
    EXPECT_THAT(began(), IsEmpty());
}

TEST_F(TouchDispatcherTest, mayBeReleasedInsideItsEvent) {
    const auto acting = delegate("acting"), all = delegate("all");
    dispatcher->addTargetedDelegate(acting, 0, false);
    dispatcher->addStandardDelegate(all, 0);
    acting->onCall = [&] { dispatcher = nullptr; };
    // A bare pointer, because began() would hold a reference of its own. Here the action drops the
    // last one that the test has, and the dispatcher has to keep itself until the standard
    // delegate is served as well.
    CCTouchDispatcher *unkept = dispatcher;
    unkept->touchesBegan(oneTouch, nullptr);
    EXPECT_THAT(log, ElementsAre("acting began", "all began 1"));
}

} // namespace
