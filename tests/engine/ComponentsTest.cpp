/*
 * Checks that a node keeps its components by name, updates them in the order they were added and
 * copes with removals in the middle of an update. Parts write their name and a sign for entering,
 * exiting, updating or dying into one shared string, so a whole sequence of calls is compared at
 * once. The fixture owns that string and the node under test.
 */
#include "engine/base/CCAutoreleasePool.h"
#include "engine/director/CCScheduler.h"
#include "engine/nodes/CCComponent.h"
#include "engine/nodes/CCNode.h"
#include "tests/support/Allocations.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

class Part : public CCComponent {
public:
    Part(std::string &log, const char *name, std::function<void(Part &)> what = {})
        : m_log(log), m_what(std::move(what)) {
        setName(name);
        autorelease();
    }
    ~Part() override { m_log += m_name + "~ "; }
    void onEnter() override { m_log += m_name + "+ "; }
    // The question mark would show up in the log if a part had lost its owner before it was told
    // to exit.
    void onExit() override { m_log += m_name + (m_owner ? "- " : "? "); }
    void update(float) override {
        m_log += m_name + " ";
        if (m_what)
            m_what(*this);
    }

private:
    std::string &m_log;
    std::function<void(Part &)> m_what;
};

class Components : public testing::Test {
protected:
    bool add(const char *name, std::function<void(Part &)> what = {}) {
        const CCThreadAutoreleasePool pool; // so that only the node keeps it
        return node->addComponent(new Part(log, name, std::move(what)));
    }
    std::string frame() {
        log.clear();
        node->update(0.1f);
        return log;
    }

    // Declared before the node, and so destroyed after it: dying parts still write here.
    std::string log;
    StrongRef<CCNode> node = StrongRef<CCNode>::adopt(new CCNode());
};

} // namespace

TEST_F(Components, areKeptByName) {
    EXPECT_FALSE(node->removeComponent("a"));
    EXPECT_TRUE(add("a"));
    EXPECT_FALSE(add("a"));
    EXPECT_TRUE(add("b"));
    // The second "a" is refused without ever entering, so it leaves just "a~ " when the pool in
    // add() empties.
    EXPECT_EQ(log, "a+ a~ b+ ");
    EXPECT_EQ(frame(), "a b ");

    log.clear();
    EXPECT_TRUE(node->removeComponent("a"));
    EXPECT_FALSE(node->removeComponent("a"));
    EXPECT_EQ(log, "a- a~ ");
    EXPECT_EQ(frame(), "b ");
    log.clear();
    node = nullptr;
    EXPECT_EQ(log, "b- b~ ");
}

// A removed part exits at once but is destroyed only after the loop: when b removes itself, "b- "
// comes before c's update and "b~ " after it. A part removed before its turn is not updated any
// more. Dropping the node lets the running update finish first, c included.
TEST_F(Components, mayRemoveAnythingInsideAnUpdate) {
    const struct {
        const char *name;
        std::function<void(Part &)> what;
        const char *first, *second;
    } cases[] = {
        {"itself", [&](Part &self) { node->removeComponent(&self); }, "a b b- c b~ ", "a c "},
        {"the one before", [&](Part &) { node->removeComponent("a"); }, "a b a- c a~ ", "b c "},
        {"the next one", [&](Part &) { node->removeComponent("c"); }, "a b c- c~ ", "a b "},
        {"all", [&](Part &) { node->removeAllComponents(); }, "a b a- b- c- a~ b~ c~ ", ""},
        {"the node", [&](Part &) { node = nullptr; }, "a b c a- b- c- a~ b~ c~ ", ""},
    };
    for (const auto &[name, what, first, second] : cases) {
        node = StrongRef<CCNode>::adopt(new CCNode());
        add("a");
        add("b", what);
        add("c");
        EXPECT_EQ(frame(), first) << "removes " << name;
        if (node)
            EXPECT_EQ(frame(), second) << "removes " << name;
    }
}

TEST_F(Components, lastRemovalEndsTheNodesUpdates) {
    const auto scheduler = StrongRef<CCScheduler>::adopt(new CCScheduler());
    node->setScheduler(scheduler);
    node->onEnter();
    node->scheduleUpdate();
    // With no components to remove, this must leave the update scheduled above alone; otherwise
    // "a" would not be updated below.
    node->removeAllComponents(); // it never had one
    add("a");
    log.clear();
    scheduler->update(0.1f);
    EXPECT_EQ(log, "a ");

    node->removeAllComponents();
    add("b");
    log.clear();
    scheduler->update(0.1f);
    EXPECT_EQ(log, "");
}

TEST_F(Components, areUpdatedWithoutAskingForMemory) {
    for (const char *name : {"a", "b", "c"})
        add(name);
    frame();
    // The parts append to the log in the counted frames; 51 frames of six characters fit in this,
    // so the log itself never grows.
    log.reserve(1000);
    const std::size_t before = allocationCount();
    for (int i = 0; i < 50; ++i)
        node->update(0.1f);
    EXPECT_EQ(allocationCount(), before);
}
