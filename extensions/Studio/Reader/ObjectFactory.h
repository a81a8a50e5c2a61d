#pragma once

#include "engine/base/CCObject.h"

#include <map>
#include <string>

namespace orvel2d::extension {

// Makes widgets, widget readers and components by the class names that layout files give. Each class enters itself
// before the program starts, with a static entry in its source file:
//     static const ObjectFactory::TInfo s_type("CheckBox", &CheckBox::createInstance);
class ObjectFactory {
public:
    using CreateFunction = CCObject *(*)(); // null where the object cannot be made

    struct TInfo {
        TInfo() = default;
        TInfo(const std::string &className, CreateFunction create); // enters itself

        std::string className;
        CreateFunction create = nullptr;
    };

    static ObjectFactory *getInstance();

    void registerType(const TInfo &info);                       // the first of a name stays
    CCObject *createObject(const std::string &className) const; // null for an unknown name
    CCObject *createGUI(const std::string &className) const;    // knows the names of older files too

private:
    ObjectFactory() = default;

    std::map<std::string, TInfo> m_types;
};

} // namespace orvel2d::extension
