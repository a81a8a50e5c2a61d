#pragma once

#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/GUI/TextWidget.h"

namespace orvel2d::ui {

// A text in the game's own fonts. It wraps inside a custom size, and is one line as large as itself without.
class Label : public TextWidget<CCLabelTTF> {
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

    const char *getDescription() const override { return "Label"; }

protected:
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;
    void updateFlippedX() override;
    void updateFlippedY() override;
    void copySpecialProperties(Widget *model) override;

private:
    void fit() override;

    float m_fitWidth = 0;
    CCPoint m_normalScale{1, 1};
    bool m_touchScaleChangeEnabled = false;
};

} // namespace orvel2d::ui
