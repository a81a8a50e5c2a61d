#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Property lists: the XML files of nested dictionaries, arrays and texts that hold sheets, particles and the game's
// texts.
namespace platform {

// Numbers and truth values are read as their text; dates and data are left out.
struct PropertyValue {
    enum class Kind { Text, Array, Dictionary };

    Kind kind = Kind::Text;
    std::string text;
    std::vector<PropertyValue> children; // of an array or a dictionary, in the file's order
    std::vector<std::string> keys;       // a dictionary's, one for each child
};

// Nothing for malformed text.
std::optional<PropertyValue> parsePropertyList(std::string_view xml);
std::string printPropertyList(const PropertyValue &value);

} // namespace platform
