#include "Classes/Game/CFilterLayer.h"

#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDispatcher.h"

namespace Dunmarrow {

static orvel2d::CCTouchDispatcher *touchDispatcher() {
    return orvel2d::CCDirector::sharedDirector()->getTouchDispatcher();
}

void CFilterLayer::onEnter() {
    CGameBaseLayer::onEnter();
    touchDispatcher()->addTargetedDelegate(this, m_popupPriority + 1, true);
}

void CFilterLayer::onExit() {
    touchDispatcher()->removeDelegate(this);
    CGameBaseLayer::onExit();
}

bool CFilterLayer::initializeFilterLayerFromJsonFile(const char *file, int priority) {
    m_popupPriority = priority;
    return initializeLayerFromJsonFileWithPriority(file, priority);
}

} // namespace Dunmarrow
