#pragma once

#include "extensions/Studio/GUI/ImageRenderer.h"

namespace orvel2d::ui {

// Base of the widgets whose pictures may be nine-sliced. While they are, the widget has its custom size; afterwards it
// follows its content again if it did before.
class Scale9Widget : public Widget {
public:
    virtual void setScale9Enabled(bool enabled);
    bool isScale9Enabled() const { return m_scale9Enabled; }
    void ignoreContentAdaptWithSize(bool ignore) override;

protected:
    // New nodes of the other kind, showing the same pictures.
    virtual void replaceImages() = 0;
    void replaceImage(ImageRenderer &image, int z);
    void copySpecialProperties(Widget *model) override;

    bool m_scale9Enabled = false;

private:
    bool m_previousIgnoreSize = true;
};

} // namespace orvel2d::ui
