/*
 * Fills an atlas node with the cells of a painted picture and checks how many cells fit, then how
 * tint and opacity mix with the ground in the drawn frame. The small subclass supplies the quads,
 * which the tests ask for by hand once the texture is set. Colours are then read back from the
 * stage.
 */
#include "engine/nodes/CCAtlasNode.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/rendering/CCTextureCache.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Shows the cells of its picture side by side, each blown up.
class Cells : public CCAtlasNode {
public:
    static constexpr float kSide = 100;

    // Goes over the whole capacity, so quads that are switched off later hold valid data too.
    // Cells count along a row first: with two by two cells, i = 3 gives u = 0.5, v = 0.5 and left
    // = 300. Both item counts are divisors, so this needs an init that succeeded.
    void updateAtlasValues() override {
        CCTextureAtlas *atlas = getTextureAtlas();
        for (unsigned i = 0; i < atlas->getCapacity(); ++i) {
            const float left = i * kSide, right = left + kSide;
            const float u = float(i % m_itemsPerRow) / m_itemsPerRow, v = float(i / m_itemsPerRow) / m_itemsPerColumn;
            const float nextU = u + 1.f / m_itemsPerRow, nextV = v + 1.f / m_itemsPerColumn;
            const ccColor4B white{255, 255, 255, 255};
            const ccV3F_C4B_T2F_Quad quad{.tl = {{left, kSide, 0}, white, {u, v}},
                                          .bl = {{left, 0, 0}, white, {u, nextV}},
                                          .tr = {{right, kSide, 0}, white, {nextU, v}},
                                          .br = {{right, 0, 0}, white, {nextU, nextV}}};
            atlas->updateQuad(&quad, i);
        }
    }
    unsigned perRow() const { return m_itemsPerRow; }
    unsigned perColumn() const { return m_itemsPerColumn; }
};

// Blending rounds, so each channel may be off by two.
void expectColor(const Stage &stage, float x, float y, const ccColor3B &expected) {
    const ccColor3B seen = stage.pixel(x, y);
    EXPECT_TRUE(std::abs(seen.r - expected.r) <= 2 && std::abs(seen.g - expected.g) <= 2 &&
                std::abs(seen.b - expected.b) <= 2)
        << "at " << x << ", " << y << ": " << int(seen.r) << ' ' << int(seen.g) << ' ' << int(seen.b);
}

} // namespace

TEST(AtlasNode, countsItsCells) {
    Stage stage;
    const TemporaryFolder folder;
    const auto white = [](int, int) { return ccColor4B{255, 255, 255, 255}; };
    CCTexture2D *texture =
        CCTextureCache::sharedTextureCache()->addImage(paintPicture(folder, "map.png", 256, 64, white).c_str());
    // Counts round down: 256 / 20 gives 12 and 64 / 30 gives 2. A cell larger than the picture
    // gives 0 on that side alone, while a width of zero clears both counts.
    const struct {
        unsigned width, height, perRow, perColumn;
    } cases[] = {{16, 32, 16, 2}, {20, 30, 12, 2}, {256, 64, 1, 1}, {257, 64, 0, 1}, {16, 65, 16, 0}, {0, 8, 0, 0}};
    for (const auto &[width, height, perRow, perColumn] : cases) {
        auto *cells = new Cells();
        EXPECT_EQ(cells->initWithTexture(texture, width, height, 3), perRow > 0 && perColumn > 0)
            << width << " x " << height;
        EXPECT_EQ(cells->perRow(), perRow);
        EXPECT_EQ(cells->perColumn(), perColumn);
        // Nodes whose init failed are shown as well, so that the frame at the end visits them.
        stage.show(cells);
        cells->release();
    }
    auto *empty = new Cells();
    EXPECT_FALSE(empty->initWithTexture(nullptr, 8, 8, 3));
    stage.show(empty);
    empty->release();
    stage.frame(); // those without cells draw nothing
}

TEST(AtlasNode, tintsAllCellsAtOnce) {
    Stage stage;
    const TemporaryFolder folder;
    // Two by two cells: white, yellow, and the same half clear.
    const std::string picture = paintPicture(folder, "map.png", 64, 64, [](int x, int y) {
        return ccColor4B{255, 255, std::uint8_t(x < 32 ? 255 : 0), std::uint8_t(y < 32 ? 255 : 128)};
    });
    CCLayerColor *ground = CCLayerColor::create();
    ground->initWithColor(ccc4(0, 0, 100, 255));
    stage.show(ground);
    Cells *rows[2];
    for (int i = 0; i < 2; ++i) {
        Cells *cells = rows[i] = new Cells();
        ASSERT_TRUE(cells->initWithTexture(CCTextureCache::sharedTextureCache()->addImage(picture.c_str()), 32, 32, 4));
        cells->updateAtlasValues();
        // The first row covers x from 100 to 500 and y from 100 to 200; the second lies 150
        // higher.
        cells->setPosition(CCPoint(100, 100 + 150.f * i));
        cells->setColor(ccc3(200, 100, 50));
        ground->addChild(cells);
        cells->release();
    }
    rows[1]->setOpacity(128);
    // Opacity must not leak into the colour that is read back, even if the vertices carry a scaled
    // one.
    EXPECT_EQ(rows[1]->getColor(), ccc3(200, 100, 50));
    stage.frame();
    stage.savePicture("atlas-node");
    // Left of the row there is bare ground. The third cell is half clear: 200 / 2 = 100, 100 / 2 =
    // 50, and 50 / 2 + 100 / 2 = 75 for blue over the ground. The first cell of the second row,
    // opaque but at opacity 128, must come to the same.
    expectColor(stage, 50, 150, ccc3(0, 0, 100));
    expectColor(stage, 150, 150, ccc3(200, 100, 50));
    expectColor(stage, 250, 150, ccc3(200, 100, 0));
    expectColor(stage, 350, 150, ccc3(100, 50, 75));
    expectColor(stage, 150, 300, ccc3(100, 50, 75));

    // Faded out with its parent it leaves no glow behind.
    rows[1]->updateDisplayedOpacity(0);
    // Leaves the first cell alone, so the ground shows again where the yellow one was.
    rows[0]->setQuadsToDraw(1);
    stage.frame();
    expectColor(stage, 150, 300, ccc3(0, 0, 100));
    expectColor(stage, 150, 150, ccc3(200, 100, 50));
    expectColor(stage, 250, 150, ccc3(0, 0, 100));
}
