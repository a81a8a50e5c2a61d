#pragma once

#include "engine/base/ccTypes.h"
#include "engine/nodes/CCNode.h"

#include <vector>

namespace orvel2d {

// Collects polygons with soft edges and draws them all in one call.
class CCDrawNode : public CCNode {
public:
    static CCDrawNode *create();
    bool init() override;

    // Corners run clockwise. The border straddles the edge, `borderWidth` to each side; 0 draws none.
    void drawPolygon(const CCPoint *points, unsigned count, const ccColor4F &fillColor, float borderWidth,
                     const ccColor4F &borderColor);
    void clear() { m_quads.clear(); }
    void draw() override;

private:
    std::vector<ccV3F_C4B_T2F_Quad> m_quads;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
};

} // namespace orvel2d
