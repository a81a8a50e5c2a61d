#pragma once

namespace orvel2d::ui {

class Widget;

// Searches in a tree of widgets; null when nothing matches.
class UIHelper {
public:
    // Among the direct children, by the name in their relative layout parameters.
    static Widget *seekWidgetByRelativeName(const Widget *root, const char *name);
    // The root itself or any widget below it, parents before their children.
    static Widget *seekActionWidgetByActionTag(Widget *root, int tag);
};

} // namespace orvel2d::ui
