/*
 * Lets the widgets of a row share the finger with the scroll view around them. Each touch is
 * checked against the list when it begins, and again at every move and at its end; once the list
 * has it, the press is cancelled instead of going on to the base class. Without a scroll view
 * above the group, these checks let everything through.
 */
#include "Classes/Game/TouchGroupEx.h"

#include "engine/director/CCDirector.h"
#include "engine/input/CCTouch.h"
#include "engine/input/CCTouchDispatcher.h"
#include "extensions/Studio/GUI/Widget.h"
#include "extensions/controls/CCScrollView.h"

#include <cmath>

using namespace orvel2d;
using orvel2d::extension::CCScrollView;

namespace Dunmarrow {

// The walk starts at the node itself, and a disabled widget on the way up refuses as well. Null
// counts as within reach.
bool isWithinReach(const CCNode *node) {
    for (; node; node = node->getParent()) {
        const auto *widget = dynamic_cast<const ui::Widget *>(node);
        const auto *group = dynamic_cast<const ui::TouchGroup *>(node);
        if (!node->isVisible() || (widget && !widget->isEnabled()) || (group && !group->isTouchEnabled()))
            return false;
    }
    return true;
}

void TouchGroupEx::registerWithTouchDispatcher() {
    CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, getTouchPriority(), swallowsTouches);
}

// The finger moves the list, or has slipped aside.
bool TouchGroupEx::isPressLost(const CCTouch *touch) const {
    constexpr float kFarthest = 35;
    const CCScrollView *list = enclosing<CCScrollView>(this);
    const float aside = touch->getLocationInView().x - touch->getStartLocationInView().x;
    // Only the way sideways counts, from where the finger went down: 35 is still a press, 36 to
    // either side is not.
    return list && (list->isTouchMoved() || std::abs(aside) > kFarthest);
}

bool TouchGroupEx::ccTouchBegan(CCTouch *touch, CCEvent *event) {
    CCScrollView *list = enclosing<CCScrollView>(this);
    if (list && (list->isMoving() || !list->getViewRect().containsPoint(touch->getLocation()) || !isWithinReach(list)))
        return false;
    return TouchGroup::ccTouchBegan(touch, event);
}

void TouchGroupEx::ccTouchMoved(CCTouch *touch, CCEvent *event) {
    if (isPressLost(touch))
        return ccTouchCancelled(touch, event);
    TouchGroup::ccTouchMoved(touch, event);
}

void TouchGroupEx::ccTouchEnded(CCTouch *touch, CCEvent *event) {
    if (isPressLost(touch))
        return ccTouchCancelled(touch, event);
    std::vector<StrongRef<CCNode>> screen; // a row's handler may close the screen that it belongs to
    for (CCNode *above = getParent(); above; above = above->getParent())
        screen.emplace_back(above);
    // The references above last until this has returned.
    TouchGroup::ccTouchEnded(touch, event);
}

} // namespace Dunmarrow
