#include "extensions/Studio/Reader/GUIReader.h"
#include "extensions/Studio/Reader/ObjectFactory.h"
#include "extensions/Studio/Reader/WidgetPropertiesReader.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

static WidgetReaderProtocol *createWidgetReader(const std::string &name) {
    return dynamic_cast<WidgetReaderProtocol *>(ObjectFactory::getInstance()->createObject(name));
}

// A "TextArea" has no reader of that name, and nor have the classes of others; theirs goes by the kind of the widget.
static std::string getWidgetReaderClassName(const std::string &className) {
    if (className == "Panel")
        return "LayoutReader";
    return (className == "TextButton" ? "Button" : className) + "Reader";
}

ui::Widget *WidgetPropertiesReader0300::createGUI(const LayoutOptions &node) const {
    const std::string className = node.get("classname", "");
    auto *widget = dynamic_cast<ui::Widget *>(ObjectFactory::getInstance()->createGUI(className));
    if (!widget)
        return nullptr;
    const LayoutOptions options = node.getObject("options");
    if (WidgetReaderProtocol *reader = createWidgetReader(getWidgetReaderClassName(className))) {
        options.giveTo(*reader, widget);
    } else {
        options.giveTo(readerByKind(*widget), widget);
        // What a binary file leaves out is empty there.
        if (const char *properties = options.get("customProperty", options.isBinary() ? "" : nullptr))
            GUIReader::shareReader()->setCustomWidgetPropsFromJsonDictionary(className, widget, properties);
    }
    return widget;
}

} // namespace orvel2d::extension
