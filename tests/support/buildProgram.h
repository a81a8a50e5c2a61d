/*
 * Compiles and links a shader program from two source texts, with position, colour and texture
 * coordinates bound to the engine's fixed attribute slots.
 */
#pragma once

#include "engine/rendering/CCGLProgram.h"

inline orvel2d::StrongRef<orvel2d::CCGLProgram> buildProgram(const char *vertexSource, const char *fragmentSource) {
    using namespace orvel2d;
    auto program = StrongRef<CCGLProgram>::adopt(new CCGLProgram);
    program->initWithVertexShaderByteArray(vertexSource, fragmentSource);
    /* Slots take effect only at linking, so they are bound before link(); uniforms can be looked
       up only after it. */
    program->addAttribute(kCCAttributeNamePosition, kCCVertexAttrib_Position);
    program->addAttribute(kCCAttributeNameColor, kCCVertexAttrib_Color);
    program->addAttribute(kCCAttributeNameTexCoord, kCCVertexAttrib_TexCoords);
    program->link();
    program->updateUniforms();
    return program;
}
