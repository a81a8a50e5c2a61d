#pragma once

#include "extensions/Studio/GUI/TouchGroup.h"

namespace Dunmarrow {

// The widgets of a list's row. With `swallowsTouches` off, a drag that begins on one of them moves the list too, and is
// no press from then on. Set it before the group enters the scene. What the list has scrolled out of its view takes no
// touches, nor does a list that moves: the finger stops it, and presses nothing.
class TouchGroupEx : public orvel2d::ui::TouchGroup {
public:
    static TouchGroupEx *create() { return orvel2d::createObject<TouchGroupEx>(); }

    void registerWithTouchDispatcher() override;
    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchMoved(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    bool swallowsTouches = true;

private:
    bool isPressLost(const orvel2d::CCTouch *touch) const;
};

// The nearest node of this class that another lies in; null for none.
template <class Holder>
Holder *enclosing(const orvel2d::CCNode *node) {
    for (orvel2d::CCNode *above = node->getParent(); above; above = above->getParent())
        if (auto *holder = dynamic_cast<Holder *>(above))
            return holder;
    return nullptr;
}

// Neither the node nor what it lies in is hidden, and no touch group that it lies in is switched off.
bool isWithinReach(const orvel2d::CCNode *node);

} // namespace Dunmarrow
