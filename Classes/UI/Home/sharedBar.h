#pragma once

#include "Classes/Game/CRootScene.h"

namespace Dunmarrow {

// The one bar of its kind goes to a screen. It is made for the first, and kept until the player signs out.
template <class Bar>
void attachSharedBar(orvel2d::CCNode *screen) {
    Bar *bar = Bar::instance();
    if (!bar) {
        bar = Bar::create();
        if (!bar)
            return;
        KeepSharedLayer(bar);
    }
    bar->removeFromParentAndCleanup(true);
    screen->addChild(bar);
}

// Without `cleanup` what moves on the bar goes on when the bar returns.
template <class Bar>
void detachSharedBar(bool cleanup) {
    if (Bar *bar = Bar::instance())
        bar->removeFromParentAndCleanup(cleanup);
}

} // namespace Dunmarrow
