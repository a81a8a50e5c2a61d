/*
 * Reads the values of one object of a layout file, whether it is JSON or binary. The getters of
 * single values ask m_json first; where that is null, they search the children of m_node by name
 * and convert the text they find. Colours, points, sizes and rectangles are put together from
 * those getters by adding endings to the key, so both forms share that code. An object holds only
 * pointers to the JSON value, or to the loader and the node, so these must outlive it and whatever
 * getObject and getObjects return.
 */
#include "extensions/Studio/Reader/LayoutOptions.h"

#include "extensions/Studio/Reader/GUIReader.h"
#include "extensions/Studio/Reader/WidgetReader.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace orvel2d::extension {

// Members

// Where a binary file has a key twice, the last one counts.
const StudioNode *LayoutOptions::findNode(const char *key) const {
    const StudioNode *found = nullptr;
    // An empty object has no node and is searched like one without keys, so its getters give their
    // fallbacks.
    if (m_node) {
        for (const StudioNode &child : m_node->GetChildArray(*m_loader))
            if (std::strcmp(child.GetName(*m_loader), key) == 0)
                found = &child;
    }
    return found;
}

const char *LayoutOptions::findText(const char *key) const {
    const StudioNode *node = findNode(key);
    return node ? node->GetValue(*m_loader) : nullptr;
}

// The parts are endings put after the key; the usual single "" asks for the key itself. With the
// parts X and Y and a file that has only capInsetsX, JSON gives false and binary gives true.
bool LayoutOptions::has(const char *key, std::initializer_list<const char *> parts) const {
    const auto hasPart = [&, name = std::string(key)](const char *part) {
        const std::string whole = name + part;
        return m_json ? DictionaryHelper::checkObjectExist_json(*m_json, whole.c_str())
                      : findNode(whole.c_str()) != nullptr;
    };
    return m_json ? std::ranges::all_of(parts, hasPart) : std::ranges::any_of(parts, hasPart);
}

bool LayoutOptions::get(const char *key, bool fallback) const {
    if (m_json)
        return DictionaryHelper::getBooleanValue_json(*m_json, key, fallback);
    const char *text = findText(key);
    return text ? valueToBool(text) : fallback;
}

int LayoutOptions::get(const char *key, int fallback) const {
    if (m_json)
        return DictionaryHelper::getIntValue_json(*m_json, key, fallback);
    const char *text = findText(key);
    return text ? valueToInt(text) : fallback;
}

float LayoutOptions::get(const char *key, float fallback) const {
    constexpr float kLargest = 1e6; // no place, size or scale on a screen is larger, and a whole number can hold it
    float value = fallback;
    if (m_json)
        value = DictionaryHelper::getFloatValue_json(*m_json, key, fallback);
    else if (const char *text = findText(key))
        value = valueToFloat(text);
    // A NaN fails this comparison too, so it gives the fallback just as an infinity does. 1000000
    // still passes, 1000001 doesn't. The fallback itself is not checked.
    return std::abs(value) <= kLargest ? value : fallback;
}

const char *LayoutOptions::get(const char *key, const char *fallback) const {
    if (m_json)
        return DictionaryHelper::getStringValue_json(*m_json, key, fallback);
    const char *text = findText(key);
    // The fallback comes back as the same pointer, so it must live as long as the result is used.
    return text ? text : fallback;
}

// Values of several parts

ccColor3B LayoutOptions::get(const char *key, const ccColor3B &fallback) const {
    // Each part falls back by itself: with only textColorR in the file, green and blue come from
    // the fallback. The int is cut to its low eight bits, so 300 becomes 44.
    const auto part = [&, name = std::string(key)](const char *ending, int missing) {
        return static_cast<std::uint8_t>(get((name + ending).c_str(), missing));
    };
    return {part("R", fallback.r), part("G", fallback.g), part("B", fallback.b)};
}

CCPoint LayoutOptions::get(const char *key, const CCPoint &fallback) const {
    const std::string name = key;
    return {get((name + "X").c_str(), fallback.x), get((name + "Y").c_str(), fallback.y)};
}

CCSize LayoutOptions::get(const char *key, const CCSize &fallback) const {
    const std::string name = key;
    return {get((name + "Width").c_str(), fallback.width), get((name + "Height").c_str(), fallback.height)};
}

CCRect LayoutOptions::get(const char *key, const CCRect &fallback) const {
    CCRect rect;
    // The type of the fallback picks the getter: the point reads the key with X and Y, the size
    // the same key with Width and Height.
    rect.origin = get(key, fallback.origin);
    rect.size = get(key, fallback.size);
    return rect;
}

// Objects and arrays

LayoutOptions LayoutOptions::getObject(const char *key) const {
    // A binary object without the key gives one with a null node; m_json stays null there, so
    // isBinary still holds for it.
    return m_json ? LayoutOptions(DictionaryHelper::getSubDictionary_json(*m_json, key))
                  : LayoutOptions(*m_loader, findNode(key));
}

std::vector<LayoutOptions> LayoutOptions::getObjects(const char *key) const {
    std::vector<LayoutOptions> objects;
    if (m_json) {
        const JsonValue &array = DictionaryHelper::getSubDictionary_json(*m_json, key);
        for (int i = 0; DictionaryHelper::isArrayIndexValid_json(array, i); ++i)
            objects.emplace_back(DictionaryHelper::getArrayElement_json(array, i));
    } else if (const StudioNode *array = findNode(key)) {
        // Elements that aren't objects are left out, so a place in the result can differ from the
        // place in the file.
        for (const StudioNode &element : array->GetChildArray(*m_loader))
            if (element.GetType(*m_loader) == StudioNodeType::object)
                objects.emplace_back(*m_loader, &element);
    }
    return objects;
}

// The limit that get sets for a float is not applied here. A missing array in a binary file gives
// an empty vector.
std::vector<float> LayoutOptions::getNumbers(const char *key) const {
    std::vector<float> numbers;
    if (m_json)
        for (int i = 0; i < DictionaryHelper::getArrayCount_json(*m_json, key); ++i)
            numbers.push_back(DictionaryHelper::getFloatValueFromArray_json(*m_json, key, i));
    else if (const StudioNode *array = findNode(key))
        for (const StudioNode &element : array->GetChildArray(*m_loader))
            numbers.push_back(valueToFloat(element.GetValue(*m_loader)));
    return numbers;
}

ResourcePath LayoutOptions::getResourcePath(const std::string &folder) const {
    // Only a file gets the place before its name: "json/" and "bar.png" give "json/bar.png", while
    // a sprite frame stays "bar.png". Another kind is kept, but with an empty path.
    const auto resource = [](const std::string &place, const std::string &name, int type) {
        const auto kind = static_cast<ui::TextureResType>(type);
        const bool isFile = kind == ui::TextureResType::file && !name.empty();
        return ResourcePath{isFile ? place + name : kind == ui::TextureResType::spriteFrame ? name : "", kind};
    };
    if (m_json)
        return resource(folder, get("path", ""), get("resourceType", 0));

    // In a binary file the parts have places, not keys. Shorter than this, the path is none.
    constexpr std::size_t kPathPlace = 0, kTypePlace = 2, kShortestPath = 3;
    const auto parts = m_node ? m_node->GetChildArray(*m_loader) : std::span<const StudioNode>();
    // The type is the third child, so at least three are needed. An empty object has an empty span
    // and ends here as well.
    if (parts.size() <= kTypePlace)
        return {};
    const std::string path = parts[kPathPlace].GetValue(*m_loader);
    // The folder argument counts for JSON only; here the place is the reader's file path.
    return resource(GUIReader::shareReader()->getFilePath(), path.size() < kShortestPath ? "" : path,
                    valueToInt(parts[kTypePlace].GetValue(*m_loader)));
}

// An empty binary object calls no reader, so the widget stays as it is.
void LayoutOptions::giveTo(WidgetReaderProtocol &reader, ui::Widget *widget) const {
    if (m_json)
        reader.setPropsFromJsonDictionary(widget, *m_json);
    else if (m_node)
        reader.setPropsFromBinary(widget, *m_loader, *m_node);
}

} // namespace orvel2d::extension
