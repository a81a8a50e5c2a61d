/*
 * Gives a widget the properties that widgets of different kinds share, from a JSON or a binary
 * layout. The entry points for both formats wrap their source in LayoutOptions and meet in the
 * virtual setProps, so a derived reader adds its keys in one place for both. Tables pair a key
 * with a default and a setter, and readKeys applies them; what needs two keys or a condition is
 * done by hand. setProps leaves out colour, opacity, flips and anchor point: KindReader calls
 * setLookProps for these once its own keys are done.
 */
#include "extensions/Studio/Reader/WidgetReader.h"

#include "engine/director/CCDirector.h"
#include "extensions/Studio/Action/TimelineActionData.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "extensions/Studio/Reader/LayoutKeys.h"

namespace orvel2d::extension {

namespace {

using namespace ui;

// In a binary file a missing name comes out empty, past the fallback of get, so it is replaced
// here. An empty name written in JSON stays empty.
void setName(Widget &widget, const LayoutOptions &options) {
    const char *name = options.get("name", "default");
    widget.setName(options.isBinary() && !*name ? "default" : name);
}

constexpr std::tuple kBasicKeys{
    Key{"ignoreSize", kIfPresent, &Widget::ignoreContentAdaptWithSize},
    Key{"tag", 0, &Widget::setTag},
    Key{"actiontag", 0, &Widget::setActionTag},
    Key{"touchAble", false, &Widget::setTouchEnabled},
    Key{"scaleX", 1.f, &Widget::setScaleX},
    Key{"scaleY", 1.f, &Widget::setScaleY},
    Key{"rotation", 0.f, &Widget::setRotation},
    Key{"visible", kIfPresent, &Widget::setVisible},
    Key{"ZOrder", 0, &Widget::setZOrder},
};

constexpr std::tuple kLookKeys{
    Key{"color", kIfPresent, &Widget::setColor},
    Key{"opacity", 255, &Widget::setOpacity},
    Key{"flipX", false, &Widget::setFlipX},
    Key{"flipY", false, &Widget::setFlipY},
};

void setLayoutParameter(Widget &widget, const LayoutOptions &options) {
    LayoutParameter *parameter = nullptr;
    const auto type = static_cast<LayoutParameterType>(options.get("type", 0));
    if (type == LayoutParameterType::linear) {
        auto *linear = LinearLayoutParameter::create();
        linear->setGravity(static_cast<LinearGravity>(options.get("gravity", 0)));
        parameter = linear;
    } else if (type == LayoutParameterType::relative) {
        auto *relative = RelativeLayoutParameter::create();
        relative->setRelativeName(options.get("relativeName", ""));
        relative->setRelativeToWidgetName(options.get("relativeToName", ""));
        relative->setAlign(static_cast<RelativeAlign>(options.get("align", 0)));
        parameter = relative;
    }
    // Any other type ends here, and the widget keeps the layout parameter it had.
    if (!parameter)
        return;
    parameter->setMargin(Margin(options.get("marginLeft", 0.f), options.get("marginTop", 0.f),
                                options.get("marginRight", 0.f), options.get("marginDown", 0.f)));
    widget.setLayoutParameter(parameter);
}

constexpr std::tuple kKeys{
    Key{"sizeType", SizeType::absolute, &Widget::setSizeType},
    Key{"positionType", PositionType::absolute, &Widget::setPositionType},
    Key{"sizePercent", CCPointZero, &Widget::setSizePercent},
    Key{"positionPercent", CCPointZero, &Widget::setPositionPercent},
    Key{"layoutParameter", kIfPresent, &setLayoutParameter},
};

} // namespace

WidgetReader *WidgetReader::getInstance() {
    static WidgetReader *const reader = new WidgetReader;
    return reader;
}

void WidgetReader::setPropsFromJsonDictionary(Widget *widget, const JsonValue &options) {
    setProps(*widget, LayoutOptions(options));
}

void WidgetReader::setColorPropsFromJsonDictionary(Widget *widget, const JsonValue &options) {
    setLookProps(*widget, LayoutOptions(options));
}

void WidgetReader::setPropsFromBinary(Widget *widget, const StudioLoader &loader, const StudioNode &options) {
    setProps(*widget, LayoutOptions(loader, &options));
}

void WidgetReader::setBasicProps(Widget &widget, const LayoutOptions &options) {
    readKeys(kBasicKeys, options, widget);
    setName(widget, options);
    widget.setSize(CCSize(options.get("width", 0.f), options.get("height", 0.f)));
    widget.setPosition(CCPoint(options.get("x", 0.f), options.get("y", 0.f)));
}

void WidgetReader::setLookProps(Widget &widget, const LayoutOptions &options) {
    readKeys(kLookKeys, options, widget);
    // The fallback is the widget's present anchor point: a file without the key leaves what the
    // widget or the keys of its kind have set.
    widget.setAnchorPoint(options.get("anchorPoint", CCPoint(widget.getAnchorPoint())));
}

void WidgetReader::setProps(Widget &widget, const LayoutOptions &options) {
    setBasicProps(widget, options);
    readKeys(kKeys, options, widget);
    // Of the widgets in a JSON file, only containers may fill the screen.
    const bool mayFillScreen = options.isBinary() || widget.getWidgetType() == WidgetType::container;
    // After setBasicProps, so that the screen size replaces the width and height of the file.
    if (mayFillScreen && options.get("adaptScreen", false))
        widget.setSize(CCDirector::sharedDirector()->getWinSize());
    // This key has a capital T and is read apart from the actiontag of kBasicKeys; without it the
    // data gets 0.
    if (!options.isBinary())
        widget.setUserObject(studio::timeline::TimelineActionData::create(options.get("actionTag", 0)));
}

} // namespace orvel2d::extension
