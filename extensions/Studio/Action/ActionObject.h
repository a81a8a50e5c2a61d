#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "extensions/Studio/Action/ActionNode.h"

#include <string>
#include <vector>

namespace orvel2d::extension {

class LayoutOptions;

// One named animation of a layout, with a node for each widget that it moves.
class ActionObject : public CCObject {
public:
    void initWithDictionary(const LayoutOptions &description, CCObject *root);

    void setName(const char *name) { m_name = name; }
    const char *getName() const { return m_name.c_str(); }
    void setLoop(bool loop) { m_loop = loop; }
    bool getLoop() const { return m_loop; }
    void setUnitTime(float seconds); // how long an index of the frames lasts
    float getUnitTime() const { return m_unitTime; }
    float getTotalTime() const { return m_totalTime; }

private:
    void addNode(ActionNode *node);

    std::vector<StrongRef<ActionNode>> m_nodes;
    std::string m_name;
    bool m_loop = false;
    float m_unitTime = 0.1f;
    float m_totalTime = 0;
};

} // namespace orvel2d::extension
