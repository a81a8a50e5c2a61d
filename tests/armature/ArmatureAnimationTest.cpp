/*
 * Plays the movements of a small figure with one bone and checks where the bone stands and what
 * the listeners are told, and in which order. In the walking movements x equals the frame number,
 * so an expected position can be read as a frame. Most tests share a fixture that loads the figure
 * and attaches ears to its armature; they play, step frame by frame and compare. Taking what the
 * ears heard also empties them, so a bare take() separates one phase from the next. The last tests
 * act from within a handler, while the armature is still updating.
 */
#include "extensions/Studio/Armature/animation/CCArmatureAnimation.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCString.h"
#include "engine/nodes/CCScene.h"
#include "tests/armature/LoadedFigure.h"
#include "tests/support/Allocations.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>
#include <random>

using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float kFrame = 1 / 60.0f;

// One bone that goes from 0 to 30 in thirty frames, with events on the way.
Figure walker() {
    // A key begins with its frame and its x, which are the same here, and ends with its event.
    const std::vector<Figure::Key> way{
        {0, 0, 0, 0, "go"}, {10, 10, 0, 0, "ten"}, {20, 20, 0, 0, "twenty"}, {30, 30, 0, 0, "there"}};
    // After the tracks come the frames it takes to reach the movement and whether it repeats. A
    // length of 31 puts the key at 30 on the last frame. The order counts as well, since
    // playsListsInOrder plays by index: walk is 0, stand 2, slow 4.
    return {.name = "walker",
            .bones = {{"foot"}},
            .movements = {{"walk", 31, {{"foot", way}}, 6, false},
                          {"stride", 31, {{"foot", way}}, 0, true},
                          {"stand", 11, {{"foot", {{0, 100}}}}, 4, true},
                          {"still", 0, {{"foot", {{0, 50}}}}, 4, true},
                          {"slow", 45, {{"foot", way}}, 0, false, 1.5f}}};
}

class ArmatureAnimation : public testing::Test {
protected:
    ArmatureAnimation() { m_ears.listenTo(*m_armature); }

    CCArmatureAnimation &animation() { return *m_armature->getAnimation(); }
    void step(int frames, float seconds = kFrame) {
        for (int i = 0; i < frames; ++i)
            m_armature->update(seconds);
    }
    float x() const { return m_armature->getBone("foot")->getWorldInfo().x; }

    Stage m_stage;
    LoadedFigure m_figure{walker()};
    StrongRef<CCArmature> m_armature = m_figure.make();
    ArmatureEars m_ears;
};

} // namespace

TEST_F(ArmatureAnimation, reachesTheMovementPlaysItOnceAndStays) {
    animation().play("stand", 0);
    ASSERT_EQ(x(), 100);
    m_ears.take();
    animation().play("walk");
    EXPECT_EQ(x(), 100); // from where it was
    step(3);
    // Half of the six frames from 100 to 0 are over. An even pace would be at 50, so less than
    // that shows the easing.
    EXPECT_GT(x(), 0);
    EXPECT_LT(x(), 50); // easing out
    EXPECT_THAT(m_ears.take(), IsEmpty());
    step(4);
    EXPECT_THAT(m_ears.take(), ElementsAre("go at 0", "start walk"));
    step(15);
    EXPECT_NEAR(x(), 15, 1.1f);
    step(20);
    EXPECT_EQ(x(), 30);
    EXPECT_THAT(m_ears.take(), ElementsAre("ten at 10", "twenty at 20", "there at 30", "end walk"));
    EXPECT_TRUE(animation().isComplete());
    // A movement that has ended stays silent and doesn't tell its end again.
    step(60);
    EXPECT_THAT(m_ears.take(), IsEmpty());
}

// Steps of any length, far beyond a pass too, leave nothing out and repeat nothing.
TEST_F(ArmatureAnimation, tellsEachKeyFrameOncePerPass) {
    struct Run {
        const char *name;
        float speed;
        std::vector<std::string> pass;
    };
    const Run runs[] = {
        {"forwards", 1, {"go at 0", "ten at 10", "twenty at 20", "there at 30", "again stride"}},
        {"fast", 7.3f, {"go at 0", "ten at 10", "twenty at 20", "there at 30", "again stride"}},
        {"backwards", -1, {"there at 30", "twenty at 20", "ten at 10", "go at 0", "again stride"}},
    };
    for (const Run &run : runs) {
        SCOPED_TRACE(run.name);
        // A fixed seed, so that a failure comes back with the same steps.
        std::mt19937 random(7);
        // From about a frame to 59 frames a step, which is nearly two passes, and some fourteen at
        // speed 7.3. All stay below a second, since a step of 1.5 seconds moves nothing, as
        // keepsTime shows.
        for (const float longest : {0.02f, 0.3f, 0.99f}) {
            animation().setSpeedScale(run.speed);
            m_ears.take();
            animation().play("stride");
            for (int i = 0; i < 400; ++i)
                m_armature->update(std::uniform_real_distribution<float>(0, longest)(random));
            std::vector<std::string> heard = m_ears.take();
            // Told once, in the midst of the first pass. It has to go, or each later line would be
            // compared with the wrong place in the pass.
            EXPECT_EQ(std::erase(heard, "start stride"), 1u);
            // Keeps the loop below from succeeding on a short list. Even the smallest steps add up
            // to about 4 seconds, or eight passes of five lines.
            ASSERT_GT(heard.size(), 20u);
            for (std::size_t i = 0; i < heard.size(); ++i)
                ASSERT_EQ(heard[i], run.pass[i % run.pass.size()]) << i << " with steps up to " << longest;
        }
    }
}

TEST_F(ArmatureAnimation, keepsTime) {
    // 45 frames at 60 a second are 0.75 seconds, and the movement's own speed of 1.5 makes 0.5 of
    // them.
    EXPECT_FLOAT_EQ(animation().GetMovementTotalTime("slow"), 0.5f);
    EXPECT_EQ(animation().GetMovementTotalTime("nothing"), 0);
    animation().play("slow");
    EXPECT_FLOAT_EQ(m_armature->GetArmatureTotalTime(), 0.5f);
    // 29 frames are just short of the half second, 31 just past it.
    step(29);
    EXPECT_TRUE(animation().isPlaying());
    step(2);
    EXPECT_TRUE(animation().isComplete());

    animation().setSpeedScale(2);
    animation().play("stride");
    step(5);
    const float reached = x();
    // Five frames at double speed.
    EXPECT_NEAR(reached, 10, 0.5f);
    m_ears.take();
    step(3, 1.5f); // the phone slept
    EXPECT_EQ(x(), reached);
    animation().pause();
    step(3);
    EXPECT_EQ(x(), reached);
    animation().resume();
    animation().setAnimationAllStopIndex(-1); // below the director's
    step(3);
    EXPECT_EQ(x(), reached);
    animation().setAnimationAllStopIndex(11);
    step(1);
    EXPECT_GT(x(), reached);
    m_ears.take();
    animation().stop();
    step(60);
    EXPECT_THAT(m_ears.take(), IsEmpty());
}

TEST_F(ArmatureAnimation, runsBackwardsFromItsEnd) {
    animation().setSpeedScale(-1);
    animation().play("walk", 0);
    EXPECT_EQ(x(), 30);
    step(10);
    EXPECT_NEAR(x(), 20, 0.5f);
    step(25);
    EXPECT_EQ(x(), 0);
    // Backwards the start is told before the first key frame; forwards, as in the first test, it
    // comes after it.
    EXPECT_THAT(m_ears.take(),
                ElementsAre("start walk", "there at 30", "twenty at 20", "ten at 10", "go at 0", "end walk"));
}

TEST_F(ArmatureAnimation, playsListsInOrder) {
    const auto played = [this] {
        std::vector<std::string> heard = m_ears.take();
        std::erase_if(heard, [](const std::string &line) { return !line.starts_with("end "); });
        return heard;
    };
    // The unknown name is passed over. stand repeats when played alone, but in a list it ends
    // after one pass and makes room for the next.
    animation().playWithNames({"slow", "unheard of", "walk", "stand"}, 0, false);
    step(200);
    EXPECT_THAT(played(), ElementsAre("end slow", "end walk", "end stand"));
    // Only slow and stand exist, and together they take about 40 frames. So 120 steps end just
    // before the third stand does.
    animation().playWithIndexes({4, -1, 2, 99}, 0, true);
    step(120);
    EXPECT_THAT(played(), ElementsAre("end slow", "end stand", "end slow", "end stand", "end slow"));
    CCArray *names = CCArray::create();
    names->addObject(CCString::create("stand"));
    animation().playWithArray(names, 0, false);
    step(50);
    EXPECT_THAT(played(), ElementsAre("end stand"));
    // No list, an index one past the last and an unknown name: each leaves the armature as it was,
    // at the 100 of stand.
    animation().playWithIndexArray(nullptr);
    animation().playWithIndex(5); // there are five
    animation().play("unheard of");
    step(50);
    EXPECT_THAT(m_ears.take(), IsEmpty());
    EXPECT_EQ(x(), 100);
}

TEST_F(ArmatureAnimation, jumps) {
    // Before anything has been played, a jump must do no harm.
    animation().gotoAndPlay(5);
    m_armature->getBone("foot")->getTween()->gotoAndPause(5); // it has no track yet
    animation().play("stride");
    m_ears.take();
    animation().gotoAndPlay(15);
    EXPECT_NEAR(x(), 15, 0.01f);
    step(6);
    EXPECT_THAT(m_ears.take(), ElementsAre("twenty at 20")); // those that were jumped over are silent
    animation().gotoAndPause(25);
    animation().gotoAndPause(31); // is no frame of it
    step(10);
    EXPECT_NEAR(x(), 25, 0.01f);

    // A bone with a single key frame doesn't go there step by step, and no division by the length fails.
    animation().play("stand");
    animation().gotoAndPlay(0);
    step(1);
    EXPECT_EQ(x(), 100);
    animation().play("still");
    animation().gotoAndPlay(0);
    step(5);
    EXPECT_EQ(x(), 50);
    EXPECT_TRUE(animation().isPlaying());
}

TEST_F(ArmatureAnimation, stopsOneBoneAtAFrame) {
    animation().play("stride");
    step(5);
    m_ears.take();
    // Holds the bone alone: the animation goes on playing, but the bone's events at 20 and 30
    // aren't told.
    m_armature->getBone("foot")->getTween()->gotoAndPause(20);
    step(10);
    EXPECT_NEAR(x(), 20, 0.01f);
    EXPECT_THAT(m_ears.take(), IsEmpty());
    EXPECT_TRUE(animation().isPlaying());
}

TEST_F(ArmatureAnimation, isSetInTheMiddleOfAMovement) {
    animation().play("stride");
    step(1);
    m_ears.take();
    animation().setCurrentPercent(0.5f);
    EXPECT_NEAR(x(), 15, 0.01f);
    EXPECT_EQ(animation().getCurrentPercent(), 0.5f);

    using Setter = void (CCProcessBase::*)(bool);
    const std::pair<Setter, bool> holds[] = {{&CCProcessBase::setIsPause, true},
                                             {&CCProcessBase::setIsPlaying, false},
                                             {&CCProcessBase::setIsComplete, true}};
    // Each setter has to halt the animation with one value and let it go on with the opposite. The
    // three rounds lead from 15 to 18, between the keys at 10 and 20, so no event is due.
    for (const auto &[set, value] : holds) {
        const float before = x();
        (animation().*set)(value);
        EXPECT_FALSE(animation().isPlaying());
        step(5);
        EXPECT_EQ(x(), before);
        (animation().*set)(!value);
        EXPECT_TRUE(animation().isPlaying());
        step(1);
        EXPECT_NEAR(x(), before + 1, 0.1f);
    }
    EXPECT_THAT(m_ears.take(), IsEmpty());

    animation().setIsPause(true);
    animation().setCurrentPercent(0.25f);
    step(5);
    EXPECT_NEAR(x(), 7.5f, 0.01f);
    // The easing works between two keys, not over the whole movement: frame 15 is halfway from 10
    // to 20, and a quarter of that way is 12.5.
    animation().setTweenEasing(4); // quad in: half the time, a quarter of the way
    animation().setCurrentPercent(0.5f);
    EXPECT_NEAR(x(), 12.5f, 0.01f);
    animation().setTweenEasing(kTweenLinear);
    animation().setRawDuration(11); // only so much of it
    animation().setCurrentPercent(0.5f);
    // Eleven frames are ten steps, and half of them is 5.
    EXPECT_NEAR(x(), 5, 0.01f);
    EXPECT_EQ(animation().getFrameCount(), 11);
    animation().setRawDuration(31);
    animation().setCurrentPercent(0.5f);

    animation().setLoopType(kPlayingOnce);
    animation().setIsPause(false);
    // Goes on from 15, so the events at 0 and 10 aren't told again.
    step(60);
    EXPECT_TRUE(animation().isComplete());
    EXPECT_EQ(x(), 30);
    EXPECT_THAT(m_ears.take(), ElementsAre("twenty at 20", "there at 30", "end stride"));
}

TEST_F(ArmatureAnimation, allocatesNothingWhileItPlays) {
    animation().play("stride");
    // Lets whatever is set up during the first passes be there before the count begins.
    step(200);
    const std::size_t before = allocationCount();
    for (int i = 0; i < 600; ++i)
        m_armature->update(kFrame);
    EXPECT_LE(allocationCount() - before, 80u); // what the ears write down
    // Without listeners not a single allocation is allowed, which shows that those above came from
    // listening.
    animation().setFrameEventCallFunc(nullptr, nullptr);
    animation().setMovementEventCallFunc(nullptr, nullptr);
    const std::size_t deaf = allocationCount();
    step(600);
    EXPECT_EQ(allocationCount(), deaf);
}

namespace {

// A screen that shows an armature and leaves when that tells it something, with all that it holds.
class LeavingScreen : public CCNode {
public:
    LeavingScreen(std::string moment, int &closed) : m_moment(std::move(moment)), m_closed(closed) {
        CCArmature *armature = CCArmature::create("walker");
        addChild(armature);
        armature->getAnimation()->setMovementEventCallFunc(this, movementevent_selector(LeavingScreen::onMovement));
        armature->getAnimation()->setFrameEventCallFunc(this, frameevent_selector(LeavingScreen::onFrame));
        armature->getAnimation()->play("stride", 3);
    }
    // Counts real destruction, so a screen that something still holds is missing from the count.
    ~LeavingScreen() override { ++m_closed; }

private:
    void onMovement(CCArmature *, int type, const std::string &) { hear("movement " + std::to_string(type)); }
    void onFrame(CCBone *, const std::string &event, int, int) { hear(event); }
    void hear(const std::string &line) {
        // This may destroy the screen and its armature in the middle of the armature's update, so
        // nothing of either may be used after it.
        if (line == m_moment)
            removeFromParent();
    }

    std::string m_moment;
    int &m_closed;
};

} // namespace

TEST(ArmatureHandlers, mayCloseTheirScreen) {
    Stage stage;
    const LoadedFigure figure(walker());
    int closed = 0;
    const std::vector<std::string> moments{"go", "movement 0", "there", "movement 2"};
    for (const std::string &moment : moments) {
        // The reference ends with each turn of the loop. From then on the stage keeps the screen
        // alive, and leaving the stage destroys it.
        const auto screen = StrongRef<LeavingScreen>::adopt(new LeavingScreen(moment, closed));
        stage.show(screen);
    }
    stage.frames(4);
    EXPECT_EQ(closed, 2);
    stage.frame(0.9); // to the end in one step, with three more events on their way
    stage.frame();
    EXPECT_EQ(closed, 4);
}

TEST(ArmatureHandlers, mayPlaySomethingElse) {
    Stage stage;
    const LoadedFigure figure(walker());
    const auto armature = figure.make();
    ArmatureEars ears;
    ears.listenTo(*armature);
    // Changes the movement during the update that tells the event. What is left of stride, its key
    // at 30 and its repeat, must then stay silent. Forty frames are enough for stand to start and
    // come round once.
    ears.whenHeard = [&](const std::string &line) {
        if (line == "twenty at 20")
            armature->getAnimation()->play("stand");
    };
    armature->getAnimation()->play("stride");
    for (int i = 0; i < 40; ++i)
        armature->update(kFrame);
    EXPECT_THAT(ears.take(),
                ElementsAre("go at 0", "start stride", "ten at 10", "twenty at 20", "start stand", "again stand"));
}
