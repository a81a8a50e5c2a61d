#pragma once

#include "extensions/Studio/GUI/Widget.h"

namespace orvel2d {
class CCLabelBMFont;
}

namespace orvel2d::ui {

// A text in a bitmap font. Text that comes before the font waits for it.
class LabelBMFont : public Widget {
public:
    static LabelBMFont *create();
    static CCObject *createInstance() { return create(); }

    void setFntFile(const char *file);
    void setText(const char *text);
    const char *getStringValue() const { return m_text.c_str(); }

    void setAnchorPoint(const CCPoint &anchor) override;
    const CCSize &getContentSize() const override;
    CCNode *getVirtualRenderer() override;
    const char *getDescription() const override { return "LabelBMFont"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void updateRenderers(RendererUpdate update) override;
    Widget *createCloneInstance() override;
    void copySpecialProperties(Widget *model) override;

private:
    CCLabelBMFont *m_label = nullptr;
    bool m_fontLoaded = false;
    std::string m_fontFile;
    std::string m_text;
};

} // namespace orvel2d::ui
