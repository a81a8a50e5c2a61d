#pragma once

#include "extensions/Studio/GUI/TouchGroup.h"

namespace Dunmarrow {

// The widgets of a list's row. With `swallowsTouches` off, a drag that begins on one of them moves the list too. Set it
// before the group enters the scene.
class TouchGroupEx : public orvel2d::ui::TouchGroup {
public:
    static TouchGroupEx *create() { return orvel2d::createObject<TouchGroupEx>(); }
    void registerWithTouchDispatcher() override;

    bool swallowsTouches = true;
};

} // namespace Dunmarrow
