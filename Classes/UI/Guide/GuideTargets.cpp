/*
 * Keeps a list of marked controls and finds the one that the player could press at this moment.
 * findGuideTarget tests the candidates with canBePressed, which walks from the control up to its
 * root, and picks by the place that guideTargetBox measures in the scene. The list owns a
 * reference to its nodes, so entries are swept when something is marked and dropped at sign-out.
 */
#include "Classes/UI/Guide/GuideTargets.h"

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "engine/base/StrongRef.h"
#include "engine/director/CCDirector.h"
#include "extensions/controls/CCScrollView.h"

#include <vector>

using namespace orvel2d;

namespace {

struct Target {
    // Keeps the node alive, so that its pointer can be used even after its screen has gone.
    StrongRef<CCNode> node;
    int mark;
};

std::vector<Target> s_targets;
const SignOutReset s_reset([] { s_targets.clear(); });

CCPoint placeOf(CCNode *node) {
    const CCRect box = guideTargetBox(node);
    return box.origin + CCPoint(box.size.width, box.size.height) / 2;
}

// Whether a node, or what lies in it at this place, is shown and takes touches.
bool isOpenAt(CCNode *node, const CCPoint &place) {
    if (auto *widget = dynamic_cast<ui::Widget *>(node); widget && !widget->isEnabled())
        return false;
    // A panel or list that clips its content is tested at the control's middle, so a control
    // scrolled out of sight doesn't count though it is still visible by its flag.
    if (auto *panel = dynamic_cast<ui::Layout *>(node); panel && panel->isClippingEnabled() && !panel->hitTest(place))
        return false;
    if (auto *list = dynamic_cast<extension::CCScrollView *>(node); list && !list->getViewRect().containsPoint(place))
        return false;
    return node->isVisible();
}

bool canBePressed(CCNode *control) {
    const CCPoint place = placeOf(control);
    const CCSize screen = CCDirector::sharedDirector()->getWinSize();
    // Only the middle has to be on the screen; a control that is partly cut off can still be
    // found.
    if (!control->isRunning() || !CCRect(0, 0, screen.width, screen.height).containsPoint(place))
        return false;
    const CCNode *popup = Dunmarrow::CFilterLayer::latest();
    bool isCovered = popup != nullptr;
    for (CCNode *node = control; node; node = node->getParent()) {
        if (!isOpenAt(node, place))
            return false;
        // Stays true only if the walk up never meets the latest popup; a control inside that popup
        // is not covered by it.
        isCovered = isCovered && node != popup;
    }
    return !isCovered;
}

} // namespace

// The old entry goes before the new one is added, so marking a node again replaces its mark. A
// null node only sweeps the list.
void markGuideTarget(CCNode *node, int mark) {
    // What only this list still keeps is gone for everybody else.
    std::erase_if(s_targets, [node](const Target &old) { return old.node == node || old.node->retainCount() == 1; });
    if (node && mark != 0)
        s_targets.push_back({node, mark});
}

// At equal height the one marked first wins. The result is not retained for the caller.
CCNode *findGuideTarget(int mark) {
    CCNode *highest = nullptr;
    for (const Target &target : s_targets)
        if (target.mark == mark && canBePressed(target.node) &&
            (!highest || placeOf(target.node).y > placeOf(highest).y))
            highest = target.node;
    return highest;
}

// A plain widget's own coordinates begin at its anchor, all others at their corner.
CCRect guideTargetBox(CCNode *node) {
    auto *widget = dynamic_cast<ui::Widget *>(node);
    const CCSize size = widget ? widget->getSize() : node->getContentSize();
    // A plain widget of 100 by 40 with its anchor in the middle runs from (-50, -20) to (50, 20);
    // a layout of that size runs from (0, 0) to (100, 40).
    const CCPoint origin = widget && !dynamic_cast<ui::Layout *>(node) ? node->getAnchorPoint() : CCPointZero;
    const CCPoint from = node->convertToWorldSpace({-size.width * origin.x, -size.height * origin.y});
    const CCPoint to = node->convertToWorldSpace({size.width * (1 - origin.x), size.height * (1 - origin.y)});
    // A mirrored node swaps its corners, so the smaller one is the origin and the size is made
    // positive.
    return {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x), std::abs(to.y - from.y)};
}
