#pragma once

#include "extensions/Studio/GUI/Widget.h"

namespace orvel2d::ui {
class Layout;
}

namespace Dunmarrow {

// The root panel of a layout file, for rows and panels that are no layers of their own. Null, with a line in the log,
// when the file is missing or damaged.
orvel2d::ui::Layout *loadLayout(const char *file);

// What a layout file calls a widget: its name, or its tag.
class WidgetKey {
public:
    WidgetKey(const char *name) : m_name(name) {}
    WidgetKey(int tag) : m_tag(tag) {}

    orvel2d::ui::Widget *childOf(const orvel2d::ui::Widget *parent) const;
    // Says in the log what the layout lacks, and puts the widget there, out of sight.
    void supply(orvel2d::ui::Widget *parent, orvel2d::ui::Widget *widget) const;

private:
    const char *m_name = nullptr;
    int m_tag = orvel2d::kCCNodeTagInvalid;
};

// A direct child of a widget, as what it must be: findWidget<ui::Label>(panel, "Label_name"). It is never null. Where a
// layout lacks it, the log says so and an invisible one takes its place, so that a screen goes on without it.
template <class T = orvel2d::ui::Widget>
T *findWidget(orvel2d::ui::Widget *parent, const WidgetKey &key) {
    if (T *widget = dynamic_cast<T *>(key.childOf(parent)))
        return widget;
    T *substitute = T::create();
    key.supply(parent, substitute);
    return substitute;
}

} // namespace Dunmarrow
