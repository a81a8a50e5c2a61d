#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "extensions/Studio/GUI/Listener.h"

#include <map>
#include <rapidjson/fwd.h>
#include <string>

namespace orvel2d::ui {
class Widget;
}

namespace orvel2d::extension {

// Turns the layout files of the UI editor into widgets. Every screen begins here:
//     ui::Widget *root = GUIReader::shareReader()->widgetFromJsonFile("json/login.json");
class GUIReader : public CCObject {
public:
    // (the widget's class in the file, the widget, its custom properties)
    using CustomPropertiesListener = ui::Listener<const std::string &, CCObject *, const rapidjson::Value &>;

    static GUIReader *shareReader();

    // The root of the widgets, autoreleased. Null, with a line in the log, where a file is damaged or holds none.
    ui::Widget *widgetFromJsonFile(const char *fileName);
    ui::Widget *widgetFromBinaryFile(const char *fileName);

    // The folder of the file read last, or being read; it ends with "/".
    const std::string &getFilePath() const { return m_filePath; }
    // "1.2.3.4" is 1234; what is too short for four numbers is 0.
    static int getVersionInteger(const std::string &version);

    // The size of the screen that a file was designed for. Without one it is that of the window.
    void storeFileDesignSize(const std::string &fileName, const CCSize &size);
    CCSize getFileDesignSize(const std::string &fileName) const; // zero for a file that wasn't read

    // Who reads the custom properties of a widget class that has no reader of its own. They are a JSON document of
    // their own, null where that is damaged.
    void setCustomPropertiesListener(const std::string &className, CCObject *target,
                                     CustomPropertiesListener::Selector selector);
    void setCustomWidgetPropsFromJsonDictionary(const std::string &className, ui::Widget *widget,
                                                const char *properties) const;

private:
    GUIReader() = default;

    std::string m_filePath;
    std::map<std::string, CCSize> m_designSizes;
    std::map<std::string, CustomPropertiesListener> m_customPropertiesListeners;
};

} // namespace orvel2d::extension
