/*
 * Both searches walk getChildren, which in Widget lists the widget children and leaves out nodes
 * that joined through addNode.
 */
#include "extensions/Studio/GUI/UIHelper.h"

#include "engine/base/CCArray.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "extensions/Studio/GUI/Widget.h"

#include <cstring>

namespace orvel2d::ui {

Widget *UIHelper::seekWidgetByRelativeName(const Widget *root, const char *name) {
    if (!root)
        return nullptr;
    for (Widget *child : root->getChildren()->as<Widget>()) {
        const auto *parameter = child->getLayoutParameter<RelativeLayoutParameter>();
        if (parameter && std::strcmp(parameter->getRelativeName(), name) == 0)
            return child;
    }
    return nullptr;
}

Widget *UIHelper::seekActionWidgetByActionTag(Widget *root, int tag) {
    // Handing a null root straight back makes null mean no match. Widgets start with action tag 0,
    // so a search for 0 stops at the first one without another tag.
    if (!root || root->getActionTag() == tag)
        return root;
    for (Widget *child : root->getChildren()->as<Widget>())
        if (Widget *found = seekActionWidgetByActionTag(child, tag))
            return found;
    return nullptr;
}

} // namespace orvel2d::ui
