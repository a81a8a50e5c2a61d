#pragma once

#include "extensions/Studio/Reader/LayoutOptions.h"

namespace orvel2d::extension {

// Gives a new widget what a layout file says of it. The object factory knows a reader by the name of the widget's class
// with "Reader" behind it.
class WidgetReaderProtocol {
public:
    virtual ~WidgetReaderProtocol() = default;

    virtual void setPropsFromJsonDictionary(ui::Widget *widget, const JsonValue &options) = 0;
    virtual void setPropsFromBinary(ui::Widget *widget, const StudioLoader &loader, const StudioNode &options) = 0;
};

// Reads what every widget has. By itself it is the reader of widgets that have none of their own.
class WidgetReader : public CCObject, public WidgetReaderProtocol {
public:
    static WidgetReader *getInstance();
    static CCObject *createInstance() { return getInstance(); }

    void setPropsFromJsonDictionary(ui::Widget *widget, const JsonValue &options) override;
    virtual void setColorPropsFromJsonDictionary(ui::Widget *widget, const JsonValue &options); // a reader's last step
    void setPropsFromBinary(ui::Widget *widget, const StudioLoader &loader, const StudioNode &options) override;

    // What the oldest files say of each widget too: first its size, place, tags, name, scale, turn and visibility, and
    // after the keys of its kind its colour, opacity, flips and anchor point.
    static void setBasicProps(ui::Widget &widget, const LayoutOptions &options);
    static void setLookProps(ui::Widget &widget, const LayoutOptions &options);

protected:
    virtual void setProps(ui::Widget &widget, const LayoutOptions &options);
};

} // namespace orvel2d::extension
