#pragma once

#include "engine/matrix/kmMat4.h"

// The matrix state that OpenGL ES 2 leaves to its callers: three stacks, each starting with the identity, one of them
// current. Nodes push, multiply and pop for every frame. Main thread only.

inline constexpr unsigned KM_GL_MODELVIEW = 0x1700;
inline constexpr unsigned KM_GL_PROJECTION = 0x1701;
inline constexpr unsigned KM_GL_TEXTURE = 0x1702;

void kmGLMatrixMode(unsigned mode);
void kmGLPushMatrix(); // a copy of the top
void kmGLPopMatrix();
void kmGLLoadIdentity();
void kmGLMultMatrix(const kmMat4 *matrix); // top = top * matrix
void kmGLTranslatef(float x, float y, float z);
void kmGLGetMatrix(unsigned mode, kmMat4 *out);
void kmGLFreeAll(); // the next call but pop begins anew

// While one lives, places are those of the GL itself: from -1 to 1 across the picture.
class kmGLIdentity {
public:
    kmGLIdentity();
    ~kmGLIdentity();
    kmGLIdentity(const kmGLIdentity &) = delete;
    kmGLIdentity &operator=(const kmGLIdentity &) = delete;
};
