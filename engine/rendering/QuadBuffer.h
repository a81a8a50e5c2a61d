#pragma once

#include "engine/base/ccTypes.h"
#include "engine/rendering/ccGLStateCache.h"

#include <span>

namespace orvel2d {

// Quads on their way to the screen: the vertex array object of an atlas or a particle system with its two buffers. The
// corners of a quad are tl, bl, tr, br, and its triangles tl-bl-tr and br-tr-bl.
class QuadBuffer {
public:
    static constexpr unsigned kQuadsInOneCall = 16384; // as many as 16-bit indices reach

    QuadBuffer() = default;
    QuadBuffer(const QuadBuffer &) = delete;
    QuadBuffer &operator=(const QuadBuffer &) = delete;
    ~QuadBuffer();

    void resize(unsigned capacity);                         // drops what it held
    void upload(std::span<const ccV3F_C4B_T2F_Quad> quads); // from the first on
    void draw(unsigned start, unsigned count);

private:
    void startAt(unsigned quad);

    GLuint m_vertexArray = 0;
    GLuint m_vertices = 0;
    GLuint m_indices = 0;
    unsigned m_base = 0; // the quad that index 0 means
};

} // namespace orvel2d
