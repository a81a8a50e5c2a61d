#pragma once

#include "engine/nodes/CCComponent.h"
#include "extensions/Studio/Components/CCInputDelegate.h"

namespace orvel2d::extension {

// Base for what a node does by itself: updated every frame once it is attached, and able to take input.
class CCComController : public CCComponent, public CCInputDelegate {
public:
    CCComController();

    static CCComController *create();
    static CCObject *createInstance() { return create(); }

    void onEnter() override; // the node's updates go on after it has left
};

} // namespace orvel2d::extension
