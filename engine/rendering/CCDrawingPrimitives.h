#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/ccTypes.h"

namespace orvel2d {

// Plain shapes in one colour, drawn at once in the current model-view.
void drawPrimitivesInit();
void drawPrimitivesFree();
void drawSolidRect(const CCPoint &origin, const CCPoint &destination, const ccColor4F &color);
void drawSolidPolygon(const CCPoint *points, unsigned count, const ccColor4F &color);
void drawPolygon(const CCPoint *points, unsigned count, bool close); // a white outline

// Calls `take` with the four corners of each quad that a convex polygon of `count` corners is cut into.
template <class Take>
void splitFan(unsigned count, Take take) {
    for (unsigned i = 1; i + 1 < count; i += 2)
        take(i, 0u, i + 1, std::min(i + 2, count - 1));
}

} // namespace orvel2d
