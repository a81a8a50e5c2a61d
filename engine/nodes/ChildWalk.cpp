#include "engine/nodes/ChildWalk.h"

#include "engine/base/CCArray.h"

namespace orvel2d {

std::vector<StrongRef<CCNode>> ChildWalk::s_nodes;

ChildWalk::ChildWalk(const CCNode *parent) : m_parent(parent), m_begin(s_nodes.size()) {
    if (const CCArray *children = parent->CCNode::getChildren())
        for (CCNode *child : children->as<CCNode>())
            s_nodes.emplace_back(child);
    m_end = s_nodes.size();
}

ChildWalk::~ChildWalk() {
    // Releasing a node may run its destructor, and with it another walk: the list is in order before each release.
    while (s_nodes.size() > m_begin) {
        StrongRef<CCNode> last = std::move(s_nodes.back());
        s_nodes.pop_back();
    }
}

} // namespace orvel2d
