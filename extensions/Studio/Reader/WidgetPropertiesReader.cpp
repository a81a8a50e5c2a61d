/*
 * Turns a whole layout file into a tree of widgets. Sprite sheets are loaded, the design size is
 * stored under the file name, the tree is built, and the animations are handed to the action
 * manager together with the root. JSON members are asked for by key in that order, while a binary
 * file is walked from its first member to its last. The virtual createGUI makes each single
 * widget, and createTree joins them.
 */
#include "extensions/Studio/Reader/WidgetPropertiesReader.h"

#include "engine/base/CCLog.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "extensions/Studio/Action/ActionManager.h"
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/GUI/PageView.h"
#include "extensions/Studio/Reader/GUIReader.h"

#include <string_view>

namespace orvel2d::extension {

static void loadSheet(const std::string &name) {
    const std::string path = GUIReader::shareReader()->getFilePath() + name;
    CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(path.c_str());
}

ui::Widget *WidgetPropertiesReader::createWidget(const JsonValue &file, const char *fileName) {
    using Json = DictionaryHelper;
    // The sheets come before the tree, so that widgets can find their sprite frames in the cache.
    for (int i = 0; i < Json::getArrayCount_json(file, "textures"); ++i)
        if (const char *name = Json::getStringValueFromArray_json(file, "textures", i))
            loadSheet(name);
    const CCSize size(Json::getFloatValue_json(file, "designWidth"), Json::getFloatValue_json(file, "designHeight"));
    // This is only logged; the size is stored and the tree is built all the same.
    if (size.width <= 0 || size.height <= 0)
        CCLog("Read design size error!");
    GUIReader::shareReader()->storeFileDesignSize(fileName, size);

    ui::Widget *root = createTree(LayoutOptions(Json::getSubDictionary_json(file, "widgetTree")));
    // A root without a size of its own fills the design size, whatever its class. In a binary file
    // only a layout does so.
    if (root && root->getSize().equals(CCSizeZero))
        root->setSize(size);
    ActionManager::shareManager()->initWithDictionary(fileName, LayoutOptions(file).getObject("animation"), root);
    return root;
}

// In the order of the file: the tree knows the design size only where that comes first.
ui::Widget *WidgetPropertiesReader::createWidgetFromBinary(const StudioLoader &loader, const StudioNode &file,
                                                           const char *fileName) {
    CCSize size;
    ui::Widget *root = nullptr;
    for (const StudioNode &member : file.GetChildArray(loader)) {
        const std::string_view key = member.GetName(loader);
        if (key == "textures") {
            for (const StudioNode &name : member.GetChildArray(loader))
                loadSheet(name.GetValue(loader));
        } else if (key == "designWidth") {
            size.width = valueToFloat(member.GetValue(loader));
        } else if (key == "designHeight") {
            size.height = valueToFloat(member.GetValue(loader));
        } else if (key == "widgetTree") {
            GUIReader::shareReader()->storeFileDesignSize(fileName, size);
            root = createTree(LayoutOptions(loader, &member));
            // The cast gives null for a null root as well, so it needs no check of its own.
            if (dynamic_cast<ui::Layout *>(root) && root->getSize().equals(CCSizeZero))
                root->setSize(size);
        }
    }
    // Looked up after the loop, because the animations need the finished root, wherever they stand
    // in the file.
    const LayoutOptions animation(loader, file.findChild(loader, "animation"));
    ActionManager::shareManager()->initWithDictionary(fileName, animation, root);
    return root;
}

ui::Widget *WidgetPropertiesReader::createTree(const LayoutOptions &node) const {
    ui::Widget *widget = createGUI(node);
    // An unknown class loses its whole branch: the children of the node are never looked at.
    if (!widget)
        return nullptr;
    for (const LayoutOptions &childNode : node.getObjects("children")) {
        ui::Widget *child = createTree(childNode);
        // Only this child is left out; the ones after it are still added.
        if (!child)
            continue;
        // Pages and list items go in through methods of their own, so these two classes are asked
        // for before the plain addChild. Each child already has its own children when it is added.
        if (auto *pages = dynamic_cast<ui::PageView *>(widget))
            pages->addPage(dynamic_cast<ui::Layout *>(child));
        else if (auto *list = dynamic_cast<ui::ListView *>(widget))
            list->pushBackCustomItem(child);
        else
            widget->addChild(child);
    }
    return widget;
}

} // namespace orvel2d::extension
