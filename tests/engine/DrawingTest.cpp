/*
 * Draws shapes into a test stage and reads pixels back, so that a check compares the picture with
 * the coordinates that made it. The immediate primitives are issued afresh by a node's draw method
 * in each frame, while CCDrawNode keeps its polygons until clear. Pixels are read only after
 * stage.frame() has rendered the nodes shown. The last test looks at memory instead and compares
 * the allocation count before and after ten frames of moving nodes.
 */
#include "engine/rendering/CCDrawNode.h"
#include "engine/rendering/CCDrawingPrimitives.h"

#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/particles/CCParticleSystemQuad.h"
#include "tests/support/Allocations.h"
#include "tests/support/Stage.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

constexpr ccColor3B kRed = ccc3(255, 0, 0), kBlue = ccc3(0, 0, 255);
constexpr ccColor4F kRedFill = ccc4f(1, 0, 0, 1), kBlueFill = ccc4f(0, 0, 1, 1), kNoColor = ccc4f(0, 0, 0, 0);

// Clockwise, as the draw node wants them.
std::vector<CCPoint> square(float x, float y, float side) {
    // Starts at the lower left and goes up first: square(100, 300, 100) gives (100,300),
    // (100,400), (200,400), (200,300). The side from the last corner back to the first is the
    // bottom one, which an open outline lacks.
    return {{x, y}, {x, y + side}, {x + side, y + side}, {x + side, y}};
}

class Primitives : public CCNode {
public:
    void draw() override {
        // The second point is the opposite corner and not a size, so the rectangle ends at y = 150
        // and the pixel checked at (150,155) stays black.
        drawSolidRect({100, 100}, {200, 150}, kRedFill);
        const CCPoint triangle[] = {{300, 100}, {400, 100}, {350, 200}};
        drawSolidPolygon(triangle, 3, kBlueFill);
        drawPolygon(square(100, 300, 100).data(), 4, false);
        drawPolygon(square(300, 300, 100).data(), 4, true);
    }
};

} // namespace

TEST(Drawing, primitivesAreDrawnAtOnce) {
    Stage stage;
    stage.show(StrongRef<Primitives>::adopt(new Primitives));
    stage.frame();
    stage.savePicture("drawing-primitives");
    EXPECT_EQ(stage.pixel(150, 125), kRed);
    EXPECT_EQ(stage.pixel(150, 155), ccBLACK);
    EXPECT_EQ(stage.pixel(350, 150), kBlue);
    EXPECT_EQ(stage.pixel(305, 190), ccBLACK);
    // A line along a whole coordinate lies on the border between pixels, and the one on either
    // side may be lit.
    const auto hasLine = [&](float x, float y) {
        return stage.pixel(x - 1, y - 1) == ccWHITE || stage.pixel(x, y) == ccWHITE;
    };
    EXPECT_TRUE(hasLine(100, 350));
    EXPECT_FALSE(hasLine(150, 300)); // a strip stays open
    EXPECT_TRUE(hasLine(350, 300));
    EXPECT_FALSE(hasLine(350, 350));
    drawPrimitivesFree();
    g_drawCalls = 0;
    stage.frame();
    EXPECT_EQ(g_drawCalls, 4u) << "one for each shape";
    EXPECT_EQ(stage.pixel(150, 125), kRed);
}

TEST(Drawing, outlinesAreOnePixelWide) {
    for (const int width : {240, 768, 1536}) {
        Stage stage(width, width * 5 / 3);
        const auto node = StrongRef<Primitives>::adopt(new Primitives);
        node->setScaleX(0.7f);
        node->setScaleY(0.4f);
        stage.show(node);
        stage.frame();
        const platform::Picture picture = stage.picture();
        const float pixels = float(width) / 768;
        // At width 768 the middle of the right square, (350,350), is scaled to (245,140). The
        // picture's rows count from the top, so its row is 1280 - 140 = 1140.
        const int column = int(350 * 0.7f * pixels), row = picture.height - int(350 * 0.4f * pixels);
        // Looks at the red byte alone: the white lines have 255 there, while the blue triangle
        // that the column also crosses has 0.
        const auto isLit = [&](int x, int y) { return picture.pixels[std::size_t(y * width + x) * 4] == 255; };
        int inColumn = 0, inRow = 0;
        for (int y = 0; y < picture.height; ++y)
            inColumn += isLit(column, y);
        for (int x = 0; x < width; ++x)
            inRow += isLit(x, row);
        EXPECT_EQ(inColumn, 2) << width; // through the square at the right
        EXPECT_EQ(inRow, 4) << width;    // through both
    }
}

TEST(Drawing, nodeCollectsPolygons) {
    Stage stage;
    CCDrawNode *node = CCDrawNode::create();
    stage.show(node);
    node->drawPolygon(square(100, 100, 100).data(), 4, kRedFill, 0, kBlueFill);
    node->drawPolygon(square(300, 100, 100).data(), 4, kRedFill, 10, kBlueFill);
    node->drawPolygon(square(500, 100, 100).data(), 4, ccc4f(1, 0, 0, 0.5f), 10, kNoColor);
    const CCPoint star[] = {{200, 300}, {240, 400}, {150, 460}, {260, 460}, {300, 600},
                            {340, 460}, {450, 460}, {360, 400}, {400, 300}, {300, 360}};
    node->drawPolygon(star, 10, kNoColor, 4, ccc4f(1, 1, 0, 1));
    const CCPoint line[] = {{500, 300}, {600, 500}};
    node->drawPolygon(line, 2, kNoColor, 6, kBlueFill);
    node->drawPolygon(line, 1, kRedFill, 6, kRedFill);
    node->drawPolygon(line, 0, kRedFill, 6, kRedFill);
    stage.frame();
    stage.savePicture("draw-node");

    EXPECT_EQ(stage.pixel(150, 150), kRed);
    EXPECT_EQ(stage.pixel(98, 150), ccBLACK);
    EXPECT_EQ(stage.pixel(295, 150), kBlue); // a border lies on both sides of the edge
    EXPECT_EQ(stage.pixel(305, 150), kBlue);
    EXPECT_EQ(stage.pixel(315, 150), kRed);
    EXPECT_EQ(stage.pixel(285, 150), ccBLACK);
    EXPECT_NEAR(stage.pixel(550, 150).r, 127, 1);
    EXPECT_EQ(stage.pixel(495, 150), ccBLACK); // an invisible border is none
    EXPECT_EQ(stage.pixel(550, 400), kBlue);
    // The line passes through (550,400). A point 10 to the left is about 8.9 away from it at a
    // right angle, beyond a border of 6.
    EXPECT_EQ(stage.pixel(540, 400), ccBLACK);

    node->clear();
    node->drawPolygon(square(300, 300, 50).data(), 4, kRedFill, 0, kNoColor);
    stage.frame();
    EXPECT_EQ(stage.pixel(150, 150), ccBLACK);
    EXPECT_EQ(stage.pixel(325, 325), kRed);
}

// Everything that moves or changes in each frame, after the first frames have made what it needs.
TEST(Drawing, movingFramesAllocateNothing) {
    Stage stage;
    CCSprite *sprite = CCSprite::create();
    sprite->setTextureRect(CCRect(0, 0, 50, 50));
    CCSpriteBatchNode *batch = CCSpriteBatchNode::createWithTexture(sprite->getTexture(), 10);
    CCSprite *batched = CCSprite::create();
    batched->setTextureRect(CCRect(0, 0, 50, 50));
    batch->addChild(batched);
    CCDrawNode *drawing = CCDrawNode::create();
    drawing->drawPolygon(square(100, 100, 100).data(), 4, kRedFill, 0, kNoColor);
    const auto particles = StrongRef<CCParticleSystemQuad>::adopt(new CCParticleSystemQuad);
    particles->init();
    particles->setTexture(sprite->getTexture());
    // About 600 * 0.05 = 30 particles live at a time, so some are born and die throughout the
    // measured frames.
    particles->setLife(0.05f);
    particles->setEmissionRate(600);
    particles->setDuration(kCCParticleDurationInfinity);
    for (CCNode *node : std::initializer_list<CCNode *>{sprite, batch, drawing, particles})
        stage.show(node);

    std::size_t before = 0;
    for (int frame = 0; frame < 20; ++frame) {
        // Ten frames to warm up: the count is taken before anything of frame 10 is done, so frames
        // 10 to 19 are measured.
        if (frame == 10)
            before = allocationCount();
        for (CCSprite *moving : {sprite, batched}) {
            moving->setPosition(100 + frame, 300);
            moving->setRotation(frame);
            moving->setOpacity(200 + frame);
        }
        stage.frame();
    }
    EXPECT_GT(particles->getParticleCount(), 0u);
    EXPECT_EQ(allocationCount(), before);
}
