#include "engine/rendering/CCDrawNode.h"

#include "engine/rendering/CCShaderCache.h"

#include <algorithm>
#include <cstddef>
#include <new>

namespace orvel2d {

namespace {

constexpr std::size_t kFirstCapacity = 512; // vertices

struct Corner {
    CCPoint offset; // from the corner to the point that is 1 away from both its edges, outside
    CCPoint normal; // of the edge that starts here
};

CCPoint perpendicular(const CCPoint &v) {
    return {-v.y, v.x};
}

Corner cornerBetween(const CCPoint &before, const CCPoint &corner, const CCPoint &after) {
    const CCPoint in = pointNormalize(perpendicular(corner - before));
    const CCPoint out = pointNormalize(perpendicular(after - corner));
    const double cosine = in.x * out.x + in.y * out.y;
    // Where the outline turns back on itself, no such point exists.
    if (cosine + 1 < 1e-6)
        return {out, out};
    return {(in + out) * static_cast<float>(1 / (cosine + 1)), out};
}

} // namespace

CCDrawNode *CCDrawNode::create() {
    return createObject<CCDrawNode>();
}

CCDrawNode::~CCDrawNode() {
    if (m_vertexArray == 0)
        return;
    ccGLDeleteVAO(m_vertexArray);
    glDeleteBuffers(1, &m_vertexBuffer);
}

bool CCDrawNode::init() {
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionLengthTextureColor));
    ensureCapacity(kFirstCapacity);

    m_vertexArray = ccGLCreateVAO();
    ccGLBindVAO(m_vertexArray);
    glGenBuffers(1, &m_vertexBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
    const auto pointTo = [](GLuint input, GLint size, GLenum type, GLboolean normalized, std::size_t offset) {
        glEnableVertexAttribArray(input);
        glVertexAttribPointer(input, size, type, normalized, sizeof(ccV2F_C4B_T2F), ccGLOffset(offset));
    };
    pointTo(kCCVertexAttrib_Position, 2, GL_FLOAT, GL_FALSE, offsetof(ccV2F_C4B_T2F, vertices));
    pointTo(kCCVertexAttrib_Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(ccV2F_C4B_T2F, colors));
    pointTo(kCCVertexAttrib_TexCoords, 2, GL_FLOAT, GL_FALSE, offsetof(ccV2F_C4B_T2F, texCoords));
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    ccGLBindVAO(0);
    m_dirty = true;
    return true;
}

void CCDrawNode::drawPolygon(const CCPoint *points, unsigned count, const ccColor4F &fillColor, float borderWidth,
                             const ccColor4F &borderColor) {
    if (count < 2 || !ensureCapacity(9 * count - 6))
        return;
    std::vector<Corner> corners(count);
    for (unsigned i = 0; i < count; ++i)
        corners[i] = cornerBetween(points[(i + count - 1) % count], points[i], points[(i + 1) % count]);

    // A point on the outline, moved outwards.
    const auto moved = [&](unsigned i, float distance) { return points[i] + corners[i].offset * distance; };
    const auto add = [this](const CCPoint &place, const ccColor4B &color, const CCPoint &texCoord) {
        m_vertices.push_back({{place.x, place.y}, color, {texCoord.x, texCoord.y}});
    };

    const ccColor4B fill = colorBytes(fillColor);
    const bool outlined = borderColor.a > 0 && borderWidth > 0;
    const float inset = outlined ? 0 : 0.5f;
    for (unsigned i = 1; i + 1 < count; ++i)
        for (unsigned corner : {0u, i, i + 1})
            add(moved(corner, -inset), fill, CCPointZero);

    // The shader keeps what is at most 1 away from the middle of the edge, by the texture coordinates.
    const float width = outlined ? borderWidth : 0.5f;
    const ccColor4B edge = outlined ? colorBytes(borderColor) : fill;
    for (unsigned i = 0; i < count; ++i) {
        const unsigned next = (i + 1) % count;
        const CCPoint outside = corners[i].normal;
        const CCPoint inside = outlined ? outside * -1 : CCPointZero;
        const CCPoint inner0 = moved(i, -width), inner1 = moved(next, -width);
        const CCPoint outer0 = moved(i, width), outer1 = moved(next, width);
        add(inner0, edge, inside);
        add(inner1, edge, inside);
        add(outer1, edge, outside);
        add(inner0, edge, inside);
        add(outer0, edge, outside);
        add(outer1, edge, outside);
    }
    m_dirty = true;
}

bool CCDrawNode::ensureCapacity(std::size_t more) {
    const std::size_t capacity = m_vertices.capacity();
    if (m_vertices.size() + more <= capacity)
        return true;
    try {
        m_vertices.reserve(capacity + std::max(capacity, more));
    } catch (const std::bad_alloc &) {
        return false;
    }
    return true;
}

void CCDrawNode::clear() {
    m_vertices.clear();
    m_dirty = true;
}

void CCDrawNode::draw() {
    setUpDraw();
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    render();
}

void CCDrawNode::render() {
    if (m_dirty) {
        glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
        glBufferData(GL_ARRAY_BUFFER, m_vertices.size() * sizeof(m_vertices[0]), m_vertices.data(), GL_STREAM_DRAW);
        glBindBuffer(GL_ARRAY_BUFFER, 0);
        m_dirty = false;
    }
    ccGLBindVAO(m_vertexArray);
    glDrawArrays(GL_TRIANGLES, 0, m_vertices.size());
    ++g_drawCalls;
}

} // namespace orvel2d
