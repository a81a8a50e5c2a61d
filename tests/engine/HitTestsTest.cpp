/*
 * Checks that scene points are mapped into a node's own coordinates and tested there, against the
 * node's whole area and against lists of parts, with the parent's position and the node's scale
 * both taking effect.
 */
#include "engine/nodes/hitTests.h"

#include "engine/nodes/CCNode.h"

#include <gtest/gtest.h>

using namespace orvel2d;

// 100 x 50, twice as large, from (20, 10) on in a parent that lies at (100, 100): (120, 110) to (320, 210).
TEST(HitTests, findPlacesOnANodeThatIsMovedAndScaled) {
    CCNode *parent = CCNode::create(), *node = CCNode::create();
    parent->setPosition(100, 100);
    parent->addChild(node);
    node->setContentSize(CCSize(100, 50));
    node->setPosition(20, 10);
    node->setScale(2);
    // In the node's own units: its lower left and upper right corners.
    const CCRect parts[] = {{0, 0, 10, 10}, {90, 40, 10, 10}};
    // To get from scene to local, subtract (120, 110) and halve: (130, 120) gives (10, 10), then
    // (5, 5).
    const struct {
        CCPoint scene, local;
        bool isOnNode, isInFirstPart, isInParts;
    } cases[] = {
        {{130, 120}, {5, 5}, true, true, true},
        {{320, 210}, {100, 50}, true, false, true}, // the corner belongs to it
        {{220, 160}, {50, 25}, true, false, false},
        {{119, 120}, {-0.5f, 5}, false, false, false},
        {{130, 211}, {5, 50.5f}, false, false, false},
        {{5, 5}, {-57.5f, -52.5f}, false, false, false},
    };
    for (const auto &test : cases) {
        SCOPED_TRACE(std::to_string(test.scene.x) + ", " + std::to_string(test.scene.y));
        CCPoint local;
        EXPECT_EQ(IsPointInNodeRect(node, test.scene, local), test.isOnNode);
        // The local point is filled in for misses too.
        EXPECT_TRUE(local.equals(test.local)) << local.x << ", " << local.y;
        EXPECT_EQ(isTouchInRects(parts, 1, test.scene, node), test.isInFirstPart);
        EXPECT_EQ(isTouchInRects(parts, 2, test.scene, node), test.isInParts);
        // With a count of zero the list is never a hit, even where the first part would be.
        EXPECT_FALSE(isTouchInRects(parts, 0, test.scene, node));
    }
}
