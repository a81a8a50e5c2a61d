/*
 * Holds the tables that say which words a widget understands and which layout keys they become. A
 * widget lists up to four property tables, shared ones first, and the printer goes through them in
 * order, so the order of rows is the order of keys in the layout. A word may stand in several rows
 * and then sets several keys. Defaults are written into the JSON unchanged, which is why those for
 * strings carry their own quotes.
 */
#include "tools/pack/screens/widgets.h"

#include <algorithm>

namespace pack {

namespace {

// What each word is for stands in resources/README.md. A key without which the game would do something unwanted always
// has a value here.

constexpr Property kCommon[] = {
    {"name", Form::Text, "name", "\"\""},
    {"tag", Form::Whole, "tag", "-1"}, // screens ask for tags from 0 on
    {"hidden", Form::Fixed, "visible", "true", "false"},
    {"z", Form::Whole, "ZOrder"},
    {"turn", Form::Number, "rotation"},
    {"opacity", Form::Part, "opacity"},
    {"mirrored", Form::Switch, "flipX"},
    {"upended", Form::Switch, "flipY"},
};

// What a container lies on
constexpr Property kGround[] = {
    {"picture", Form::Picture, "backGroundImageData"}, {"edges", Form::Edges, "backGroundScale9Enable"},
    {"colour", Form::Fixed, "colorType", "0", "1"},    {"colour", Form::Colour, "bgColor"},
    {"cover", Form::Part, "bgColorOpacity", "255"},
};

constexpr Property kPanel[] = {{"clipped", Form::Switch, "clipAble", "false"}};
// The same key as for a panel, but with the opposite default: pages are clipped unless told
// otherwise.
constexpr Property kPages[] = {{"clipped", Form::Switch, "clipAble", "true"}};

// Lists use this table too. The word "inner" writes innerWidth and innerHeight here, and the
// printer also reads it to place the children.
constexpr Property kScroll[] = {
    {"clipped", Form::Switch, "clipAble", "true"},
    {"inner", Form::Size, "inner"},
    {"bouncing", Form::Switch, "bounceEnable", "true"},
    {"sideways", Form::Fixed, "direction", "1", "2"},
};

// Comes on top of kScroll, so "sideways" sets two keys in a list: sideways=yes writes direction 2
// and gravity 5, and without the word they are 1 and 2.
constexpr Property kList[] = {
    {"sideways", Form::Fixed, "gravity", "2", "5"}, // in the middle across the list
    {"gap", Form::Number, "itemMargin"},
};

constexpr Property kImage[] = {
    {"picture", Form::Picture, "fileNameData"},
    {"edges", Form::Edges, "scale9Enable"},
    {"colour", Form::Colour, "color"},
};

// The edges are measured on "picture"; the pressed and disabled pictures have no edges of their
// own.
constexpr Property kButton[] = {
    {"picture", Form::Picture, "normalData"},
    {"edges", Form::Edges, "scale9Enable"},
    {"pressed", Form::Picture, "pressedData"},
    {"disabled", Form::Picture, "disabledData"},
    {"text", Form::Text, "text"},
    {"font", Form::Whole, "fontSize", "30"},
    {"colour", Form::Colour, "textColor"}, // white without it
    {"rise", Form::Number, "titleRise"},
};

// "across" has no default here because the printer derives one from the place when the label has
// no size. With a size and without the word, the key is left out.
constexpr Property kLabel[] = {
    {"text", Form::Text, "text", "\"\""},        {"font", Form::Whole, "fontSize", "26"},
    {"colour", Form::Colour, "color"},           {"across", Form::Whole, "hAlignment"},
    {"upright", Form::Whole, "vAlignment", "1"}, {"fit", Form::Number, "fitWidth"},
};

// "picture" stands twice: once for the record of the file, once for the size of a digit. A picture
// of 200x30 writes itemWidth 20 and itemHeight 30.
constexpr Property kDigits[] = {
    {"picture", Form::Picture, "charMapFileData"},
    {"picture", Form::Digits, "item"},
    {"text", Form::Text, "stringValue", "\"0\""},
    {"first", Form::Text, "startCharMap", "\"0\""},
    {"colour", Form::Colour, "color"},
};

constexpr Property kBar[] = {
    {"picture", Form::Picture, "textureData"},
    {"edges", Form::Edges, "scale9Enable"},
    {"percent", Form::Whole, "percent", "100"},
    {"colour", Form::Colour, "color"},
};

// Without a size the slider is as large as "picture", the bar; the ball doesn't count.
constexpr Property kSlider[] = {
    {"picture", Form::Picture, "barFileNameData"},   {"passed", Form::Picture, "progressBarData"},
    {"ball", Form::Picture, "ballNormalData"},       {"pressed", Form::Picture, "ballPressedData"},
    {"disabled", Form::Picture, "ballDisabledData"}, {"percent", Form::Whole, "percent"},
};

constexpr Property kCheckBox[] = {
    {"picture", Form::Picture, "backGroundBoxData"},          {"pressed", Form::Picture, "backGroundBoxSelectedData"},
    {"disabled", Form::Picture, "backGroundBoxDisabledData"}, {"tick", Form::Picture, "frontCrossData"},
    {"faint", Form::Picture, "frontCrossDisabledData"},
};

// "most" both switches the limit on and sets it: most=12 writes maxLengthEnable true and maxLength
// 12. Without it the limit is switched off and no length is written.
constexpr Property kField[] = {
    {"text", Form::Text, "text", "\"\""},
    {"hint", Form::Text, "placeHolder", "\"\""},
    {"font", Form::Whole, "fontSize", "26"},
    {"colour", Form::Colour, "color"},
    {"across", Form::Whole, "hAlignment"},
    {"upright", Form::Whole, "vAlignment", "1"},
    {"most", Form::Fixed, "maxLengthEnable", "false", "true"},
    {"most", Form::Whole, "maxLength"},
    {"secret", Form::Switch, "passwordEnable", "false"},
};

constexpr bool kTouched = true;

// The spans point into the arrays above, so those must keep static storage. Where a row stops
// early, the widget takes its size from its picture and takes no touches.
constexpr Widget kWidgets[] = {
    {"panel", "Panel", {kCommon, kGround, kPanel}, Widget::Parent},
    {"scroll", "ScrollView", {kCommon, kGround, kScroll}, Widget::Parent, kTouched},
    {"list", "ListView", {kCommon, kGround, kScroll, kList}, Widget::Parent, kTouched},
    {"pages", "PageView", {kCommon, kGround, kPages}, Widget::Parent, kTouched},
    {"image", "ImageView", {kCommon, kImage}},
    {"button", "Button", {kCommon, kButton}, Widget::Picture, kTouched},
    {"label", "Label", {kCommon, kLabel}, Widget::Text},
    {"digits", "LabelAtlas", {kCommon, kDigits}, Widget::Text},
    {"bar", "LoadingBar", {kCommon, kBar}},
    {"slider", "Slider", {kCommon, kSlider}, Widget::Picture, kTouched},
    {"checkbox", "CheckBox", {kCommon, kCheckBox}, Widget::Picture, kTouched},
    {"field", "TextField", {kCommon, kField}, Widget::Picture, kTouched},
};

} // namespace

std::span<const Widget> allWidgets() {
    return kWidgets;
}

// The name must match exactly, case included. The result points into the static table, so it stays
// valid and must not be freed.
const Widget *findWidget(std::string_view name) {
    const Widget *found = std::ranges::find(kWidgets, name, &Widget::name);
    return found == std::end(kWidgets) ? nullptr : found;
}

} // namespace pack
