/*
 * Keeps a list of the popups now in the scene and puts a touch target behind the widgets of each.
 * Entering adds a popup to the list, slides its content up and registers it with the touch
 * dispatcher; leaving takes both entries back. TouchHandler in CGameBaseLayer.cpp compares the end
 * of the list to learn whether a popup came up during a press.
 */
#include "Classes/Game/CFilterLayer.h"

#include "engine/actions/CCActionEase.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCArray.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/nodes/CCLayerColor.h"

#include <vector>

using namespace orvel2d;

namespace Dunmarrow {

static std::vector<const CFilterLayer *> s_inScene;

const CFilterLayer *CFilterLayer::latest() {
    return s_inScene.empty() ? nullptr : s_inScene.back();
}

static CCTouchDispatcher *touchDispatcher() {
    return CCDirector::sharedDirector()->getTouchDispatcher();
}

// The colour of a layout is none of its widgets.
static CCNode *findDark(ui::Layout &layout) {
    const CCArray *nodes = layout.CCNode::getChildren();
    if (!nodes)
        return nullptr;
    for (CCNode *node : nodes->as<CCNode>())
        if (dynamic_cast<CCLayerColor *>(node))
            return node;
    return nullptr;
}

// What lies on the dark is pushed up onto the stage. The dark stays where it is.
static void pushUp(ui::Layout &layout) {
    constexpr float kWay = 40, kSeconds = 0.16f;
    // The layout runs from y -40 to 0 and the dark inside it from 40 to 0, with the same ease and
    // time, so the two cancel out on screen.
    const auto push = [](CCNode *node, float way) {
        node->setPositionY(-way);
        node->runAction(CCEaseBackOut::create(CCMoveTo::create(kSeconds, {node->getPositionX(), 0})));
    };
    if (CCNode *dark = findDark(layout)) {
        push(&layout, kWay);
        push(dark, -kWay);
    }
}

void CFilterLayer::onEnter() {
    s_inScene.push_back(this);
    CGameBaseLayer::onEnter();
    if (m_layout)
        pushUp(*m_layout);
    // One more than the widgets' priority, so it is asked after them: with -10 for the widgets the
    // filter has -9. The `true` swallows what it takes.
    touchDispatcher()->addTargetedDelegate(this, m_popupPriority + 1, true);
}

void CFilterLayer::onExit() {
    // Erased by value, as popups needn't leave in the order they entered.
    std::erase(s_inScene, this);
    touchDispatcher()->removeDelegate(this);
    CGameBaseLayer::onExit();
}

bool CFilterLayer::initializeFilterLayerFromJsonFile(const char *file, int priority) {
    m_popupPriority = priority;
    return initializeLayerFromJsonFileWithPriority(file, priority);
}

} // namespace Dunmarrow
