/*
 * Drives the director through a test stage, frame by frame, and checks the order in which updates,
 * drawing, hooks, scene changes and teardown happen. Nodes and hooks append to one shared log, and
 * takeLog empties it as it hands it over, so an expectation covers just what happened since the
 * last one. Further tests cover coordinates, touches, memory use at rest and the hash that tells
 * classes apart.
 */
#include "engine/director/CCDirector.h"

#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionManager.h"
#include "engine/director/CCScheduler.h"
#include "engine/input/CCTouch.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/nodes/CCScene.h"
#include "platform/Clock.h"
#include "tests/support/Allocations.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> s_log;

std::vector<std::string> takeLog() {
    return std::exchange(s_log, {});
}

// Logs whole milliseconds. Rounding keeps float noise out of the comparison, so 0.02 reads as 20.
std::string withTime(const char *name, float dt) {
    return name + std::string(" ") + std::to_string(std::lround(dt * 1000));
}

void logUpdateHook(float dt) {
    s_log.push_back(withTime("update hook", dt));
}

void logLoopHook(float dt) {
    s_log.push_back(withTime("loop hook", dt));
}

class LoggingNode : public CCNode {
public:
    ~LoggingNode() override { s_log.push_back("destroyed"); }
    void update(float dt) override { s_log.push_back(withTime("update", dt)); }
    void draw() override { s_log.push_back("draw"); }
    void onEnter() override {
        CCNode::onEnter();
        s_log.push_back("enter");
    }
    void onExit() override {
        CCNode::onExit();
        s_log.push_back("exit");
    }
    void cleanup() override {
        CCNode::cleanup();
        s_log.push_back("cleanup");
    }
};

class DirectorTest : public testing::Test {
protected:
    DirectorTest() {
        // This reference ends with the constructor; after that the node lives only as long as the
        // engine keeps it, and "destroyed" shows when that stops.
        StrongRef<LoggingNode> node = createObject<LoggingNode>();
        stage.show(node);
        node->scheduleUpdate();
        director->SetUpdateFunction(logUpdateHook);
        director->SetLoopFunction(logLoopHook);
        // Drops the "enter" from showing the node, so tests start with an empty log.
        s_log.clear();
    }

    // Must stay ahead of the director pointer, which is initialised from it.
    Stage stage{192, 320};
    CCDirector *director = stage.director();
};

TEST_F(DirectorTest, runsAFrameInOrder) {
    stage.frame(0.02);
    EXPECT_THAT(takeLog(), ElementsAre("update 20", "draw", "update hook 20", "loop hook 20"));
    director->SetUpdateFunction(nullptr);
    director->SetLoopFunction(nullptr);
    stage.frame(0.02);
    EXPECT_THAT(takeLog(), ElementsAre("update 20", "draw"));
    // A negative step is passed on as 0, so nodes never see time run backwards.
    stage.frame(-5);
    EXPECT_THAT(takeLog(), ElementsAre("update 0", "draw")) << "the clock was set back";
}

TEST_F(DirectorTest, pausedItDrawsButTimeStandsStill) {
    director->pause();
    // A second pause must not store the slow interval as the one to return to, or resume would
    // give 0.25 and not 1/60.
    director->pause();
    EXPECT_EQ(director->getAnimationInterval(), 0.25);
    stage.frame(0.25);
    EXPECT_THAT(takeLog(), ElementsAre("draw", "update hook 250", "loop hook 250"));
    director->resume();
    EXPECT_EQ(director->getAnimationInterval(), 1.0 / 60);
    // The time spent paused is not handed to the nodes: the next frame starts from 0 and brings
    // just its own 20 ms.
    EXPECT_EQ(director->getDeltaTime(), 0);
    stage.frame(0.02);
    EXPECT_EQ(takeLog().front(), "update 20");
}

TEST_F(DirectorTest, stoppedOnlyTheLoopHookRuns) {
    director->stopAnimation();
    createObject<LoggingNode>(); // nobody keeps it
    stage.frame(0.5);
    stage.frame(0.3);
    EXPECT_THAT(takeLog(), ElementsAre("loop hook 500", "loop hook 300"));
    director->startAnimation();
    stage.frame(0.02);
    // The unowned node is only destroyed once a full frame runs again, between the two hooks. The
    // 800 ms spent stopped went to the loop hook and do not reach the update.
    EXPECT_THAT(takeLog(), ElementsAre("update 20", "draw", "update hook 20", "destroyed", "loop hook 20"));
}

TEST_F(DirectorTest, aFrameMayStopTheDirectorAndTakeItsHooks) {
    // The hook removes itself while it runs, stops the director and moves the clock on by 7 ms.
    // The loop hook still runs in that frame and reports those 7 ms, not the frame's 20.
    director->SetUpdateFunction([](float) {
        CCDirector *director = CCDirector::sharedDirector();
        director->stopAnimation();
        director->SetUpdateFunction(nullptr);
        platform::Clock::advance(7000);
    });
    stage.frame(0.02);
    EXPECT_THAT(takeLog(), ElementsAre("update 20", "draw", "loop hook 7"));
}

TEST_F(DirectorTest, changesScenesWithTheNextFrame) {
    director->runWithScene(CCScene::create());
    EXPECT_THAT(takeLog(), IsEmpty());
    stage.frame(0.02);
    // The old scene gets one last update and exits before it would be drawn. Neither "cleanup" nor
    // "destroyed" appears, so it is still kept after this frame.
    EXPECT_THAT(takeLog(), ElementsAre("update 20", "exit", "update hook 20", "loop hook 20"));
}

// Taken down, it leaves nothing behind, whatever the screens do on their way out.
TEST_F(DirectorTest, endsWithTheNextTick) {
    // Calls back into the director both in cleanup and while being destroyed, so dispatcher,
    // scheduler and action manager must still answer while the director is taken down.
    class Clinging : public LoggingNode, public CCTouchDelegate {
    public:
        ~Clinging() override { letGo(); }
        void cleanup() override {
            LoggingNode::cleanup();
            letGo();
        }
        void letGo() {
            CCDirector *director = CCDirector::sharedDirector();
            director->getTouchDispatcher()->removeDelegate(this);
            director->getScheduler()->unscheduleAllForTarget(this);
            director->getActionManager()->removeAllActionsFromTarget(this);
        }
    };
    stage.show(createObject<Clinging>());
    createObject<Clinging>();                                                                // never shown
    createObject<LoggingNode>()->runAction(CCRepeatForever::create(CCDelayTime::create(1))); // nor this one
    // Only asks for the end: the log holds nothing but the "enter" from showing the node until the
    // next frame does the work.
    director->end();
    EXPECT_THAT(takeLog(), ElementsAre("enter"));
    stage.frame(0.02);
    // The two shown nodes exit and clean up; all four are destroyed, including the one with an
    // endless action. The order among them is left open.
    EXPECT_THAT(takeLog(), testing::UnorderedElementsAre("exit", "exit", "cleanup", "cleanup", "destroyed", "destroyed",
                                                         "destroyed", "destroyed"));

    // A new one knows nothing of the old one's hooks and scenes.
    director = CCDirector::sharedDirector();
    EXPECT_TRUE(director->getWinSize().equals(CCSizeZero));
    EXPECT_EQ(director->getOpenGLView(), nullptr);
    director->drawScene();
    EXPECT_EQ(director->getDeltaTime(), 0) << "time begins with it";
    EXPECT_THAT(takeLog(), IsEmpty());
}

TEST_F(DirectorTest, convertsViewPointsToTheScene) {
    for (const ccDirectorProjection projection : {kCCDirectorProjection2D, kCCDirectorProjection3D}) {
        director->setProjection(projection);
        // View points count y from the top and the scene from the bottom, so (768, 0) becomes
        // (768, 1280). The centre alone would not show the flip, as 640 maps to itself.
        const CCPoint centre = director->convertToGL({384, 640}), corner = director->convertToGL({768, 0});
        EXPECT_NEAR(centre.x, 384, 0.001) << projection;
        EXPECT_NEAR(centre.y, 640, 0.001) << projection;
        EXPECT_NEAR(corner.x, 768, 0.02) << projection;
        EXPECT_NEAR(corner.y, 1280, 0.02) << projection;
    }
}

TEST_F(DirectorTest, touchesReachTheSceneInItsCoordinates) {
    class Finger : public CCObject, public CCTouchDelegate {
    public:
        bool ccTouchBegan(CCTouch *touch, CCEvent *) override {
            // Kept so that the test can compare where the touch arrived; a touch that never
            // arrives leaves the old point.
            point = touch->getLocation();
            return true;
        }
        CCPoint point;
    };
    const auto finger = StrongRef<Finger>::adopt(new Finger);
    director->getTouchDispatcher()->addTargetedDelegate(finger, 0, true);
    stage.touchBegan({100, 300});
    EXPECT_NEAR(finger->point.x, 100, 1);
    EXPECT_NEAR(finger->point.y, 300, 1);

    // A dispatcher that is replaced gets no more.
    const auto other = StrongRef<CCTouchDispatcher>::adopt(new CCTouchDispatcher);
    other->init();
    director->setTouchDispatcher(other);
    stage.touchBegan({200, 400}, 1);
    EXPECT_NEAR(finger->point.x, 100, 1);
}

TEST_F(DirectorTest, aFrameAtRestAllocatesNothing) {
    // The logging hooks and the logging node would allocate by themselves, so both go before the
    // count, and plain nodes take their place.
    director->SetUpdateFunction(nullptr);
    director->SetLoopFunction(nullptr);
    stage.scene()->removeAllChildren();
    for (int i = 0; i < 50; ++i)
        stage.show(CCNode::create());
    // Two frames run first, so that one-time allocations are not counted.
    stage.frames(2);
    const std::size_t before = allocationCount();
    stage.frames(10);
    EXPECT_EQ(allocationCount(), before);
}

TEST(TypeInfo, tellsClassesApart) {
    // These are checked at compile time. The hash starts at 0, and for each letter multiplies by
    // 16777619 and then mixes in the upper-case letter with xor: "a" gives 65, and "ab" gives 65 *
    // 16777619 ^ 66.
    static_assert(typeInfoOf("") == 0);
    static_assert(typeInfoOf("a") == 'A');
    static_assert(typeInfoOf("ab") == (std::uint32_t{'A'} * 16777619u ^ 'B'));
    static_assert(typeInfoOf("N7orvel2d10CCDirectorE") != typeInfoOf("N7orvel2d11CCFileUtilsE"));
}

} // namespace
