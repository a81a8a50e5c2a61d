#include "engine/rendering/CCDrawingPrimitives.h"

#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/Canvas.h"

#include <utility>

namespace orvel2d {

static CCGLProgram *s_program = nullptr; // retained from the first draw on

static std::vector<ccV3F_C4B_T2F_Quad> s_quads; // of one shape, which is one drawing

static void add(const CCPoint &a, const CCPoint &b, const CCPoint &c, const CCPoint &d, const ccColor4F &color) {
    const auto corner = [bytes = colorBytes(color)](const CCPoint &point) {
        return ccV3F_C4B_T2F{{point.x, point.y, 0}, bytes, {}};
    };
    s_quads.push_back({corner(a), corner(b), corner(c), corner(d)});
}

static void drawQuads() {
    drawPrimitivesInit();
    s_program->use();
    Canvas::draw(s_quads);
    s_quads.clear();
}

void drawPrimitivesInit() {
    if (s_program)
        return;
    s_program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor);
    s_program->retain();
}

void drawPrimitivesFree() {
    if (s_program)
        std::exchange(s_program, nullptr)->release();
}

void drawSolidRect(const CCPoint &origin, const CCPoint &destination, const ccColor4F &color) {
    const CCPoint corners[] = {origin, {destination.x, origin.y}, destination, {origin.x, destination.y}};
    drawSolidPolygon(corners, std::size(corners), color);
}

void drawSolidPolygon(const CCPoint *points, unsigned count, const ccColor4F &color) {
    splitFan(count, [&](unsigned a, unsigned b, unsigned c, unsigned d) {
        add(points[a], points[b], points[c], points[d], color);
    });
    drawQuads();
}

void drawPolygon(const CCPoint *points, unsigned count, bool close) {
    for (unsigned i = 0; i + (close ? 0 : 1) < count; ++i) {
        const CCPoint &from = points[i], &to = points[(i + 1) % count];
        const CCPoint along = pointNormalize(to - from) / 2, across(-along.y, along.x); // a line is one point wide
        add(from + across, from - across, to + across, to - across, {1, 1, 1, 1});
    }
    drawQuads();
}

} // namespace orvel2d
