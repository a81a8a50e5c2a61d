/*
 * Plays widget actions, rising texts and screen effects on a stage whose clock the tests move with
 * pass(), and looks at opacity, place, nodes and callbacks in between. The fixture hangs one image
 * into the scene and counts finished callbacks in calls. Expected values depend on the seconds
 * summed so far, so a changed duration shifts them.
 */
#include "Classes/UI/Shared/Animations.h"

#include "Classes/UI/Shared/RisingTexts.h"
#include "Classes/UI/Shared/ScreenEffects.h"
#include "tests/shared/HeroStage.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

class Animations : public HeroStage {
protected:
    Animations() { scene->Add2ndNodeChild(widget); }

    ui::Widget *widget = ui::ImageView::create();
    int calls = 0;
};

} // namespace

TEST_F(Animations, blinkOnlyOnce) {
    runBlinkAction(widget);
    pass(0.3);
    runBlinkAction(widget);
    EXPECT_EQ(widget->getOpacity(), 255);
    pass(0.8);
    EXPECT_LT(widget->getOpacity(), 30);
    pass(0.75);
    EXPECT_GT(widget->getOpacity(), 235);
    // One stop leaves no action with this tag, so the second run has not stacked another blink on
    // the first.
    widget->stopActionByTag(2502);
    EXPECT_FALSE(widget->getActionByTag(2502));
}

TEST_F(Animations, letANumberPopInBeforeItRises) {
    runNumberFlyAction(widget, 175);
    EXPECT_EQ(widget->getScale(), 1.5f);
    pass(0.35);
    EXPECT_EQ(widget->getScale(), 1);
    EXPECT_NEAR(widget->getPositionY(), 0, 0.01);
    pass(0.85);
    EXPECT_GT(widget->getPositionY(), 50);
    EXPECT_EQ(widget->getOpacity(), 255);
    pass(0.85);
    EXPECT_NEAR(widget->getPositionY(), 175, 0.01);
    EXPECT_EQ(widget->getOpacity(), 0);
}

TEST_F(Animations, leaveNoTextsBehind) {
    showRisingTexts(widget, {{"Attack+3", 690}}, 260, 1.5f, [] { FAIL() << "these have made room"; });
    pass(0.3);
    // Replaces the first texts together with their callback, which must not run any more. Both new
    // texts share one node and one callback.
    showRisingTexts(widget, {{"Attack+1", 690}, {"Life+2", 740}}, 260, 1.5f, [&] { ++calls; });
    EXPECT_EQ(widget->getNodes()->count(), 1u);
    pass(1.4);
    EXPECT_EQ(calls, 0);
    pass(0.3);
    EXPECT_EQ(calls, 1);
    showChangeText(widget, "Attack+1");
    showChangeText(widget, "Attack-1");
    EXPECT_EQ(widget->getNodes()->count(), 1u);
}

TEST_F(Animations, goOnBehindAnEffectAlsoWhenItIsMissing) {
    for (const int effect : {12, 999}) {
        ScreenEffects effects;
        calls = 0;
        effects.play(widget, effect, {}, [&] { ++calls; });
        EXPECT_EQ(calls, 0);
        pass(3);
        EXPECT_EQ(calls, 1) << effect;
        EXPECT_EQ(widget->getNodes()->count(), 0u);
    }
}

TEST_F(Animations, takeEffectsAlongWithTheirScreen) {
    // The temporary ScreenEffects ends with this statement, and its callback goes with it; above,
    // effects lives until the waiting is over.
    ScreenEffects().play(scene, 12, {}, [&] { ++calls; });
    pass(3);
    EXPECT_EQ(calls, 0);
}
