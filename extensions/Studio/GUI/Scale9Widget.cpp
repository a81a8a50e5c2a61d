#include "extensions/Studio/GUI/Scale9Widget.h"

namespace orvel2d::ui {

void Scale9Widget::setScale9Enabled(bool enabled) {
    if (enabled == m_scale9Enabled)
        return;
    m_scale9Enabled = enabled;
    replaceImages();
    if (enabled) {
        const bool previous = m_ignoreSize;
        ignoreContentAdaptWithSize(false);
        m_previousIgnoreSize = previous;
    } else {
        ignoreContentAdaptWithSize(m_previousIgnoreSize);
    }
}

void Scale9Widget::ignoreContentAdaptWithSize(bool ignore) {
    if (m_scale9Enabled && ignore)
        return;
    Widget::ignoreContentAdaptWithSize(ignore);
    m_previousIgnoreSize = ignore;
}

void Scale9Widget::replaceImage(ImageRenderer &image, int z) {
    if (image.node())
        removeRenderer(image.node());
    addRenderer(image.makeNode(m_scale9Enabled), z);
}

void Scale9Widget::copySpecialProperties(Widget *model) {
    if (const auto *other = dynamic_cast<Scale9Widget *>(model)) {
        setScale9Enabled(other->m_scale9Enabled);
        m_previousIgnoreSize = other->m_previousIgnoreSize;
    }
}

} // namespace orvel2d::ui
