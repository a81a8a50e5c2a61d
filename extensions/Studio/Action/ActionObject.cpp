#include "extensions/Studio/Action/ActionObject.h"

#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include <algorithm>

namespace orvel2d::extension {

void ActionObject::initWithDictionary(const JsonValue &description, CCObject *root) {
    m_name = DictionaryHelper::getStringValue_json(description, "name", "");
    m_loop = DictionaryHelper::getBooleanValue_json(description, "loop");
    setUnitTime(DictionaryHelper::getFloatValue_json(description, "unittime"));
    const int count = DictionaryHelper::getArrayCount_json(description, "actionnodelist");
    for (int i = 0; i < count; ++i) {
        const auto node = StrongRef<ActionNode>::adopt(new ActionNode);
        node->initWithDictionary(DictionaryHelper::getDictionaryFromArray_json(description, "actionnodelist", i), root);
        addNode(node);
    }
}

void ActionObject::initWithBinary(const StudioLoader &loader, const StudioNode &description, CCObject *root) {
    if (const StudioNode *name = description.findChild(loader, "name"))
        m_name = name->GetValue(loader);
    if (const StudioNode *loop = description.findChild(loader, "loop"))
        m_loop = valueToBool(loop->GetValue(loader));
    if (const StudioNode *unitTime = description.findChild(loader, "unittime"))
        setUnitTime(valueToFloat(unitTime->GetValue(loader)));
    const StudioNode *nodes = description.findChild(loader, "actionnodelist");
    if (!nodes)
        return;
    for (const StudioNode &child : nodes->GetChildArray(loader)) {
        const auto node = StrongRef<ActionNode>::adopt(new ActionNode);
        node->initWithBinary(loader, child, root);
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
    const float indexes =
        static_cast<float>(node->getLastFrameIndex()) - static_cast<float>(node->getFirstFrameIndex());
    m_totalTime = std::max(m_totalTime, indexes * m_unitTime);
}

} // namespace orvel2d::extension
