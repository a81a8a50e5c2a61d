/*
 * Keeps a map from class names to functions that create objects, filled by static entries whose
 * constructor registers a copy of them.
 */
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::extension {

ObjectFactory::TInfo::TInfo(const std::string &className, CreateFunction create)
    : className(className), create(create) {
    getInstance()->registerType(*this);
}

ObjectFactory *ObjectFactory::getInstance() {
    // Made at the first call, so entries in different source files can register in whatever order
    // they are constructed.
    static ObjectFactory *const factory = new ObjectFactory; // static objects may ask it until the very end
    return factory;
}

void ObjectFactory::registerType(const TInfo &info) {
    m_types.emplace(info.className, info);
}

CCObject *ObjectFactory::createObject(const std::string &className) const {
    const auto type = m_types.find(className);
    // An entry made by the default constructor has no function and gives null too.
    return type != m_types.end() && type->second.create ? type->second.create() : nullptr;
}

CCObject *ObjectFactory::createGUI(const std::string &className) const {
    static const std::map<std::string, std::string> kOlderNames{
        {"Panel", "Layout"}, {"TextArea", "Label"}, {"TextButton", "Button"}};
    const auto older = kOlderNames.find(className);
    // "Panel" is looked up as "Layout"; a name that isn't in the table goes on unchanged.
    return createObject(older != kOlderNames.end() ? older->second : className);
}

} // namespace orvel2d::extension
