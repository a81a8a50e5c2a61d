#pragma once

#include "engine/base/ccTypes.h"
#include "engine/nodes/CCNode.h"
#include "engine/rendering/ccGLStateCache.h"

#include <vector>

namespace orvel2d {

// Collects polygons with soft edges and draws them all in one call.
class CCDrawNode : public CCNode {
public:
    ~CCDrawNode() override;
    static CCDrawNode *create();
    bool init() override;

    // Corners run clockwise. The border straddles the edge, `borderWidth` to each side; 0 draws none.
    void drawPolygon(const CCPoint *points, unsigned count, const ccColor4F &fillColor, float borderWidth,
                     const ccColor4F &borderColor);
    void clear();
    void draw() override;

private:
    bool ensureCapacity(std::size_t more); // vertices
    void render();

    GLuint m_vertexArray = 0;
    GLuint m_vertexBuffer = 0;
    std::vector<ccV2F_C4B_T2F> m_vertices;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    bool m_dirty = false;
};

} // namespace orvel2d
