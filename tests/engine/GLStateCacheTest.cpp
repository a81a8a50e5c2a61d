/*
 * Compares what the state cache believes with what the GL really holds. Some tests call the GL
 * directly to make the two differ, then see whether a cached call reaches the GL or is skipped.
 * Each test opens a Stage first, which supplies the GL context.
 */
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/ccGLStateCache.h"

#include "tests/support/Stage.h"
#include <EGL/egl.h>
#include <GLES2/gl2ext.h>
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

GLint currentOf(GLenum name) {
    GLint value = -1;
    glGetIntegerv(name, &value);
    return value;
}

bool isInputOn(GLuint index) {
    GLint on = 0;
    glGetVertexAttribiv(index, GL_VERTEX_ATTRIB_ARRAY_ENABLED, &on);
    return on;
}

} // namespace

// What was changed behind its back tells whether a call went through to the GL.
TEST(GLStateCache, sendsOnlyWhatChanges) {
    const Stage stage;
    ccGLBlendFunc(GL_ONE, GL_ONE);
    EXPECT_TRUE(glIsEnabled(GL_BLEND));
    // One times the source plus zero times the target is a plain overwrite, for which blending is
    // switched off.
    ccGLBlendFunc(GL_ONE, GL_ZERO);
    EXPECT_FALSE(glIsEnabled(GL_BLEND));
    glEnable(GL_BLEND);
    // The same factors again: the cache skips the call, so blending stays on as set directly
    // above.
    ccGLBlendFunc(GL_ONE, GL_ZERO);
    EXPECT_TRUE(glIsEnabled(GL_BLEND));
    ccGLBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    EXPECT_EQ(currentOf(GL_BLEND_DST_RGB), GL_ONE_MINUS_SRC_ALPHA);

    const GLuint program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor)->getProgram();
    ccGLUseProgram(program);
    glUseProgram(0);
    ccGLUseProgram(program);
    EXPECT_EQ(currentOf(GL_CURRENT_PROGRAM), 0);
    ccGLInvalidateStateCache();
    ccGLUseProgram(program);
    EXPECT_EQ(currentOf(GL_CURRENT_PROGRAM), GLint(program));
}

// The GL gives the name of a deleted texture to the next one.
TEST(GLStateCache, bindsANewTextureOfAnOldName) {
    const Stage stage;
    for (GLuint unit : {0, 3}) {
        GLuint texture = 0;
        glGenTextures(1, &texture);
        ccGLBindTexture2DN(unit, texture);
        ccGLDeleteTexture(texture);
        // The GL unbinds a deleted texture, so the cache has to forget the name too, or this bind
        // would be skipped and leave 0.
        ccGLBindTexture2DN(unit, texture);
        // The query answers for the active unit only.
        glActiveTexture(GL_TEXTURE0 + unit);
        EXPECT_EQ(currentOf(GL_TEXTURE_BINDING_2D), GLint(texture));
        glActiveTexture(GL_TEXTURE0);
        ccGLDeleteTexture(texture);
    }
}

TEST(GLStateCache, switchesInputsAndLeavesNoneOn) {
    const Stage stage;
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_PosColorTex);
    EXPECT_TRUE(isInputOn(kCCVertexAttrib_Color));
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_Position | kCCVertexAttribFlag_TexCoords);
    EXPECT_TRUE(isInputOn(kCCVertexAttrib_Position));
    EXPECT_FALSE(isInputOn(kCCVertexAttrib_Color));
    EXPECT_TRUE(isInputOn(kCCVertexAttrib_TexCoords));

    // Also switches the inputs off, not just the cache's notes about them.
    ccGLInvalidateStateCache();
    EXPECT_FALSE(isInputOn(kCCVertexAttrib_TexCoords));
}

TEST(GLStateCache, bindsVertexArraysUntilInputsAreSwitched) {
    const Stage stage;
    const auto genVertexArrays = PFNGLGENVERTEXARRAYSOESPROC(eglGetProcAddress("glGenVertexArraysOES"));
    GLuint array = 0;
    genVertexArrays(1, &array);
    ccGLBindVAO(array);
    EXPECT_EQ(currentOf(GL_VERTEX_ARRAY_BINDING_OES), GLint(array));
    // Enabled inputs are part of a bound vertex array, so the array has to be unbound when they
    // are switched.
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_PosColorTex);
    EXPECT_EQ(currentOf(GL_VERTEX_ARRAY_BINDING_OES), 0);
    ccGLBindVAO(array);
    ccGLInvalidateStateCache();
    EXPECT_EQ(currentOf(GL_VERTEX_ARRAY_BINDING_OES), 0);
}
