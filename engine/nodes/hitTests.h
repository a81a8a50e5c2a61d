#pragma once

namespace orvel2d {

class CCNode;
class CCPoint;
class CCRect;

// Where a point of the scene is on a node, whatever moves, turns or scales that. Edges count.

// On its area; `local` becomes the place there.
bool IsPointInNodeRect(CCNode *node, const CCPoint &point, CCPoint &local);
// In one of these parts of its space.
bool isTouchInRects(const CCRect *rects, int count, const CCPoint &point, CCNode *node);

} // namespace orvel2d
