/*
 * Reads one animation with its nodes and hands the unit time down to them.
 */
#include "extensions/Studio/Action/ActionObject.h"

#include "extensions/Studio/Reader/LayoutOptions.h"

#include <algorithm>

namespace orvel2d::extension {

void ActionObject::initWithDictionary(const LayoutOptions &description, CCObject *root) {
    m_name = description.get("name", "");
    m_loop = description.get("loop", false);
    // Comes before the nodes, because addNode() passes the unit on and measures with it. Where the
    // key is absent, a binary file keeps the present unit, and a JSON file gets 0, which makes the
    // total time 0.
    setUnitTime(description.get("unittime", description.isBinary() ? m_unitTime : 0.f));
    for (const LayoutOptions &child : description.getObjects("actionnodelist")) {
        const auto node = StrongRef<ActionNode>::adopt(new ActionNode);
        node->initWithDictionary(child, root);
        addNode(node);
    }
}

void ActionObject::setUnitTime(float seconds) {
    m_unitTime = seconds;
    for (ActionNode *node : m_nodes)
        node->setUnitTime(seconds);
}

// The longest node gives the animation its length, from its first frame to its last.
void ActionObject::addNode(ActionNode *node) {
    node->setUnitTime(m_unitTime);
    m_nodes.push_back(node);
    // A node with frames from 5 to 30 lasts 25 indexes, at 0.1 seconds 2.5 seconds.
    const float indexes =
        static_cast<float>(node->getLastFrameIndex()) - static_cast<float>(node->getFirstFrameIndex());
    m_totalTime = std::max(m_totalTime, indexes * m_unitTime);
}

} // namespace orvel2d::extension
