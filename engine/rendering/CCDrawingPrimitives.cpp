#include "engine/rendering/CCDrawingPrimitives.h"

#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/Canvas.h"

#include <utility>

namespace orvel2d {

static CCGLProgram *s_program = nullptr; // retained from the first draw on

static void draw(const CCPoint &a, const CCPoint &b, const CCPoint &c, const CCPoint &d, const ccColor4F &color) {
    drawPrimitivesInit();
    s_program->use();
    const auto corner = [bytes = colorBytes(color)](const CCPoint &point) {
        return ccV3F_C4B_T2F{{point.x, point.y, 0}, bytes, {}};
    };
    const ccV3F_C4B_T2F_Quad quad{corner(a), corner(b), corner(c), corner(d)};
    Canvas::draw({&quad, 1});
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
        draw(points[a], points[b], points[c], points[d], color);
    });
}

void drawPolygon(const CCPoint *points, unsigned count, bool close) {
    for (unsigned i = 0; i + (close ? 0 : 1) < count; ++i) {
        const CCPoint &from = points[i], &to = points[(i + 1) % count];
        const CCPoint along = pointNormalize(to - from) / 2, across(-along.y, along.x); // a line is one point wide
        draw(from + across, from - across, to + across, to - across, {1, 1, 1, 1});
    }
}

} // namespace orvel2d
