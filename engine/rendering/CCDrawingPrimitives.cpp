/*
 * Draws filled and outlined shapes at once, without a node. A shape is cut into quads that gather
 * in one shared list, which drawQuads sends to Canvas and then empties. The shader is fetched at
 * the first draw and held until drawPrimitivesFree.
 */
#include "engine/rendering/CCDrawingPrimitives.h"

#include "engine/director/CCDirector.h"
#include "engine/matrix/matrixStack.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/Canvas.h"

#include <algorithm>
#include <cmath>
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

// How many pixels long a way is shown.
static float pixelsOf(const CCPoint &way) {
    kmMat4 matrix;
    kmGLGetMatrix(KM_GL_MODELVIEW, &matrix);
    const float *m = matrix.mat;
    const CCEGLView *view = CCDirector::sharedDirector()->getOpenGLView();
    // A way has no place, so the matrix's translation is left out. With a node scaled by 2 and a
    // view scale of 1.5, the way (1, 0) is 3 pixels long.
    return std::hypot((m[0] * way.x + m[4] * way.y) * view->getScaleX(),
                      (m[1] * way.x + m[5] * way.y) * view->getScaleY());
}

static void drawQuads() {
    drawPrimitivesInit();
    s_program->use();
    Canvas::draw(s_quads);
    // The list is shared, so a shape left in it would be drawn again with the next one.
    s_quads.clear();
}

void drawPrimitivesInit() {
    if (s_program)
        return;
    s_program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor);
    s_program->retain();
}

void drawPrimitivesFree() {
    // The pointer is cleared too, so a second call does nothing and a later draw fetches the
    // program anew.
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
    // Three points give three edges when closed and two when open. Adding to i, not subtracting
    // from the unsigned count, keeps a count of 0 from wrapping round.
    for (unsigned i = 0; i + (close ? 0 : 1) < count; ++i) {
        const CCPoint &from = points[i], &to = points[(i + 1) % count];
        const CCPoint along = pointNormalize(to - from), across(-along.y, along.x);
        // The line stays one pixel wide at any scale: where a point shows as 4 pixels, each side
        // gets 1 / 8 of a point. The lower bound avoids a division by zero when the node is scaled
        // to nothing.
        const CCPoint side = across / std::max(2 * pixelsOf(across), 0.001f); // half a pixel
        add(from + side, from - side, to + side, to - side, {1, 1, 1, 1});
    }
    drawQuads();
}

} // namespace orvel2d
