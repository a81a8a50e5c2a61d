/*
 * Checks two things that change how a node appears: a grid, which catches the node's drawing in a
 * texture and shows that instead, and a camera, which alters the modelview matrix. The grid test
 * renders whole frames and reads pixels back, with a small grid class whose effect is easy to
 * locate. The camera test needs no picture and reads the matrix stack directly.
 */
#include "engine/director/CCGrid.h"

#include "engine/director/CCCamera.h"
#include "engine/matrix/matrixStack.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCTexture2D.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

constexpr ccColor3B kRed{255, 0, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0};

// Shows what its node drew half a window to the right.
class ShiftingGrid : public CCGridBase {
public:
    static ShiftingGrid *create(const CCSize &size) {
        const auto width = static_cast<unsigned>(size.width), height = static_cast<unsigned>(size.height);
        const auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
        // Zero-filled, so the texture starts transparent. The size_t factor comes first so that
        // the product is not computed in unsigned.
        const std::vector<std::uint8_t> clear(std::size_t{4} * width * height);
        texture->initWithData(clear.data(), kCCTexture2DPixelFormat_RGBA8888, width, height, size);
        auto *grid = new ShiftingGrid(texture, StrongRef<CCGrabber>::adopt(new CCGrabber));
        // The pool takes over the first reference, so the caller owns none.
        grid->autorelease();
        return grid;
    }
    void blit() override {
        CCSprite *picture = CCSprite::create();
        picture->initWithTexture(m_texture);
        const CCSize &size = picture->getContentSize();
        picture->setFlipY(true); // the GL counts rows from below
        // The picture is placed by its middle: x at the full width moves it right by half a
        // window, while half the height leaves it level.
        picture->setPosition(size.width, size.height / 2);
        picture->visit();
    }

private:
    using CCGridBase::CCGridBase;
};

TEST(Grid, letsANodeDrawThroughATexture) {
    Stage stage(192, 320);
    CCLayerColor *shifted = CCLayerColor::create(), *after = CCLayerColor::create();
    shifted->initWithColor(ccc4(255, 0, 0, 255), 384, 640);
    // Drawn after the layer with the grid, so a projection left over from the grid would displace
    // it.
    after->initWithColor(ccc4(0, 0, 255, 255), 100, 100);
    ShiftingGrid *grid = ShiftingGrid::create(stage.director()->getWinSize());
    shifted->setGrid(grid);
    stage.show(shifted);
    stage.show(after);

    // Red fills x 0 to 384 and y 0 to 640. Moved by half a window it shows at x = 576, its old
    // place at x = 192 goes black, and nothing appears above y = 640.
    grid->setActive(true);
    stage.frame();
    EXPECT_EQ(stage.pixel(576, 320), kRed);
    EXPECT_EQ(stage.pixel(576, 960), kBlack);
    EXPECT_EQ(stage.pixel(192, 320), kBlack);
    EXPECT_EQ(stage.pixel(50, 50), kBlue) << "the projection is the scene's again";

    grid->setActive(false);
    stage.frame();
    EXPECT_EQ(stage.pixel(576, 320), kBlack);
    EXPECT_EQ(stage.pixel(192, 320), kRed);
}

TEST(Camera, movesWhatIsSeenOnceItMoves) {
    const auto camera = StrongRef<CCCamera>::adopt(new CCCamera);
    // Starts from the identity on a pushed matrix, so the result is the camera's share alone and
    // the stack is left as it was.
    const auto applied = [&] {
        kmMat4 matrix;
        kmGLPushMatrix();
        kmGLLoadIdentity();
        camera->applyToMatrix();
        kmGLGetMatrix(KM_GL_MODELVIEW, &matrix);
        kmGLPopMatrix();
        return std::to_array(matrix.mat);
    };
    kmMat4 identity;
    kmMat4Identity(&identity);
    EXPECT_EQ(applied(), std::to_array(identity.mat));

    // The eye looks straight down the negative z axis, so nothing turns and only the translation
    // in cells 12 to 14 changes, to minus the eye. Applying the matrix also clears the dirty flag.
    camera->lookAt({5, 7, 10}, {5, 7, 0}, {0, 1, 0});
    EXPECT_TRUE(camera->isDirty());
    const auto moved = applied();
    EXPECT_EQ(moved[12], -5);
    EXPECT_EQ(moved[13], -7);
    EXPECT_EQ(moved[14], -10);
    EXPECT_FALSE(camera->isDirty());
}

} // namespace
