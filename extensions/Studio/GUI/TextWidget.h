#pragma once

#include "extensions/Studio/GUI/Widget.h"

namespace orvel2d::ui {

// Base of the widgets that show a single text, by a renderer of the class `Text`.
template <class Text>
class TextWidget : public Widget {
public:
    void setAnchorPoint(const CCPoint &anchor) override {
        Widget::setAnchorPoint(anchor);
        m_label->setAnchorPoint(anchor);
    }
    const CCSize &getContentSize() const override { return m_label->getContentSize(); }
    CCNode *getVirtualRenderer() override { return m_label; }

protected:
    void initRenderer() override {
        m_label = Text::create();
        addRenderer(m_label, -1);
    }
    virtual void fit() { fitRenderer(m_label); } // after a change of the text or of the widget's size
    void onSizeChanged() override {
        Widget::onSizeChanged();
        fit();
    }
    void updateRenderers(RendererUpdate update) override { (this->*update)(m_label); }

    Text *m_label = nullptr;
};

} // namespace orvel2d::ui
