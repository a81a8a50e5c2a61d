#pragma once

#include "extensions/Studio/Reader/LayoutOptions.h"

namespace orvel2d::extension {

// Builds the widgets of one layout file. What a node's class and options mean depends on the age of the file.
class WidgetPropertiesReader {
public:
    virtual ~WidgetPropertiesReader() = default;

    // Both give null where the file has no widgets.
    ui::Widget *createWidget(const JsonValue &file, const char *fileName);
    ui::Widget *createWidgetFromBinary(const StudioLoader &loader, const StudioNode &file, const char *fileName);

private:
    // The widget of a node with its options, but without its children; null for a class that isn't known.
    virtual ui::Widget *createGUI(const LayoutOptions &node) const = 0;

    ui::Widget *createTree(const LayoutOptions &node) const;
};

// Leaves the widgets to the object factory, and their options to the reader of each kind.
class WidgetPropertiesReader0300 : public WidgetPropertiesReader {
    ui::Widget *createGUI(const LayoutOptions &node) const override;
};

// For files before version 0.2.5.0: they know fewer classes, and name their pictures by plain texts.
class WidgetPropertiesReader0250 : public WidgetPropertiesReader {
    ui::Widget *createGUI(const LayoutOptions &node) const override;
};

} // namespace orvel2d::extension
