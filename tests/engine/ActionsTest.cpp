/*
 * Checks what actions do to a node and in which order they do it. The first half runs the entries
 * of kActions through the manager and compares the node's Look half way, at the end, after the
 * reverse and for a copy. The second half replaces the visible effect by Note and Caller, which
 * write to one log, and compares whole runs as strings. In both, the first update only starts an
 * interval action at progress 0, and an action is over when the manager no longer finds it by its
 * tag.
 */
#include "engine/actions/CCActionEase.h"
#include "engine/actions/CCActionInstant.h"
#include "engine/actions/CCActionManager.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/nodes/CCNodeRGBA.h"

#include <gtest/gtest.h>
#include <sstream>

using namespace orvel2d;

namespace {

// Everything that an action can change.
struct Look {
    // The defaults are the look that the table's runs start from, so a case names only the fields
    // that its action changes.
    CCPoint position{10, 20};
    float rotationX = 40, rotationY = 40;
    float scaleX = 1.5f, scaleY = 1.5f;
    // An int, as a std::uint8_t would be printed as a character.
    int opacity = 200;
    ccColor3B color{255, 0, 0};

    static Look of(const CCNodeRGBA &node) {
        return {node.getPosition(), node.getRotationX(), node.getRotationY(), node.getScaleX(),
                node.getScaleY(),   node.getOpacity(),   node.getColor()};
    }
    void giveTo(CCNodeRGBA &node) const {
        node.setPosition(position);
        node.setRotationX(rotationX);
        node.setRotationY(rotationY);
        node.setScale(scaleX, scaleY);
        node.setOpacity(static_cast<std::uint8_t>(opacity));
        node.setColor(color);
    }
};

// googletest finds this by its name and argument, so it has to stay in the namespace of Look.
void PrintTo(const Look &look, std::ostream *out) {
    *out << "at " << look.position.x << ' ' << look.position.y << ", turned " << look.rotationX << ' ' << look.rotationY
         << ", scaled " << look.scaleX << ' ' << look.scaleY << ", opacity " << look.opacity << ", colour "
         << int(look.color.r) << ' ' << int(look.color.g) << ' ' << int(look.color.b);
}

void expectLook(const Look &seen, const Look &expected, const std::string &when) {
    // Floats may differ a little when several frames are added up; opacity and colour are whole
    // numbers and must match exactly.
    const auto near = [](float one, float other) { return std::fabs(one - other) < 0.001f; };
    EXPECT_TRUE(near(seen.position.x, expected.position.x) && near(seen.position.y, expected.position.y) &&
                near(seen.rotationX, expected.rotationX) && near(seen.rotationY, expected.rotationY) &&
                near(seen.scaleX, expected.scaleX) && near(seen.scaleY, expected.scaleY) &&
                seen.opacity == expected.opacity && seen.color == expected.color)
        << when << "\n  expected " << testing::PrintToString(expected) << "\n  seen     "
        << testing::PrintToString(seen);
}

struct ActionCase {
    const char *name;
    CCActionInterval *(*make)(); // lasts two seconds
    Look half, end;
    bool reversible = true;
    // The default is the start look. The fades need their own, since the reverse of a fade ends at
    // 0 or 255 and not at the 200 that the node had.
    Look undone = {}; // after the reverse has run too
};

// In "rotate to", 40 to 280 would be 240 degrees, so it goes 120 the other way, over -20 to -80.
// Fractions of opacity and colour are cut: half of 255 gives 127, and half way from 200 to 101 is
// 150.5, kept as 150.
const ActionCase kActions[] = {
    {"rotate to",
     [] { return (CCActionInterval *)CCRotateTo::create(2, 280); },
     {.rotationX = -20, .rotationY = -20},
     {.rotationX = -80, .rotationY = -80},
     false},
    {"rotate by",
     [] { return (CCActionInterval *)CCRotateBy::create(2, 500, -20); },
     {.rotationX = 290, .rotationY = 30},
     {.rotationX = 540, .rotationY = 20}},
    {"move by",
     [] {
         return (CCActionInterval *)CCMoveBy::create(2, {100, -40});
     },
     {.position = {60, 0}},
     {.position = {110, -20}}},
    {"move to",
     [] {
         return (CCActionInterval *)CCMoveTo::create(2, {100, -40});
     },
     {.position = {55, -10}},
     {.position = {100, -40}}},
    {"jump by",
     [] {
         // Half way is the middle of the second of three jumps, at the full height: 20 + 40 / 2 +
         // 25 = 65.
         return (CCActionInterval *)CCJumpBy::create(2, {60, 40}, 25, 3);
     },
     {.position = {40, 65}},
     {.position = {70, 60}}},
    {"scale to",
     [] { return (CCActionInterval *)CCScaleTo::create(2, 3, 0.5f); },
     {.scaleX = 2.25f, .scaleY = 1},
     {.scaleX = 3, .scaleY = 0.5f},
     false},
    {"scale by",
     [] { return (CCActionInterval *)CCScaleBy::create(2, 2, 4); },
     {.scaleX = 2.25f, .scaleY = 3.75f},
     {.scaleX = 3, .scaleY = 6}},
    {"fade in",
     [] { return (CCActionInterval *)CCFadeIn::create(2); },
     {.opacity = 127},
     {.opacity = 255},
     true,
     {.opacity = 0}},
    {"fade out",
     [] { return (CCActionInterval *)CCFadeOut::create(2); },
     {.opacity = 127},
     {.opacity = 0},
     true,
     {.opacity = 255}},
    {"fade to", [] { return (CCActionInterval *)CCFadeTo::create(2, 101); }, {.opacity = 150}, {.opacity = 101}, false},
    {"tint to",
     [] { return (CCActionInterval *)CCTintTo::create(2, 0, 0, 255); },
     {.color = {127, 0, 127}},
     {.color = {0, 0, 255}},
     false},
    {"wait", [] { return (CCActionInterval *)CCDelayTime::create(2); }, {}, {}},
    {"one after the other",
     [] {
         // One second is two thirds of the 1.5 second move: 10 + 30 * 2 / 3 = 30, with the fade
         // not begun.
         return (CCActionInterval *)CCSequence::create(CCMoveBy::create(1.5f, {30, 0}), CCFadeOut::create(0.5f),
                                                       nullptr);
     },
     {.position = {30, 20}},
     {.position = {40, 20}, .opacity = 0},
     true,
     {.opacity = 255}},
    {"two at once",
     [] {
         // The shorter part is done half way: the scale is 1.5 * 2 = 3 while the move is at 10 +
         // 15 = 25.
         return (CCActionInterval *)CCSpawn::create(CCMoveBy::create(2, {30, 0}), CCScaleBy::create(1, 2), nullptr);
     },
     {.position = {25, 20}, .scaleX = 3, .scaleY = 3},
     {.position = {40, 20}, .scaleX = 3, .scaleY = 3}},
    {"eased",
     [] {
         // The curve first swings back: at 0.5 it is 0.25 * (2.70158 * 0.5 - 1.70158) =
         // -0.0876975, so the node stands at 10 - 87.6975.
         return (CCActionInterval *)CCEaseBackIn::create(CCMoveBy::create(2, {1000, 0}));
     },
     {.position = {-77.6975f, 20}},
     {.position = {1010, 20}}},
};

class Actions : public testing::Test {
protected:
    Actions() {
        node->init();
        Look().giveTo(*node);
    }
    ~Actions() override { manager->removeAllActionsFromTarget(node); }

    // Runs the action with these frame times; the number of steps after which it was done.
    int run(CCAction *action, std::initializer_list<float> frames) {
        // The tag lets the manager be asked whether it still has the action. If the frames run out
        // first, the result is 0 and the action stays in the manager, ready for more updates.
        action->setTag(1);
        manager->addAction(action, node, false);
        int steps = 0;
        for (const float dt : frames) {
            manager->update(dt);
            ++steps;
            if (!manager->getActionByTag(1, node))
                return steps;
        }
        return 0;
    }

    // Declared first and so destroyed last: what create returns stays alive for the whole test,
    // even after the manager has dropped it.
    CCThreadAutoreleasePool pool;
    StrongRef<CCNodeRGBA> node = StrongRef<CCNodeRGBA>::adopt(new CCNodeRGBA());
    StrongRef<CCActionManager> manager = StrongRef<CCActionManager>::adopt(new CCActionManager());
};

} // namespace

TEST_F(Actions, reachTheirEndWhateverTheFramesTake) {
    for (const auto &[name, make, half, end, reversible, undone] : kActions) {
        const std::string which = name;
        Look().giveTo(*node);
        CCActionInterval *action = make();
        // Copied before the first run, so that the copy carries no progress.
        const auto copy = StrongRef<CCObject>::adopt(action->copy());

        // The first frame only starts the clock, however long it took.
        EXPECT_EQ(run(action, {9, 0, 0.001f, 0.999f}), 0) << which;
        expectLook(Look::of(*node), half, which + ", half way");
        manager->update(0);
        expectLook(Look::of(*node), half, which + ", after a frame without time");
        // That makes 2.5 seconds, and the surplus must not carry the node past the end.
        manager->update(1.5f);
        expectLook(Look::of(*node), end, which + ", at the end");
        EXPECT_EQ(manager->getActionByTag(1, node), nullptr) << which;

        CCActionInterval *reverse = action->reverse();
        EXPECT_EQ(reverse != nullptr, reversible) << which;
        if (reverse) {
            EXPECT_EQ(run(reverse, {0, 500}), 2) << which;
            expectLook(Look::of(*node), undone, which + ", reversed");
        }

        Look().giveTo(*node);
        EXPECT_EQ(run(static_cast<CCActionInterval *>(copy.get()), {0, 500}), 2) << which;
        expectLook(Look::of(*node), end, which + ", a copy in one long frame");
    }
}

TEST_F(Actions, leavePlainNodesUncolored) {
    const auto plain = StrongRef<CCNode>::adopt(new CCNode());
    for (CCActionInterval *action : std::initializer_list<CCActionInterval *>{
             CCFadeIn::create(1), CCFadeOut::create(1), CCFadeTo::create(1, 3), CCTintTo::create(1, 1, 2, 3)}) {
        manager->addAction(action, plain, false);
        manager->update(0);
        manager->update(1);
        EXPECT_TRUE(action->isDone());
    }
}

TEST_F(Actions, rotateToTakesTheShorterWay) {
    const struct {
        // The start is taken within one turn, so 400 counts as 40 and 50 is 10 further. 0 to 270
        // goes back by 90 and stays at -90. An exact half turn keeps the sign of its target.
        float from, to, end;
    } cases[] = {{0, 270, -90}, {0, -270, 90}, {400, 50, 50}, {-400, -50, -50}, {0, 180, 180}, {0, -180, -180}};
    for (const auto &[from, to, end] : cases) {
        node->setRotation(from);
        EXPECT_EQ(run(CCRotateTo::create(1, to), {0, 1}), 2);
        EXPECT_FLOAT_EQ(node->getRotation(), end) << from << " to " << to;
    }
}

TEST_F(Actions, movesAddUp) {
    manager->addAction(CCMoveBy::create(1, {100, 0}), node, false);
    manager->addAction(CCJumpBy::create(1, {0, 50}, 10, 1), node, false);
    manager->update(0);
    manager->update(0.3f);
    // The moves add their change to where the node is, instead of setting a place worked out at
    // the start, so this 1000 survives: 10 + 100 + 1000 = 1110. The jump ends without height, at
    // 20 + 50 = 70.
    node->setPosition(node->getPosition() + CCPoint(1000, 0)); // the game moves it too
    manager->update(0.7f);
    EXPECT_NEAR(node->getPositionX(), 1110, 0.001);
    EXPECT_NEAR(node->getPositionY(), 70, 0.001);
}

TEST_F(Actions, colorsStayInRangeUnderAnOvershootingEase) {
    node->setOpacity(0);
    CCActionInterval *fade = CCEaseBackOut::create(CCFadeTo::create(1, 255));
    manager->addAction(fade, node, false);
    manager->update(0);
    manager->update(0.5f); // the curve stands at 1.09
    // 255 * 1.09 is about 277, which would come out as 21 in a byte if it weren't capped.
    EXPECT_EQ(node->getOpacity(), 255);

    CCActionInterval *tint = CCEaseBackIn::create(CCTintTo::create(1, 0, 255, 0));
    manager->addAction(tint, node, false);
    manager->update(0);
    // Here the curve is at about -0.09, which pushes red above 255 and green below 0.
    manager->update(0.5f);
    EXPECT_EQ(node->getColor(), ccc3(255, 0, 0));
}

namespace {

// Writes down what happens to it.
class Note : public CCActionInterval {
public:
    static Note *create(std::ostream &log, const char *name, float seconds) {
        Note *note = createWith<Note>(&Note::initWithDuration, seconds);
        note->m_log = &log;
        note->m_name = name;
        return note;
    }
    void update(float progress) override { *m_log << m_name << progress << ' '; }
    void stop() override {
        *m_log << m_name << "- ";
        CCActionInterval::stop();
    }

private:
    std::ostream *m_log;
    const char *m_name;
};

class Caller : public CCObject {
public:
    explicit Caller(std::ostream &log) : m_log(log) {}
    void call() { m_log << "call "; }
    void callWithNode(CCNode *node) { m_log << "call" << node->getTag() << ' '; }
    void callWithData(CCNode *node, void *data) {
        m_log << "call" << node->getTag() << static_cast<const char *>(data) << ' ';
    }

private:
    std::ostream &m_log;
};

class ActionOrder : public Actions {
protected:
    // What each frame does, with a bar after each, until the action is done or the frames are over.
    std::string play(CCAction *action, std::initializer_list<float> frames) {
        log.str("");
        action->setTag(1);
        manager->addAction(action, node, false);
        for (const float dt : frames) {
            manager->update(dt);
            log << "| ";
            if (!manager->getActionByTag(1, node))
                return log.str() + "done";
        }
        // An endless action would otherwise run on into the next play. Removing it writes no "a-",
        // so removal isn't a stop.
        manager->removeActionByTag(1, node);
        return log.str();
    }
    Note *note(const char *name, float seconds) { return Note::create(log, name, seconds); }
    CCCallFunc *call() { return CCCallFunc::create(caller, callfunc_selector(Caller::call)); }

    std::ostringstream log;
    StrongRef<Caller> caller = StrongRef<Caller>::adopt(new Caller(log));
};

} // namespace

TEST_F(ActionOrder, ofSingleActions) {
    EXPECT_EQ(play(note("a", 1), {0.5f, 0.5f, 0.5f}), "a0 | a0.5 | a1 a- | done");
    // Without a duration it still takes two frames, one to start and one to finish.
    EXPECT_EQ(play(note("a", 0), {0.5f, 0.5f}), "a0 | a1 a- | done");
    EXPECT_EQ(play(call(), {0}), "call | done");
    // The frame of 1.25 ends a round and gives the 0.25 left over to the next. When nothing is
    // left over, the new round gets 0 twice, from its start and from that rest.
    EXPECT_EQ(play(CCRepeatForever::create(note("a", 1)), {0, 1.25f, 0.5f, 0.25f}),
              "a0 | a1 a0 a0.25 | a0.75 | a1 a0 a0 | ");
}

TEST_F(ActionOrder, ofSequences) {
    EXPECT_EQ(play(CCSequence::create(call(), call(), nullptr), {0, 0.1f}), "call call | | done");
    EXPECT_EQ(play(CCSequence::create(note("a", 1), call(), nullptr), {0, 0.5f, 0.5f}),
              "a0 | a0.5 | a1 a- call | done");
    EXPECT_EQ(play(CCSequence::create(call(), note("a", 1), nullptr), {0, 1}), "call a0 | a1 a- | done");
    EXPECT_EQ(play(CCSequence::create(note("a", 1)), {0, 0.5f, 0.5f}), "a0 | a0.5 | a1 a- | done");
    // A part that a long frame skips over gets its end once and nothing before it: c goes straight
    // to 1.
    EXPECT_EQ(play(CCSequence::create(note("a", 1), note("b", 1), note("c", 2), nullptr), {0, 1.5f, 50}),
              "a0 | a1 a- b0.5 | b1 b- c1 c- | done");

    CCArray *list = CCArray::create();
    EXPECT_EQ(CCSequence::create(list), nullptr);
    list->addObject(note("a", 1));
    list->addObject(call());
    EXPECT_EQ(play(CCSequence::create(list), {0, 1}), "a0 | a1 a- call | done");

    CCSequence *sequence = CCSequence::create(note("a", 1), note("b", 1), nullptr);
    log.str("");
    sequence->startWithTarget(node);
    // Going back into the first part takes b to 0 and stops it before a moves again.
    for (const float progress : {0.75f, 0.25f}) // as under an ease that swings back
        sequence->update(progress);
    EXPECT_EQ(log.str(), "a1 a- b0.5 b0 b- a0.5 ");

    Note *instant = note("i", 1);
    instant->setDuration(0);
    sequence = CCSequence::create(instant, note("b", 1), nullptr);
    log.str("");
    sequence->startWithTarget(node);
    // The first part has no length, so its progress is given as 1 and not as -0.1 divided by 0.
    sequence->update(-0.1f); // as under an ease that swings out first
    EXPECT_EQ(log.str(), "i1 ");
}

TEST_F(ActionOrder, ofSpawns) {
    // a is stopped after its one second and left out of the later frames while b goes on.
    EXPECT_EQ(play(CCSpawn::create(note("a", 1), note("b", 2), nullptr), {0, 0.5f, 0.5f, 0.5f, 0.5f}),
              "a0 b0 | a0.5 b0.25 | a1 a- b0.5 | b0.75 | b1 b- | done");
    EXPECT_EQ(play(CCSpawn::create(call(), note("b", 1), nullptr), {0, 1}), "call b0 | b1 b- | done");
    EXPECT_EQ(play(CCSpawn::create(call()), {0, 1}), "call | call | done"); // both of its steps update it
}

TEST_F(ActionOrder, ofCallbacksWithTheirNode) {
    node->setTag(7);
    char data[] = "!";
    CCAction *withNode = CCCallFuncN::create(caller, callfuncN_selector(Caller::callWithNode));
    CCAction *withData = CCCallFuncND::create(caller, callfuncND_selector(Caller::callWithData), data);
    for (CCAction *action : {withNode, withData}) {
        // The copy has to keep the target, the selector and the data, or it would write something
        // else.
        const auto copy = StrongRef<CCObject>::adopt(action->copy());
        const std::string expected = action == withNode ? "call7 | done" : "call7! | done";
        EXPECT_EQ(play(action, {0}), expected);
        EXPECT_EQ(play(static_cast<CCAction *>(copy.get()), {0}), expected);
    }
    // Without a selector nothing is called, but the action still ends in its first frame.
    EXPECT_EQ(play(CCCallFunc::create(caller, nullptr), {0}), "| done");
}

TEST_F(ActionOrder, isTurnedRoundByReverse) {
    CCSequence *sequence = CCSequence::create(CCCallFuncN::create(caller, callfuncN_selector(Caller::callWithNode)),
                                              CCDelayTime::create(1), call(), nullptr);
    // The last call now comes first, and the node hands over its unset tag, -1; the 1 that play
    // sets is the action's.
    EXPECT_EQ(play(sequence->reverse(), {0, 1}), "call | call-1 | done");
    // What holds a part without reverse has none.
    EXPECT_EQ(CCSequence::create(CCScaleTo::create(1, 2), call(), nullptr)->reverse(), nullptr);
    EXPECT_EQ(CCSpawn::create(CCFadeTo::create(1, 2), call(), nullptr)->reverse(), nullptr);
    EXPECT_EQ(CCRepeatForever::create(CCFadeTo::create(1, 2))->reverse(), nullptr);
    EXPECT_EQ(CCEaseSineIn::create(CCFadeTo::create(1, 2))->reverse(), nullptr);
}
