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

} // namespace orvel2d
