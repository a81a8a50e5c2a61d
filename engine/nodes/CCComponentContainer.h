#pragma once

#include "engine/base/StrongRef.h"
#include "engine/nodes/CCComponent.h"

#include <string>
#include <vector>

namespace orvel2d {

// The components of one node, by name and in the order in which they were added. The node makes it with the first one.
class CCComponentContainer {
public:
    explicit CCComponentContainer(CCNode *owner) : m_owner(owner) {}
    virtual ~CCComponentContainer() = default;

    virtual CCComponent *get(const char *name) const;
    virtual bool add(CCComponent *component); // false when the name is taken
    virtual bool remove(const char *name);
    virtual bool remove(CCComponent *component); // true also when it was not there
    virtual void removeAll();                    // also ends the owner's per-frame update
    virtual void visit(float dt);
    bool isEmpty() const { return m_components.empty(); }

private:
    struct Entry {
        std::string name; // the component's when it was added
        StrongRef<CCComponent> component;
    };

    CCNode *m_owner;
    std::vector<Entry> m_components;
    std::vector<StrongRef<CCComponent>> m_visited; // keeps its room from frame to frame
};

} // namespace orvel2d
