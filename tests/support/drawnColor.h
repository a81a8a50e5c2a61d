#pragma once

#include "engine/matrix/matrixStack.h"
#include "engine/platform/ios/CCES2Renderer.h"
#include "engine/rendering/CCGLProgram.h"
#include "engine/rendering/CCTexture2D.h"
#include "engine/rendering/Canvas.h"
#include "engine/rendering/ccGLStateCache.h"

// What a shader program makes of one place in a texture, given as fractions, and of a vertex colour. Nothing is
// blended, and the matrices are left out. Needs a Stage.
inline orvel2d::ccColor4B drawnColor(orvel2d::CCGLProgram *program, orvel2d::CCTexture2D *texture,
                                     const orvel2d::ccColor4B &vertexColor, orvel2d::ccTex2F place) {
    using namespace orvel2d;
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    const auto surface = CCES2Renderer::create(0, GL_RGBA); // the window keeps no alpha
    surface->resize(1, 1);
    program->use();
    ccGLBlendFunc(GL_ONE, GL_ZERO);
    ccGLBindTexture2D(texture->getName());
    {
        const kmGLIdentity wholeSurface;
        const ccV3F_C4B_T2F_Quad quad{{{-1, 1, 0}, vertexColor, place},
                                      {{-1, -1, 0}, vertexColor, place},
                                      {{1, 1, 0}, vertexColor, place},
                                      {{1, -1, 0}, vertexColor, place}};
        Canvas::draw({&quad, 1});
    }
    ccColor4B color;
    glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &color);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    return color;
}
