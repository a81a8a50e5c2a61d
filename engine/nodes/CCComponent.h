#pragma once

#include "engine/base/CCObject.h"

#include <string>

namespace orvel2d {

class CCNode;

// A named piece of behaviour that is attached to a node and updated with it. `onEnter` and `onExit` mark attaching and
// detaching, not the node's way into the scene.
class CCComponent : public CCObject {
public:
    virtual bool init() { return true; }
    virtual void onEnter() {}
    virtual void onExit() {}
    virtual bool serialize(void *description) { return true; } // reads a component's settings
    virtual bool isEnabled() const { return m_enabled; }
    virtual void setEnabled(bool enabled) { m_enabled = enabled; } // for the component's own use

    const char *getName() const { return m_name.c_str(); }
    void setName(const std::string &name) { m_name = name; }
    CCNode *getOwner() const { return m_owner; }
    void setOwner(CCNode *owner) { m_owner = owner; }

protected:
    CCNode *m_owner = nullptr; // set while attached
    std::string m_name;
    bool m_enabled = true;
};

} // namespace orvel2d
