#pragma once

#include "engine/base/CCGeometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace orvel2d {
class CCNode;
}

// What a traveller sees of the scene. Traveller.h tells how paths are written; places are points of the scene.
namespace sights {

using orvel2d::CCNode;
using orvel2d::CCPoint;
using orvel2d::CCRect;

// Where a path leads. A table view makes only the rows that are in view, so it may end there.
struct Sight {
    CCNode *node = nullptr;
    CCNode *table = nullptr;         // without a node: the table in which a row is missing
    std::optional<CCPoint> row = {}; // where that row will be, if it was asked for by its number
};
Sight follow(const std::string &path);

std::vector<CCNode *> allShown();        // the foremost first, and so each node behind what lies in it
std::string_view layoutOf(CCNode *node); // "" unless it is the root of one
CCRect boxOf(CCNode *node);
CCRect inScene(CCNode *node, const CCRect &box); // which lies in the node
CCPoint middleOf(CCNode *node);
std::optional<std::string> textOf(CCNode *node);
bool hasPicture(CCNode *node, const std::string &name); // "kind/gold", as layouts write it
bool matches(std::string_view text, std::string_view pattern);

// Lists are whatever moves its content under a finger.
bool isList(CCNode *node);
CCNode *listThatHides(CCNode *node); // the outermost in whose window the node's middle isn't; null for none
CCPoint contentPlaceOf(CCNode *list);
CCPoint directionOf(CCNode *table); // in which a finger goes to see what lies below, or to the right

std::string describeScene(); // its layouts and their texts

} // namespace sights
