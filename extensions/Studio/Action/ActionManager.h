#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "extensions/Studio/Action/ActionObject.h"

#include <map>
#include <string>
#include <vector>

namespace orvel2d::extension {

// Collects the animations that layout files bring with them, by the file's name without its folder. Nothing plays them.
class ActionManager : public CCObject {
public:
    static ActionManager *shareManager();

    // The animations of one file, in place of those read before under its name. `root` holds the widgets they move.
    void initWithDictionary(const char *fileName, const LayoutOptions &animation, CCObject *root);

protected:
    using Actions = std::vector<StrongRef<ActionObject>>;

    std::map<std::string, Actions> m_actions;
};

} // namespace orvel2d::extension
