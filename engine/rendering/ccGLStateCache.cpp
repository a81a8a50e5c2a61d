/*
 * Keeps a record of the GL's program, textures, blending, vertex array and vertex inputs, and
 * passes on a change only where it differs from that record. Deleting a name also strikes it from
 * the record, and invalidating resets the whole of it, so that the next calls reach the GL again.
 */
#include "engine/rendering/ccGLStateCache.h"

#include "engine/matrix/matrixStack.h"
#include "engine/rendering/Canvas.h"

#include <EGL/egl.h>
#include <GLES2/gl2ext.h>
#include <algorithm>
#include <array>
#include <utility>

namespace orvel2d {

unsigned g_drawCalls = 0;

namespace {

// Not 0, which is a name that can be bound: a first binding of 0 must still reach the GL.
constexpr GLuint kNone = ~0u;

struct GLState {
    GLuint program = kNone;
    std::array<GLuint, 16> textures;
    GLenum blendSource = kNone;
    GLenum blendDestination = kNone;
    unsigned attributes = kCCVertexAttribFlag_None;
    GLuint vertexArray = 0;

    GLState() { textures.fill(kNone); }
};

GLState s_state;

} // namespace

void ccGLInvalidateStateCache() {
    Canvas::forget();
    kmGLFreeAll();
    // What is forgotten as switched off must be off: an input left on would read old pointers.
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_None);
    // Comes last, because the call above compares with the old flags. That call also unbinds the
    // vertex array, as the fresh record's 0 says.
    s_state = GLState();
}

void ccGLUseProgram(GLuint program) {
    if (program == s_state.program)
        return;
    s_state.program = program;
    glUseProgram(program);
}

void ccGLDeleteProgram(GLuint program) {
    if (program == s_state.program)
        s_state.program = kNone;
    glDeleteProgram(program);
}

void ccGLBlendFunc(GLenum source, GLenum destination) {
    if (source == s_state.blendSource && destination == s_state.blendDestination)
        return;
    s_state.blendSource = source;
    s_state.blendDestination = destination;
    // One times the source plus zero times the destination is the plain source, so blending can be
    // off. The next other pair switches it on again.
    if (source == GL_ONE && destination == GL_ZERO) {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    glBlendFunc(source, destination);
}

void ccGLBindTexture2D(GLuint texture) {
    ccGLBindTexture2DN(0, texture);
}

void ccGLBindTexture2DN(GLuint unit, GLuint texture) {
    if (s_state.textures[unit] == texture)
        return;
    s_state.textures[unit] = texture;
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, texture);
    if (unit != 0)
        glActiveTexture(GL_TEXTURE0); // where uploads look for their texture
}

void ccGLDeleteTexture(GLuint texture) {
    // While a recorded frame may still show the texture, its name stays in use and so stays in the
    // record.
    if (Canvas::deleteTextureLater(texture))
        return;
    Canvas::forgetTexture(texture);
    // The name may be on several units. If one kept it, binding a new texture that got the same
    // name would be skipped.
    std::replace(s_state.textures.begin(), s_state.textures.end(), texture, kNone);
    glDeleteTextures(1, &texture);
}

void ccGLBindVAO(GLuint vertexArray) {
    // The extension's function is looked up once, at the first call.
    static const auto s_bind = PFNGLBINDVERTEXARRAYOESPROC(eglGetProcAddress("glBindVertexArrayOES"));
    if (std::exchange(s_state.vertexArray, vertexArray) != vertexArray)
        s_bind(vertexArray);
}

void ccGLEnableVertexAttribs(unsigned flags) {
    ccGLBindVAO(0);
    // Input switches belong to the bound vertex array, and the record holds those of array 0.
    // Going from flags 7 to 1 changes 6: colour and texture coordinates go off, and position is
    // left alone.
    const unsigned changed = s_state.attributes ^ flags;
    for (const GLuint index : {kCCVertexAttrib_Position, kCCVertexAttrib_Color, kCCVertexAttrib_TexCoords}) {
        const unsigned flag = 1u << index;
        if (changed & flag)
            (flags & flag ? glEnableVertexAttribArray : glDisableVertexAttribArray)(index);
    }
    s_state.attributes = flags;
}

// The span looks into the live record, so later bindings show through it.
std::span<const GLuint> ccGLBoundTextures() {
    return s_state.textures;
}

ccBlendFunc ccGLCurrentBlendFunc() {
    return {s_state.blendSource, s_state.blendDestination};
}

} // namespace orvel2d
