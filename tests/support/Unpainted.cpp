/*
 * Stands between the program and four calls that paint or show: each wrapper passes its arguments
 * on, or does nothing while an Unpainted says so. Other GL calls aren't held back here, so state
 * still changes as usual.
 */
#include "tests/support/Unpainted.h"

#include <GLES2/gl2.h>

struct SDL_Window;

// The linker sends the program's calls here; CMakeLists.txt names them.
#define UNLESS_UNPAINTED(NAME, PARAMETERS, ARGUMENTS)                                                                  \
    extern "C" void __real_##NAME PARAMETERS;                                                                          \
    extern "C" void __wrap_##NAME PARAMETERS {                                                                         \
        if (!Unpainted::isSo())                                                                                        \
            __real_##NAME ARGUMENTS;                                                                                   \
    }

// The wrappers return nothing, so a skipped call leaves its caller no result to miss. Without
// clear and swap, the last painted picture stays.
UNLESS_UNPAINTED(glClear, (GLbitfield buffers), (buffers))
UNLESS_UNPAINTED(glDrawArrays, (GLenum mode, GLint first, GLsizei count), (mode, first, count))
UNLESS_UNPAINTED(glDrawElements, (GLenum mode, GLsizei count, GLenum type, const void *indices),
                 (mode, count, type, indices))
UNLESS_UNPAINTED(SDL_GL_SwapWindow, (SDL_Window * window), (window))
