/*
 * Checks in which order the action manager steps, stops and releases actions while they change its
 * lists from inside a step. Doing writes each event to one log, and frame runs one update and
 * returns what was written, so a test compares a whole frame with a string. In that string
 * "ab~.a~" means that b died inside a's step and a only after it. The tests hold plain pointers,
 * so a release by the manager shows at once.
 */
#include "engine/actions/CCActionInstant.h"
#include "engine/actions/CCActionManager.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/nodes/CCNodeRGBA.h"
#include "tests/support/Allocations.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Runs a function in each step, and writes its letter down for a step, "-" for a stop and "~" when it dies.
class Doing : public CCAction {
public:
    // It hands itself to the autorelease pool, so whoever makes one must not delete it.
    Doing(std::string &log, char letter, std::function<void()> what = {})
        : m_log(log), m_letter(letter), m_what(std::move(what)) {
        autorelease();
    }
    ~Doing() override { m_log += {m_letter, '~'}; }
    bool isDone() override { return done; }
    void stop() override { m_log += {m_letter, '-'}; }
    // The dot closes the step, so what stands between the letter and the dot happened inside it.
    // The object has to outlive the call even when that removes it, since the log is written
    // through it afterwards.
    void step(float) override {
        m_log += m_letter;
        if (m_what)
            m_what();
        m_log += '.';
    }

    bool done = false;

private:
    std::string &m_log;
    char m_letter;
    std::function<void()> m_what;
};

// Says when it dies, and does something then.
class Mortal : public CCNode {
public:
    explicit Mortal(std::function<void()> lastWords) : m_lastWords(std::move(lastWords)) {}
    ~Mortal() override { m_lastWords(); }

private:
    std::function<void()> m_lastWords;
};

class ActionManager : public testing::Test {
protected:
    // Actions write to the log when they die, so they are removed while it still exists. One test
    // leaves a null among the nodes, which the call has to take.
    ~ActionManager() override {
        for (const auto &node : nodes)
            manager->removeAllActionsFromTarget(node);
    }

    Doing *add(int node, char letter, std::function<void()> what = {}) {
        const CCThreadAutoreleasePool pool; // so that only the manager keeps it
        Doing *action = new Doing(log, letter, std::move(what));
        manager->addAction(action, nodes[node], false);
        return action;
    }
    std::string frame() {
        // Drops what was written since the last frame, such as the deaths that a removal between
        // frames causes.
        log.clear();
        manager->update(0.1f);
        return log;
    }

    std::string log;
    StrongRef<CCActionManager> manager = StrongRef<CCActionManager>::adopt(new CCActionManager());
    std::array<StrongRef<CCNode>, 3> nodes{StrongRef<CCNode>::adopt(new CCNode()),
                                           StrongRef<CCNode>::adopt(new CCNode()),
                                           StrongRef<CCNode>::adopt(new CCNode())};
};

} // namespace

TEST_F(ActionManager, letsAnActionRemoveItselfOrItsNeighbours) {
    Doing *a = nullptr, *b = nullptr, *c = nullptr;
    std::function<void()> what;
    const auto fill = [&] {
        manager->removeAllActionsFromTarget(nodes[0]);
        a = add(0, 'a');
        b = add(0, 'b', [&] { what(); });
        c = add(0, 'c');
    };
    // Each string is one frame, and the second shows who is left. In "a.bc~a~.b~" the others die
    // at once, from the back, but b only after its step. std::exchange clears the pointer, because
    // b runs again in the second frame and must not remove a dead action.
    const struct {
        const char *name;
        std::function<void()> what;
        const char *first, *second;
    } cases[] = {
        {"itself", [&] { manager->removeAction(b); }, "a.b.b~c.", "a.c."},
        {"the one before", [&] { a ? manager->removeAction(std::exchange(a, nullptr)) : void(); }, "a.ba~.c.", "b.c."},
        {"the next one", [&] { c ? manager->removeAction(std::exchange(c, nullptr)) : void(); }, "a.bc~.", "a.b."},
        {"all", [&] { manager->removeAllActionsFromTarget(nodes[0]); }, "a.bc~a~.b~", ""},
        {"all, and adds one",
         [&] {
             manager->removeAllActionsFromTarget(nodes[0]);
             add(0, 'n');
         },
         "a.bc~a~.b~", "n."},
        {"itself, though done",
         [&] {
             // Removal wins over being done: no "b-" is written, so stop isn't called.
             b->done = true;
             manager->removeAction(b);
         },
         "a.b.b~c.", "a.c."},
    };
    for (const auto &[name, action, first, second] : cases) {
        what = action;
        fill();
        EXPECT_EQ(frame(), first) << "removes " << name;
        EXPECT_EQ(frame(), second) << "removes " << name;
    }
}

TEST_F(ActionManager, missesNobodyWhenTheFirstTakesOthersAlong) {
    Doing *a = nullptr, *b = nullptr;
    // b goes while a is still being stepped, and c must not be skipped as the list gets shorter.
    a = add(0, 'a', [&] {
        manager->removeAction(a);
        manager->removeAction(b);
    });
    b = add(0, 'b');
    add(0, 'c');
    EXPECT_EQ(frame(), "ab~.a~c.");
}

TEST_F(ActionManager, stopsWhatIsDone) {
    add(0, 'a')->done = true;
    add(0, 'b');
    EXPECT_EQ(frame(), "a.a-a~b.");
    EXPECT_EQ(frame(), "b.");
}

TEST_F(ActionManager, reachesActionsThatAreAddedInsideAStep) {
    bool once = true;
    add(0, 'a');
    add(1, 'b', [&] {
        // Only the first step adds. y stands behind b on the node being walked and z on a later
        // node, so both run in this frame, while x waits for the next.
        if (std::exchange(once, false)) {
            add(0, 'x'); // its node has had its turn
            add(1, 'y');
            add(2, 'z');
        }
    });
    EXPECT_EQ(frame(), "a.b.y.z.");
    EXPECT_EQ(frame(), "a.x.b.y.z.");
}

TEST_F(ActionManager, keepsANodeUntilItsWalkEnds) {
    // The dying node takes the actions of the next one with it.
    const auto die = [this] {
        log += '!';
        manager->removeAllActionsFromTarget(nodes[1]);
    };
    nodes[0] = StrongRef<CCNode>::adopt(new Mortal(die));
    CCNode *dying = nodes[0];
    add(0, 'a', [this, dying] { manager->removeAllActionsFromTarget(dying); });
    add(0, 'b');
    add(1, 'c');
    add(2, 'd');
    // From here only the manager holds the node. Its last words must come after a's step, and they
    // empty the next node, so c dies without a step and d still gets its turn.
    nodes[0] = nullptr;
    EXPECT_EQ(frame(), "ab~.a~!c~d.");
    EXPECT_EQ(frame(), "d.");
}

TEST_F(ActionManager, pausesANodeWithAllItsActions) {
    manager->pauseTarget(nodes[0]); // nothing to pause yet
    add(0, 'a');
    manager->pauseTarget(nodes[0]);
    // Though added with false, b waits too: the pause belongs to the node.
    add(0, 'b');
    add(1, 'c');
    EXPECT_EQ(frame(), "c.");
    manager->resumeTarget(nodes[0]);
    EXPECT_EQ(frame(), "a.b.c.");
}

TEST_F(ActionManager, findsAndRemovesByTagTheFirstOnly) {
    Doing *a = add(0, 'a'), *b = add(0, 'b');
    a->setTag(5);
    b->setTag(5);
    EXPECT_EQ(manager->getActionByTag(5, nodes[0]), a);
    EXPECT_EQ(manager->getActionByTag(6, nodes[0]), nullptr);
    EXPECT_EQ(manager->getActionByTag(5, nodes[1]), nullptr);
    manager->removeActionByTag(5, nodes[0]);
    EXPECT_EQ(manager->getActionByTag(5, nodes[0]), b);

    manager->addAction(b, nodes[0], false); // twice on one node: twice a frame
    EXPECT_EQ(frame(), "b.b.");
    // Takes away one of the two entries.
    manager->removeAction(b);
    EXPECT_EQ(frame(), "b.");
    manager->removeAction(nullptr);
    manager->removeActionByTag(7, nodes[2]);
}

TEST_F(ActionManager, stepsWithoutAskingForMemory) {
    const auto colored = StrongRef<CCNodeRGBA>::adopt(new CCNodeRGBA());
    {
        const CCThreadAutoreleasePool pool;
        manager->addAction(
            CCRepeatForever::create(CCSequence::create(CCMoveBy::create(0.1f, {5, 5}), CCFadeOut::create(0.05f),
                                                       CCDelayTime::create(0.05f), CCFadeIn::create(0.1f), nullptr)),
            colored, false);
        manager->addAction(
            CCRepeatForever::create(CCSpawn::create(CCRotateBy::create(0.2f, 90), CCTintTo::create(0.1f, 1, 2, 3),
                                                    CCJumpBy::create(0.1f, {}, 9, 2), nullptr)),
            colored, false);
    }
    // Counted after the actions are added, which may allocate. 100 frames are about 1.67 seconds,
    // over five rounds of the 0.3 second sequence, so restarting is covered as well.
    const std::size_t before = allocationCount();
    for (int i = 0; i < 100; ++i)
        manager->update(1 / 60.f);
    EXPECT_EQ(allocationCount(), before);
    // This node isn't among the fixture's nodes, so its destructor wouldn't clear it.
    manager->removeAllActionsFromTarget(colored);
}
