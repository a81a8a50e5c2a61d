#pragma once

#include "engine/base/ccTypes.h"

#include <GLES2/gl2.h>
#include <cstdint>
#include <span>

namespace orvel2d {

// Vertex data of everything that is drawn goes to these three inputs.
enum { kCCVertexAttrib_Position, kCCVertexAttrib_Color, kCCVertexAttrib_TexCoords };
enum {
    kCCVertexAttribFlag_None = 0,
    kCCVertexAttribFlag_Position = 1,
    kCCVertexAttribFlag_Color = 2,
    kCCVertexAttribFlag_TexCoords = 4,
    kCCVertexAttribFlag_PosColorTex = 7
};

// Every drawing adds one. The director shows the number of a frame and starts anew, and learns by it whether the update
// hook has drawn: what that gives to the GL by itself, it counts by itself.
extern unsigned g_drawCalls;

// Changes GL state only where it differs from what was last set through these functions, so state that they cover is
// never set by plain GL calls. A name is deleted through them too: GL hands deleted names out again.
void ccGLInvalidateStateCache(); // frees the matrix stacks too
void ccGLUseProgram(GLuint program);
void ccGLDeleteProgram(GLuint program);
void ccGLBlendFunc(GLenum source, GLenum destination); // (GL_ONE, GL_ZERO) switches blending off
void ccGLBindTexture2D(GLuint texture);
void ccGLBindTexture2DN(GLuint unit, GLuint texture); // unit 0 to 15
void ccGLDeleteTexture(GLuint texture);
void ccGLBindVAO(GLuint vertexArray); // 0: none
// Before setting vertex pointers of one's own, each time. Unbinds any vertex array first.
void ccGLEnableVertexAttribs(unsigned flags);
// What is current on each unit, ~0 where nothing was bound yet, and of blending.
std::span<const GLuint> ccGLBoundTextures();
ccBlendFunc ccGLCurrentBlendFunc();
inline void ccGLEnable(int serverState) {}
inline void ccSetProjectionMatrixDirty() {}

} // namespace orvel2d
