/*
 * Checks the matrix functions and the stacks built on them. The stacks are global state, so their
 * tests share a fixture that resets them first; the other tests work on local matrices. Cells are
 * stored column by column, which puts the translation in cells 12 to 14. Comparisons are exact
 * where the numbers are whole and use a tolerance where inverses or projections round.
 */
#include "engine/matrix/matrixStack.h"
#include <gmock/gmock.h>

using testing::ElementsAreArray;
using testing::FloatNear;
using testing::Pointwise;

namespace {

constexpr kmMat4 kIdentity{{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}};

// A copy of the matrix on top of the given mode's stack; it doesn't switch the current mode.
kmMat4 top(unsigned mode = KM_GL_MODELVIEW) {
    kmMat4 matrix;
    kmGLGetMatrix(mode, &matrix);
    return matrix;
}

} // namespace

class MatrixStack : public testing::Test {
protected:
    // Runs before each test, so none sees matrices or a mode left by another.
    MatrixStack() { kmGLFreeAll(); }
};

TEST_F(MatrixStack, startsWithTheIdentityInEachMode) {
    for (unsigned mode : {KM_GL_PROJECTION, KM_GL_MODELVIEW, KM_GL_TEXTURE})
        EXPECT_THAT(top(mode).mat, ElementsAreArray(kIdentity.mat));
    // Mode 0 names no stack, so the output must keep its 42.
    kmMat4 untouched{{42}};
    kmGLGetMatrix(0, &untouched);
    EXPECT_EQ(untouched.mat[0], 42);
}

TEST_F(MatrixStack, popsWhatWasPushedInReverse) {
    // Each push copies the top, so the moves add up: at depth 3 the translation is (3, 0, -6). 200
    // levels also make the stack grow.
    for (int depth = 1; depth <= 200; ++depth) {
        kmGLPushMatrix();
        kmGLTranslatef(1, 0, -2);
    }
    for (int depth = 200; depth >= 1; --depth) {
        EXPECT_EQ(top().mat[12], depth);
        EXPECT_EQ(top().mat[14], -2 * depth);
        kmGLPopMatrix();
    }
    EXPECT_THAT(top().mat, ElementsAreArray(kIdentity.mat));
}

TEST_F(MatrixStack, multipliesTheCurrentStackOnly) {
    const kmMat4 scale{{2, 0, 0, 0, 0, 3, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}};
    kmGLMatrixMode(KM_GL_PROJECTION);
    kmGLTranslatef(10, 10, 0);
    kmGLMultMatrix(&scale); // a point is scaled first, then moved
    kmVec3 point{1, 1, 0};
    const kmMat4 projection = top(KM_GL_PROJECTION);
    // (1 * 2 + 10, 1 * 3 + 10) = (12, 13).
    kmVec3TransformCoord(&point, &point, &projection);
    EXPECT_EQ(point.x, 12);
    EXPECT_EQ(point.y, 13);
    EXPECT_THAT(top(KM_GL_MODELVIEW).mat, ElementsAreArray(kIdentity.mat));
}

TEST_F(MatrixStack, misuseStopsTheProgram) {
    // Runs each death test in a freshly started process instead of only a fork.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    // A pop on stacks that were never used stops with a message of its own, unlike one pop too
    // many below.
    EXPECT_DEATH(kmGLPopMatrix(), "Cannot Pop empty matrix stack");
    EXPECT_DEATH(kmGLMatrixMode(0), "Invalid matrix mode specified");
    // The extra parentheses make the commas operators; without them the macro would see more
    // arguments.
    EXPECT_DEATH((kmGLPushMatrix(), kmGLPopMatrix(), kmGLPopMatrix(), kmGLPopMatrix()), "Cannot pop an empty stack");
}

TEST(Matrix, inverseUndoesAndRefusesSingularOnes) {
    kmMat4 projection, view, both, inverse, product;
    kmMat4OrthographicProjection(&projection, 0, 960, 0, 640, -1024, 1024);
    const kmVec3 eye{1, 2, 5}, centre{1, 2.5f, 0}, up{0, 1, 0};
    kmMat4LookAt(&view, &eye, &centre, &up);
    kmMat4 perspective;
    kmMat4PerspectiveProjection(&perspective, 60, 0.75f, 1, 100);

    // kmMat4Multiply returns its output, so the combined matrix can be listed directly. The list
    // holds copies.
    for (const kmMat4 &matrix : {projection, view, perspective, *kmMat4Multiply(&both, &perspective, &view)}) {
        ASSERT_TRUE(kmMat4Inverse(&inverse, &matrix));
        kmMat4Multiply(&product, &inverse, &matrix);
        EXPECT_THAT(product.mat, Pointwise(FloatNear(1e-4f), kIdentity.mat));
    }

    kmMat4 singular = projection;
    // Clears cells 1, 5, 9 and 13, the second row, which makes the determinant 0.
    for (int column = 0; column < 4; ++column)
        singular.mat[column * 4 + 1] = 0;
    // A known value, to show that a refusal leaves the output alone.
    inverse = kIdentity;
    EXPECT_EQ(kmMat4Inverse(&inverse, &singular), nullptr);
    EXPECT_THAT(inverse.mat, ElementsAreArray(kIdentity.mat));
}

TEST(Matrix, projectionsPutTheirEdgesOnTheEdges) {
    kmMat4 matrix;
    // Right, bottom and nearest: the view looks along negative z, so with near at -1024 the near
    // plane lies at z = 1024 and maps to -1.
    kmVec3 corner{960, 0, 1024};
    kmMat4OrthographicProjection(&matrix, 0, 960, 0, 640, -1024, 1024);
    kmVec3TransformCoord(&corner, &corner, &matrix);
    EXPECT_THAT((std::array{corner.x, corner.y, corner.z}), Pointwise(FloatNear(1e-5f), {1.0f, -1.0f, -1.0f}));

    // Half of the 60 degree angle, at the far distance of 100: a point on the upper edge of the
    // far plane.
    kmVec3 far{0, 100 * std::tan(kmDegreesToRadians(30)), -100};
    ASSERT_TRUE(kmMat4PerspectiveProjection(&matrix, 60, 2, 1, 100));
    kmVec3TransformCoord(&far, &far, &matrix);
    EXPECT_THAT((std::array{far.x, far.y, far.z}), Pointwise(FloatNear(1e-5f), {0.0f, 1.0f, 1.0f}));

    // No aspect, no depth and no angle would each lead to a division by zero.
    EXPECT_EQ(kmMat4PerspectiveProjection(&matrix, 60, 0, 1, 100), nullptr);
    EXPECT_EQ(kmMat4PerspectiveProjection(&matrix, 60, 1, 5, 5), nullptr);
    EXPECT_EQ(kmMat4PerspectiveProjection(&matrix, 0, 1, 1, 100), nullptr);
}

TEST(Matrix, lookingAtOneselfGivesNumbers) {
    kmMat4 view;
    const kmVec3 eye{1, 2, 3}, up{0, 1, 0};
    // With the eye on its target the viewing direction has length 0, and normalizing it must not
    // spread NaN through the matrix.
    kmMat4LookAt(&view, &eye, &eye, &up);
    for (float cell : view.mat)
        EXPECT_TRUE(std::isfinite(cell));
}
