#pragma once

#include <array>
#include <span>
#include <string_view>

namespace pack {

// How a word's value is written in a layout.
enum class Form {
    Text,
    Whole,
    Number,
    Part,    // of 1, written as one of 255
    Switch,  // yes or no
    Fixed,   // the property says what; the word alone decides
    Colour,  // three keys
    Picture, // a record
    Size,    // two keys
    Edges,   // what of the picture keeps its size when it is stretched
    Digits,  // the cells of a picture of ten digits
};

// A key of a layout, and the word of the screens' language that sets it. A word may set several.
struct Property {
    std::string_view word;
    Form form;
    std::string_view key;
    std::string_view otherwise = ""; // what is written without the word; nothing where the game's own choice will do
    std::string_view fixed = "";
};

// A widget of the game: how it is named here and in layouts, and what can be said about it.
struct Widget {
    enum Extent {
        Picture, // without a size as large as its picture
        Parent,  // as what it lies in; a container, whose coordinates begin at its lower left corner, not at its anchor
        Text     // one line, as long as it needs
    };

    std::string_view name;
    std::string_view className;
    std::array<std::span<const Property>, 4> properties;
    Extent extent = Picture;
    bool takesTouches = false;
};

std::span<const Widget> allWidgets();
const Widget *findWidget(std::string_view name); // null for none

} // namespace pack
