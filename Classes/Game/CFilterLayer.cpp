#include "Classes/Game/CFilterLayer.h"

#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDispatcher.h"

#include <vector>

namespace Dunmarrow {

static std::vector<const CFilterLayer *> s_inScene;

const CFilterLayer *CFilterLayer::latest() {
    return s_inScene.empty() ? nullptr : s_inScene.back();
}

static orvel2d::CCTouchDispatcher *touchDispatcher() {
    return orvel2d::CCDirector::sharedDirector()->getTouchDispatcher();
}

void CFilterLayer::onEnter() {
    s_inScene.push_back(this);
    CGameBaseLayer::onEnter();
    touchDispatcher()->addTargetedDelegate(this, m_popupPriority + 1, true);
}

void CFilterLayer::onExit() {
    std::erase(s_inScene, this);
    touchDispatcher()->removeDelegate(this);
    CGameBaseLayer::onExit();
}

bool CFilterLayer::initializeFilterLayerFromJsonFile(const char *file, int priority) {
    m_popupPriority = priority;
    return initializeLayerFromJsonFileWithPriority(file, priority);
}

} // namespace Dunmarrow
