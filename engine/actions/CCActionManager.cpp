/*
 * Keeps one list entry per target with its running actions, plus a map from target to list
 * position, and steps them from update. List nodes do not move, so the stored iterators and
 * m_currentEntry stay valid while other entries come and go. Removal takes two ways: an entry
 * outside the pass leaves at once through takeOut, while the one being walked is merely emptied
 * and update takes it out afterwards. Releasing an action or a target can run code that calls back
 * in here, so the bookkeeping comes before the release.
 */
#include "engine/actions/CCActionManager.h"

#include "engine/nodes/CCNode.h"

namespace orvel2d {

CCActionManager::~CCActionManager() {
    removeAllActions();
}

void CCActionManager::removeAllActions() {
    // The entry being stepped would be emptied but stay at the front, so from inside a step this
    // loop would not end.
    while (!m_entries.empty())
        removeAllActionsFromTarget(m_entries.front().target);
}

CCActionManager::Entry *CCActionManager::find(CCObject *target) const {
    const auto place = m_places.find(target);
    return place == m_places.end() ? nullptr : &*place->second;
}

void CCActionManager::addAction(CCAction *action, CCNode *target, bool paused) {
    Entry *entry = find(target);
    if (!entry) {
        entry = &m_entries.emplace_back(Entry{target, {}, paused});
        m_places.emplace(target, std::prev(m_entries.end()));
    }
    // Stored before it starts, so the entry already holds it if the start calls back. Added during
    // a pass, it still gets its step in the same pass, since the loops read the sizes anew.
    entry->actions.emplace_back(action);
    action->startWithTarget(target);
}

void CCActionManager::removeAllActionsFromTarget(CCObject *target) {
    Entry *entry = find(target);
    if (!entry)
        return;
    // Emptied before anything is released: what dies may call back.
    auto removed = std::exchange(entry->actions, {});
    if (entry == m_currentEntry) {
        if (std::ranges::find(removed, m_currentAction, &StrongRef<CCAction>::get) != removed.end())
            m_removedWhileStepped = m_currentAction;
    } else {
        takeOut(m_places.at(target));
    }
    while (!removed.empty())
        removed.pop_back();
}

void CCActionManager::removeAction(CCAction *action) {
    if (!action)
        return;
    if (Entry *entry = find(action->m_startTarget))
        removeFirst(*entry, [action](const CCAction &one) { return &one == action; });
}

void CCActionManager::removeActionByTag(int tag, CCObject *target) {
    if (Entry *entry = find(target))
        removeFirst(*entry, [=](const CCAction &one) { return one.m_tag == tag && one.m_startTarget == target; });
}

template <class Matches>
void CCActionManager::removeFirst(Entry &entry, Matches matches) {
    const auto place = std::ranges::find_if(entry.actions, [&](const auto &action) { return matches(*action); });
    if (place == entry.actions.end())
        return;
    // Keeps the action alive past the erase, until the position and the entry are in order again.
    const StrongRef<CCAction> removed = *place;
    const std::ptrdiff_t position = place - entry.actions.begin();
    entry.actions.erase(place);

    if (&entry == m_currentEntry) {
        if (removed == m_currentAction)
            m_removedWhileStepped = removed;
        // Later actions slide down by one. With index 2 being stepped and index 0 removed,
        // m_position becomes 1 and the loop goes on at 2, formerly 3.
        if (m_position >= position)
            --m_position;
    } else if (entry.actions.empty()) {
        takeOut(m_places.at(entry.target));
    }
}

CCAction *CCActionManager::getActionByTag(int tag, CCObject *target) const {
    if (const Entry *entry = find(target)) {
        for (const auto &action : entry->actions)
            if (action->m_tag == tag)
                return action;
    }
    return nullptr;
}

void CCActionManager::pauseTarget(CCObject *target) {
    if (Entry *entry = find(target))
        entry->paused = true;
}

void CCActionManager::resumeTarget(CCObject *target) {
    if (Entry *entry = find(target))
        entry->paused = false;
}

void CCActionManager::update(float dt) {
    for (auto entry = m_entries.begin(); entry != m_entries.end();) {
        m_currentEntry = &*entry;
        if (!entry->paused)
            stepActions(*entry, dt);
        m_currentEntry = nullptr;
        // The successor is looked up only now, because the steps may have removed the entry that
        // followed before.
        entry = entry->actions.empty() ? takeOut(entry) : std::next(entry);
    }
}

void CCActionManager::stepActions(Entry &entry, float dt) {
    for (m_position = 0; m_position < std::ssize(entry.actions); ++m_position) {
        CCAction *action = m_currentAction = entry.actions[m_position];
        action->step(dt);
        // An action that was removed during its own step is neither asked whether it is done nor
        // stopped here.
        if (!m_removedWhileStepped && action->isDone()) {
            action->stop();
            m_currentAction = nullptr;
            removeFirst(entry, [action](const CCAction &one) { return &one == action; });
        }
        m_currentAction = nullptr;
        m_removedWhileStepped = nullptr;
    }
}

// The target may die here and take other entries with it, so its own stays in the list until that is over; the result
// is the one that then follows.
CCActionManager::Entries::iterator CCActionManager::takeOut(Entries::iterator entry) {
    // The map lets go first, while the key is still known, so calls made during the release find
    // no entry for this target.
    m_places.erase(entry->target);
    entry->target = nullptr;
    return m_entries.erase(entry);
}

} // namespace orvel2d
