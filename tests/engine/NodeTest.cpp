/*
 * Checks the node tree: drawing order, coordinate mapping, the calls a node gets as it enters and
 * leaves, and how colour and opacity cascade. Most tests build a small tree of probes that write
 * each call into one shared log, then compare the log with the expected order. A probe can also
 * run an action from inside a call, which lets tests change the tree, or drop the last reference
 * to a node, while the tree is being walked. Those tests depend on the walks keeping alive what
 * they still use.
 */
#include "engine/nodes/CCNode.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/nodes/CCNodeRGBA.h"

#include <functional>
#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down what is done to it, and does what the test tells it from inside one of these calls.
class Probe : public CCNode {
public:
    Probe(std::string name, std::vector<std::string> &log) : m_name(std::move(name)), m_log(log) {}

    // The overrides call the base first, and the base passes the call on to the children. The log
    // therefore names children before their parent.
    void onEnter() override {
        CCNode::onEnter();
        note("enter");
    }
    void onEnterTransitionDidFinish() override {
        CCNode::onEnterTransitionDidFinish();
        note("entered");
    }
    void onExitTransitionDidStart() override {
        CCNode::onExitTransitionDidStart();
        note("exiting");
    }
    void onExit() override {
        CCNode::onExit();
        note("exit");
    }
    void cleanup() override {
        CCNode::cleanup();
        note("cleanup");
    }
    void updateTransform() override {
        CCNode::updateTransform();
        note("updateTransform");
    }
    void draw() override { note("draw"); }

    std::string when; // the call from inside which `act` runs, once
    std::function<void()> act;

private:
    // Logs the call and runs the action if this is the call it waits for. The action is swapped
    // out before it runs, so it happens once. It lives in a temporary until it ends, so it may
    // destroy this probe; nothing here touches the probe afterwards.
    void note(const std::string &call) {
        m_log.push_back(m_name + " " + call);
        if (call == when)
            std::exchange(act, [] {})();
    }

    std::string m_name;
    // Belongs to the fixture, which has to outlive the probe.
    std::vector<std::string> &m_log;
};

class NodeTest : public testing::Test {
protected:
    StrongRef<Probe> probe(const std::string &name) { return StrongRef<Probe>::adopt(new Probe(name, log)); }
    // Hands over the log and empties it, so each check sees only the calls since the one before.
    std::vector<std::string> taken() { return std::exchange(log, {}); }

    CCThreadAutoreleasePool pool;
    // Declared before the parent: the parent's initializer already needs it, and it must still
    // exist when the parent is destroyed.
    std::vector<std::string> log;
    StrongRef<Probe> parent = probe("parent");
};

TEST_F(NodeTest, drawsChildrenByOrderAroundTheirParent) {
    const auto a = probe("a"), b = probe("b"), c = probe("c");
    parent->addChild(a);
    // Children below 0 are drawn before their parent, the others after it. Equal orders keep the
    // order of arrival.
    parent->addChild(b, -1);
    parent->addChild(c);
    parent->visit();
    EXPECT_THAT(taken(), ElementsAre("b draw", "parent draw", "a draw", "c draw"));

    a->setZOrder(0); // the same, but it arrives anew
    parent->visit();
    EXPECT_THAT(taken(), ElementsAre("b draw", "parent draw", "c draw", "a draw"));

    // Invisible children are skipped.
    c->setVisible(false);
    b->setZOrder(7);
    parent->visit();
    EXPECT_THAT(taken(), ElementsAre("parent draw", "a draw", "b draw"));
}

TEST_F(NodeTest, sortsManyChildrenStably) {
    std::vector<StrongRef<CCNode>> nodes;
    for (int i = 0; i < 500; ++i) {
        // Spreads 500 children over the 13 orders from -6 to 6, so many are equal: the first gets
        // -6, the second 7919 % 13 - 6 = -4. The tag records the order of arrival.
        nodes.push_back(CCNode::create());
        parent->addChild(nodes.back(), i * 7919 % 13 - 6, i);
    }
    // Nothing is drawn here, so the sort is asked for directly.
    parent->sortAllChildren();
    const CCNode *previous = nullptr;
    for (CCNode *node : parent->getChildren()->as<CCNode>()) {
        if (previous) {
            // Pairs must rise strictly: by order first and, where that is equal, by arrival.
            EXPECT_LT(std::pair(previous->getZOrder(), previous->getTag()),
                      std::pair(node->getZOrder(), node->getTag()));
        }
        previous = node;
    }
}

TEST_F(NodeTest, mapsIntoItsParent) {
    struct Case {
        const char *name;
        std::function<void(CCNode &)> place;
        CCPoint point, expected;
    };
    // The anchor is the middle, (50, 25), and lies at (10, 20) in the parent.
    const auto box = [](CCNode &node) {
        node.setAnchorPoint(CCPoint(0.5f, 0.5f));
        node.setContentSize(CCSize(100, 50));
        node.setPosition(10, 20);
    };
    // Scaled around the anchor, the corner is (-50, -25) away from it, doubled (-100, -50), and
    // lands at (-90, -30). Ignoring the anchor for the position adds (50, 25), giving (-40, -5).
    // Positive angles turn clockwise, in degrees. setRotationX tilts only the y axis and
    // setRotationY only the x axis. The additional transform comes last: (1, 1) moves to (2, 2),
    // doubles to (4, 4) and ends at (9, 10).
    const Case cases[] = {
        {"nothing set", [](CCNode &) {}, {3, 4}, {3, 4}},
        {"scaled around the anchor", [&](CCNode &n) { box(n), n.setScale(2); }, {0, 0}, {-90, -30}},
        {"the anchor moved back",
         [&](CCNode &n) { box(n), n.setScale(2), n.setIgnoreAnchorPointForPosition(true); },
         {0, 0},
         {-40, -5}},
        {"position of the corner",
         [&](CCNode &n) { box(n), n.setIgnoreAnchorPointForPosition(true); },
         {0, 0},
         {10, 20}},
        {"clockwise", [](CCNode &n) { n.setRotation(90); }, {1, 0}, {0, -1}},
        {"around the anchor", [&](CCNode &n) { box(n), n.setRotation(90); }, {100, 25}, {10, -30}},
        {"one axis turned", [](CCNode &n) { n.setRotationX(45); }, {2, 3}, {4.12132f, 2.12132f}},
        {"the other axis turned", [](CCNode &n) { n.setRotationY(45); }, {2, 3}, {1.41421f, 1.58579f}},
        {"two scales", [](CCNode &n) { n.setScale(2, 3); }, {1, 1}, {2, 3}},
        {"skewed", [](CCNode &n) { n.setSkewX(45); }, {1, 2}, {3, 2}},
        {"skewed around the anchor", [&](CCNode &n) { box(n), n.setSkewY(45); }, {60, 25}, {20, 30}},
        {"and moved once more",
         [](CCNode &n) { n.setPosition(1, 1), n.setAdditionalTransform(CCAffineTransformMake(2, 0, 0, 2, 5, 6)); },
         {1, 1},
         {9, 10}},
    };
    for (const Case &test : cases) {
        SCOPED_TRACE(test.name);
        CCNode *node = CCNode::create();
        node->parentToNodeTransform(); // cached, and out of date after this
        test.place(*node);
        const CCPoint mapped = CCPointApplyAffineTransform(test.point, node->nodeToParentTransform());
        EXPECT_NEAR(mapped.x, test.expected.x, 1e-4);
        EXPECT_NEAR(mapped.y, test.expected.y, 1e-4);
        // Mapping back must return the original point, which fails if the inverse cached above is
        // still in use.
        const CCPoint back = CCPointApplyAffineTransform(mapped, node->parentToNodeTransform());
        EXPECT_NEAR(back.x, test.point.x, 1e-4);
        EXPECT_NEAR(back.y, test.point.y, 1e-4);
    }
}

TEST_F(NodeTest, additionalTransformHoldsUntilTheNodeMoves) {
    parent->setAdditionalTransform(CCAffineTransformMake(1, 0, 0, 1, 100, 0));
    EXPECT_EQ(parent->nodeToParentTransform().tx, 100);
    // Moving the node drops the additional transform altogether: the result is 1, not 101.
    parent->setPosition(1, 0);
    EXPECT_EQ(parent->nodeToParentTransform().tx, 1);
}

TEST_F(NodeTest, convertsThroughAllAncestors) {
    const auto child = probe("child");
    parent->addChild(child);
    parent->setPosition(100, 50);
    parent->setScale(2);
    child->setPosition(10, 10);
    // From the inside out: (1, 2) + (10, 10) = (11, 12), doubled (22, 24), plus (100, 50) = (122,
    // 74).
    EXPECT_TRUE(child->convertToWorldSpace(CCPoint(1, 2)).equals(CCPoint(122, 74)));
    EXPECT_TRUE(child->convertToNodeSpace(CCPoint(122, 74)).equals(CCPoint(1, 2)));
    child->setContentSize(CCSize(4, 6));
    // Measured in the parent's coordinates, so the parent's scale of 2 doesn't count.
    EXPECT_TRUE(child->boundingBox().equals(CCRect(10, 10, 4, 6)));
}

TEST_F(NodeTest, childrenRunWhileTheyBelongToARunningParent) {
    const auto child = probe("child"), grandchild = probe("grandchild");
    child->addChild(grandchild);
    parent->addChild(child);
    // Adding to a parent that doesn't run calls nothing.
    EXPECT_THAT(taken(), IsEmpty());

    parent->onEnter();
    EXPECT_THAT(taken(), ElementsAre("grandchild enter", "child enter", "parent enter"));
    // Without cleanup the child only stops: the whole branch hears that it is leaving before any
    // part of it exits. The test's own reference keeps the child for adding it again.
    parent->removeChild(child, false);
    EXPECT_THAT(taken(), ElementsAre("grandchild exiting", "child exiting", "grandchild exit", "child exit"));
    EXPECT_FALSE(grandchild->isRunning());
    EXPECT_EQ(child->getParent(), nullptr);

    // A running parent starts the new branch at once and also reports its transition as finished.
    parent->addChild(child, 3, 8);
    EXPECT_THAT(taken(), ElementsAre("grandchild enter", "child enter", "grandchild entered", "child entered"));
    EXPECT_EQ(parent->getChildByTag(8), child);
    parent->removeChildByTag(9);
    parent->removeChild(grandchild); // not its own
    EXPECT_THAT(taken(), IsEmpty());
    // By default the branch is cleaned up as well, after everything in it has exited.
    parent->removeAllChildren();
    EXPECT_THAT(taken(), ElementsAre("grandchild exiting", "child exiting", "grandchild exit", "child exit",
                                     "grandchild cleanup", "child cleanup"));
    EXPECT_EQ(parent->getChildrenCount(), 0u);
}

// A handler closes its own screen, removes its neighbours or opens new ones, from inside every call that a node makes
// to its children.
TEST_F(NodeTest, childrenMayChangeInsideEveryWalk) {
    struct Walk {
        const char *call;
        std::function<void(CCNode &)> start;
    };
    // Pairs the call in which the change happens with whatever makes the node walk its children.
    // Cleanup and exit appear twice, since removing all children reaches them by another route
    // than the direct call.
    const Walk walks[] = {
        {"enter", [](CCNode &node) { node.onEnter(); }},
        {"entered", [](CCNode &node) { node.onEnter(), node.onEnterTransitionDidFinish(); }},
        {"exiting", [](CCNode &node) { node.onEnter(), node.onExitTransitionDidStart(), node.onExit(); }},
        {"exit", [](CCNode &node) { node.onEnter(), node.onExit(); }},
        {"cleanup", [](CCNode &node) { node.cleanup(); }},
        {"cleanup", [](CCNode &node) { node.onEnter(), node.removeAllChildren(); }},
        {"exit", [](CCNode &node) { node.onEnter(), node.removeAllChildren(); }},
        {"draw", [](CCNode &node) { node.visit(); }},
        {"updateTransform", [](CCNode &node) { node.updateTransform(); }},
    };
    struct Change {
        const char *name;
        std::function<void(CCNode &parent, CCNode &self, CCNode &fresh)> make;
    };
    // The acting child has tag 1, so tag 2 is next and tag 0 the one before. The new child gets
    // order -1 and so belongs in front of those being walked.
    const Change changes[] = {
        {"removes itself", [](CCNode &parent, CCNode &self, CCNode &) { parent.removeChild(&self); }},
        {"removes all", [](CCNode &parent, CCNode &, CCNode &) { parent.removeAllChildren(); }},
        {"removes the next", [](CCNode &parent, CCNode &, CCNode &) { parent.removeChildByTag(2); }},
        {"removes the one before", [](CCNode &parent, CCNode &, CCNode &) { parent.removeChildByTag(0); }},
        {"adds one", [](CCNode &parent, CCNode &, CCNode &fresh) { parent.addChild(&fresh, -1); }},
        {"reorders", [](CCNode &parent, CCNode &self, CCNode &) { self.setZOrder(5), parent.sortAllChildren(); }},
    };
    for (const Walk &walk : walks) {
        for (const Change &change : changes) {
            SCOPED_TRACE(std::string(change.name) + " in " + walk.call);
            const auto node = probe("node"), fresh = probe("fresh");
            std::vector<StrongRef<Probe>> children;
            for (int tag = 0; tag < 4; ++tag) {
                children.push_back(probe("child"));
                node->addChild(children.back(), 0, tag);
            }
            children[1]->when = walk.call;
            // Captures a plain pointer: a strong one stored in the probe's own action would keep
            // the probe alive. The list holds the child throughout.
            children[1]->act = [&, self = children[1].get()] { change.make(*node, *self, *fresh); };
            // Checked along with the others; where no change added it, it has no parent and must
            // not be running.
            children.push_back(fresh);
            walk.start(*node);

            // Whatever happened, a node runs exactly when it belongs to one that runs.
            for (const auto &child : children)
                EXPECT_EQ(child->isRunning(), child->getParent() && child->getParent()->isRunning());
            // Several walks leave the node running. For those that never started it, or already
            // stopped it, this has to be harmless.
            node->onExit();
        }
    }
}

TEST_F(NodeTest, aChildMayLeaveAsSoonAsItEnters) {
    parent->onEnter();
    // Throws away the parent's own enter.
    taken();
    const auto child = probe("child");
    child->when = "enter";
    // Leaves in the middle of addChild, which must then not report the transition as finished: the
    // log has no "child entered".
    child->act = [&] { parent->removeChild(child); };
    parent->addChild(child);
    EXPECT_THAT(taken(), ElementsAre("child enter", "child exiting", "child exit", "child cleanup"));
    parent->onExit();
}

TEST_F(NodeTest, aChildMayDropTheLastReferenceToItselfWhileDrawn) {
    StrongRef<Probe> child = probe("child");
    child->when = "draw";
    child->act = [this] { parent->removeAllChildren(); };
    parent->addChild(child);
    // Now only the parent holds the child, and the action makes it let go during the child's own
    // draw.
    child = nullptr;
    parent->visit();
    EXPECT_EQ(parent->getChildrenCount(), 0u);
}

TEST_F(NodeTest, aLeavingChildMayDropTheLastReferenceToItsParent) {
    // Once through removeChild and once through removeAllChildren.
    for (const bool all : {false, true}) {
        StrongRef<Probe> node = probe("node");
        const auto first = probe("first"), second = probe("second");
        node->addChild(first);
        node->addChild(second);
        node->onEnter();
        first->when = "exit";
        // Stops the node and drops the last outside reference to it while it is still inside its
        // own removal, which has to keep it alive until done.
        first->act = [&] { node->onExit(), node = nullptr; };
        if (all)
            node->removeAllChildren();
        else
            node->removeChild(first);
        // The second child is cut loose too, even where only the first was removed, because the
        // node itself is gone by now.
        for (const auto &child : {first, second}) {
            EXPECT_EQ(child->getParent(), nullptr);
            EXPECT_FALSE(child->isRunning());
        }
    }
}

TEST_F(NodeTest, childrenOutliveTheirParent) {
    const auto child = probe("child");
    parent->addChild(child);
    // Destroys the parent, which must clear the child's pointer to it. Leaving a parent that no
    // longer exists then does nothing.
    parent = nullptr;
    EXPECT_EQ(child->getParent(), nullptr);
    child->removeFromParent();
}

TEST(NodeColor, cascadesWhereAsked) {
    const CCThreadAutoreleasePool pool;
    const auto parent = createObject<CCNodeRGBA>(), child = createObject<CCNodeRGBA>();
    parent->addChild(child);
    child->setOpacity(200);
    child->setColor(ccc3(255, 100, 0));
    // Cascading is off at first, so the child keeps its own 200.
    parent->setOpacity(128);
    EXPECT_EQ(child->getDisplayedOpacity(), 200);

    parent->setCascadeOpacityEnabled(true);
    parent->setCascadeColorEnabled(true);
    EXPECT_EQ(child->getDisplayedOpacity(), 200); // nothing is computed by the switch itself
    // Setting the same value again triggers the calculation: 200 * 128 / 255 gives 100.
    parent->setOpacity(128);
    parent->setColor(ccc3(128, 128, 255));
    EXPECT_EQ(child->getDisplayedOpacity(), 100);
    EXPECT_EQ(child->getOpacity(), 200);
    // Each channel is scaled by the parent's: 255 * 128 / 255 = 128, 100 * 128 / 255 = 50, and 0
    // stays 0.
    EXPECT_EQ(child->getDisplayedColor(), ccc3(128, 50, 0));

    child->setOpacity(255); // its own cascade is off: the parent isn't asked
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    child->setCascadeOpacityEnabled(true);
    // With its own cascade on, the child takes the parent's 128 into account: 255 * 128 / 255 =
    // 128.
    child->setOpacity(255);
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
}

} // namespace
