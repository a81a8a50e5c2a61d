/*
 * Draws with shader programs and reads the outcome back, as the colour of a pixel or as uniform
 * values taken from the GL itself. Each test puts up a Stage before it touches a program. The
 * built-in programs come by key from the shared cache, while buildProgram makes others from source
 * written in the test. A uniform belongs to the program in use, so use() goes before the setters.
 */
#include "engine/rendering/CCShaderCache.h"

#include "engine/director/CCDirector.h"
#include "engine/matrix/matrixStack.h"
#include "engine/rendering/CCTexture2D.h"
#include "tests/support/Stage.h"
#include "tests/support/buildProgram.h"
#include "tests/support/drawnColor.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

CCGLProgram *program(const char *key) {
    return CCShaderCache::sharedShaderCache()->programForKey(key);
}

// The GL writes as many floats as the uniform has, 16 for a mat4; the first four are handed back.
std::array<float, 4> valueOf(CCGLProgram *program, const char *uniform) {
    std::array<float, 16> values{}; // room for a matrix
    glGetUniformfv(program->getProgram(), program->getUniformLocation(uniform), values.data());
    return {values[0], values[1], values[2], values[3]};
}

} // namespace

// One pixel of a texture (half red, full green, a quarter alpha) under a vertex colour.
TEST(Shader, defaultProgramsComputeTheirColors) {
    const Stage stage;
    const ccColor4B texel = ccc4(128, 255, 0, 64);
    const ccColor4B color = ccc4(255, 128, 255, 128);
    const auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    texture->initWithData(&texel, kCCTexture2DPixelFormat_RGBA8888, 1, 1, CCSize(1, 1));

    struct Case {
        const char *key;
        ccColor4B expected;
    };
    // Colours multiply as fractions of 255: green 255 x 128/255 = 128, alpha 64 x 128/255 = 32.
    // With u_color the texel's green becomes 255 x 0.2 = 51. The last alpha, 8, is 32 x 64/255.
    const Case cases[] = {
        {kCCShader_PositionTextureColor, ccc4(128, 128, 0, 32)},
        {kCCShader_PositionTextureColorAlphaTest, ccc4(128, 128, 0, 32)},
        {kCCShader_PositionColor, color},
        {kCCShader_PositionTexture, texel},
        {kCCShader_PositionTexture_uColor, ccc4(128, 51, 0, 64)},
        {kCCShader_PositionTextureA8Color, ccc4(255, 128, 255, 32)},
        {kCCShader_Position_uColor, ccc4(255, 51, 102, 255)},
        {kCCShader_PositionLengthTextureColor, ccc4(128, 64, 128, 128)},
        {kCCShader_ControlSwitch, ccc4(128, 128, 0, 8)},
    };
    for (const Case &it : cases) {
        SCOPED_TRACE(it.key);
        CCGLProgram *shader = program(it.key);
        ASSERT_TRUE(shader);
        shader->use();
        shader->setUniformLocationWith4f(shader->getUniformLocation("u_color"), 1, 0.2f, 0.4f, 1);
        const ccColor4B drawn = drawnColor(shader, texture, color, {0, 0});
        EXPECT_NEAR(drawn.r, it.expected.r, 1);
        EXPECT_NEAR(drawn.g, it.expected.g, 1);
        EXPECT_NEAR(drawn.b, it.expected.b, 1);
        EXPECT_NEAR(drawn.a, it.expected.a, 1);
    }
}

TEST(Shader, sendsAUniformOnlyWhenItChanges) {
    const Stage stage;
    CCGLProgram *shader = program(kCCShader_Position_uColor);
    const GLint color = shader->getUniformLocation("u_color");
    shader->use();
    shader->setUniformLocationWith4f(color, 1, 2, 3, 4);
    // Overwrites the value behind the wrapper's back: these zeros survive the next, equal call
    // only if that call sends nothing.
    glUniform4f(color, 0, 0, 0, 0);
    shader->setUniformLocationWith4f(color, 1, 2, 3, 4);
    EXPECT_EQ(valueOf(shader, "u_color")[0], 0);
    shader->setUniformLocationWith4f(color, 1, 2, 3, 5);
    EXPECT_EQ(valueOf(shader, "u_color")[3], 5);
    EXPECT_FALSE(shader->updateUniformLocation(-1, "abcd", 4));
}

TEST(Shader, fillsItsBuiltinUniforms) {
    Stage stage;
    const auto shader = buildProgram("attribute vec4 a_position;\n"
                                     "void main() { gl_Position = CC_PMatrix * (CC_MVMatrix * a_position); }",
                                     "void main() { gl_FragColor = CC_CosTime + CC_Random01; }");
    kmGLPushMatrix();
    kmGLLoadIdentity();
    kmGLTranslatef(5, 6, 7);
    stage.director()->setAnimationInterval(0.5);
    shader->use();
    // Has to come before the pop, as it takes the matrix that is on the stack at the time of the
    // call.
    shader->setUniformsForBuiltins();
    kmGLPopMatrix();

    float modelView[16];
    glGetUniformfv(shader->getProgram(), shader->getUniformLocation("CC_MVMatrix"), modelView);
    // Matrices are stored column by column, so elements 12 to 14 hold the translation and 13 is
    // its y.
    EXPECT_EQ(modelView[13], 6);
    // With t at 0 the first three components would be zero whether they were filled or not, hence
    // the check that follows.
    const float t = stage.director()->getTotalFrames() * 0.5f;
    EXPECT_GT(t, 0);
    EXPECT_EQ(valueOf(shader, "CC_CosTime"), (std::array{t / 8, t / 4, t / 2, std::cos(t)}));
    for (float value : valueOf(shader, "CC_Random01")) {
        EXPECT_GE(value, 0);
        EXPECT_LE(value, 1);
    }
}

TEST(Shader, cacheIsMadeAnewAfterAPurge) {
    const Stage stage;
    // Held over the purge, so that the new program cannot land at the old one's address and look
    // like the same.
    const StrongRef<CCGLProgram> old = program(kCCShader_PositionTexture);
    CCShaderCache::purgeSharedShaderCache();
    EXPECT_NE(program(kCCShader_PositionTexture), old.get());
    EXPECT_EQ(program("none"), nullptr);
}

TEST(ShaderDeathTest, brokenSourceStopsTheProgramWithTheDriversWords) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // the driver has threads
    const Stage stage;
    EXPECT_DEATH(buildProgram("void main() { gl_Position = nonsense; }", "void main() {}"), "nonsense");
    // Each of these shaders compiles by itself; the two types of v clash only when they are
    // linked.
    EXPECT_DEATH(buildProgram("varying vec4 v; void main() { gl_Position = v = vec4(0.0); }",
                              "varying mat4 v; void main() { gl_FragColor = v[0]; }"),
                 "does not link");
}
