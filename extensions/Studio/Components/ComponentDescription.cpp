/*
 * Turns a component's serialized data, JSON or binary, into one description that components can
 * read alike. Binary data is read by position and JSON by key; where both are given, JSON replaces
 * all but the binary's selected action. A description without a class, or with neither path nor
 * plist file, is refused, so callers may rely on the class being there.
 */
#include "extensions/Studio/Components/ComponentDescription.h"

#include "engine/nodes/CCComponent.h"
#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include <span>

namespace orvel2d::extension {

namespace {

// Places among the children of a component's binary node. That of the file entry differs between
// components, so it comes in through `BinaryPlaces`.
enum Place { kClassName = 1, kName = 2, kLoop = 5, kSelectedActionName = 6 };
// Places within the file entry; the last name is their count, 3.
enum FilePlace { kPath, kPlistFile, kResourceType, kFilePlaces };

ComponentDescription readJson(const JsonValue &json) {
    const JsonValue &file = DictionaryHelper::getSubDictionary_json(json, "fileData");
    return {
        .className = DictionaryHelper::getStringValue_json(json, "classname"),
        .name = DictionaryHelper::getStringValue_json(json, "name"),
        .path = DictionaryHelper::getStringValue_json(file, "path"),
        .plistFile = DictionaryHelper::getStringValue_json(file, "plistFile"),
        .resourceType = DictionaryHelper::getIntValue_json(file, "resourceType", -1),
        .selectedActionName = DictionaryHelper::getStringValue_json(json, "selectedactionname"),
        .loop = DictionaryHelper::getIntValue_json(json, "loop") != 0,
    };
}

ComponentDescription readBinary(const StudioLoader &loader, const StudioNode &node, BinaryPlaces places) {
    const std::span<const StudioNode> children = node.GetChildArray(loader);
    // An empty description has no class, so `readDescription` turns it into no result unless JSON
    // is there as well.
    if (std::ssize(children) < places.count)
        return {};
    const std::span<const StudioNode> file = children[places.file].GetChildArray(loader);
    if (file.size() < kFilePlaces)
        return {};
    // Gives null for empty text and for places past the end. An attribute component needs just 4
    // children, so places 5 and 6 may not exist; its loop is then false and its action null.
    const auto text = [&](int place) -> const char * {
        const char *value = place < std::ssize(children) ? children[place].GetValue(loader) : "";
        return *value ? value : nullptr;
    };
    return {
        .className = text(kClassName),
        .name = text(kName),
        .path = file[kPath].GetValue(loader),
        .plistFile = file[kPlistFile].GetValue(loader),
        .resourceType = valueToInt(file[kResourceType].GetValue(loader)),
        .selectedActionName = text(kSelectedActionName),
        .loop = text(kLoop) && valueToInt(text(kLoop)) != 0,
    };
}

} // namespace

std::optional<ComponentDescription> readDescription(const void *serializeData, BinaryPlaces places) {
    const auto *data = static_cast<const ComSerializeData *>(serializeData);
    const bool isBinary = data && data->node && data->loader;
    ComponentDescription description =
        isBinary ? readBinary(*data->loader, *data->node, places) : ComponentDescription{};
    if (data && data->json) {
        // Has to be saved before the next line overwrites the whole description.
        const char *binaryAction = description.selectedActionName; // this one alone still counts
        description = readJson(*data->json);
        if (binaryAction)
            description.selectedActionName = binaryAction;
    }
    if (!description.className || (!description.path && !description.plistFile))
        return std::nullopt;
    return description;
}

void nameComponent(CCComponent &component, const ComponentDescription &description) {
    // The class stands in for a missing name. It must not be null itself, which holds for
    // descriptions from `readDescription`.
    component.setName(description.name ? description.name : description.className);
}

} // namespace orvel2d::extension
