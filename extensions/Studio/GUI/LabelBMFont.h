#pragma once

#include "engine/labels/CCLabelBMFont.h"
#include "extensions/Studio/GUI/TextWidget.h"

namespace orvel2d::ui {

// A text in a bitmap font. Text that comes before the font waits for it.
class LabelBMFont : public TextWidget<CCLabelBMFont> {
public:
    static LabelBMFont *create();
    static CCObject *createInstance() { return create(); }

    void setFntFile(const char *file);
    void setText(const char *text);
    const char *getStringValue() const { return m_text.c_str(); }

    const char *getDescription() const override { return "LabelBMFont"; }

protected:
    void copySpecialProperties(Widget *model) override;

private:
    bool m_fontLoaded = false;
    std::string m_fontFile;
    std::string m_text;
};

} // namespace orvel2d::ui
