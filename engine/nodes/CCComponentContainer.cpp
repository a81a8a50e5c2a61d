/*
 * Attaches components to their node, updates them each visit and detaches them. A component's
 * owner is set before its onEnter and cleared after its onExit, so both can reach the node, and
 * visit uses the owner to tell who is still attached.
 */
#include "engine/nodes/CCComponentContainer.h"

#include "engine/nodes/CCNode.h"

#include <algorithm>
#include <utility>

namespace orvel2d {

namespace {

void leave(CCComponent &component) {
    component.onExit();
    component.setOwner(nullptr);
}

} // namespace

CCComponent *CCComponentContainer::get(const char *name) const {
    const auto entry = std::ranges::find(m_components, std::string_view(name ? name : ""), &Entry::name);
    return name && entry != m_components.end() ? entry->component.get() : nullptr;
}

bool CCComponentContainer::add(CCComponent *component) {
    if (get(component->getName()))
        return false;
    component->setOwner(m_owner);
    m_components.push_back({component->getName(), component});
    component->onEnter();
    return true;
}

bool CCComponentContainer::remove(const char *name) {
    CCComponent *component = get(name);
    return component && remove(component);
}

bool CCComponentContainer::remove(CCComponent *component) {
    const auto entry = std::ranges::find(m_components, component, [](const Entry &one) { return one.component.get(); });
    if (entry != m_components.end()) {
        // Erasing the entry drops the list's reference; this one keeps the component alive through
        // its onExit.
        const StrongRef<CCComponent> kept = component;
        m_components.erase(entry);
        leave(*kept);
    }
    return true;
}

void CCComponentContainer::removeAll() {
    // The list is emptied first, so an onExit that looks at the container finds nothing, while the
    // old list still holds the components.
    for (const Entry &entry : std::exchange(m_components, {}))
        leave(*entry.component);
    m_owner->unscheduleUpdate();
}

// Walks a copy of the list: an update may remove its component, others or the node itself.
void CCComponentContainer::visit(float dt) {
    // Keeps the node alive until the walk is over, even if an update releases it.
    const StrongRef<CCNode> owner = m_owner;
    // Taking the buffer out gives a nested visit a list of its own.
    auto visited = std::exchange(m_visited, {});
    for (const Entry &entry : m_components)
        visited.push_back(entry.component);
    // A component removed during the walk has lost its owner and is passed over.
    for (const auto &component : visited)
        if (component->getOwner() == m_owner)
            component->update(dt);
    // Releases the components but keeps the capacity for the next visit.
    visited.clear();
    m_visited = std::move(visited);
}

} // namespace orvel2d
