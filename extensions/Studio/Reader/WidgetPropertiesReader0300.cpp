#include "extensions/Studio/Reader/GUIReader.h"
#include "extensions/Studio/Reader/ObjectFactory.h"
#include "extensions/Studio/Reader/WidgetPropertiesReader.h"
#include "extensions/Studio/Reader/WidgetReader.h"

namespace orvel2d::extension {

static WidgetReaderProtocol *createWidgetReader(const std::string &className) {
    return dynamic_cast<WidgetReaderProtocol *>(ObjectFactory::getInstance()->createObject(className + "Reader"));
}

// By the class that the file gives. A "TextArea" has none, nor have the classes of others.
static WidgetReaderProtocol *readerOfClass(const std::string &className) {
    if (className == "Panel")
        return createWidgetReader("Layout");
    return createWidgetReader(className == "TextButton" ? "Button" : className);
}

static WidgetReaderProtocol *readerOfKind(const ui::Widget &widget) {
    WidgetReaderProtocol *reader = createWidgetReader(widget.getDescription());
    return reader ? reader : WidgetReader::getInstance();
}

ui::Widget *WidgetPropertiesReader0300::createGUI(const LayoutOptions &node) const {
    const std::string className = node.get("classname", "");
    auto *widget = dynamic_cast<ui::Widget *>(ObjectFactory::getInstance()->createGUI(className));
    if (!widget)
        return nullptr;
    const LayoutOptions options = node.getObject("options");
    if (WidgetReaderProtocol *reader = readerOfClass(className)) {
        options.giveTo(*reader, widget);
    } else {
        options.giveTo(*readerOfKind(*widget), widget);
        GUIReader::shareReader()->tellCustomProperties(className, widget, options.get("customProperty", ""));
    }
    return widget;
}

} // namespace orvel2d::extension
