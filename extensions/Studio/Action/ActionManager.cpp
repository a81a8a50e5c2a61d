/*
 * Reads the animations of a layout file into ActionObjects and puts them in one shared map, whose
 * key is the bare file name.
 */
#include "extensions/Studio/Action/ActionManager.h"

#include "extensions/Studio/Reader/LayoutOptions.h"

namespace orvel2d::extension {

static std::string withoutFolder(const std::string &fileName) {
    // Without a slash, rfind() gives npos, and npos + 1 wraps to 0, so the whole name stays.
    // "ui/menu.json" becomes "menu.json".
    return fileName.substr(fileName.rfind('/') + 1);
}

ActionManager *ActionManager::shareManager() {
    static ActionManager *const manager = new ActionManager;
    return manager;
}

void ActionManager::initWithDictionary(const char *fileName, const LayoutOptions &animation, CCObject *root) {
    Actions actions;
    for (const LayoutOptions &description : animation.getObjects("actionlist")) {
        actions.push_back(StrongRef<ActionObject>::adopt(new ActionObject));
        actions.back()->initWithDictionary(description, root);
    }
    m_actions[withoutFolder(fileName)] = std::move(actions);
}

} // namespace orvel2d::extension
