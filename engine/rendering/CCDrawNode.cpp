#include "engine/rendering/CCDrawNode.h"

#include "engine/rendering/CCDrawingPrimitives.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/Canvas.h"

namespace orvel2d {

namespace {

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

bool CCDrawNode::init() {
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionLengthTextureColor));
    return true;
}

void CCDrawNode::drawPolygon(const CCPoint *points, unsigned count, const ccColor4F &fillColor, float borderWidth,
                             const ccColor4F &borderColor) {
    if (count < 2)
        return;
    std::vector<Corner> corners(count);
    for (unsigned i = 0; i < count; ++i)
        corners[i] = cornerBetween(points[(i + count - 1) % count], points[i], points[(i + 1) % count]);

    // A point on the outline, moved outwards.
    const auto corner = [&](unsigned i, float distance, const ccColor4B &color, const CCPoint &texCoord) {
        const CCPoint place = points[i] + corners[i].offset * distance;
        return ccV3F_C4B_T2F{{place.x, place.y, 0}, color, {texCoord.x, texCoord.y}};
    };

    const ccColor4B fill = colorBytes(fillColor);
    const bool outlined = borderColor.a > 0 && borderWidth > 0;
    const float inset = outlined ? 0 : 0.5f;
    const auto inner = [&](unsigned i) { return corner(i, -inset, fill, CCPointZero); };
    splitFan(count, [&](unsigned a, unsigned b, unsigned c, unsigned d) {
        m_quads.push_back({inner(a), inner(b), inner(c), inner(d)});
    });

    // The shader keeps what is at most 1 away from the middle of the edge, by the texture coordinates.
    const float width = outlined ? borderWidth : 0.5f;
    const ccColor4B edge = outlined ? colorBytes(borderColor) : fill;
    for (unsigned i = 0; i < count; ++i) {
        const unsigned next = (i + 1) % count;
        const CCPoint outside = corners[i].normal;
        const CCPoint inside = outlined ? outside * -1 : CCPointZero;
        m_quads.push_back({corner(next, -width, edge, inside), corner(i, -width, edge, inside),
                           corner(next, width, edge, outside), corner(i, width, edge, outside)});
    }
}

void CCDrawNode::draw() {
    setUpDraw();
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    Canvas::draw(m_quads);
}

} // namespace orvel2d
