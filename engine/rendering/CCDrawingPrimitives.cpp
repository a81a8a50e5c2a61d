#include "engine/rendering/CCDrawingPrimitives.h"

#include "engine/base/StrongRef.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/ccGLStateCache.h"

namespace orvel2d {

namespace {

// Made at the first draw.
struct Primitives {
    StrongRef<CCGLProgram> shader;
    GLint colorLocation = -1;
};
Primitives *s_primitives = nullptr;

void draw(GLenum mode, const CCPoint *points, unsigned count, const ccColor4F &color) {
    drawPrimitivesInit();
    s_primitives->shader->use();
    s_primitives->shader->setUniformsForBuiltins();
    s_primitives->shader->setUniformLocationWith4f(s_primitives->colorLocation, color.r, color.g, color.b, color.a);
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_Position);
    glVertexAttribPointer(kCCVertexAttrib_Position, 2, GL_FLOAT, GL_FALSE, 0, points);
    glDrawArrays(mode, 0, count);
    ++g_drawCalls;
}

} // namespace

void drawPrimitivesInit() {
    if (s_primitives)
        return;
    CCGLProgram *shader = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_Position_uColor);
    s_primitives = new Primitives{shader, shader->getUniformLocation("u_color")};
}

void drawPrimitivesFree() {
    delete s_primitives;
    s_primitives = nullptr;
}

void drawSolidRect(const CCPoint &origin, const CCPoint &destination, const ccColor4F &color) {
    const CCPoint corners[] = {origin, {destination.x, origin.y}, destination, {origin.x, destination.y}};
    drawSolidPolygon(corners, std::size(corners), color);
}

void drawSolidPolygon(const CCPoint *points, unsigned count, const ccColor4F &color) {
    draw(GL_TRIANGLE_FAN, points, count, color);
}

void drawPolygon(const CCPoint *points, unsigned count, bool close) {
    draw(close ? GL_LINE_LOOP : GL_LINE_STRIP, points, count, {1, 1, 1, 1});
}

} // namespace orvel2d
