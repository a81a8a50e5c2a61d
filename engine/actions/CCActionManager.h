#pragma once

#include "engine/actions/CCAction.h"
#include "engine/base/StrongRef.h"

#include <list>
#include <unordered_map>
#include <vector>

namespace orvel2d {

// Holds every running action, grouped by the node it moves, and steps them all once a frame in the order in which the
// nodes got their first action. While a node has actions it is kept alive. An action may do anything here from inside
// its step: remove itself or its neighbours, remove its node, add further ones.
class CCActionManager : public CCObject {
public:
    ~CCActionManager() override;

    // `paused` counts only for a target's first action; later ones join it as it is.
    void addAction(CCAction *action, CCNode *target, bool paused);
    void removeAllActionsFromTarget(CCObject *target);
    void removeAllActions(); // not from inside a step
    void removeAction(CCAction *action);
    void removeActionByTag(int tag, CCObject *target); // the first one with the tag
    CCAction *getActionByTag(int tag, CCObject *target) const;
    void pauseTarget(CCObject *target);
    void resumeTarget(CCObject *target);
    void update(float dt) override;

private:
    struct Entry {
        StrongRef<CCObject> target;
        std::vector<StrongRef<CCAction>> actions;
        bool paused = false;
    };
    using Entries = std::list<Entry>;

    Entry *find(CCObject *target) const;
    void stepActions(Entry &entry, float dt);
    template <class Matches>
    void removeFirst(Entry &entry, Matches matches);
    Entries::iterator takeOut(Entries::iterator entry);

    Entries m_entries;
    std::unordered_map<CCObject *, Entries::iterator> m_places;

    // Where the update pass is. The entry it walks stays until the walk ends, and the action it steps until the step
    // returns, even when both are removed meanwhile.
    Entry *m_currentEntry = nullptr;
    CCAction *m_currentAction = nullptr;
    StrongRef<CCAction> m_removedWhileStepped;
    std::ptrdiff_t m_position = 0; // -1 when the first action has gone: the pass counts it up to the next one
};

} // namespace orvel2d
