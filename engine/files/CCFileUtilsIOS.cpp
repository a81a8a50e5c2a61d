/*
 * Answers the questions that the search through paths puts to the system, and turns property lists
 * into engine objects and back. A read goes from the name to a full path, the bytes, a tree of
 * plain values and last the objects; a write builds the same tree from a dictionary and prints it.
 * Both conversions call themselves for nested containers. No state is kept here, so results depend
 * on the disk and on the search paths of the shared utilities.
 */
#include "engine/files/CCFileUtilsIOS.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCLog.h"
#include "engine/base/CCString.h"
#include "platform/Folders.h"
#include "platform/PropertyList.h"
#include "platform/WholeFile.h"

#include <filesystem>

namespace orvel2d {

namespace {

using platform::PropertyValue;

StrongRef<CCObject> toObject(const PropertyValue &value) {
    switch (value.kind) {
    case PropertyValue::Kind::Array: {
        auto array = StrongRef<CCArray>::adopt(new CCArray());
        for (const PropertyValue &child : value.children)
            array->addObject(toObject(child));
        return array.get();
    }
    case PropertyValue::Kind::Dictionary: {
        auto dictionary = StrongRef<CCDictionary>::adopt(new CCDictionary());
        // Keys and children run side by side: keys[i] names children[i], so both lists need the
        // same length.
        for (std::size_t i = 0; i < value.children.size(); ++i)
            dictionary->setObject(toObject(value.children[i]), value.keys[i]);
        return dictionary.get();
    }
    case PropertyValue::Kind::Text:
        break;
    }
    return StrongRef<CCObject>::adopt(new CCString(value.text));
}

// Nothing for objects that a property list has no form for.
std::optional<PropertyValue> toValue(CCObject *object) {
    PropertyValue value;
    if (const auto *string = dynamic_cast<CCString *>(object)) {
        // Only the text is set, which relies on a new value being of the kind Text.
        value.text = string->str();
    } else if (const auto *array = dynamic_cast<CCArray *>(object)) {
        value.kind = PropertyValue::Kind::Array;
        // An element without a form is left out and the later ones move up: of three elements with
        // a bad second, the third lands at index 1.
        for (CCObject *element : *array)
            if (auto child = toValue(element))
                value.children.push_back(std::move(*child));
    } else if (const auto *dictionary = dynamic_cast<CCDictionary *>(object)) {
        value.kind = PropertyValue::Kind::Dictionary;
        for (CCDictElement *element : *dictionary) {
            // The key goes in only once its value has been converted; otherwise the two lists
            // would drift apart.
            if (auto child = toValue(element->getObject())) {
                value.keys.emplace_back(element->getStrKey());
                value.children.push_back(std::move(*child));
            }
        }
    } else {
        return std::nullopt;
    }
    return value;
}

// The list in the file when its outermost value is a Container, with a reference for the caller.
template <class Container>
Container *readPropertyList(const std::string &name) {
    std::size_t size = 0;
    const std::string path = CCFileUtils::sharedFileUtils()->fullPathForFilename(name);
    // A relative name that was found nowhere comes back unchanged, so a missing leading slash
    // means that there is nothing to read.
    const auto bytes = path.starts_with('/') ? platform::readWholeFile(path, size) : nullptr;
    if (!bytes)
        return nullptr;
    const auto value = platform::parsePropertyList({reinterpret_cast<const char *>(bytes.get()), size});
    if (!value)
        return nullptr;
    const StrongRef<CCObject> object = toObject(*value);
    auto *container = dynamic_cast<Container *>(object.get());
    // The local reference ends with this function. The extra one keeps the container alive and is
    // the caller's to release.
    if (container)
        container->retain();
    return container;
}

} // namespace

std::string CCFileUtilsIOS::getWritablePath() {
    return platform::Folders::writable();
}

// Nothing is put between the folder and the path, so the folder has to end with a slash.
static std::string inPackage(const std::string &path) {
    return path.starts_with('/') ? path : platform::Folders::package() + path;
}

std::string CCFileUtilsIOS::getFullPathForDirectoryAndFilename(const std::string &directory, const std::string &file) {
    std::string path = inPackage(directory + file);
    std::error_code error;
    // With an error code the call doesn't throw. An empty file name asks about the folder itself,
    // which is why that case stays out of the log below.
    const auto type = std::filesystem::status(path, error).type();
    if (type == std::filesystem::file_type::regular)
        return path;
    // Such as a folder, or a link in circles. The next search path may have the file too, but perhaps an older one.
    if (type != std::filesystem::file_type::not_found && !file.empty())
        CCLogError("%s is there, but can't be opened as a file", path.c_str());
    return {};
}

bool CCFileUtilsIOS::isFileExist(const std::string &path) {
    std::error_code error;
    return std::filesystem::is_regular_file(inPackage(path), error);
}

bool CCFileUtilsIOS::isAbsolutePath(const std::string &path) {
    return path.starts_with('/');
}

CCDictionary *CCFileUtilsIOS::createCCDictionaryWithContentsOfFile(const std::string &name) {
    return readPropertyList<CCDictionary>(name);
}

CCArray *CCFileUtilsIOS::createCCArrayWithContentsOfFile(const std::string &name) {
    CCArray *array = readPropertyList<CCArray>(name);
    // The caller owns one reference in either case and needn't test for null.
    return array ? array : new CCArray();
}

bool CCFileUtilsIOS::writeToFile(CCDictionary *dictionary, const std::string &fullPath) {
    // A null dictionary matches none of the casts in toValue, so the result is false and no file
    // is touched.
    const auto value = toValue(dictionary);
    return value && platform::replaceFile(fullPath, platform::printPropertyList(*value));
}

} // namespace orvel2d
