/*
 * Makes a node as large as the window, with a centred anchor that its position ignores.
 */
#include "engine/nodes/CCScene.h"

#include "engine/director/CCDirector.h"

namespace orvel2d {

CCScene::CCScene() {
    m_ignoreAnchorPointForPosition = true;
    setAnchorPoint(CCPoint(0.5f, 0.5f));
}

bool CCScene::init() {
    setContentSize(CCDirector::sharedDirector()->getWinSize());
    return true;
}

} // namespace orvel2d
