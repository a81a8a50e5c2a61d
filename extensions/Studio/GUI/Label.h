#pragma once

#include "extensions/Studio/GUI/Widget.h"

namespace orvel2d {
class CCLabelTTF;
}

namespace orvel2d::ui {

// A text in the game's own fonts. It wraps inside a custom size, and is one line as large as itself without.
class Label : public Widget {
public:
    static Label *create();
    static CCObject *createInstance() { return create(); }

    void setText(const std::string &text);
    void setText(const char *text) { setText(std::string(text ? text : "")); } // an empty cell of a table is null
    const char *getStringValue() const;
    void setFontSize(int size);
    void setFontName(const std::string &name); // the game's text face, whatever the name
    void setTextAreaSize(const CCSize &size);  // gives way to the widget's own size at once
    const CCSize &getTextAreaSize() const;
    void setTextHorizontalAlignment(CCTextAlignment alignment);
    void setTextVerticalAlignment(CCVerticalTextAlignment alignment);
    void setFitWidth(float width); // a longer line is scaled down to it; 0 is any width
    void setTouchScaleChangeEnabled(bool enabled) { m_touchScaleChangeEnabled = enabled; } // grows under the finger

    void setAnchorPoint(const CCPoint &anchor) override;
    const CCSize &getContentSize() const override;
    CCNode *getVirtualRenderer() override;
    const char *getDescription() const override { return "Label"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;
    void updateRenderers(RendererUpdate update) override;
    void updateFlippedX() override;
    void updateFlippedY() override;
    Widget *createCloneInstance() override;
    void copySpecialProperties(Widget *model) override;

private:
    void fit();

    CCLabelTTF *m_label = nullptr;
    float m_fitWidth = 0;
    CCPoint m_normalScale{1, 1};
    bool m_touchScaleChangeEnabled = false;
};

} // namespace orvel2d::ui
