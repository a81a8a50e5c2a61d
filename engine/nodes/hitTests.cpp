/*
 * Converts a point into a node's own space and tests it against the node's content area or a list
 * of rectangles.
 */
#include "engine/nodes/hitTests.h"

#include "engine/nodes/CCNode.h"

#include <algorithm>

namespace orvel2d {

bool IsPointInNodeRect(CCNode *node, const CCPoint &point, CCPoint &local) {
    local = node->convertToNodeSpace(point);
    return CCRect(0, 0, node->getContentSize().width, node->getContentSize().height).containsPoint(local);
}

bool isTouchInRects(const CCRect *rects, int count, const CCPoint &point, CCNode *node) {
    const CCPoint local = node->convertToNodeSpace(point);
    // A negative count is taken as 0, which gives false.
    return std::any_of(rects, rects + std::max(count, 0),
                       [&](const CCRect &rect) { return rect.containsPoint(local); });
}

} // namespace orvel2d
