#pragma once

#include "engine/base/StrongRef.h"
#include "engine/nodes/CCNode.h"

#include <iterator>
#include <vector>

namespace orvel2d {

// A node's children as they stand when the walk begins, kept alive until it ends; those that leave meanwhile are passed
// over. All walks share one block of memory, so that a frame full of them allocates nothing.
class ChildWalk {
public:
    class Iterator {
    public:
        Iterator(const ChildWalk &walk, std::size_t position) : m_walk(walk), m_position(position) { skipDeparted(); }

        CCNode *operator*() const { return s_nodes[m_position]; }
        Iterator &operator++() {
            ++m_position;
            skipDeparted();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return m_position == m_walk.m_end; }

    private:
        void skipDeparted() {
            while (m_position != m_walk.m_end && s_nodes[m_position]->CCNode::getParent() != m_walk.m_parent)
                ++m_position;
        }

        const ChildWalk &m_walk;
        std::size_t m_position;
    };

    explicit ChildWalk(const CCNode *parent);
    ChildWalk(const ChildWalk &) = delete;
    ChildWalk &operator=(const ChildWalk &) = delete;
    ~ChildWalk();

    Iterator begin() const { return Iterator(*this, m_begin); }
    std::default_sentinel_t end() const { return {}; }

private:
    static std::vector<StrongRef<CCNode>> s_nodes; // of all walks under way, the innermost last

    const CCNode *m_parent;
    std::size_t m_begin;
    std::size_t m_end;
};

} // namespace orvel2d
