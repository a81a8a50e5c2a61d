/*
 * Keeps three matrix stacks and a pointer to the one that pushes, pops and multiplications act on.
 * Callers choose a stack by mode, push a copy of its top, change that copy and pop it again. Most
 * calls reach the stacks through lazyInitialize, which sets them up at the first use and again
 * after kmGLFreeAll.
 */
#include "engine/matrix/matrixStack.h"

#include <cassert>

namespace {

using MatrixStack = std::vector<kmMat4>;

MatrixStack s_modelview, s_projection, s_texture;
MatrixStack *s_current = nullptr; // null until the first use

void lazyInitialize() {
    if (s_current)
        return;
    for (MatrixStack *stack : {&s_modelview, &s_projection, &s_texture}) {
        stack->reserve(30);
        kmMat4Identity(&stack->emplace_back());
    }
    s_current = &s_modelview;
}

MatrixStack *stackOf(unsigned mode) {
    switch (mode) {
    case KM_GL_MODELVIEW:
        return &s_modelview;
    case KM_GL_PROJECTION:
        return &s_projection;
    case KM_GL_TEXTURE:
        return &s_texture;
    default:
        return nullptr;
    }
}

kmMat4 *top() {
    lazyInitialize();
    return &s_current->back();
}

} // namespace

void kmGLMatrixMode(unsigned mode) {
    lazyInitialize();
    s_current = stackOf(mode);
    assert(s_current && "Invalid matrix mode specified");
}

void kmGLPushMatrix() {
    const kmMat4 copy = *top();
    s_current->push_back(copy);
}

// Does not set up the stacks, so another call must come first. Each pop needs its push: the
// identity at the bottom has to stay, because top() reads the last element.
void kmGLPopMatrix() {
    assert(s_current && "Cannot Pop empty matrix stack");
    assert(!s_current->empty() && "Cannot pop an empty stack");
    s_current->pop_back();
}

void kmGLLoadIdentity() {
    kmMat4Identity(top());
}

void kmGLMultMatrix(const kmMat4 *matrix) {
    kmMat4Multiply(top(), top(), matrix);
}

void kmGLTranslatef(float x, float y, float z) {
    kmMat4 translation;
    kmGLMultMatrix(kmMat4Translation(&translation, x, y, z));
}

void kmGLGetMatrix(unsigned mode, kmMat4 *out) {
    lazyInitialize();
    // An unknown mode leaves out as it was; the current stack does not change in any case.
    if (const MatrixStack *stack = stackOf(mode))
        *out = stack->back();
}

void kmGLFreeAll() {
    for (MatrixStack *stack : {&s_modelview, &s_projection, &s_texture})
        *stack = {};
    s_current = nullptr;
}

kmGLIdentity::kmGLIdentity() {
    // The modelview comes last here and in the destructor, so it is the current stack afterwards,
    // whichever was current before.
    for (const unsigned mode : {KM_GL_PROJECTION, KM_GL_MODELVIEW}) {
        kmGLMatrixMode(mode);
        kmGLPushMatrix();
        kmGLLoadIdentity();
    }
}

kmGLIdentity::~kmGLIdentity() {
    for (const unsigned mode : {KM_GL_PROJECTION, KM_GL_MODELVIEW}) {
        kmGLMatrixMode(mode);
        kmGLPopMatrix();
    }
}
