/*
 * Loads layout panels and finds their children by name or by tag. The file name that is put on a
 * root is what the log climbs to later, when a child turns out to be missing.
 */
#include "Classes/Game/findWidget.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/ResourceUnreadable.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/Reader/GUIReader.h"

#include <string_view>

using orvel2d::ui::Layout;
using orvel2d::ui::Widget;

namespace Dunmarrow {

// The root is named after its file, so that whoever misses a widget can say where.
Layout *loadLayout(const char *file) {
    Widget *root = orvel2d::extension::GUIReader::shareReader()->widgetFromJsonFile(file);
    auto *layout = dynamic_cast<Layout *>(root);
    if (layout)
        layout->setName(file);
    else if (root)
        logErrorFormat(__func__, __LINE__, "the root of %s is no panel, but a %s", file, root->getDescription());
    return layout;
}

static const char *fileOf(const Widget *widget) {
    // Starts at the widget itself and stops at the nearest name that looks like a layout file, so
    // a panel nested in another reports its own file.
    for (; widget; widget = widget->getWidgetParent())
        if (std::string_view(widget->getName()).ends_with(".json"))
            return widget->getName();
    return "a panel without a file";
}

Widget *WidgetKey::childOf(const Widget *parent) const {
    if (!parent)
        return nullptr;
    return m_name ? parent->getChildByName(m_name) : parent->getChildByTag(m_tag);
}

void WidgetKey::supply(Widget *parent, Widget *widget) const {
    const std::string key = m_name ? '"' + std::string(m_name) + '"' : "with the tag " + std::to_string(m_tag);
    logErrorFormat("findWidget", __LINE__, "%s has no %s %s", fileOf(parent), widget->getDescription(), key.c_str());
    ResourceUnreadable::runAll();
    widget->setEnabled(false);
    widget->setName(m_name ? m_name : "");
    // The substitute takes over the key, so the next search for a child that was absent finds it
    // and logs nothing more.
    widget->setTag(m_tag);
    if (parent)
        parent->addChild(widget);
}

} // namespace Dunmarrow
