#pragma once

#include "extensions/Studio/Reader/LayoutOptions.h"

#include <algorithm>
#include <tuple>

// The tables of the widget readers. A row is a key, what a file means that lacks it, and who takes the value: a setter
// of the widget, or a function with the widget as its first argument.
//     constexpr std::tuple kKeys{
//         Key{"fontSize", 14.f, &setFontSizeOf<Button>},            // 14 in a JSON file, nothing in a binary one
//         Key{"text", kIfPresent, &Button::setTitleText},           // nothing in either
//         Key{"percent", ByForm{100, 0}, &LoadingBar::setPercent}}; // 100 in a JSON file, 0 in a binary one
namespace orvel2d::extension {

// What is there and null counts as 0, empty or white.
struct IfPresent {
    template <class Value>
    constexpr operator Value() const {
        return {};
    }
    constexpr operator const char *() const { return ""; }
    constexpr operator ccColor3B() const { return ccWHITE; }
};
constexpr IfPresent kIfPresent;

constexpr const char *kDefaultFontName = "微软雅黑"; // the editor's own

template <class Value>
struct ByForm {
    Value json, binary;
};
template <class Value>
ByForm(Value, Value) -> ByForm<Value>;

// The type of the value that a setter takes.
template <class Setter>
struct TakenBy;
template <class Widget, class Taken>
struct TakenBy<void (Widget::*)(Taken)> {
    using Type = std::decay_t<Taken>;
};
template <class Widget>
struct TakenBy<void (Widget::*)(const char *, ui::TextureResType)> {
    using Type = ResourcePath;
};
template <class Widget, class Taken>
struct TakenBy<void (*)(Widget &, Taken)> {
    using Type = std::decay_t<Taken>;
};

template <class Missing, class Setter>
struct Key {
    const char *name;
    Missing missing;
    Setter setter;

    using Value = typename TakenBy<Setter>::Type;
    // These are empty where they are missing, and an empty one does nothing.
    static constexpr bool isObject = std::is_same_v<Value, ResourcePath> || std::is_same_v<Value, LayoutOptions>;

    template <class Widget>
    void read(const LayoutOptions &options, Widget &widget) const {
        constexpr bool isOptional = std::is_same_v<Missing, IfPresent> && !isObject;
        if constexpr (requires { missing.binary; })
            give(widget, valueIn(options, options.isBinary() ? missing.binary : missing.json));
        else if (!(isOptional || options.isBinary()) || isIn(options))
            give(widget, valueIn(options, missing));
    }

private:
    bool isIn(const LayoutOptions &options) const {
        if constexpr (std::is_same_v<Value, ccColor3B>)
            return options.has(name, {"R", "G", "B"});
        else if constexpr (std::is_same_v<Value, CCPoint>)
            return options.has(name, {"X", "Y"});
        else if constexpr (std::is_same_v<Value, CCSize>)
            return options.has(name, {"Width", "Height"});
        else if constexpr (std::is_same_v<Value, CCRect>)
            return options.has(name, {"X", "Y", "Width", "Height"});
        else
            return options.has(name);
    }

    template <class Fallback>
    Value valueIn(const LayoutOptions &options, const Fallback &fallback) const {
        if constexpr (std::is_same_v<Value, LayoutOptions>)
            return options.getObject(name);
        else if constexpr (std::is_same_v<Value, ResourcePath>)
            return options.getObject(name).getResourcePath();
        else if constexpr (std::is_same_v<Value, std::string>)
            return options.get(name, static_cast<const char *>(fallback));
        else if constexpr (std::is_enum_v<Value> || std::is_same_v<Value, std::uint8_t>)
            return static_cast<Value>(options.get(name, static_cast<int>(fallback))); // of a byte, the low 8 bits
        else
            return options.get(name, static_cast<Value>(fallback));
    }

    template <class Widget>
    void give(Widget &widget, const Value &value) const {
        if constexpr (!std::is_member_function_pointer_v<Setter>)
            setter(widget, value);
        else if constexpr (!std::is_same_v<Value, ResourcePath>)
            (widget.*setter)(value);
        else if (!value.path.empty())
            (widget.*setter)(value.path.c_str(), value.type);
    }
};
template <class Missing, class Setter>
Key(const char *, Missing, Setter) -> Key<Missing, Setter>;

// Letters of thousands of points would keep the game painting for seconds.
template <class Widget>
void setFontSizeOf(Widget &widget, float size) {
    const float bounded = std::min(size, 300.f);
    if constexpr (requires { widget.setTitleFontSize(bounded); })
        widget.setTitleFontSize(bounded);
    else
        widget.setFontSize(static_cast<int>(bounded));
}

template <class Widget, class... Keys>
void readKeys(const std::tuple<Keys...> &keys, const LayoutOptions &options, Widget &widget) {
    std::apply([&](const Keys &...key) { (key.read(options, widget), ...); }, keys);
}

} // namespace orvel2d::extension
