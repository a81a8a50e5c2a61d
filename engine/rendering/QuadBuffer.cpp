/*
 * Keeps quads in a vertex buffer and draws them as indexed triangles through one vertex array
 * object. `resize` makes the GL objects on first use, so it has to come before `upload` and
 * `draw`. `draw` cuts a range into calls that 16-bit indices can address and moves the vertex
 * pointers where a call starts from another base.
 */
#include "engine/rendering/QuadBuffer.h"

#include <algorithm>
#include <cstdint>
#include <vector>

namespace orvel2d {

namespace {

constexpr unsigned kIndicesPerQuad = 6;

std::vector<std::uint16_t> indicesOf(unsigned quads) {
    std::vector<std::uint16_t> indices;
    indices.reserve(quads * kIndicesPerQuad);
    // Two quads give 0 1 2 3 2 1 and 4 5 6 7 6 5. With 16384 quads the last index is 65535, the
    // highest that fits.
    for (unsigned first = 0; first < quads * 4; first += 4)
        for (unsigned corner : {0, 1, 2, 3, 2, 1})
            indices.push_back(first + corner);
    return indices;
}

} // namespace

QuadBuffer::~QuadBuffer() {
    // Without a `resize` there are no GL objects to delete.
    if (m_vertexArray == 0)
        return;
    ccGLDeleteVAO(m_vertexArray);
    glDeleteBuffers(1, &m_vertices);
    glDeleteBuffers(1, &m_indices);
}

void QuadBuffer::resize(unsigned capacity) {
    if (m_vertexArray == 0) {
        m_vertexArray = ccGLCreateVAO();
        glGenBuffers(1, &m_vertices);
        glGenBuffers(1, &m_indices);
        ccGLBindVAO(m_vertexArray);
        for (GLuint input : {kCCVertexAttrib_Position, kCCVertexAttrib_Color, kCCVertexAttrib_TexCoords})
            glEnableVertexAttribArray(input);
        // The vertex array bound above records these pointers, so later draws need only bind it.
        startAt(0);
    }
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, capacity * sizeof(ccV3F_C4B_T2F_Quad), nullptr, GL_DYNAMIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, 0);

    // The index buffer's binding belongs to the vertex array, so the array is bound first and let
    // go before others bind their indices.
    ccGLBindVAO(m_vertexArray);
    const std::vector<std::uint16_t> indices = indicesOf(std::min(capacity, kQuadsInOneCall));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(indices[0]), indices.data(), GL_STATIC_DRAW);
    ccGLBindVAO(0);
}

void QuadBuffer::upload(std::span<const ccV3F_C4B_T2F_Quad> quads) {
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferSubData(GL_ARRAY_BUFFER, 0, quads.size_bytes(), quads.data());
    glBindBuffer(GL_ARRAY_BUFFER, 0);
}

void QuadBuffer::draw(unsigned start, unsigned count) {
    ccGLBindVAO(m_vertexArray);
    for (unsigned end = start + count; start < end;) {
        // Starting at 16380 with 10 quads, the first call draws 4 from base 0 and the second 6
        // from base 16384.
        unsigned base = start / kQuadsInOneCall * kQuadsInOneCall;
        unsigned inThisCall = std::min(end, base + kQuadsInOneCall) - start;
        if (base != m_base)
            startAt(base);
        glDrawElements(GL_TRIANGLES, inThisCall * kIndicesPerQuad, GL_UNSIGNED_SHORT,
                       ccGLOffset((start - base) * kIndicesPerQuad * sizeof(std::uint16_t)));
        ++g_drawCalls;
        start += inThisCall;
    }
}

// Needs the vertex array bound. Each pointer keeps the buffer that was bound when it was set, so
// unbinding the buffer afterwards does no harm.
void QuadBuffer::startAt(unsigned quad) {
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    ccGLSetQuadPointers(ccGLOffset(quad * sizeof(ccV3F_C4B_T2F_Quad)));
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    m_base = quad;
}

} // namespace orvel2d
