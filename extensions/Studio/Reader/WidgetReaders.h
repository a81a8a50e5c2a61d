#pragma once

#include "extensions/Studio/Reader/WidgetReader.h"

namespace orvel2d::ui {
class Button;
class CheckBox;
class ImageView;
class Label;
class LabelAtlas;
class LabelBMFont;
class Layout;
class ListView;
class LoadingBar;
class ScrollView;
class Slider;
class TextField;
} // namespace orvel2d::ui

namespace orvel2d::extension {

// Give a widget what only its kind has. The keys are a table in the file named after the kind's reader.
void setOwnProps(ui::Button &button, const LayoutOptions &options);
void setOwnProps(ui::CheckBox &box, const LayoutOptions &options);
void setOwnProps(ui::ImageView &view, const LayoutOptions &options);
void setOwnProps(ui::Label &label, const LayoutOptions &options);
void setOwnProps(ui::LabelAtlas &label, const LayoutOptions &options);
void setOwnProps(ui::LabelBMFont &label, const LayoutOptions &options);
void setOwnProps(ui::Layout &panel, const LayoutOptions &options);
void setOwnProps(ui::ListView &list, const LayoutOptions &options);
void setOwnProps(ui::LoadingBar &bar, const LayoutOptions &options);
void setOwnProps(ui::ScrollView &view, const LayoutOptions &options);
void setOwnProps(ui::Slider &slider, const LayoutOptions &options);
void setOwnProps(ui::TextField &field, const LayoutOptions &options);

// The reader of one kind of widget. There is one of each, from its first use until the program ends.
template <class Widget, class Base = WidgetReader>
class KindReader : public Base {
public:
    using Kind = Widget;

    static KindReader *getInstance() {
        static KindReader *const reader = new KindReader;
        return reader;
    }
    static CCObject *createInstance() { return getInstance(); }

protected:
    void setProps(ui::Widget &widget, const LayoutOptions &options) override {
        Base::setProps(widget, options);
        setOwnProps(static_cast<Widget &>(widget), options);
        if constexpr (std::is_same_v<Base, WidgetReader>)
            WidgetReader::setLookProps(widget, options);
    }
};

using ButtonReader = KindReader<ui::Button>;
using CheckBoxReader = KindReader<ui::CheckBox>;
using ImageViewReader = KindReader<ui::ImageView>;
using LabelReader = KindReader<ui::Label>;
using LabelAtlasReader = KindReader<ui::LabelAtlas>;
using LabelBMFontReader = KindReader<ui::LabelBMFont>;
using LayoutReader = KindReader<ui::Layout>; // of panels
using LoadingBarReader = KindReader<ui::LoadingBar>;
using PageViewReader = LayoutReader; // a page view has no keys of its own
using ScrollViewReader = KindReader<ui::ScrollView, LayoutReader>;
using ListViewReader = KindReader<ui::ListView, ScrollViewReader>;
using SliderReader = KindReader<ui::Slider>;
using TextFieldReader = KindReader<ui::TextField>;

// For a class without a reader of its own: that of the kind from which it derives.
WidgetReader &readerByKind(const ui::Widget &widget);

} // namespace orvel2d::extension
