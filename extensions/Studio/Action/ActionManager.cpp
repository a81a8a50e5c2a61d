#include "extensions/Studio/Action/ActionManager.h"

#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"

namespace orvel2d::extension {

namespace {

constexpr char kList[] = "actionlist";

std::string withoutFolder(const std::string &fileName) {
    return fileName.substr(fileName.rfind('/') + 1);
}

} // namespace

ActionManager *ActionManager::shareManager() {
    static ActionManager *const manager = new ActionManager;
    return manager;
}

void ActionManager::initWithDictionary(const char *fileName, const JsonValue &animation, CCObject *root) {
    Actions actions;
    const int count = DictionaryHelper::getArrayCount_json(animation, kList);
    for (int i = 0; i < count; ++i) {
        actions.push_back(StrongRef<ActionObject>::adopt(new ActionObject));
        actions.back()->initWithDictionary(DictionaryHelper::getDictionaryFromArray_json(animation, kList, i), root);
    }
    m_actions[withoutFolder(fileName)] = std::move(actions);
}

void ActionManager::initWithBinary(const char *fileName, CCObject *root, const StudioLoader &loader,
                                   const StudioNode &animation) {
    Actions actions;
    if (const StudioNode *list = animation.findChild(loader, kList)) {
        for (const StudioNode &child : list->GetChildArray(loader)) {
            actions.push_back(StrongRef<ActionObject>::adopt(new ActionObject));
            actions.back()->initWithBinary(loader, child, root);
        }
    }
    m_actions[withoutFolder(fileName)] = std::move(actions);
}

} // namespace orvel2d::extension
