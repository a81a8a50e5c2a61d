#pragma once

namespace orvel2d {
class CCNode;
class CCRect;
} // namespace orvel2d

// The controls that the novice guide can point at. A screen marks one beside the handler that reports its press:
//     markGuideTarget(onTap("Button_fight", [] { checkNoviceGuideClickAtTrigger(kFightTrigger); … }), kFightTrigger);
// The mark is the step's trigger code, or the step's number where the screen tests that; 0 takes it off a cell that is
// used again. A node has one mark, and nobody needs to take it off before the node goes.
void markGuideTarget(orvel2d::CCNode *node, int mark);

// Of the controls with this mark that the player can press now, the highest on the screen; null for none. One can be
// pressed when it is shown, enabled and in sight, and no popup has come over it.
orvel2d::CCNode *findGuideTarget(int mark);
orvel2d::CCRect guideTargetBox(orvel2d::CCNode *node); // in the scene
