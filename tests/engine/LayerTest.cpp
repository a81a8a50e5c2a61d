/*
 * Checks layers in three respects: when they receive touches, how gradients look, and how opacity
 * and colour pass from parent to child. Touches are sent through the stage and counted by a small
 * layer class, so the counters show who got each tap and in which mode. Gradients are drawn in a
 * frame and sampled by pixel.
 */
#include "engine/nodes/CCLayerGradient.h"

#include "engine/director/CCDirector.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Counts touches by the handler that received them: one for single touches, one for whole sets.
class TouchedLayer : public CCLayer {
public:
    static TouchedLayer *create() { return createObject<TouchedLayer>(); }

    bool ccTouchBegan(CCTouch *, CCEvent *) override {
        ++began;
        // Claims the touch, which keeps it from layers that come later.
        return true;
    }
    void ccTouchesBegan(CCSet *, CCEvent *) override { ++manyBegan; }

    int began = 0, manyBegan = 0;
};

TEST(Layer, isTouchedWhileItRunsAndWantsIt) {
    Stage stage;
    const StrongRef<TouchedLayer> layer = TouchedLayer::create();
    EXPECT_TRUE(layer->getContentSize().equals(stage.director()->getWinSize()));
    // Enabling touches is not enough: the tap below is missed because the layer isn't running yet.
    layer->setTouchEnabled(true);
    stage.tap(CCPoint(50, 50));
    EXPECT_EQ(layer->manyBegan, 0);

    stage.show(layer);
    stage.tap(CCPoint(50, 50));
    EXPECT_EQ(layer->manyBegan, 1);

    // Takes effect at once on a running layer: from here on the single handler is called and the
    // set handler no longer.
    layer->setTouchMode(kCCTouchesOneByOne);
    stage.tap(CCPoint(50, 50));
    EXPECT_EQ(layer->manyBegan, 1);
    EXPECT_EQ(layer->began, 1);

    // It swallows what it claims: another layer gets touches only before it.
    TouchedLayer *other = TouchedLayer::create();
    other->setTouchMode(kCCTouchesOneByOne);
    // Lower numbers come first. At 5 it stands behind the first layer, at -5 in front of it.
    other->setTouchPriority(5);
    other->setTouchEnabled(true);
    stage.show(other);
    stage.tap(CCPoint(50, 50));
    EXPECT_EQ(other->began, 0);
    other->setTouchPriority(-5);
    stage.tap(CCPoint(50, 50));
    EXPECT_EQ(other->began, 1);
    // The second tap at priority 5 made this 2; the one at -5 never got here.
    EXPECT_EQ(layer->began, 2);

    // Taken away so that it cannot swallow the last tap and hide whether the first layer still
    // listens.
    other->removeFromParent();
    layer->setTouchEnabled(false);
    stage.tap(CCPoint(50, 50));
    EXPECT_EQ(layer->began, 2);
}

// Straight, slanting, half transparent and plain, beside each other.
TEST(Layer, gradientPicture) {
    Stage stage;
    constexpr ccColor3B red = ccc3(255, 0, 0), blue = ccc3(0, 0, 255);
    // Each gradient is a 100 x 100 square starting in red, in its own column along the bottom.
    const auto gradient = [&](int column, const ccColor3B &end, int endOpacity, const CCPoint &vector) {
        CCLayerGradient *layer = CCLayerGradient::create();
        layer->initWithColor(ccc4(red.r, red.g, red.b, 255), ccc4(end.r, end.g, end.b, endOpacity), vector);
        layer->setContentSize(CCSize(100, 100));
        layer->setPosition(column * 100, 0);
        stage.show(layer);
        return layer;
    };
    // The vector points from the start colour to the end colour: here down, then to the upper
    // right, then to the right. The zero vector leaves the start colour everywhere.
    gradient(0, blue, 255, CCPoint(0, -1));
    gradient(1, blue, 255, CCPoint(1, 1));
    gradient(2, blue, 0, CCPoint(1, 0));
    gradient(3, blue, 255, CCPointZero);
    stage.frame();
    stage.savePicture("gradients");

    // Samples lie just inside the edges, where the other colour has already begun: at y = 97 it
    // has about 3%, or 8 of 255. The tolerance of 16 covers that.
    const auto expect = [&](float x, float y, const ccColor3B &expected) {
        SCOPED_TRACE(testing::Message() << x << ", " << y);
        const ccColor3B color = stage.pixel(x, y);
        EXPECT_NEAR(color.r, expected.r, 16);
        EXPECT_NEAR(color.g, expected.g, 16);
        EXPECT_NEAR(color.b, expected.b, 16);
    };
    expect(50, 97, red);
    expect(50, 50, ccc3(128, 0, 128));
    expect(50, 2, blue);
    expect(102, 1, red);
    expect(197, 97, blue);
    // This corner is half way along the diagonal, (2 + 97) / 200, so the colours mix evenly.
    expect(102, 97, ccc3(128, 0, 128));
    expect(202, 50, red);
    // Blue at opacity 0 lets the black background through.
    expect(297, 50, ccc3(0, 0, 0));
    expect(350, 10, red);
}

TEST(Layer, gradientFadesAsAWhole) {
    Stage stage;
    CCLayerGradient *layer = CCLayerGradient::create();
    layer->initWithColor(ccc4(255, 255, 255, 255), ccc4(255, 255, 255, 200));
    stage.show(layer);
    // The layer's opacity applies on top of those of both ends, so neither shows.
    layer->setOpacity(0);
    stage.frame();
    EXPECT_EQ(stage.pixel(50, 50), ccc3(0, 0, 0));
    layer->setOpacity(255);
    layer->setStartColor(ccc3(0, 255, 0));
    layer->setEndColor(ccc3(0, 255, 0));
    layer->setEndOpacity(255);
    stage.frame();
    EXPECT_EQ(stage.pixel(50, 50), ccc3(0, 255, 0));
}

TEST(Layer, colourCascadesIntoItsDisplayedValue) {
    Stage stage;
    CCLayerRGBA *parent = createObject<CCLayerRGBA>();
    CCLayerColor *child = CCLayerColor::create();
    child->initWithColor(ccc4(255, 0, 0, 128), 50, 50);
    EXPECT_EQ(child->getBlendFunc(), kBlendNonPremultiplied);
    parent->addChild(child);
    parent->setCascadeOpacityEnabled(true);
    // Set after the switch, because the new value is what gets passed down: 128 * 128 / 255 gives
    // 64 in the child.
    parent->setOpacity(128);
    EXPECT_EQ(child->getDisplayedOpacity(), 64);
    EXPECT_EQ(child->getOpacity(), 128);

    child->setCascadeColorEnabled(true);
    child->initWithColor(ccc4(0, 0, 0, 255));
    EXPECT_TRUE(child->isCascadeColorEnabled()); // another colour is all that it gets
}

} // namespace
