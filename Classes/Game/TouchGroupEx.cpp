#include "Classes/Game/TouchGroupEx.h"

#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDispatcher.h"

namespace Dunmarrow {

void TouchGroupEx::registerWithTouchDispatcher() {
    orvel2d::CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, getTouchPriority(),
                                                                                     swallowsTouches);
}

} // namespace Dunmarrow
